/*
 * Withdraws a requested deletion of the account once the user has confirmed with the password. The
 * inherited confirmWithPassword receives the withdrawal as a callback, which then runs under an
 * overlay and reports either a toast or a failure. Both outcomes lead to the start page, unless
 * the user's wish is outdated or the step has been aborted.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { HOME_ROUTE_URL } from '../../core/navigation/route-paths';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { MenuTopicHeaderComponent } from '../../menu/topics/menu-topic-header.component';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { HiddenUsernameComponent } from '../../ui/fields/hidden-username.component';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { InfoBoxComponent } from '../../ui/info/info-box.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { AccountDeletionFormPage, DELETION } from './account-deletion-form.page';

/** Takes a pending deletion of the account back. The consent to the electronic postbox does not return with it. */
@Component({
  selector: 'app-undelete-account-info',
  imports: [
    ButtonRowContainerComponent,
    HiddenUsernameComponent,
    InfoBoxComponent,
    InputItemComponent,
    IonContent,
    MenuTopicHeaderComponent,
    NewHeadlineComponent,
    NewTextComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './undelete-account-info.page.html',
  styleUrl: '../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UndeleteAccountInfoPage extends AccountDeletionFormPage {
  protected override readonly pageName = 'UndeleteAccountInfoPage';

  /**
   * Does not call super, so this tracking replaces whatever the base class does on entry. The
   * tracked name is "UndeleteAccountInfoPage.AccLoeschVormerk".
   */
  override ionViewWillEnter(): void {
    this.webtrekk.trackPage(`${this.pageName}.AccLoeschVormerk`);
  }

  /**
   * Passes an arrow function, so nothing is withdrawn before confirmWithPassword calls it, and
   * "this" stays bound to the page.
   */
  protected initiateAccountReactivation(): Promise<void> {
    return this.confirmWithPassword(() => this.stopAccountDeletion());
  }

  protected async stopAccountDeletion(): Promise<void> {
    await this.runUnderOverlay('AccLoeschAbbrBut', async ({ step, wish }) => {
      const isWithdrawn = await this.account.withdrawAccountDeletion();
      // The answer may arrive after the wish has lapsed. In that case there is no toast, no
      // failure and no navigation, even if the withdrawal itself succeeded.
      if (!(await wish.isCurrent())) {
        return;
      }
      // A false result is a refusal without an exception, so it needs its own message below.
      if (isWithdrawn) {
        this.store.dispatch([
          new AddLogStatement('ADDITIONAL_INFO', 'password deletion withdrawed'),
          new ShowMessageAsToast(TEXTS.undeleteAccount.successMessage, 'Success', undefined, DELETION),
        ]);
      } else {
        this.loadingStep.showFailure(TEXTS.undeleteAccount.failed, step, DELETION);
      }
      // Checked separately from the wish: the message is still given after an abort, but the user
      // is not pulled away from the page now open.
      if (!step.aborted) {
        await this.menuHelper.onNavigationButtonClickedEvent(HOME_ROUTE_URL);
      }
    });
  }
}
