/*
 * Draws one invoice with its amounts in euros, either as a slide among others or as the sole card.
 * `singleClaim` decides both: without it the host gets the class `swiper-slide` and the heading
 * its position, with it neither. Written as a bare attribute it counts as true. The rows for date
 * and practitioner vanish when their value is empty, while those for the two amounts stay.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { SettlementInvoice } from '../../backend/documents/document.model';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { IconComponent } from '../../ui/icon/icon.component';

/** The card of an invoice: what it was about, and what the insurer pays of it. */
@Component({
  selector: 'app-claim-slide',
  imports: [CurrencyPipe, IconComponent, TranslatePipe],
  template: `
    <h3 class="globalFontMedium_16">
      <app-icon name="receipt-duotone" />
      <span>{{ ('invoiceComponent.invoice' | translate) + (singleClaim() ? '' : nOfMText()) }}</span>
    </h3>
    <dl class="globalFontRegular_14 figures">
      @if (claim().rechnungsdatum) {
        <div>
          <dt [innerHTML]="'invoiceComponent.invoiceDate' | translate"></dt>
          <dd>{{ claim().rechnungsdatum }}</dd>
        </div>
      }
      @if (practitioner()) {
        <div>
          <dt [innerHTML]="'invoiceComponent.practitioner' | translate"></dt>
          <dd>{{ practitioner() }}</dd>
        </div>
      }
      <div>
        <dt [innerHTML]="'invoiceComponent.invoiceAmount' | translate"></dt>
        <dd>{{ claim().rechnungsbetrag | currency: 'EUR' : 'code' }}</dd>
      </div>
      <div>
        <dt [innerHTML]="'invoiceComponent.invoiceRefund' | translate"></dt>
        <dd class="globalFontMedium_14 figures">{{ claim().erstattungsbetrag | currency: 'EUR' : 'code' }}</dd>
      </div>
    </dl>
  `,
  styleUrl: './claim-slide.component.css',
  host: { '[class.swiper-slide]': '!singleClaim()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClaimSlideComponent {
  static readonly COMPONENT_NAME = 'ClaimSlideComponent';

  readonly claim = input.required<SettlementInvoice>();
  /**
   * The total behind the slash in the heading. A sole card must still be given one, although its
   * heading leaves it out.
   */
  readonly claimCount = input.required<number>();
  /** Counts from 0. */
  readonly claimIndex = input.required<number>();
  /** The only card takes the whole width. */
  readonly singleClaim = input(false, { transform: booleanAttribute });

  /**
   * The index counts from 0 and the reader from 1, so index 1 of 3 gives ' (2/3)'. The leading
   * space parts it from the word before.
   */
  protected readonly nOfMText = computed(() => ` (${this.claimIndex() + 1}/${this.claimCount()})`);
  /** The title stays with the name. */
  protected readonly practitioner = computed(() => (this.claim().behandler ?? '').replaceAll('Dr. ', 'Dr.\u00a0'));
}
