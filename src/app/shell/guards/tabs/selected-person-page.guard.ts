import { Injectable } from '@angular/core';
import { CONTRACT_ROUTE_URL } from '../../../core/navigation/route-paths';
import { UserState } from '../../../core/user-state/user.state';
import { SignedInPageGuard } from './signed-in-page.guard';

/** For pages that change the data of the person who was selected before. */
@Injectable({ providedIn: 'root' })
export class SelectedPersonPageGuard extends SignedInPageGuard {
  static readonly COMPONENT_NAME = 'SelectedPersonPageGuard';

  protected override decide(): boolean {
    return !!this.store.selectSnapshot(UserState.selectedReducedPerson) || this.leadTo(CONTRACT_ROUTE_URL);
  }
}
