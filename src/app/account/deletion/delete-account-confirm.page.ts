import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { RemoveHiddenHint } from '../../core/app-state/app.actions';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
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
import { AccountDeletionFormPage } from './account-deletion-form.page';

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

  protected override closeMenu(): void {
    this.webtrekk.trackAction(`${this.pageName}.NeinAbbrBut`);
    super.closeMenu();
  }

  protected initiateAccountDeletion(): Promise<void> {
    return this.confirmWithPassword(() => this.deleteAccount());
  }

  protected async deleteAccount(): Promise<void> {
    await this.runUnderOverlay('JaLoeschBut', async ({ step, visit }) => {
      const hadPostbox = !!this.store.selectSnapshot(UserState.postboxActivated);
      const isMarked = await this.account.markAccountForDeletion();
      if (isMarked && visit.isCurrent()) {
        const previousPostboxActivationState = hadPostbox && (await this.closePostbox({ step, visit }));
        this.tellSuccess(previousPostboxActivationState, { step, visit });
      } else if (visit.isCurrent()) {
        this.loadingStep.showFailure(TEXTS.deleteAccountConfirm.failed, step);
      }
    });
  }

  /** When it fails, the account is to be deleted all the same, and its letters still arrive in the app. */
  private async closePostbox({ step, visit }: Attempt): Promise<boolean> {
    try {
      await this.agreements.deletePostboxAgreement();
      return true;
    } catch (error) {
      if (visit.isCurrent()) {
        this.loadingStep.showError(error, '', step);
      }
      return false;
    }
  }

  private tellSuccess(isPostboxClosed: boolean, { step, visit }: Attempt): void {
    if (!visit.isCurrent()) {
      return;
    }
    this.store.dispatch([
      new RemoveHiddenHint(POSTBOX_HINT),
      new AddLogStatement('ADDITIONAL_INFO', 'password deletion requested'),
      new ResetCheckPasswordData(),
    ]);
    if (step.aborted) {
      // Whoever has gone on to something else must not be interrupted. How to take it back stands on the home page.
      const { title, textPostfach1 } = TEXTS.deleteAccountSuccess;
      this.store.dispatch(new ShowMessageAsToast(isPostboxClosed ? `${title}<br/>${textPostfach1}` : title, 'Info', 'untilClosed'));
    } else {
      this.topics.openDeleteAccountSuccessPage(isPostboxClosed);
    }
  }
}
