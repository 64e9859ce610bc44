/*
 * Redeems the e-mailed code and leads to the home page, or answers the refusal. A submit goes
 * through redeemTan. Success empties the form and opens the mailbox, while a refusal is sorted by
 * its gateway code: an expired code leads back to the login page, a void one has a new code
 * requested at once, and any other is just shown. Messages wait until the loading overlay is gone.
 * The flag wasNearlyVoid carries what is known from one refusal to the next, and the hint on the
 * code's remaining time runs alongside.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { WRONG_CODES, gatewayCode, hasGatewayCode } from '../../backend/gateway/idm-adapter.service';
import { SetIgnoreWebpostfachNavigationHint } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { isIncomplete } from '../../core/forms/is-incomplete';
import { ValidationService } from '../../core/forms/validation.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { HOME_ROUTE_URL, LOGIN_WEBPOSTFACH_ROUTE_URL } from '../../core/navigation/route-paths';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { ImageHeaderComponent } from '../../ui/headers/image-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewSubtitleComponent } from '../../ui/text-blocks/new-subtitle.component';
import { AccountPage, LONGEST_STEP } from '../../shell/form-pages/account-page';
import { CodeHint, textOfNewCode } from '../login/code-hint';
import { WebpostfachResetTanRequestState } from '../login/login-webpostfach-tan-request.actions';
import { ResetLoginTanForm } from '../login/login.actions';
import { LoginState } from '../login/login.state';
import { LoginWebpostfachPageState } from './login-webpostfach.page';
import { WebpostfachLoginHandlerService } from './webpostfach-login-handler.service';

/** Refusals after which no further try counts: the user needs a new code. */
const VOID_TAN_CODES = [gatewayCode.loginCodeVoid, gatewayCode.wrongCodeTooOften];
/** What its toast tells of. */
const NEW_CODE = 'new code';

const isWrongCode = (refusal: unknown) => WRONG_CODES.some(code => hasGatewayCode(refusal, code));

/** Takes the code that was e-mailed for the credentials, and opens the web mailbox. */
@Component({
  selector: 'app-login-webpostfach-tan-redeem',
  imports: [
    ImageHeaderComponent,
    InputItemComponent,
    IonContent,
    NewPagetitleComponent,
    NewSubtitleComponent,
    NgxsFormDirective,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    ReactiveFormsModule,
    TenantPictureComponent,
  ],
  templateUrl: './login-webpostfach-tan-redeem.page.html',
  styleUrl: '../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginWebpostfachTanRedeemPage extends AccountPage {
  protected override readonly pageName = 'LoginWebpostfachTanRedeemPage';

  private readonly errorMessageMapper = inject(ErrorMessageMapperService);
  private readonly toaster = inject(ToasterService);
  private readonly webLogin = inject(WebpostfachLoginHandlerService);
  /**
   * Required, so reading it before the view exists throws. It is used only in answers to a submit.
   */
  private readonly tanField = viewChild.required(InputItemComponent);

  protected readonly texts = TEXTS.tanRedeem;
  protected readonly formPath = 'login.loginTanDataForm';
  protected readonly form = new FormGroup({
    tan: new FormControl('', {
      nonNullable: true,
      validators: Validators.required,
      asyncValidators: inject(ValidationService).validateTan,
    }),
  });
  protected readonly isIncomplete = isIncomplete(this.form);

  /**
   * Read once, when the page is created. It must stand above the hint, whose initializer uses it.
   */
  private readonly eMail = this.store.selectSnapshot(LoginState.loginAccountDataFormModel).eMail;
  /**
   * The hint gets functions in place of values, so that it sees the state at the time it asks, not
   * that of the page's creation.
   */
  protected readonly hint = new CodeHint({
    eMail: this.eMail,
    minutesLeft: () => this.webLogin.minutesLeft(),
    // While a submit is running or after the login, the outcome no longer depends on the time
    // left.
    isDecided: () => this.actionInProgress() || this.isLoggedIn(),
    leaveForNewCode: () => this.leaveForNewTan(),
  });

  /** After two wrong tries one more makes the code void. Without them it has been used, by a try whose answer was lost. */
  private wasNearlyVoid = false;

  /**
   * Field initializers run right after super(), so the hint is complete when it starts to follow.
   */
  constructor() {
    super();
    this.hint.follow();
  }

  protected async submitTan(): Promise<void> {
    if (!this.isComplete(this.form)) {
      return;
    }
    // The toast about a new code is permanent and would otherwise still be there during the next
    // try.
    this.toaster.withdrawToast(NEW_CODE);
    await this.runAction('Next', async () => {
      // Not awaited, so that the login does not wait for the overlay to appear.
      void this.loading.presentLoading(LONGEST_STEP);
      try {
        await this.webLogin.redeemTan();
        // Waits for the overlay to go before the page changes. The finally block dismisses once
        // more, which also covers the way out through an expired code.
        await this.loading.dismissLoading(true);
        // Signed out again meanwhile, the user is on the way to the login page.
        if (this.isLoggedIn()) {
          await this.openMailbox();
        }
      } catch (error) {
        await this.answerRefusal(error);
      } finally {
        await this.loading.dismissLoading();
      }
    });
  }

  private async leaveForNewTan(): Promise<void> {
    this.store.dispatch(new WebpostfachResetTanRequestState());
    // The reason travels in the navigation state, and satisfies checks it against what the login
    // page expects.
    const state = { reason: 'webpostfachTanExpired' } satisfies LoginWebpostfachPageState;
    await this.routingHandler.navigate([LOGIN_WEBPOSTFACH_ROUTE_URL], { replaceUrl: true, state });
  }

  private async openMailbox(): Promise<void> {
    // The code has been used by now, so it must not be found in the form at the next login.
    this.store.dispatch(new ResetLoginTanForm());
    this.showInfoPopup();
    await this.routingHandler.navigate([HOME_ROUTE_URL], { replaceUrl: true });
  }

  /** After every second login. */
  private showInfoPopup(): void {
    // A set flag uses itself up: it suppresses the popup once and is cleared. Accepted at login 1,
    // the popup is left out at login 2 and comes again at login 3. If it is not accepted, the flag
    // stays false and the popup comes at the next login too.
    if (this.store.selectSnapshot(AppState.isIgnoreWebpostfachNavigationHint)) {
      this.store.dispatch(new SetIgnoreWebpostfachNavigationHint(false));
      return;
    }
    const { infoboxNoBrowserBackTitle: title, infoboxNoBrowserBackText: text } = TEXTS.webpostfach;
    const accept = () => this.store.dispatch(new SetIgnoreWebpostfachNavigationHint(true));
    this.toaster.presentToastWithAcceptButton(title, text, this.pageName, accept, true);
  }

  /**
   * Gets every failure of the submit, not only wrong codes. What is not recognised goes on to
   * showError.
   */
  private async answerRefusal(refusal: unknown): Promise<void> {
    // Must come first and return: the page is left, so there is no field to give a message to.
    if (hasGatewayCode(refusal, gatewayCode.codeExpired)) {
      await this.leaveForNewTan();
      return;
    }
    const isVoid = VOID_TAN_CODES.some(code => hasGatewayCode(refusal, code));
    // Both branches give a function, not a message, because nothing may be shown until the overlay
    // has gone. A new code is requested before that, while the overlay still covers the page.
    const showAnswer = isVoid ? await this.requestNewTan(refusal) : () => this.showError(refusal);
    // The focus that returns to the field takes its message away.
    await this.loading.dismissLoading(true);
    this.forgiveEmptyField(); // which the browser may have left only now, as the overlay took its focus
    showAnswer();
    // Set last, since requestNewTan has to read the value of the try before. A plain wrongCode
    // gives false, another of the WRONG_CODES gives true, and any other failure gives false again.
    this.wasNearlyVoid = isWrongCode(refusal) && !hasGatewayCode(refusal, gatewayCode.wrongCode);
  }

  /** The app has emptied it, not the user. */
  private forgiveEmptyField(): void {
    this.form.markAsUntouched();
    this.tanField().handleError();
  }

  /** Tells the user that there is a new code, as the text of the refusal does, too, or why there is none. */
  private async requestNewTan(refusal: unknown): Promise<() => void> {
    try {
      // The login with the credentials is what has a code e-mailed, so repeating it gives a new
      // one.
      await this.webLogin.loginUser();
      this.forgiveEmptyField();
      // The time left is now that of the new code.
      this.hint.showTimeLeft();
      // Tells why the code was void. If the try before had set wasNearlyVoid, this one was a wrong
      // try too many and the text of the refusal is shown. If it had not, and the refusal is no
      // wrong code either, the user only learns that a new code is on its way.
      const isTooOften = isWrongCode(refusal) || this.wasNearlyVoid;
      return () => (isTooOften ? this.showError(refusal) : this.tellOfNewTan());
    } catch (error) {
      // No new code could be requested, so this error matters more to the user than the refusal
      // that led here.
      return () => this.showError(error);
    }
  }

  /** Stays while the user looks for the e-mail. */
  private tellOfNewTan(): void {
    this.store.dispatch(new ShowMessageAsToast(textOfNewCode(this.eMail), 'SuccessPermanent', undefined, NEW_CODE));
  }

  /**
   * A wrong code is reported at the field where it can be corrected, all else by the general
   * failure handling of the page.
   */
  private showError(error: unknown): void {
    if (isWrongCode(error)) {
      this.tanField().setError(this.errorMessageMapper.getErrorMessageFor(error));
      this.form.markAsUntouched();
    } else {
      void this.showFailure(error);
    }
  }

  private isLoggedIn(): boolean {
    // Asked anew each time, because the session can end while a submit is waiting.
    return this.store.selectSnapshot(SessionState.userLoggedIn);
  }
}
