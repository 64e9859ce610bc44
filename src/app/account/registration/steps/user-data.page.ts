/*
 * Asks for the person's data and finds out whether an account can be opened for them. On submit
 * the form is checked on the device first and then by the insurer: a yes leads to the account
 * data, a no to another page with a hint, and an error stays here as a message. The form is tied
 * to the store, so the other steps can read the entries. Going on also starts a request for the
 * sales channel that runs beside the navigation.
 */
import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { SetUserClearName } from '../../../core/app-state/app.actions';
import { isIncomplete } from '../../../core/forms/is-incomplete';
import { ValidationService } from '../../../core/forms/validation.service';
import { HidePageValidationMessage } from '../../../core/messages/message.actions';
import { ACCOUNT_DATA_ROUTE_URL, ACCOUNT_USER_DATA2_ROUTE_URL, REGISTER_DEVICE_ROUTE_URL } from '../../../core/navigation/route-paths';
import { SessionState } from '../../../core/session-state/session.state';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { SetDistributionChannel } from '../../../core/user-state/user.actions';
import { AccountPage } from '../../../shell/form-pages/account-page';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../../ui/buttons/secondary-button.component';
import { InputItemComponent } from '../../../ui/fields/input-item.component';
import { ImageHeaderComponent } from '../../../ui/headers/image-header.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { BirthDateFieldComponent } from '../birth-date-field.component';
import { actionsForTypedName } from '../customer-identity';
import { identityFields } from '../identity-fields';
import { ForgetRegistrationPassword } from '../user-registration.actions';
import { ProcessIndicatorComponent } from './process-indicator.component';
import { UserRegistrationHandlerService } from '../user-registration-handler.service';

/** The first step: who wants to open an account. */
@Component({
  selector: 'app-user-data',
  imports: [
    BirthDateFieldComponent,
    ImageHeaderComponent,
    InputItemComponent,
    IonContent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ProcessIndicatorComponent,
    ReactiveFormsModule,
    SecondaryButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './user-data.page.html',
  styleUrls: ['../../../ui/layout/form-page.css', './registration-step.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserDataPage extends AccountPage {
  protected override readonly pageName = 'UserDataPage';

  private readonly registration = inject(UserRegistrationHandlerService);
  private readonly isIos = this.store.selectSignal(SessionState.isIos);

  protected readonly formPath = 'userRegistration.userDataForm';
  protected readonly userDataForm = new FormGroup(identityFields(inject(ValidationService)));
  protected readonly isIncomplete = isIncomplete(this.userDataForm);
  protected readonly isSpacerShown = signal(false);

  /**
   * A required child can be read only once the view exists; before that Angular throws. Both
   * children are therefore used in event handlers alone, not while the class is being set up.
   */
  private readonly birthDateField = viewChild.required(BirthDateFieldComponent);
  private readonly insuranceNumberField = viewChild.required<InputItemComponent>('insuranceNumber');

  /**
   * Each change hides the message of the page, which belonged to the earlier entries. The focus
   * jumps to the insurance number only when the date is complete, so that nobody is interrupted
   * while typing.
   */
  protected birthdayValueChanged(isDate: boolean): void {
    this.store.dispatch(new HidePageValidationMessage());
    if (isDate) {
      this.insuranceNumberField().setFocus();
    }
  }

  protected infoToggled(isOpen: boolean): void {
    // The spacer appears only on iOS and only while the info is open; closing it sets false on
    // every platform.
    this.isSpacerShown.set(isOpen && this.isIos());
  }

  protected async submitUserData(): Promise<void> {
    const isComplete = this.isComplete(this.userDataForm);
    // Called before the early return, so that a faulty date is marked together with the other
    // fields even when the form is not complete.
    this.birthDateField().handleError();
    if (!isComplete) {
      return;
    }
    await this.runAction('Next', async () => {
      await this.sendEntries({
        send: () => this.registration.checkUserAccountCreationPossible(),
        // False is a regular answer here and means that the person already has an account. Other
        // refusals reject the promise and end as a message on this page.
        take: isPossible => (isPossible ? this.goOn() : this.leaveWithHint(ACCOUNT_USER_DATA2_ROUTE_URL, 'userAlreadyRegistered')),
      });
    });
  }

  protected async abortUserRegistration(): Promise<void> {
    this.webtrekk.trackAction(`${this.pageName}.Cancel`);
    // The password and the clear name go before the page changes. The address and the personal
    // data stay in their forms, which saves typing on a second try.
    this.store.dispatch([new ForgetRegistrationPassword(), new SetUserClearName('')]);
    await this.routingHandler.navigate([REGISTER_DEVICE_ROUTE_URL], { replaceUrl: true }, true);
  }

  private async goOn(): Promise<void> {
    // Takes the values as typed, from all controls of the form, and turns them into the actions
    // for the name before the next step opens.
    this.store.dispatch(actionsForTypedName(this.userDataForm.getRawValue()));
    // Deliberately not awaited: a slow answer must not hold up the next step.
    void this.getDistributionChannel();
    await this.routingHandler.navigate([ACCOUNT_DATA_ROUTE_URL], { replaceUrl: true });
  }

  /** Nobody waits for it. Whoever is signed in by then has the channel of the account. */
  private async getDistributionChannel(): Promise<void> {
    const channel = await this.registration.getDistributionChannel();
    // Checked after the wait and not before, because the user may have signed in meanwhile, and a
    // late answer would then overwrite the channel of the account. A request that failed gives
    // undefined, which is stored like any other answer.
    if (!this.store.selectSnapshot(SessionState.userLoggedIn)) {
      this.store.dispatch(new SetDistributionChannel(channel));
    }
  }
}
