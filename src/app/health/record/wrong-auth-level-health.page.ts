/*
 * Fills a shared hint page with the texts of the health area and the flag for going on afterwards.
 * Angular does not inherit the template, styles or imports of a base component, so the decorator
 * names them here, while the class supplies the members.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ACTIVATION_HINT_PARTS, ActivationHintPage } from '../../contracts/start/activation-hint-page';
import { TEXTS } from '../../core/texts/text-table';

/** Instead of the terms of the health record. */
@Component({
  selector: 'app-wrong-auth-level-health',
  imports: ACTIVATION_HINT_PARTS,
  templateUrl: '../../contracts/start/activation-hint-page.html',
  styleUrl: '../../contracts/start/activation-hint-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WrongAuthLevelHealthPage extends ActivationHintPage {
  static readonly COMPONENT_NAME = 'WrongAuthLevelHealthPage';

  protected readonly pageName = WrongAuthLevelHealthPage.COMPONENT_NAME;
  protected readonly titleId = 'title#WrongAuthLevelHealthPageId';
  protected readonly pageTitle = TEXTS.healthPage.title;
  protected readonly notRegistered = TEXTS.healthPage.wrongAuthLevel;
  protected readonly hint = TEXTS.hints.health;

  /**
   * Builds a new object on each call, so callers do not share one.
   */
  protected getDestination() {
    return { continueToEgaConsent: true };
  }
}
