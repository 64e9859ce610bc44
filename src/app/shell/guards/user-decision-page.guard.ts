import { Injectable, inject } from '@angular/core';
import { CanActivate } from '@angular/router';
import { Store } from '@ngxs/store';
import { SessionState } from '../../core/session-state/session.state';

/** Opens the recording page only for somebody who wants to record something. */
@Injectable({ providedIn: 'root' })
export class UserDecisionPageGuard implements CanActivate {
  static readonly COMPONENT_NAME = 'UserDecisionPageGuard';

  private readonly store = inject(Store);

  canActivate(): boolean {
    return !!this.store.selectSnapshot(SessionState.receiptTypeToRecord);
  }
}
