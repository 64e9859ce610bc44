/*
 * Offers the switch for the data-protection consent, built on the same base and the same stored
 * form as the page for digital documents. It differs in its texts, the control it binds and the
 * calls it hands over. A click runs from the switch to `acceptanceDseToggled`, through the
 * inherited `ask` and, after a yes, through `change` to the service. Without a yes the service is
 * asked for no change, and the switch goes back to what is stored.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { MANAGE_CONSENT_PARTS, ManageConsentPage, Question } from './manage-consent.page';

const texts = TEXTS.manageReceiveDocuments;

const GIVE: Question = {
  title: texts.activateDseQuestionHeader,
  text: texts.activateDseQuestionText,
  yes: texts.activateDseQuestionYesButton,
  no: texts.activateDseQuestionNoButton,
};
const REVOKE: Question = {
  title: texts.deactivateDseQuestionHeader,
  text: texts.deactivateDseQuestionText,
  yes: texts.deactivateDseQuestionYesButton,
  no: texts.deactivateDseQuestionNoButton,
};

/** The data-protection statement of the company scheme, without which no invoice can be settled. */
@Component({
  selector: 'app-manage-dse-consent',
  imports: MANAGE_CONSENT_PARTS,
  template: `
    <app-menu-topic-header pageId="title#titleManageDseConsentPageId" [pageTitle]="pageTitle" />
    <ion-content #content id="manageDseConsentPageId">
      <form ngxsFormDebounce="-1" [ngxsForm]="formPath" [formGroup]="form">
        <app-new-pagetitle hasIllustration [text]="texts.titleDse">
          <app-tenant-picture path="illustrations/update-data" />
        </app-new-pagetitle>
        <app-new-text [text]="texts.textDse" />
        <app-page-validation-message [scrollToTopOf]="content" />
        @if (isGiven() !== undefined) {
          <app-toggle-input-item
            id="consentDseAcceptedId"
            [label]="texts.labelDse"
            [control]="form.controls.consentDseAccepted"
            (onChangeEvent)="acceptanceDseToggled()"
          />
        }
      </form>
    </ion-content>
  `,
  styleUrls: ['../../ui/layout/form-page.css', './consent-page.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ManageDseConsentPage extends ManageConsentPage {
  protected override readonly pageName = 'ManageDseConsentPage';
  /**
   * `store` comes from the base class, whose fields are set before this one, so it can be used
   * here.
   */
  protected override readonly isGiven = this.store.selectSignal(UserState.dseConsented);
  protected readonly texts = texts;

  protected override readConsent(step: AbortSignal): Promise<void> {
    return this.consents.readDseConsent(step);
  }

  /**
   * Must read the control before `ask`, which at its end sets the switch back to the stored
   * consent. Switching off a given consent leaves false here and leads to `REVOKE`.
   */
  protected async acceptanceDseToggled(): Promise<void> {
    if (this.form.controls.consentDseAccepted.value) {
      await this.ask(GIVE, () => this.activateDse());
    } else {
      await this.ask(REVOKE, () => this.deactivateDse());
    }
  }

  /**
   * The step passed on is aborted when the user leaves, so that the service can tell. A result of
   * false leaves the menu open for another try.
   */
  private activateDse(): Promise<void> {
    return this.change('ActivateDse', step => this.consents.giveDseConsent(step));
  }

  private deactivateDse(): Promise<void> {
    return this.change('RemoveDseActivation', step => this.consents.revokeDseConsent(step));
  }
}
