/*
 * Shows a tariff's label, name and deductible, and passes a click to the parent as an event
 * without navigating itself. The deductible has three outcomes: 300 gives the amount in euros, 0
 * gives the text for no deductible if the type is VV, and undefined, or 0 with another type, gives
 * no line at all.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { NoLineLinkButtonComponent } from '../../ui/buttons/no-line-link-button.component';
import { IconComponent } from '../../ui/icon/icon.component';

/** Which tariff is asked for. Its name identifies it, not the one that is shown. */
export interface TariffChoice {
  tariffName: string;
}

/** Names a tariff and leads to its details. */
@Component({
  selector: 'app-tariff-header',
  imports: [CurrencyPipe, IconComponent, NoLineLinkButtonComponent, TranslatePipe],
  template: `
    <h3 class="globalFontMedium_17" [innerHTML]="tariffLabel()"></h3>
    <p class="name globalFontRegular_14" [innerHTML]="alternativeTariffName() || tariffName()"></p>
    @if (tariffDeductible()) {
      <p class="deductible globalFontRegular_14">
        {{ tariffDeductible() | currency: 'EUR' : 'code' }}<span [innerHTML]="'contract.deductible' | translate"></span>
      </p>
    } @else if (tariffDeductible() === 0 && tariffType() === 'VV') {
      <p class="deductible globalFontRegular_14" [innerHTML]="'contract.noDeductible' | translate"></p>
    }
    <app-no-line-link-button
      id="detailBenefitsButtonId"
      hasIcon
      size="small"
      position="right"
      extraClass="colouredText"
      [label]="'contract.goToDetails' | translate"
      (onClickEvent)="navigateToAllBenefits()"
    >
      <app-icon role="img" aria-label=">" name="caret-right" [size]="16" />
    </app-no-line-link-button>
  `,
  styleUrl: './tariff-header.component.css',
  host: { '[class.with-benefits]': 'hasBenefits()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TariffHeaderComponent {
  readonly tariffName = input.required<string>();
  /**
   * May contain entities, as it is rendered through innerHTML. An empty string counts as missing,
   * because the fallback to the tariff's name uses ||.
   */
  readonly alternativeTariffName = input<string>();
  /**
   * Matters just for a deductible of exactly 0, where VV decides whether the line appears.
   */
  readonly tariffType = input<string>();
  readonly tariffLabel = input('');
  /** Euros a year; not every tariff says something about it. */
  readonly tariffDeductible = input<number>();
  /** They stand below, in the same box. */
  readonly hasBenefits = input(false, { transform: booleanAttribute });
  readonly onNavigateToAllBenefitsClicked = output<TariffChoice>();

  /**
   * Sends the identifying name even if another is on screen: for Komfort shown as Komfort Plus the
   * parent receives Komfort and can find the tariff by it.
   */
  protected navigateToAllBenefits(): void {
    this.onNavigateToAllBenefitsClicked.emit({ tariffName: this.tariffName() });
  }
}
