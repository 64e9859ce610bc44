/*
 * Lists up to three figures of a contract: the begin of the insurance, the premium of the whole
 * contract and that of one person. Nothing is calculated here; the inputs alone decide which rows
 * appear. The first row is always there, while both premiums are left out for a company scheme. An
 * undefined premium keeps its row because undefined !== 0 holds, and the currency pipe turns it
 * into nothing. A parent that wants no row passes 0 or leaves the input unset, as 0 is the
 * default.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { IconComponent } from '../../ui/icon/icon.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';

/** A contract in a few figures. A premium that is not known leaves its place empty, only one of 0 has no row. */
@Component({
  selector: 'app-contract-dashboard',
  imports: [CurrencyPipe, IconComponent, NewTextComponent, TenantPictureComponent, TranslatePipe],
  template: `
    <app-new-text spaceAbove [spaceBelow]="false" [text]="'contractDashboard.title' | translate" />
    <dl>
      <div>
        <dt class="globalFontRegular_14">
          <app-tenant-picture path="brand/sign" />
          <span [innerHTML]="'contractDashboard.insuredSince' | translate"></span>
        </dt>
        <dd class="globalFontMedium_16 figures" [innerHTML]="insuranceBegin()"></dd>
      </div>
      @if (contractPremium() !== 0 && !isBkvContract()) {
        <div>
          <dt class="globalFontRegular_14">
            <app-icon name="file-text-duotone" [size]="26" />
            <span [innerHTML]="'contractDashboard.monthlyPremiumContractTitle' | translate"></span>
          </dt>
          <dd class="globalFontMedium_16 figures">{{ contractPremium() | currency: 'EUR' : 'code' }}</dd>
        </div>
      }
      @if (monthlyPremium() !== 0 && showInsuredPersonPremium() && !isBkvContract()) {
        <div>
          <dt class="globalFontRegular_14">
            <app-icon name="currency-eur-duotone" [size]="26" />
            <span [innerHTML]="'contractDashboard.monthlyPremiumInsuredPersonTitle' | translate"></span>
          </dt>
          <dd class="globalFontMedium_16 figures">{{ monthlyPremium() | currency: 'EUR' : 'code' }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    :host {
      display: block;
    }
    :host(.indented) {
      margin-inline: var(--app-space-16);
    }
    dl {
      margin: 0;
      padding-inline: 12px;
      border: 1px solid var(--app-border);
      border-radius: var(--app-radius);
    }
    dl > div {
      display: flex;
      gap: var(--app-space-8);
      align-items: center;
      min-height: 56px;
      padding-block: var(--app-space-4);
    }
    dl > div + div {
      border-top: 1px solid var(--app-border);
    }
    dt {
      display: flex;
      flex: 1;
      gap: 10px;
      align-items: center;
      min-width: 0;
    }
    dt > span {
      min-width: 0;
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    app-tenant-picture {
      flex: none;
      width: 26px;
      height: 26px;
    }
    app-icon,
    dd {
      color: var(--app-text-title);
    }
    dd {
      margin: 0;
      text-align: end;
    }
  `,
  host: { '[class.indented]': 'indented()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractDashboardComponent {
  /** Mark-up. */
  readonly insuranceBegin = input<string>();
  /** Euros of this person. */
  readonly monthlyPremium = input<number | undefined>(0);
  /** Euros of the whole contract. */
  readonly contractPremium = input<number | undefined>(0);
  /**
   * Needed for the row of the person's premium, but not sufficient: a premium of 0 or a company
   * scheme still removes it. With 120 for the person and 300 for the contract, outside a company
   * scheme, there are three rows when this is set and two when it is not.
   */
  readonly showInsuredPersonPremium = input(false, { transform: booleanAttribute });
  /** The employer pays. */
  readonly isBkvContract = input(false, { transform: booleanAttribute });
  /**
   * On by default, unlike the two flags above, so a parent that wants no side margin must pass
   * false explicitly. It sets the host class that the :host(.indented) rule matches; renaming one
   * without the other would lose the margin.
   */
  readonly indented = input(true, { transform: booleanAttribute });
}
