/*
 * Guards the three hint pages for accounts that are not activated. None of them names a hintPage
 * in its access, so the inherited decide returns true for such an account and the hint opens. For
 * an activated account decideForActivatedAccount closes the hint and leads to the real page.
 */
import { Injectable } from '@angular/core';
import {
  CONTRACT_PERSON_SELECTION_ROUTE_URL,
  EGA_CONSENT_ROUTE_URL,
  HEALTH_ROUTE_URL,
  HOME_ROUTE_URL,
  MAIN_CONTRACT_ROUTE_URL,
  REQUEST_CERTIFICATE_ROUTE_URL,
} from '../../../core/navigation/route-paths';
import { Access, ActivatedAccountPageGuard } from './activated-account-page.guard';

// Each hint says that the account is not activated yet. Once it is, the way leads on to what the hint stood for.

@Injectable({ providedIn: 'root' })
export class WrongAuthLevelPageGuard extends ActivatedAccountPageGuard {
  static readonly COMPONENT_NAME = 'WrongAuthLevelPageGuard';

  protected readonly access: Access = { feature: 'contractEnabled', withoutFeature: HOME_ROUTE_URL };

  protected override decideForActivatedAccount(): boolean {
    if (!this.hasContractData()) {
      return false;
    }
    // One person is selected on the way and leads to the main contract; with two, nobody is
    // selected and the user has to choose first.
    return this.leadTo(this.selectOnlyPerson() ? MAIN_CONTRACT_ROUTE_URL : CONTRACT_PERSON_SELECTION_ROUTE_URL);
  }
}

@Injectable({ providedIn: 'root' })
export class WrongAuthLevelCertificatePageGuard extends ActivatedAccountPageGuard {
  static readonly COMPONENT_NAME = 'WrongAuthLevelCertificatePageGuard';

  protected readonly access: Access = { feature: 'requestCertificate', withoutFeature: HOME_ROUTE_URL };

  protected override decideForActivatedAccount(): boolean {
    // Without contract data the hint stays closed and there is no redirect, only the toast from
    // hasContractData.
    return this.hasContractData() && this.leadTo(REQUEST_CERTIFICATE_ROUTE_URL);
  }
}

@Injectable({ providedIn: 'root' })
export class WrongAuthLevelHealthPageGuard extends ActivatedAccountPageGuard {
  static readonly COMPONENT_NAME = 'WrongAuthLevelHealthPageGuard';

  protected readonly access: Access = { feature: 'contractEnabled', withoutFeature: HEALTH_ROUTE_URL };

  /**
   * Contract data is not asked for here, unlike in the two guards above.
   */
  protected override decideForActivatedAccount(): boolean {
    return this.leadTo(EGA_CONSENT_ROUTE_URL);
  }
}
