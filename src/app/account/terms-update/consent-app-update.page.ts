/*
 * Adds to the shared consent form the login of the phone app. The base class calls repeatLogin on
 * submit, and a failure in any of its steps ends up in the error handling there, with the consent
 * kept.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LoginHandlerService } from '../../backend/account/login-handler.service';
import { AfterLoginHandlerService } from '../login/after-login-handler.service';
import { CONSENT_PAGE_PARTS, ConsentAppUpdateForm } from './consent-app-update-form';

/** For the phone app, whose user is signed in with the consent. */
@Component({
  selector: 'app-consent-app-update',
  imports: CONSENT_PAGE_PARTS,
  templateUrl: './consent-app-update.html',
  styleUrl: '../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsentAppUpdatePage extends ConsentAppUpdateForm {
  protected override readonly pageName = 'ConsentAppUpdatePage';
  protected override readonly hasTitle = true;

  private readonly loginHandler = inject(LoginHandlerService);
  private readonly afterLogin = inject(AfterLoginHandlerService);

  protected override async repeatLogin(): Promise<void> {
    await this.loginHandler.autoReloginUserWithAcceptedConsent();
    await this.afterLogin.execute();
    // The overlay goes before the app is entered. The base class dismisses it once more in its
    // finally block, which also covers failures before this line.
    await this.loading.dismissLoading(true);
    await this.afterLogin.enterApp();
  }
}
