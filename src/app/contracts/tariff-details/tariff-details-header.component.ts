/*
 * Turns a tariff into a list of labelled figures and a list of documents, and opens a document on
 * a tap. Each figure comes from a method that returns an array of one entry or none, so the
 * computed list can join them in a fixed order without gaps. Both lists follow the inputs. The
 * documents being opened share one abort signal, which is renewed once it has been aborted.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { Store } from '@ngxs/store';
import { Tariff, TariffDocument } from '../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { followSteps } from '../../core/navigation/page-steps';
import { SessionState } from '../../core/session-state/session.state';
import { TextKey } from '../../core/texts/text-key';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { DocumentsHandlerService } from '../../postbox/documents/documents-handler.service';
import { IconComponent } from '../../ui/icon/icon.component';

/**
 * Not part of the tariff data: the component adds it after the tariff's own documents.
 */
const COMPANY_SCHEME_BROCHURE: TariffDocument = { type: 'BKVInfo', filename: '' };

/**
 * At most one of the two figures is set, and which one decides on the unit.
 */
interface Fact {
  label: TextKey;
  euros?: number;
  days?: number;
}

/** A tariff in figures, with what the insurer has published about it. */
@Component({
  selector: 'app-tariff-details-header',
  imports: [CurrencyPipe, IconComponent, TranslatePipe],
  templateUrl: './tariff-details-header.component.html',
  styleUrl: './tariff-details-header.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TariffDetailsHeaderComponent {
  static readonly COMPONENT_NAME = 'TariffDetailsHeaderComponent';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly documentsHandler = inject(DocumentsHandlerService);
  private readonly travelTariffNames = inject(HELTRAVA_CONFIG).travelTariffNames;

  /**
   * Called while the component is created; the function it returns is used later, at a tap.
   */
  private readonly startStep = followSteps();
  /** One for all documents: a tap on the next one does not take back those that are still being loaded. */
  private stayOnPage?: AbortSignal;

  readonly tariff = input<Tariff>();
  /** The employer pays the premium, and there is a brochure for the employees. */
  readonly isBkvContract = input(false, { transform: booleanAttribute });

  protected readonly facts = computed(() => [...this.getDeductible(), ...this.getPremium(), ...this.getPayment()]);
  protected readonly documents = computed(() => {
    const documents = this.tariff()?.tariffDocuments ?? [];
    // Builds a new array, so the list inside the tariff stays as it is.
    return this.isBkvContract() ? [...documents, COMPANY_SCHEME_BROCHURE] : documents;
  });

  private getDeductible(): Fact[] {
    // A missing deductible is treated like one of 0: neither is listed.
    const { deductible = 0 } = this.tariff() ?? {};
    return deductible > 0 ? [{ label: 'contract.deductibleTitle', euros: deductible }] : [];
  }

  /** Some tariffs are paid once a year. */
  private getPremium(): Fact[] {
    const { monthlyPremium, yearlyPremium } = this.tariff() ?? {};
    // Here missing and 0 differ. Without either premium there is no entry, but if both are 0, a
    // yearly premium of 0 is listed.
    if (this.isBkvContract() || (monthlyPremium === undefined && yearlyPremium === undefined)) {
      return [];
    }
    // A positive monthly premium wins, even if a yearly one is given too.
    const isMonthly = (monthlyPremium ?? 0) > 0;
    return [
      isMonthly
        ? { label: 'contract.monthlyPremiumTitle', euros: monthlyPremium }
        : { label: 'contract.yearlyPremiumTitle', euros: yearlyPremium },
    ];
  }

  private getPayment(): Fact[] {
    const { name = '', payment = 0, paymentActive } = this.tariff() ?? {};
    if (payment <= 0) {
      return [];
    }
    // The name has to match exactly, including its case.
    const isTravelTariff = this.travelTariffNames.includes(name);
    const insured: TextKey = isTravelTariff ? 'contract.insuranceDuration' : 'contract.insuranceBenefit';
    // An active payment changes the label but not the unit: 56 for a travel tariff remains 56
    // days.
    return [
      { label: paymentActive ? 'contract.paymentReductionActive' : insured, ...(isTravelTariff ? { days: payment } : { euros: payment }) },
    ];
  }

  protected getDocumentName(type: string): string {
    return this.documentsHandler.getDocumentName(type);
  }

  protected async openDocument(document: TariffDocument): Promise<void> {
    this.webtrekk.trackAction(`${TariffDetailsHeaderComponent.COMPONENT_NAME}.openDocument.${document.type}`);
    const opensInBrowser = this.store.selectSnapshot(SessionState.isBrowser) || this.store.selectSnapshot(SessionState.isDesktop);
    // Without a signal so far, the fallback true starts the first step. A live signal is used
    // again, and an aborted one is replaced, since it can never become live again.
    if (this.stayOnPage?.aborted ?? true) {
      this.stayOnPage = this.startStep();
    }
    await this.documentsHandler.openExternalDocument(document, opensInBrowser, this.stayOnPage);
  }
}
