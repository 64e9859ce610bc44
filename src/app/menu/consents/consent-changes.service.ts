import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { PresetConsentInForm } from '../../account/activation/account-activation.actions';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { RemoveHiddenHint } from '../../core/app-state/app.actions';
import { HidePageValidationMessage, ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToastType } from '../../core/messages/message.model';
import { ToasterService } from '../../core/messages/toaster.service';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { LoadContracts } from '../../core/session-state/session.actions';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { LONGEST_STEP } from '../../shell/form-pages/account-page';
import { AgreementHandlerService, READ_MARK } from './agreement-handler.service';

const POSTBOX_MARK = ' (4)';
const DSE_MARK = ' (14)';
const POSTBOX_HINT = 'documents';

const { title: POSTBOX, titleDse: DSE } = TEXTS.manageReceiveDocuments;
/** What somebody reads once the statement is accepted, besides the notice about the consent itself. */
const DOCUMENTS_OF_SCHEME = TEXTS.receiveDocuments.activateDseSuccessfully;

/**
 * Changes a consent as the user has asked for it, and tells what holds from then on. A change gives false when the user
 * is to try again, or has signed out meanwhile. Whoever leaves the page, which ends the `step`, is told all the same.
 */
@Injectable({ providedIn: 'root' })
export class ConsentChangesService {
  private readonly store = inject(Store);
  private readonly toaster = inject(ToasterService);
  private readonly loadingStep = inject(LoadingStepService);
  private readonly agreementHandler = inject(AgreementHandlerService);

  /** The switches of the pages with `consentDocumentsForm` then show which consents the insurer has. */
  showStoredConsents(): void {
    const hasPostbox = !!this.store.selectSnapshot(UserState.postboxConsented);
    this.store.dispatch(new PresetConsentInForm(hasPostbox, !!this.store.selectSnapshot(UserState.dseConsented)));
  }

  /** For somebody who opens its page: what the login has not brought, or a lost answer has left unclear. */
  async readPostboxConsent(step: AbortSignal): Promise<void> {
    if (this.store.selectSnapshot(UserState.postboxConsented) === undefined || this.agreementHandler.isPostboxUnclear()) {
      await this.readAgain(step, READ_MARK, () => this.agreementHandler.updateEvkAndPostboxAgreement());
    }
  }

  async readDseConsent(step: AbortSignal): Promise<void> {
    if (this.store.selectSnapshot(UserState.dseConsented) === undefined || this.agreementHandler.isDseUnclear()) {
      await this.readAgain(step, DSE_MARK, () => this.agreementHandler.updateDseAgreementNeeded());
    }
  }

  private async readAgain(step: AbortSignal, mark: string, read: () => Promise<void>): Promise<void> {
    // An answer that comes later still counts.
    await this.loadingStep.loadAndShow(mark, () => answerInTime(read()), undefined, { signal: step, about: mark });
  }

  /** While the account is to be deleted the insurer takes no consent to the postbox. The user has been told then. */
  givePostboxConsent(step: AbortSignal): Promise<boolean> {
    return this.change(
      POSTBOX,
      step,
      () => this.agreementHandler.setPostboxAgreement(),
      isGiven => isGiven && this.tellOfPostbox(TEXTS.receiveDocuments.activateMailboxSuccessfully),
    );
  }

  revokePostboxConsent(step: AbortSignal): Promise<boolean> {
    return this.change(
      POSTBOX,
      step,
      () => this.agreementHandler.deletePostboxAgreement(),
      () => this.tellOfPostbox(TEXTS.receiveDocuments.deactivateMailboxSuccessfully),
    );
  }

  /** To the data-protection statement of the company scheme. */
  giveDseConsent(step: AbortSignal): Promise<boolean> {
    return this.change(
      DSE,
      step,
      () => this.agreementHandler.setDseAgreement(),
      () => this.tellOfAcceptedDse(),
    );
  }

  revokeDseConsent(step: AbortSignal): Promise<boolean> {
    return this.change(
      DSE,
      step,
      () => this.agreementHandler.deleteDseAgreement(),
      () => this.tellOfRevokedDse(),
    );
  }

  private change<T>(title: string, step: AbortSignal, change: () => Promise<T>, tell: (result: T) => unknown): Promise<boolean> {
    this.store.dispatch(new HidePageValidationMessage());
    // The change may wait for another one, and its answer may have to be looked for.
    const options = { signal: step, tellsAnyway: title, longestTime: LONGEST_STEP };
    return this.loadingStep.loadAndShow(title === DSE ? DSE_MARK : POSTBOX_MARK, change, tell, options);
  }

  /** Without the postbox the timeline offers it, also to whom has once hidden the offer. */
  private tellOfPostbox(text: string): void {
    this.store.dispatch(new RemoveHiddenHint(POSTBOX_HINT));
    this.tell(text, POSTBOX);
  }

  /** The message dispatched last is read first, and stays until then. */
  private tellOfAcceptedDse(): void {
    // Not awaited: the consent is given, also when it cannot be read again now.
    void this.agreementHandler.checkDseAgreement();
    this.store.dispatch(new LoadContracts());
    this.tell(DOCUMENTS_OF_SCHEME, DOCUMENTS_OF_SCHEME);
    this.tell(TEXTS.manageReceiveDocuments.activateDseToast, DSE, 'SuccessPermanent');
  }

  private tellOfRevokedDse(): void {
    this.toaster.withdrawToast(DOCUMENTS_OF_SCHEME);
    this.tell(TEXTS.receiveDocuments.deactivateDseSuccessfully, DSE);
  }

  /** What was told before about the same consent does not come back afterwards. */
  private tell(text: string, about: string, type: ToastType = 'Success'): void {
    this.store.dispatch(new ShowMessageAsToast(text, type, undefined, about));
  }
}
