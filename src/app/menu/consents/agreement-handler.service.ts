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
import { ToasterService } from '../../core/messages/toaster.service';
import { SessionState } from '../../core/session-state/session.state';
import * as User from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { ReadFailedListsAgain } from '../../postbox/entries/timeline-entries.actions';
import { ChangingConsent } from './changing-consent';

/** What the mark tells the support, and what a notice is about that a later read takes back. */
export const READ_MARK = ' (1)';

const hasPostbox = findAgreementOn('OUTPUT', 'ELEKTRONISCHES_POSTFACH');
const hasContractMail = findAgreementOn('ELEKTRONISCH', 'VERTRAG');
const hasAdvertising = findAgreementOn('ELEKTRONISCH', 'WERBUNG');
const hasSurvey = findAgreementOn('ELEKTRONISCH', 'KUNDENBEFRAGUNG');

/** Whether a consent is in force. Nothing when the insurer does not name it. */
function findAgreementOn(category: string, type: string) {
  return (agreements: Agreement[]): boolean | undefined => {
    const named = agreements.filter(({ agreementCategory, agreementType }) => agreementCategory === category && agreementType === type);
    const isRevoked = named.some(({ revocation }) => revocation === true);
    return named.some(({ revocation }) => revocation === false) || (isRevoked ? false : undefined);
  };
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
  private readonly toaster = inject(ToasterService);
  private readonly postboxConsent = inject(PostboxConsentAdapterServicePrivate);
  private readonly evkConsent = inject(EvkConsentAdapterServicePrivate);
  private readonly npsConsent = inject(NpsConsentAdapterServiceProtected);
  private readonly dseConsent = inject(DseConsentAdapterServicePrivate);
  private readonly contractHandler = inject(HealthContractHandlerService);

  /** The last attempt has failed. Home page and timeline say when to try again. */
  private isPostboxReadMissing = false;

  private readonly postbox = new ChangingConsent({
    name: 'Letters in the app',
    read: () => answerInTime(this.updateEvkAndPostboxAgreement()),
    believe: isGiven => isGiven && this.store.dispatch(new User.SetPostboxActivated(true)),
    keep: isGiven => this.store.dispatch(new User.SetPostboxActivated(isGiven)),
  });
  private readonly contractMail = new ChangingConsent({
    name: 'Contract documents by e-mail',
    read: () => answerInTime(this.updateEvkAndPostboxAgreement()),
    believe: isGiven => isGiven && this.store.dispatch(new User.SetEvkConsented(true)),
    keep: isGiven => this.store.dispatch(new User.SetEvkConsented(isGiven)),
  });
  private readonly dse = new ChangingConsent({
    name: "The company scheme's data-protection statement",
    read: () => this.updateDseAgreementNeeded(),
    believe: isGiven => this.store.dispatch(new User.SetDseConsentNeeded(!isGiven)),
    keep: isGiven => {
      this.store.dispatch([new User.SetDseConsentGiven(isGiven), new User.SetDseConsentNeeded(!isGiven)]);
      // They say for which of them the statement is still to be accepted.
      this.contractHandler.markContractsAsOutdated();
    },
  });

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
      if (hasAdvertising(agreements) || hasSurvey(agreements)) {
        this.store.dispatch(new User.SetNpsConsented(true));
      }
      this.takeOverAdvertising(agreements);
    });
    return this.tellFailure(reading, ' (2)');
  }

  /** The postbox, contract documents by e-mail, and advertising once more. Never fails. */
  checkEvkAndPostboxAgreement(): Promise<void> {
    // What the former login has brought may have changed elsewhere.
    this.store.dispatch(new User.SetPostboxConsentRead(false));
    return this.tellFailure(this.updateEvkAndPostboxAgreement(), READ_MARK);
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

  private async readEvkAndPostboxAgreement(): Promise<void> {
    const [takeOverPostbox, takeOverContractMail] = [this.postbox.startReading(), this.contractMail.startReading()];
    await this.readAgreements(this.evkConsent.checkEvkAndPostboxAgreement(), agreements => {
      takeOverPostbox(hasPostbox(agreements));
      takeOverContractMail(hasContractMail(agreements));
      this.takeOverAdvertising(agreements);
      this.store.dispatch(new User.SetPostboxConsentRead(true));
      this.toaster.withdrawToast(READ_MARK);
    });
  }

  private takeOverAdvertising(agreements: Agreement[]): void {
    if (hasAdvertising(agreements)) {
      this.store.dispatch(new User.SetAdvertisingConsented(true));
    }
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
    const takeOver = this.dse.startReading();
    const isNeeded: boolean | undefined = await this.getDseAgreementNeeded();
    if (visit.isCurrent()) {
      takeOver(isNeeded === undefined ? undefined : !isNeeded);
    }
  }

  async getDseAgreementNeeded(): Promise<boolean> {
    return (await answerInTime(this.dseConsent.getDseAgreement())).consentDseNeeded;
  }

  checkForDsePermission(contracts: HealthContract[] | undefined): boolean {
    return !!contracts && this.contractHandler.hasContractsThatNeedDseAcceptance(contracts);
  }

  /** After a lost answer the insurer could not be asked: what the store says of these consents may not hold. */
  isPostboxUnclear(): boolean {
    return this.postbox.isUnclear;
  }

  isDseUnclear(): boolean {
    return this.dse.isUnclear;
  }

  // Giving and revoking

  /** False when it was refused, which the user has been told then: nobody gets letters in an account that is to be deleted. */
  async setPostboxAgreement(): Promise<boolean> {
    if (this.store.selectSnapshot(UserState.dateOfAccountDeletion)) {
      this.showError('postboxAgreementNotPossibleDuringAccountDeletion');
      return false;
    }
    await this.postbox.change(true, () => this.postboxConsent.setPostboxAgreement(this.createCustomerConsentFromLoginData(true)));
    return true;
  }

  async deletePostboxAgreement(): Promise<void> {
    await this.postbox.change(false, () => this.postboxConsent.deletePostboxAgreement());
  }

  /** Contract documents by e-mail. */
  async setEvkAgreement(): Promise<void> {
    await this.contractMail.change(true, () => this.evkConsent.setEvkAgreement(this.createCustomerConsentFromLoginData(true)));
  }

  /** The consent to the company scheme's data-protection statement. Who has asked for it tells the person. */
  async setDseAgreement(): Promise<true> {
    await this.dse.change(true, () => this.dseConsent.setDseAgreement());
    return true;
  }

  async deleteDseAgreement(): Promise<void> {
    await this.dse.change(false, () => this.dseConsent.deleteDseAgreement());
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

  private async readAgreements(answer: Observable<AgreementResult | null>, takeOver: (agreements: Agreement[]) => void): Promise<void> {
    const visit = this.dataOwner.startVisit();
    const agreements = (await firstValueFrom(answer))?.agreementResult ?? [];
    if (visit.isCurrent()) {
      takeOver(agreements);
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

  private showError(error: unknown, mark?: string): void {
    this.store.dispatch(new ShowMessageAsToast(this.errors.getErrorMessageFor(error, mark), 'Error', undefined, mark));
  }
}
