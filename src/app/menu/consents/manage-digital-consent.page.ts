/*
 * Shows the switch for receiving documents in the app and turns a click on it into a question, and
 * a yes into the change. The template binds the switch to the form control, so the new position is
 * there before the handler runs. The handler picks the question by that position and passes it to
 * the inherited `ask`, together with the change to make. `change` then tracks the action, runs it
 * and closes the menu once it is done.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { MANAGE_CONSENT_PARTS, ManageConsentPage, Question } from './manage-consent.page';

const texts = TEXTS.manageReceiveDocuments;

const GIVE: Question = {
  title: texts.activateQuestionHeader,
  text: texts.activateQuestionText,
  yes: texts.activateQuestionYesButton,
  no: texts.activateQuestionNoButton,
};
const REVOKE: Question = {
  title: texts.deactivateQuestionHeader,
  text: texts.deactivateQuestionText,
  yes: texts.deactivateQuestionYesButton,
  no: texts.deactivateQuestionNoButton,
};

/** Whether the insurer's letters come into the app or on paper. */
@Component({
  selector: 'app-manage-digital-consent',
  imports: MANAGE_CONSENT_PARTS,
  template: `
    <app-menu-topic-header pageId="title#titleManageDigitalConsentPageId" [pageTitle]="pageTitle" />
    <ion-content #content id="manageDigitalConsentPageId">
      <form ngxsFormDebounce="-1" [ngxsForm]="formPath" [formGroup]="form">
        <app-new-pagetitle hasIllustration [text]="texts.title">
          <app-tenant-picture path="illustrations/mail-positive" />
        </app-new-pagetitle>
        <app-new-text [text]="texts.text" />
        <app-page-validation-message [scrollToTopOf]="content" />
        @if (isGiven() !== undefined) {
          <app-toggle-input-item
            id="consentDocumentsAcceptedId"
            [label]="texts.label"
            [control]="form.controls.consentDocumentsAccepted"
            (onChangeEvent)="acceptanceDocumentsToggled()"
          />
        }
      </form>
    </ion-content>
  `,
  styleUrls: ['../../ui/layout/form-page.css', './consent-page.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ManageDigitalConsentPage extends ManageConsentPage {
  protected override readonly pageName = 'ManageDigitalConsentPage';
  /**
   * The base class reads this signal in an effect it sets up in its constructor, before this field
   * exists. That works because an effect runs later, not while it is being created. Undefined
   * keeps the switch out of the template.
   */
  protected override readonly isGiven = this.store.selectSignal(UserState.postboxConsented);
  protected readonly texts = texts;

  protected override readConsent(step: AbortSignal): Promise<void> {
    return this.consents.readPostboxConsent(step);
  }

  /**
   * The control already holds what the user wants: when the stored consent is false, a click makes
   * it true, and `GIVE` is asked.
   */
  protected async acceptanceDocumentsToggled(): Promise<void> {
    if (this.form.controls.consentDocumentsAccepted.value) {
      await this.ask(GIVE, () => this.activateDigitalDocuments());
    } else {
      await this.ask(REVOKE, () => this.deactivateDigitalDocuments());
    }
  }

  /**
   * The name is appended to that of the page, giving `ManageDigitalConsentPage.Activate` in the
   * analytics. Tests compare this text.
   */
  private activateDigitalDocuments(): Promise<void> {
    return this.change('Activate', step => this.consents.givePostboxConsent(step));
  }

  private deactivateDigitalDocuments(): Promise<void> {
    return this.change('RemoveActivation', step => this.consents.revokePostboxConsent(step));
  }
}
