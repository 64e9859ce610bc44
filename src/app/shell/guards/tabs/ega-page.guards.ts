import { Injectable } from '@angular/core';
import { AppState } from '../../../core/app-state/app.state';
import { HEALTH_ROUTE_URL, HEALTH_WRONG_AUTH_LEVEL_ROUTE_URL } from '../../../core/navigation/route-paths';
import { UserState } from '../../../core/user-state/user.state';
import { RedirectingGuard } from '../redirecting.guard';

// The electronic health record is for customers with full coverage. The login is tested by the guard before these. Whoever
// learns on the way that the coverage has changed is led to what there is for them.

@Injectable({ providedIn: 'root' })
export class EgaTeaserPageGuard extends RedirectingGuard {
  static readonly COMPONENT_NAME: string = 'EgaTeaserPageGuard';

  override canActivate(): boolean {
    return this.store.selectSnapshot(AppState.isFullCoverage) || this.leadTo(HEALTH_ROUTE_URL);
  }
}

@Injectable({ providedIn: 'root' })
export class EgaPageGuard extends EgaTeaserPageGuard {
  static override readonly COMPONENT_NAME = 'EgaPageGuard';
}

@Injectable({ providedIn: 'root' })
export class EgaAuthlevelPageGuard extends RedirectingGuard {
  static readonly COMPONENT_NAME = 'EgaAuthlevelPageGuard';

  override canActivate(): boolean {
    if (!this.store.selectSnapshot(AppState.isFullCoverage)) {
      return this.leadTo(HEALTH_ROUTE_URL);
    }
    return this.store.selectSnapshot(UserState.authLevel2) || this.leadOnTo(HEALTH_WRONG_AUTH_LEVEL_ROUTE_URL);
  }
}
