import { Injectable, inject } from '@angular/core';
import { Actions, Store, ofActionDispatched } from '@ngxs/store';
import { Observable, combineLatest, filter, firstValueFrom } from 'rxjs';
import { Agreement, AgreementResult, CustomerConsent } from '../../backend/consents/consent.model';
import { DseConsentAdapterServicePrivate } from '../../backend/consents/dse-consent-adapter.service';
import { EvkConsentAdapterServicePrivate } from '../../backend/consents/evk-consent-adapter.service';
import { NpsConsentAdapterServiceProtected } from '../../backend/consents/nps-consent-adapter.service';
import { PostboxConsentAdapterServicePrivate } from '../../backend/consents/postbox-consent-adapter.service';
import { HealthContract } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { AppState } from '../../core/app-state/app.state';
import { once } from '../../core/common/once';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { Logger } from '../../core/logging/logger';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { SessionState } from '../../core/session-state/session.state';
import * as User from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { ReadFailedListsAgain } from '../../postbox/entries/timeline-entries.actions';

const isPostbox = isAgreementOn('OUTPUT', 'ELEKTRONISCHES_POSTFACH');
const isContractMail = isAgreementOn('ELEKTRONISCH', 'VERTRAG');
const isAdvertising = isAgreementOn('ELEKTRONISCH', 'WERBUNG');
const isSurvey = isAgreementOn('ELEKTRONISCH', 'KUNDENBEFRAGUNG');

/** As the insurer names a consent that is in force. */
function isAgreementOn(category: string, type: string) {
  return ({ agreementCategory, agreementType, revocation }: Agreement) =>
    agreementCategory === category && agreementType === type && revocation === false;
}

/**
 * Gives and revokes the user's consents and keeps in the store which of them the insurer has. Failures of what the
 * user has asked for are the caller's to tell.
 */
@Injectable({ providedIn: 'root' })
export class AgreementHandlerService {
  static readonly COMPONENT_NAME = 'AgreementHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly actions = inject(Actions);
  private readonly errors = inject(ErrorMessageMapperService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly postboxConsent = inject(PostboxConsentAdapterServicePrivate);
  private readonly evkConsent = inject(EvkConsentAdapterServicePrivate);
  private readonly npsConsent = inject(NpsConsentAdapterServiceProtected);
  private readonly dseConsent = inject(DseConsentAdapterServicePrivate);
  private readonly contractHandler = inject(HealthContractHandlerService);

  /** The last attempt has failed. Home page and timeline say when to try again. */
  private isPostboxReadMissing = false;
  /** How often the user has given or revoked the consent to the company scheme's statement. */
  private dseChanges = 0;

  /** The consents are read at every login, and again when the account has reached another level meanwhile. */
  readonly initialize = once(async () => {
    const loggedIn$ = this.store.select(SessionState.userLoggedIn);
    const authLevel2$ = this.store.select(UserState.authLevel2);
    combineLatest([loggedIn$, this.store.select(UserState.authLevel1)])
      .pipe(filter(([loggedIn]) => loggedIn))
      .subscribe(() => {
        void this.checkNpsAgreement();
        void this.checkDseAgreement();
      });
    combineLatest([loggedIn$, authLevel2$])
      .pipe(filter(([loggedIn, authLevel2]) => loggedIn && authLevel2))
      .subscribe(() => void this.checkEvkAndPostboxAgreement());
    this.actions
      .pipe(
        ofActionDispatched(ReadFailedListsAgain),
        filter(() => this.isPostboxReadMissing && this.store.selectSnapshot(SessionState.userLoggedIn)),
      )
      .subscribe(() => void this.readQuietly(this.updateEvkAndPostboxAgreement()));
    // The contracts tell it, too: the answer about the statement may never come.
    combineLatest([loggedIn$, authLevel2$, this.store.select(UserState.allHealthContractsData)])
      .pipe(filter(([loggedIn, authLevel2, contracts]) => loggedIn && authLevel2 && this.checkForDsePermission(contracts)))
      .subscribe(() => this.store.dispatch(new User.SetDseConsentNeeded(true)));
  });

  // Reading. A consent that the insurer does not name stays as it was: one just given takes a while to appear there.

  /** Surveys and advertising. Never fails. */
  checkNpsAgreement(): Promise<void> {
    const reading = this.readAgreements(this.npsConsent.checkNpsAgreement(), agreements => {
      const hasAdvertising = agreements.some(isAdvertising);
      return [
        ...(hasAdvertising || agreements.some(isSurvey) ? [new User.SetNpsConsented(true)] : []),
        ...(hasAdvertising ? [new User.SetAdvertisingConsented(true)] : []),
      ];
    });
    return this.tellFailure(reading, ' (2)');
  }

  /** The postbox, contract documents by e-mail, and advertising once more. Never fails. */
  checkEvkAndPostboxAgreement(): Promise<void> {
    // What the former login has brought may have changed elsewhere.
    this.store.dispatch(new User.SetPostboxConsentRead(false));
    return this.tellFailure(this.updateEvkAndPostboxAgreement(), ' (1)');
  }

  async updateEvkAndPostboxAgreement(): Promise<void> {
    this.isPostboxReadMissing = false;
    try {
      await this.readEvkAndPostboxAgreement();
    } catch (error) {
      this.isPostboxReadMissing = true;
      throw error;
    }
  }

  private readEvkAndPostboxAgreement(): Promise<void> {
    const isActivated = () => this.store.selectSnapshot(UserState.postboxActivated);
    const wasActivated = isActivated();
    return this.readAgreements(this.evkConsent.checkEvkAndPostboxAgreement(), agreements => [
      // The user may have changed the consent while the insurer was asked: then the answer is outdated.
      ...(agreements.some(isPostbox) && isActivated() === wasActivated ? [new User.SetPostboxActivated(true)] : []),
      ...(agreements.some(isContractMail) ? [new User.SetEvkConsented(true)] : []),
      ...(agreements.some(isAdvertising) ? [new User.SetAdvertisingConsented(true)] : []),
      new User.SetPostboxConsentRead(true),
    ]);
  }

  checkDseAgreement(): Promise<void> {
    return this.readQuietly(this.updateDseAgreementNeeded());
  }

  /** Nothing that the user has asked for: without an answer all stays as it is. */
  private async readQuietly(reading: Promise<void>): Promise<void> {
    try {
      await reading;
    } catch (error) {
      this.logger.log(AgreementHandlerService.COMPONENT_NAME, 'A consent could not be read', error);
    }
  }

  async updateDseAgreementNeeded(): Promise<void> {
    const visit = this.dataOwner.startVisit();
    const { dseChanges } = this;
    const isNeeded = await this.getDseAgreementNeeded();
    // The user may have changed the consent while the insurer was asked: then the answer is outdated.
    if (visit.isCurrent() && dseChanges === this.dseChanges) {
      this.store.dispatch(new User.SetDseConsentNeeded(isNeeded));
    }
  }

  async getDseAgreementNeeded(): Promise<boolean> {
    return (await answerInTime(this.dseConsent.getDseAgreement())).consentDseNeeded;
  }

  checkForDsePermission(contracts: HealthContract[] | undefined): boolean {
    return !!contracts && this.contractHandler.hasContractsThatNeedDseAcceptance(contracts);
  }

  // Giving and revoking

  /** False when it was refused, which the user has been told then: nobody gets letters in an account that is to be deleted. */
  async setPostboxAgreement(): Promise<boolean> {
    if (this.store.selectSnapshot(UserState.dateOfAccountDeletion)) {
      this.showError('postboxAgreementNotPossibleDuringAccountDeletion');
      return false;
    }
    const consent = this.createCustomerConsentFromLoginData(true);
    await this.change(this.postboxConsent.setPostboxAgreement(consent), new User.SetPostboxActivated(true));
    return true;
  }

  async deletePostboxAgreement(): Promise<void> {
    await this.change(this.postboxConsent.deletePostboxAgreement(), new User.SetPostboxActivated(false));
  }

  /** Contract documents by e-mail. */
  async setEvkAgreement(): Promise<void> {
    await this.change(this.evkConsent.setEvkAgreement(this.createCustomerConsentFromLoginData(true)), new User.SetEvkConsented(true));
  }

  /** The consent to the company scheme's data-protection statement. Who has asked for it tells the person. */
  async setDseAgreement(): Promise<true> {
    await this.changeDse(this.dseConsent.setDseAgreement(), new User.SetDseConsentGiven(true), new User.SetDseConsentNeeded(false));
    return true;
  }

  async deleteDseAgreement(): Promise<void> {
    await this.changeDse(this.dseConsent.deleteDseAgreement(), new User.SetDseConsentGiven(false), new User.SetDseConsentNeeded(true));
  }

  createCustomerConsentFromLoginData(consent: boolean): CustomerConsent {
    return {
      email: this.store.selectSnapshot(AppState.eMail),
      keeInputData: {
        consent,
        gebDat: this.store.selectSnapshot(UserState.dateOfBirth),
        name: this.store.selectSnapshot(UserState.lastName),
        vertriebsweg: this.store.selectSnapshot(UserState.distributionChannel),
        vorname: this.store.selectSnapshot(UserState.firstName),
      },
    };
  }

  private async readAgreements(
    answer: Observable<AgreementResult | null>,
    actionsFor: (agreements: Agreement[]) => object[],
  ): Promise<void> {
    const visit = this.dataOwner.startVisit();
    const agreements = (await firstValueFrom(answer))?.agreementResult ?? [];
    if (visit.isCurrent()) {
      this.store.dispatch(actionsFor(agreements));
    }
  }

  /** The mark tells the support which read has failed. */
  private async tellFailure(reading: Promise<void>, mark: string): Promise<void> {
    const visit = this.dataOwner.startVisit();
    try {
      await reading;
    } catch (error) {
      this.logger.log(AgreementHandlerService.COMPONENT_NAME, 'The consents could not be read', mark, error);
      if (visit.isCurrent()) {
        this.showError(error, mark);
      }
    }
  }

  /** Tells the insurer first, then the store, unless somebody else would find it there. */
  private async change(request: Observable<unknown>, ...actions: object[]): Promise<void> {
    const visit = this.dataOwner.startVisit();
    try {
      await answerInTime(request);
    } catch (error) {
      this.logger.log(AgreementHandlerService.COMPONENT_NAME, 'The consent could not be changed', error);
      throw error;
    }
    if (visit.isCurrent()) {
      this.store.dispatch(actions);
    }
  }

  /** The contracts say for which of them the statement is still to be accepted. */
  private async changeDse(request: Observable<unknown>, ...actions: object[]): Promise<void> {
    await this.change(request, ...actions);
    this.dseChanges++;
    this.contractHandler.markContractsAsOutdated();
  }

  private showError(error: unknown, mark?: string): void {
    this.store.dispatch(new ShowMessageAsToast(this.errors.getErrorMessageFor(error, mark), 'Error'));
  }
}
