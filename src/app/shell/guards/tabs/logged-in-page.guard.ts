/*
 * Adds no condition of its own: the inherited login check alone decides here.
 */
import { Injectable } from '@angular/core';
import { SignedInPageGuard } from './signed-in-page.guard';

@Injectable({ providedIn: 'root' })
export class LoggedInPageGuard extends SignedInPageGuard {
  static readonly COMPONENT_NAME = 'LoggedInPageGuard';

  protected override decide(): boolean {
    return true;
  }
}
