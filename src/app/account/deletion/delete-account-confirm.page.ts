/*
 * Asks for the password and then has the account marked for deletion, closes a postbox that may be
 * open and reports the success. These steps run one after the other under the overlay of the base
 * class. After waiting for the backend, the code asks whether the attempt still concerns the
 * person signed in before it shows anything. Someone still on the page is led to the success page,
 * and someone who has left it gets a toast.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { RemoveHiddenHint } from '../../core/app-state/app.actions';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { UserState } from '../../core/user-state/user.state';
import { AgreementHandlerService } from '../../menu/consents/agreement-handler.service';
import { ResetCheckPasswordData } from '../../menu/settings/setup.actions';
import { MenuPageTopicHandlerService } from '../../menu/topics/menu-page-topic-handler.service';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../ui/buttons/secondary-button.component';
import { HiddenUsernameComponent } from '../../ui/fields/hidden-username.component';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { Attempt } from '../credentials/account-change.page';
import { AccountDeletionFormPage, DELETION } from './account-deletion-form.page';

/** The timeline's hint that offers the electronic postbox. */
const POSTBOX_HINT = 'documents';

/** Has the account marked for deletion. */
@Component({
  selector: 'app-delete-account-confirm',
  imports: [
    ButtonRowContainerComponent,
    HiddenUsernameComponent,
    InputItemComponent,
    IonContent,
    NewHeadlineComponent,
    NewTextComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    SecondaryButtonComponent,
    TextHeaderComponent,
    TranslatePipe,
  ],
  templateUrl: './delete-account-confirm.page.html',
  styleUrl: '../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeleteAccountConfirmPage extends AccountDeletionFormPage {
  protected override readonly pageName = 'DeleteAccountConfirmPage';

  private readonly agreements = inject(AgreementHandlerService);
  private readonly topics = inject(MenuPageTopicHandlerService);
  private readonly toaster = inject(ToasterService);

  /**
   * Counts the refusal before the base class closes the menu.
   */
  protected override closeMenu(): void {
    this.webtrekk.trackAction(`${this.pageName}.NeinAbbrBut`);
    super.closeMenu();
  }

  /**
   * Goes through the password check of the base class, because deleteAccount does not check
   * anything itself.
   */
  protected initiateAccountDeletion(): Promise<void> {
    return this.confirmWithPassword(() => this.deleteAccount());
  }

  protected async deleteAccount(): Promise<void> {
    await this.runUnderOverlay('JaLoeschBut', async attempt => {
      // The two answer different questions: step is aborted when the person has left the page,
      // wish tells whether the result still belongs to whoever is signed in.
      const { step, wish } = attempt;
      const isMarked = await this.account.markAccountForDeletion();
      // Has to come before either message, or somebody who signed in meanwhile would hear about
      // another person's account.
      if (!(await wish.isCurrent())) {
        return;
      }
      if (!isMarked) {
        this.loadingStep.showFailure(TEXTS.deleteAccountConfirm.failed, step, DELETION);
        return;
      }
      // Runs after the marking, so a failed request leaves the postbox as it was. If there is
      // none, the right side is skipped and false is passed on.
      const previousPostboxActivationState = this.mayHavePostbox() && (await this.closePostbox(attempt));
      // Asked a second time, since the person may have changed while the postbox was being closed.
      if (await wish.isCurrent()) {
        this.tellSuccess(previousPostboxActivationState, step);
      }
    });
  }

  /** Where the consents of an activated account could not be read, letters may come into an app that is about to end. */
  private mayHavePostbox(): boolean {
    const isKnown = this.store.selectSnapshot(UserState.postboxConsented);
    // A known false stays false, as the fallback applies to null and undefined alone. With an
    // unknown consent, auth level 2 gives true and the closing is attempted.
    return isKnown ?? this.store.selectSnapshot(UserState.authLevel2);
  }

  /** When it fails, the account is to be deleted all the same, and its letters still arrive in the app. */
  private async closePostbox({ step, wish }: Attempt): Promise<boolean> {
    try {
      await this.agreements.deletePostboxAgreement();
      return true;
    } catch (error) {
      // The error is shown to the person concerned, but false is returned in any case, so
      // deleteAccount carries on to report the success.
      if (await wish.isCurrent()) {
        this.loadingStep.showError(error, '', step, TEXTS.setup.changeDigitalConsent);
      }
      return false;
    }
  }

  private tellSuccess(isPostboxClosed: boolean, step: AbortSignal): void {
    // Done on both ways out: the hint may appear again, the request is logged, and the password is
    // cleared from the store even if the page is gone.
    this.store.dispatch([
      new RemoveHiddenHint(POSTBOX_HINT),
      new AddLogStatement('ADDITIONAL_INFO', 'password deletion requested'),
      new ResetCheckPasswordData(),
    ]);
    if (step.aborted) {
      // Whoever has gone on to something else must not be interrupted. How to take it back stands on the home page.
      const { title, textPostfach1 } = TEXTS.deleteAccountSuccess;
      // With a closed postbox the toast adds, after a line break, that letters come by post again.
      // Otherwise the title stands alone.
      const text = isPostboxClosed ? `${title}<br/>${textPostfach1}` : title;
      this.store.dispatch(new ShowMessageAsToast(text, 'Info', 'untilClosed', DELETION));
    } else {
      // Removes an earlier notice on the same subject, such as that of a failed attempt, which the
      // success has made untrue.
      this.toaster.withdrawToast(DELETION);
      this.topics.openDeleteAccountSuccessPage(isPostboxClosed);
    }
  }
}
