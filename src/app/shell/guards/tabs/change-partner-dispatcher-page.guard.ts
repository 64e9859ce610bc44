import { Injectable } from '@angular/core';
import { CHANGE_PARTNER_SELECTION_ROUTE_URL } from '../../../core/navigation/route-paths';
import { SignedInPageGuard } from './signed-in-page.guard';

/** Skips the question what is to be changed when only one of the two can be. */
@Injectable({ providedIn: 'root' })
export class ChangePartnerDispatcherPageGuard extends SignedInPageGuard {
  static readonly COMPONENT_NAME = 'ChangePartnerDispatcherPageGuard';

  protected override decide(): boolean {
    const canChangeAddress = this.featureToggles.featureEnabled('changeAddress');
    const canChangeName = this.featureToggles.featureEnabled('changeName');
    if (canChangeAddress === canChangeName) {
      return true;
    }
    return this.leadTo(CHANGE_PARTNER_SELECTION_ROUTE_URL, {
      selectedProcess: canChangeAddress ? 'changeAddress' : 'changePartnerName',
    });
  }
}
