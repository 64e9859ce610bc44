/*
 * Puts the login check before the rules of the subclasses: canActivate calls decide only for a
 * signed-in user and otherwise leads to the login.
 */
import { LOGIN_ROUTE_URL } from '../../../core/navigation/route-paths';
import { SessionState } from '../../../core/session-state/session.state';
import { RedirectingGuard } from '../redirecting.guard';

/** For pages that nobody sees without having signed in. */
export abstract class SignedInPageGuard extends RedirectingGuard {
  override canActivate(): boolean {
    return this.store.selectSnapshot(SessionState.userLoggedIn) ? this.decide() : this.leadTo(LOGIN_ROUTE_URL);
  }

  protected abstract decide(): boolean;
}
