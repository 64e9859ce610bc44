import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { DateFormatPipe } from '../../core/forms/date-format.pipe';
import { escapeMarkup } from '../../core/texts/markup';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { UserState } from '../../core/user-state/user.state';
import { IconComponent } from '../../ui/icon/icon.component';
import { DownloadLinkComponent } from '../documents/download-link.component';
import { DocumentTitleComponent } from '../parts/document-title.component';
import { LetterEntry } from '../parts/letter-entry';
import { ClaimHintComponent } from './claim-hint.component';
import { ClaimSliderComponent } from './claim-slider.component';

/** A letter that answers sent documents. Of a settlement also its sums and its invoices. */
@Component({
  selector: 'app-settlement-overview-entry',
  imports: [
    ClaimHintComponent,
    ClaimSliderComponent,
    CurrencyPipe,
    DateFormatPipe,
    DocumentTitleComponent,
    DownloadLinkComponent,
    IconComponent,
    TranslatePipe,
  ],
  templateUrl: './settlement-overview-entry.component.html',
  styleUrl: './settlement-overview-entry.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SettlementOverviewEntryComponent extends LetterEntry {
  static readonly COMPONENT_NAME = 'SettlementOverviewEntryComponent';

  private readonly isContractEnabled = inject(FeatureToggleService).featureEnabled('contractEnabled');
  private readonly contracts = this.store.selectSignal(UserState.allHealthContractsData);

  protected readonly title = computed(() => escapeMarkup(this.metaData().betreff ?? ''));
  protected readonly settlement = computed(() => this.metaData().abrechnungsdaten);
  protected readonly claims = computed(() => this.settlement()?.rechnungen ?? []);
  protected readonly hasClaimHint = computed(() => this.claims().some(claim => claim.umfasstNichtErstattungsfaehigePositionen));
  /** As long as the contracts are on their way, the payment may differ: better one hint too many. */
  protected readonly isTariffWithDeduction = computed(() => !this.isContractEnabled || this.checkDeduction());

  /** A letter does not say which tariff it is about, so any of them counts. */
  private checkDeduction(): boolean {
    const parties = this.contracts()?.flatMap(({ insuredParties }) => insuredParties ?? []);
    return parties?.some(({ tariffList }) => tariffList?.some(({ deductible = 0 }) => deductible > 0)) ?? true;
  }
}
