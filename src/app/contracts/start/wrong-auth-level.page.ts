/*
 * Fits the shared activation hint page to the contract area. It differs from its sibling for
 * certificates in its texts and in having one fixed destination, which is why it needs no service
 * of its own.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { ACTIVATION_HINT_PARTS, ActivationHintPage } from './activation-hint-page';

/** Instead of contracts and personal data. */
@Component({
  selector: 'app-wrong-auth-level',
  imports: ACTIVATION_HINT_PARTS,
  templateUrl: './activation-hint-page.html',
  styleUrl: './activation-hint-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WrongAuthLevelPage extends ActivationHintPage {
  static readonly COMPONENT_NAME = 'WrongAuthLevelPage';

  protected readonly pageName = WrongAuthLevelPage.COMPONENT_NAME;
  protected readonly titleId = 'title#WrongAuthLevelPageId';
  protected readonly pageTitle = TEXTS.contract.mainContractPageTitle;
  protected readonly notRegistered = TEXTS.contract.notRegistered;
  protected readonly hint = TEXTS.hints.contract;

  protected getDestination() {
    // Holds for everyone, without a condition.
    return { continueToContract: true };
  }
}
