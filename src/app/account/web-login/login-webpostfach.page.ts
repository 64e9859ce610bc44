/*
 * Shows the login form of the web mailbox and leads from it to the page of the code, to the
 * consent page, or to an error message on the form itself. Entering the page resets the form and
 * shows the reason that the navigation brought along. A submit starts the features, logs out,
 * checks the account and has a code sent unless one is still pending. The credentials are not
 * passed on as arguments: the login handler reads them from the store.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { LoginHandlerService } from '../../backend/account/login-handler.service';
import { isIncomplete } from '../../core/forms/is-incomplete';
import { HidePageValidationMessage } from '../../core/messages/message.actions';
import {
  CONSENT_APP_UPDATE_WEBPOSTFACH_ROUTE_URL,
  LOGIN_WEBPOSTFACH_TAN_REDEEM_ROUTE_URL,
  RESET_PASSWORD_NOT_POSSIBLE_ROUTE_URL,
} from '../../core/navigation/route-paths';
import { ServiceStarterService } from '../../core/start-up/service-starter.service';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { LinkComponent } from '../../ui/buttons/link.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { ImageHeaderComponent } from '../../ui/headers/image-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { AccountPage, LONGEST_STEP } from '../../shell/form-pages/account-page';
import { ResetLoginForm } from '../login/login.actions';
import { WebpostfachLoginHandlerService } from './webpostfach-login-handler.service';

/** What the page says when it opens: the key of an error text. */
export interface LoginWebpostfachPageState {
  reason: 'webpostfachTanExpired';
}

/** The first page of the web mailbox. It asks for the credentials, for which a code is then e-mailed. */
@Component({
  selector: 'app-login-webpostfach',
  imports: [
    ImageHeaderComponent,
    InputItemComponent,
    IonContent,
    LinkComponent,
    NewPagetitleComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './login-webpostfach.page.html',
  styleUrl: '../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginWebpostfachPage extends AccountPage {
  protected override readonly pageName = 'LoginWebpostfachPage';

  private readonly loginHandler = inject(LoginHandlerService);
  private readonly menuHelper = inject(MenuHelper);
  private readonly webLogin = inject(WebpostfachLoginHandlerService);
  private readonly services = inject(ServiceStarterService);

  /**
   * Where the NGXS form plugin keeps the form in the store. The login handler takes the
   * credentials from the login state and not from `form`, so the two must stay connected through
   * this path.
   */
  protected readonly formPath = 'login.loginAccountDataForm';
  protected readonly form = new FormGroup({
    eMail: new FormControl('', { nonNullable: true, validators: Validators.required }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly isIncomplete = isIncomplete(this.form);

  /**
   * Read while the page is created, from the navigation that opened it. Undefined when that
   * brought no state along.
   */
  private reason = this.routingHandler.getRoutingExtrasState<LoginWebpostfachPageState>()?.reason;

  override ionViewWillEnter(): void {
    void this.menuHelper.closeMenuAndAllOverlays();
    // Goes first: the old message must be hidden before a reason is shown, or the reason would
    // vanish with it.
    this.store.dispatch([new ResetLoginForm(), new HidePageValidationMessage()]);
    if (this.reason) {
      void this.showFailure(this.reason);
      // Ionic can enter a page again without creating it anew. Forgetting the reason keeps it from
      // showing a second time.
      this.reason = undefined;
    }
    super.ionViewWillEnter();
  }

  protected async startWebpostfachLogin(): Promise<void> {
    if (!this.isComplete(this.form)) {
      return;
    }
    await this.runAction('RegisterUser', async () => {
      // Not awaited, so the work begins while the overlay is still opening.
      void this.loading.presentLoading(LONGEST_STEP);
      try {
        await this.services.startFeatures();
        await this.loginHandler.logoutUser();
        if (await this.webLogin.checkAccountExists()) {
          await this.loginUserWebpostfach();
        } else {
          await this.showFailure('716a');
        }
      } catch (error) {
        // True means that the user was led to the consent page, where an error message would be
        // out of place.
        if (!(await this.leaveForConsent(error, CONSENT_APP_UPDATE_WEBPOSTFACH_ROUTE_URL))) {
          await this.showFailure(error);
        }
      } finally {
        // Runs after each outcome: success, an unknown account, consent and failure.
        await this.loading.dismissLoading();
      }
    });
  }

  /** Which only the app can help with. */
  protected async onForgotPasswordClicked(): Promise<void> {
    this.webtrekk.trackAction(`${this.pageName}.ResetPassword`);
    await this.routingHandler.navigate([RESET_PASSWORD_NOT_POSSIBLE_ROUTE_URL]);
  }

  private async loginUserWebpostfach(): Promise<void> {
    // Somebody who comes back with the same credentials while the code is valid goes straight on
    // to enter it, without a second e-mail.
    if (!this.webLogin.isTanPending()) {
      await this.webLogin.loginUser();
    }
    // Replaces this page in the history, so that going back does not return to the filled-in
    // login.
    await this.routingHandler.navigate([LOGIN_WEBPOSTFACH_TAN_REDEEM_ROUTE_URL], { replaceUrl: true });
  }
}
