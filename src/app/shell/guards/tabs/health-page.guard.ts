/*
 * Lets signed-in users into the health area while the feature 'healthAreaEnabled' is on, and leads
 * them home while it is off.
 */
import { Injectable } from '@angular/core';
import { HOME_ROUTE_URL } from '../../../core/navigation/route-paths';
import { SignedInPageGuard } from './signed-in-page.guard';

@Injectable({ providedIn: 'root' })
export class HealthPageGuard extends SignedInPageGuard {
  static readonly COMPONENT_NAME = 'HealthPageGuard';

  protected override decide(): boolean {
    return this.featureToggles.featureEnabled('healthAreaEnabled') || this.leadTo(HOME_ROUTE_URL);
  }
}
