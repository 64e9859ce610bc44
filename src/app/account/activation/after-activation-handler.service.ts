import { Injectable, computed, inject } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { filter, firstValueFrom, fromEvent, takeUntil } from 'rxjs';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { AppState } from '../../core/app-state/app.state';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import * as RoutePaths from '../../core/navigation/route-paths';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { ActivationCodeNavigationState } from './activation-code-navigation-state.model';

/** As the pages that wait for the contracts promise. */
const LONGEST_WAIT_FOR_CONTRACTS = 120_000;

const NOTHING: Required<ActivationCodeNavigationState> = {
  continueToEvkConsent: false,
  continueToDocumentConsent: false,
  continueToEgaConsent: false,
  continueToCertificate: false,
  continueToCertificateDispatcher: false,
  continueToContract: false,
  calledFromTabPage: false,
};

/** Leads on to what an account was activated for. */
@Injectable({ providedIn: 'root' })
export class AfterActivationHandlerService {
  private readonly store = inject(Store);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly contracts = inject(HealthContractHandlerService);

  private readonly selectedContract = this.store.selectSignal(UserState.selectedHealthContractData);
  private readonly hasNoContracts = this.store.selectSignal(UserState.allContractsExpired);
  private readonly areContractsKnown = computed(() => this.hasContracts() || this.hasNoContracts());
  private readonly areContractsKnown$ = toObservable(this.areContractsKnown);

  /**
   * Takes the first of the wanted steps. Some pages open only once the contracts are there; the signal ends the wait, and
   * must abort when the present page is left. `showWait` lets the page say what the user waits for.
   */
  async leadOn(wanted: ActivationCodeNavigationState, signal: AbortSignal, showWait = () => {}): Promise<void> {
    const rest = {
      ...NOTHING,
      ...wanted,
      continueToEvkConsent: false,
      continueToDocumentConsent: !!wanted.continueToDocumentConsent && !this.store.selectSnapshot(UserState.postboxActivated),
    };
    const { calledFromTabPage } = rest;
    const isForDocuments = rest.continueToDocumentConsent && !this.store.selectSnapshot(AppState.isUserBKV);
    const consents = [
      { isWanted: wanted.continueToEvkConsent, page: RoutePaths.CONSENT_EVK_ROUTE_URL, state: rest },
      { isWanted: isForDocuments, page: RoutePaths.DIGITAL_DOCUMENT_CONSENT_ROUTE_URL, state: { calledFromTabPage } },
      { isWanted: rest.continueToEgaConsent, page: RoutePaths.EGA_CONSENT_ROUTE_URL, state: { calledFromTabPage } },
    ];
    const next = consents.find(({ isWanted }) => isWanted);
    if (next) {
      await this.routingHandler.navigate([next.page], { replaceUrl: true, state: next.state });
    } else {
      await this.leadToContracts(rest, signal, showWait);
    }
  }

  private async leadToContracts(wanted: typeof NOTHING, signal: AbortSignal, showWait: () => void): Promise<void> {
    const { continueToCertificate, continueToCertificateDispatcher, continueToContract } = wanted;
    const needsContracts = continueToCertificate || continueToCertificateDispatcher || continueToContract;
    if (needsContracts && !this.areContractsKnown()) {
      showWait();
      await this.waitForContracts(signal);
    }
    if (signal.aborted) {
      return;
    }
    if ((continueToCertificate || continueToCertificateDispatcher) && this.hasContracts()) {
      const page = continueToCertificate ? RoutePaths.REQUEST_CERTIFICATE_ROUTE_URL : RoutePaths.CERTIFICATE_DISPATCHER_ROUTE_URL;
      await this.routingHandler.navigate([page], { replaceUrl: true });
    } else {
      await this.routingHandler.navigateBackToTabPage();
    }
  }

  /** With their persons, without whom the guards of these pages let nobody in. */
  private hasContracts(): boolean {
    return !!this.selectedContract() && !!this.contracts.getAllInsuredPersons();
  }

  private async waitForContracts(signal: AbortSignal): Promise<void> {
    const reminder = setTimeout(() => this.tellOfDelay(), LONGEST_WAIT_FOR_CONTRACTS);
    const known$ = this.areContractsKnown$.pipe(filter(Boolean), takeUntil(fromEvent(signal, 'abort')));
    await firstValueFrom(known$, { defaultValue: undefined });
    clearTimeout(reminder);
  }

  /** They are asked for again and again. As soon as they are there, this message goes by itself. */
  private tellOfDelay(): void {
    this.store.dispatch(new ShowMessageAsToast(TEXTS.contract.notLoadedYet, 'Alert'));
  }
}
