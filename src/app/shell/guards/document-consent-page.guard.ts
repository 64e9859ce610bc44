/*
 * Opens the page at the second auth level and leads everybody else elsewhere, with `leadTo` giving
 * the false that stops the navigation. The checks work on store snapshots, and their order
 * matters.
 */
import { Injectable } from '@angular/core';
import { ActivationCodeNavigationState } from '../../account/activation/activation-code-navigation-state.model';
import { AppState } from '../../core/app-state/app.state';
import { ENTER_ACTIVATION_CODE_ROUTE_URL, HOME_ROUTE_URL } from '../../core/navigation/route-paths';
import { SessionState } from '../../core/session-state/session.state';
import { UserState } from '../../core/user-state/user.state';
import { RedirectingGuard } from './redirecting.guard';

/** Electronic documents are for activated accounts, and not for customers of a company scheme alone. */
@Injectable({ providedIn: 'root' })
export class DocumentConsentPageGuard extends RedirectingGuard {
  static readonly COMPONENT_NAME = 'DocumentConsentPageGuard';

  override canActivate(): boolean {
    // Comes before the auth level, so a company customer is turned away even at level 2.
    if (this.store.selectSnapshot(AppState.isUserBKV)) {
      // Without a selected tab the way leads home.
      return this.leadTo(this.store.selectSnapshot(SessionState.selectedTabPage) || HOME_ROUTE_URL);
    }
    if (this.store.selectSnapshot(UserState.authLevel2)) {
      return true;
    }
    // Travels along as navigation state, so the activation code page can tell which consents are
    // to follow.
    const next: ActivationCodeNavigationState = {
      continueToEvkConsent: this.featureToggles.featureEnabled('hasEvk'),
      continueToDocumentConsent: true,
    };
    return this.leadTo(ENTER_ACTIVATION_CODE_ROUTE_URL, { ...next });
  }
}
