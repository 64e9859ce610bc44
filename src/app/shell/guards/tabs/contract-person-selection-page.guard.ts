/*
 * Opens the choice of a person only if there are at least two, and otherwise leads on to the
 * choice of a contract.
 */
import { Injectable } from '@angular/core';
import { CONTRACT_CONTRACT_SELECTION_ROUTE_URL } from '../../../core/navigation/route-paths';
import { ActivatedAccountPageGuard, CONTRACT_ACCESS } from './activated-account-page.guard';

/** Skips the choice of a person when there is only one. */
@Injectable({ providedIn: 'root' })
export class ContractPersonSelectionPageGuard extends ActivatedAccountPageGuard {
  static readonly COMPONENT_NAME = 'ContractPersonSelectionPageGuard';

  protected readonly access = CONTRACT_ACCESS;

  protected override decideForActivatedAccount(): boolean {
    if (!this.hasActiveContracts()) {
      return false;
    }
    // selectOnlyPerson also selects the person it finds, so this call does more than ask.
    return this.selectOnlyPerson() ? this.leadOnTo(CONTRACT_CONTRACT_SELECTION_ROUTE_URL) : true;
  }
}
