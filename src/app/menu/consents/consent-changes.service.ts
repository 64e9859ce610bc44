import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { PresetConsentInForm } from '../../account/activation/account-activation.actions';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { RemoveHiddenHint } from '../../core/app-state/app.actions';
import { HidePageValidationMessage, ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToastType } from '../../core/messages/message.model';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { LoadContracts } from '../../core/session-state/session.actions';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { AgreementHandlerService } from './agreement-handler.service';

const READ_MARK = ' (1)';
const POSTBOX_MARK = ' (4)';
const DSE_MARK = ' (14)';
const POSTBOX_HINT = 'documents';

/**
 * Changes a consent as the user has asked for it, and tells what holds from then on. A change gives false when the user
 * is to try again, or has signed out meanwhile. Whoever leaves the page, which ends the `step`, is told all the same.
 */
@Injectable({ providedIn: 'root' })
export class ConsentChangesService {
  private readonly store = inject(Store);
  private readonly loadingStep = inject(LoadingStepService);
  private readonly agreementHandler = inject(AgreementHandlerService);

  /** The switches of the pages with `consentDocumentsForm` then show which consents the insurer has. */
  showStoredConsents(): void {
    const hasPostbox = !!this.store.selectSnapshot(UserState.postboxConsented);
    this.store.dispatch(new PresetConsentInForm(hasPostbox, !!this.store.selectSnapshot(UserState.dseConsented)));
  }

  /** For somebody who waits to see a consent that the login has not brought. */
  async readPostboxConsent(step: AbortSignal): Promise<void> {
    await this.readAgain(step, READ_MARK, () => this.agreementHandler.updateEvkAndPostboxAgreement());
  }

  async readDseConsent(step: AbortSignal): Promise<void> {
    await this.readAgain(step, DSE_MARK, () => this.agreementHandler.updateDseAgreementNeeded());
  }

  private async readAgain(step: AbortSignal, mark: string, read: () => Promise<void>): Promise<void> {
    // An answer that comes later still counts.
    await this.loadingStep.loadAndShow(mark, () => answerInTime(read()), undefined, { signal: step });
  }

  /** While the account is to be deleted the insurer takes no consent to the postbox. The user has been told then. */
  givePostboxConsent(step: AbortSignal): Promise<boolean> {
    return this.change(
      step,
      POSTBOX_MARK,
      () => this.agreementHandler.setPostboxAgreement(),
      isGiven => isGiven && this.tellOfPostbox(TEXTS.receiveDocuments.activateMailboxSuccessfully),
    );
  }

  revokePostboxConsent(step: AbortSignal): Promise<boolean> {
    return this.change(
      step,
      POSTBOX_MARK,
      () => this.agreementHandler.deletePostboxAgreement(),
      () => this.tellOfPostbox(TEXTS.receiveDocuments.deactivateMailboxSuccessfully),
    );
  }

  /** To the data-protection statement of the company scheme. */
  giveDseConsent(step: AbortSignal): Promise<boolean> {
    return this.change(
      step,
      DSE_MARK,
      () => this.agreementHandler.setDseAgreement(),
      () => this.tellOfAcceptedDse(),
    );
  }

  revokeDseConsent(step: AbortSignal): Promise<boolean> {
    return this.change(
      step,
      DSE_MARK,
      () => this.agreementHandler.deleteDseAgreement(),
      () => this.tell(TEXTS.receiveDocuments.deactivateDseSuccessfully),
    );
  }

  private change<T>(step: AbortSignal, mark: string, change: () => Promise<T>, tell: (result: T) => unknown): Promise<boolean> {
    const { title, titleDse } = TEXTS.manageReceiveDocuments;
    this.store.dispatch(new HidePageValidationMessage());
    return this.loadingStep.loadAndShow(mark, change, tell, { signal: step, tellsAnyway: mark === DSE_MARK ? titleDse : title });
  }

  /** Without the postbox the timeline offers it, also to whom has once hidden the offer. */
  private tellOfPostbox(text: string): void {
    this.store.dispatch(new RemoveHiddenHint(POSTBOX_HINT));
    this.tell(text);
  }

  /** The message dispatched last is read first, and stays until then. */
  private tellOfAcceptedDse(): void {
    // Not awaited: the consent is given, also when it cannot be read again now.
    void this.agreementHandler.checkDseAgreement();
    this.store.dispatch(new LoadContracts());
    this.tell(TEXTS.receiveDocuments.activateDseSuccessfully);
    this.tell(TEXTS.manageReceiveDocuments.activateDseToast, 'SuccessPermanent');
  }

  private tell(text: string, type: ToastType = 'Success'): void {
    this.store.dispatch(new ShowMessageAsToast(text, type));
  }
}
