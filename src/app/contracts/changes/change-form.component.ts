/*
 * Draws the frame shared by the change pages: header with back button, headline with the person's
 * name, validation message, projected fields and submit button. It keeps no data itself; the page
 * passes in the form and its path in the store, and hears of submitting and going back through
 * outputs. A projected info box is placed outside the fields, so it is not made inert with them.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { escapeMarkup } from '../../core/texts/markup';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { REQUEST_FORM_PARTS } from '../../shell/form-pages/request-form-page';

/** What the pages have around their fields on which somebody gets another name or address. */
@Component({
  selector: 'app-change-form',
  imports: [...REQUEST_FORM_PARTS, NewHeadlineComponent],
  template: `
    <app-text-header
      backButtonType="MANUAL_BACK"
      [pageId]="titleId()"
      [pageTitle]="title()"
      (manualBackButtonClickedEvent)="backClicked.emit()"
    />
    <ion-content [id]="contentId()">
      <div class="column">
        <app-new-headline indented [text]="escapeMarkup(personName())" />
        <form ngxsFormDebounce="-1" [formGroup]="form()" [ngxsForm]="formPath()" (ngSubmit)="submitted.emit()">
          <app-page-validation-message indented [scrollToTopOfContentById]="contentId()" />
          <div class="fields" [inert]="!canEdit()"><ng-content /></div>
          <ng-content select="app-info-box" />
          <app-button-row-container indented space="below">
            <app-primary-button id="submitButtonId" type="submit" [label]="submitLabel()" [disabled]="!canSubmit()" />
          </app-button-row-container>
        </form>
      </div>
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    .column {
      max-width: calc(var(--app-width-input) + 2 * var(--app-space-16)); /* all in line with the fields */
      margin-inline: auto;
      padding-top: var(--app-space-24);
    }
    .fields {
      padding-top: var(--app-space-8);
      padding-inline: var(--app-space-16);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangeFormComponent {
  readonly titleId = input.required<string>();
  /**
   * Serves as the id of the scrolling content and also as the target to which the validation
   * message scrolls, so it has to be unique in the document.
   */
  readonly contentId = input.required<string>();
  /** Mark-up. */
  readonly title = input.required<string>();
  /** Plain text. */
  readonly personName = input.required<string>();
  readonly form = input.required<FormGroup>();
  /**
   * Where the store keeps the state of this form. The negative debounce in the template passes
   * each change on at once, so a page that reads the store on submitting finds the last keystroke
   * there.
   */
  readonly formPath = input.required<string>();
  readonly submitLabel = input.required<string>();
  /** What the user does not see yet, or is about to confirm, is not to be changed. */
  readonly canEdit = input(false, { transform: booleanAttribute });
  /**
   * Governs the button alone, as canEdit governs the fields alone. Both are false unless the page
   * sets them.
   */
  readonly canSubmit = input(false, { transform: booleanAttribute });
  readonly submitted = output<void>();
  readonly backClicked = output<void>();

  /**
   * A template reaches only members of its class, hence this field for the imported function.
   */
  protected readonly escapeMarkup = escapeMarkup;
}
