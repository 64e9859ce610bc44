import { Injectable, inject } from '@angular/core';
import { CanActivate } from '@angular/router';
import { Store } from '@ngxs/store';
import { SessionState } from '../../core/session-state/session.state';

/** Keeps the recording page closed while sending is under maintenance; whoever starts a recording tells the user. */
@Injectable({ providedIn: 'root' })
export class SubmissionMaintenancePageGuard implements CanActivate {
  static readonly COMPONENT_NAME = 'SubmissionMaintenancePageGuard';

  private readonly store = inject(Store);

  canActivate(): boolean {
    return !this.store.selectSnapshot(SessionState.submissionMaintenanceError);
  }
}
