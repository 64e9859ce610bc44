import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { combineLatest, filter, firstValueFrom } from 'rxjs';
import { DseConsentAdapterServicePrivate } from '../../backend/consents/dse-consent-adapter.service';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { HealthContract } from '../../contracts/contracts.model';
import { once } from '../../core/common/once';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { SetDseConsentGiven, SetDseConsentNeeded } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';

/** Gives the user's consents and keeps in the store which of them the insurer has. Failures are the caller's to tell. */
@Injectable({ providedIn: 'root' })
export class AgreementHandlerService {
  static readonly COMPONENT_NAME = 'AgreementHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly dseConsent = inject(DseConsentAdapterServicePrivate);
  private readonly contractHandler = inject(HealthContractHandlerService);

  /** Whether a consent is missing is asked at every login, and again when the person has been recognised meanwhile. */
  readonly initialize = once(async () => {
    combineLatest([this.store.select(SessionState.userLoggedIn), this.store.select(UserState.authLevel1)])
      .pipe(filter(([loggedIn]) => loggedIn))
      .subscribe(() => void this.checkDseAgreement());
    // What the contracts say counts more than that answer, which may also never come.
    combineLatest([
      this.store.select(SessionState.userLoggedIn),
      this.store.select(UserState.authLevel2),
      this.store.select(UserState.allHealthContractsData),
    ])
      .pipe(filter(([loggedIn, authLevel2, contracts]) => loggedIn && authLevel2 && this.checkForDsePermission(contracts)))
      .subscribe(() => this.store.dispatch(new SetDseConsentNeeded(true)));
  });

  checkForDsePermission(contracts: HealthContract[] | undefined): boolean {
    return !!contracts && this.contractHandler.hasContractsThatNeedDseAcceptance(contracts);
  }

  /** Nothing that the user has asked for: without an answer all stays as it is. */
  async checkDseAgreement(): Promise<void> {
    try {
      await this.updateDseAgreementNeeded();
    } catch (error) {
      this.logger.log(AgreementHandlerService.COMPONENT_NAME, 'The need for the consent could not be read', error);
    }
  }

  /** The consent to the company scheme's data-protection statement. */
  async setDseAgreement(): Promise<true> {
    const visit = this.dataOwner.startVisit();
    await firstValueFrom(this.dseConsent.setDseAgreement());
    // The contracts say for which of them it is missing.
    this.contractHandler.markContractsAsOutdated();
    if (visit.isCurrent()) {
      this.store.dispatch([
        new SetDseConsentGiven(true),
        new SetDseConsentNeeded(false),
        new ShowMessageAsToast(TEXTS.manageReceiveDocuments.activateDseToast, 'SuccessPermanent'),
      ]);
    }
    return true;
  }

  async getDseAgreementNeeded(): Promise<boolean> {
    return (await firstValueFrom(this.dseConsent.getDseAgreement())).consentDseNeeded;
  }

  async updateDseAgreementNeeded(): Promise<void> {
    const visit = this.dataOwner.startVisit();
    const isNeeded = await this.getDseAgreementNeeded();
    if (visit.isCurrent()) {
      this.store.dispatch(new SetDseConsentNeeded(isNeeded));
    }
  }
}
