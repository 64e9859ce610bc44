import { Injectable, inject } from '@angular/core';
import { CanActivate } from '@angular/router';
import { Store } from '@ngxs/store';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { ENTER_ACTIVATION_CODE_ROUTE_URL, HOME_ROUTE_URL } from '../../core/navigation/route-paths';
import { SessionState } from '../../core/session-state/session.state';
import { UserState } from '../../core/user-state/user.state';
import { RoutingHandlerService } from '../navigation/routing-handler.service';

/** Electronic documents are for activated accounts, and not for customers of a company scheme alone. */
@Injectable({ providedIn: 'root' })
export class DocumentConsentPageGuard implements CanActivate {
  static readonly COMPONENT_NAME = 'DocumentConsentPageGuard';

  private readonly store = inject(Store);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly routingHandler = inject(RoutingHandlerService);

  canActivate(): boolean {
    if (this.store.selectSnapshot(AppState.isUserBKV)) {
      return this.refuse(this.store.selectSnapshot(SessionState.selectedTabPage) || HOME_ROUTE_URL);
    }
    if (this.store.selectSnapshot(UserState.authLevel2)) {
      return true;
    }
    return this.refuse(ENTER_ACTIVATION_CODE_ROUTE_URL, {
      continueToEvkConsent: this.featureToggles.featureEnabled('hasEvk'),
      continueToDocumentConsent: true,
    });
  }

  private refuse(route: string, state?: Record<string, boolean>): false {
    void this.routingHandler.navigate([route], { replaceUrl: true, state });
    return false;
  }
}
