/*
 * Adds to the shared consent form what is special to the web mailbox: the login is repeated with
 * the consent, and the page for the e-mailed code follows. The base class calls repeatLogin on
 * submit, shows its failures and clears the consent after a success.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LOGIN_WEBPOSTFACH_TAN_REDEEM_ROUTE_URL } from '../../core/navigation/route-paths';
import { WebpostfachLoginHandlerService } from '../web-login/webpostfach-login-handler.service';
import { CONSENT_PAGE_PARTS, ConsentAppUpdateForm } from './consent-app-update-form';

/** For the web mailbox, whose user is e-mailed a code for the login with the consent. */
@Component({
  selector: 'app-consent-app-update-webpostfach',
  imports: CONSENT_PAGE_PARTS,
  templateUrl: './consent-app-update.html',
  styleUrl: '../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsentAppUpdateWebpostfachPage extends ConsentAppUpdateForm {
  protected override readonly pageName = 'ConsentAppUpdateWebpostfachPage';
  protected override readonly hasTitle = false;

  private readonly webLogin = inject(WebpostfachLoginHandlerService);

  protected override async repeatLogin(): Promise<void> {
    // A refusal rejects here, so the navigation is skipped and the consent stays given for another
    // try.
    await this.webLogin.loginUserWithAcceptedConsent();
    await this.navigateToTanRedeem();
  }

  private async navigateToTanRedeem(): Promise<void> {
    await this.routingHandler.navigate([LOGIN_WEBPOSTFACH_TAN_REDEEM_ROUTE_URL], { replaceUrl: true });
  }
}
