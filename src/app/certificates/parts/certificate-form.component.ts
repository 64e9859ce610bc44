/*
 * Draws the frame shared by certificate pages: header, an info box on top, the form with its
 * projected rows, the messages and the submit button. It decides nothing itself. The page hands in
 * the form, its place in the store and the flags, and hears through two outputs that the user
 * wants to submit or go back.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { TEXTS } from '../../core/texts/text-table';
import { REQUEST_FORM_PARTS } from '../../shell/form-pages/request-form-page';
import { FieldValidationMessageComponent } from '../../ui/messages/field-validation-message.component';
import { NewSubtitleComponent } from '../../ui/text-blocks/new-subtitle.component';

/** What all pages for certificates have around their rows. Texts are mark-up. */
@Component({
  selector: 'app-certificate-form',
  imports: [...REQUEST_FORM_PARTS, FieldValidationMessageComponent, NewSubtitleComponent],
  template: `
    <app-text-header
      backButtonType="MANUAL_BACK"
      [pageId]="titleId()"
      [pageTitle]="title()"
      (manualBackButtonClickedEvent)="backClicked.emit()"
    />
    <ion-content [id]="contentId()">
      <div class="column">
        <ng-content select="app-info-box" />
        @if (hasForm()) {
          <app-new-subtitle indented spaceAbove [centered]="false" [text]="introduction()" />
          <form ngxsFormDebounce="-1" [formGroup]="form()" [ngxsForm]="formPath()" (ngSubmit)="submitted.emit()">
            <app-page-validation-message indented [scrollToTopOfContentById]="contentId()" />
            <ng-content />
            <app-field-validation-message validationStyle="boxWithBorder" [hasError]="isChoiceMissing()" [errorMsg]="choiceMissingText()" />
            <ng-content select="[afterRows]" />
            <app-button-row-container indented space="aboveBelow">
              <app-primary-button id="submitButtonId" type="submit" [label]="submitLabel" [disabled]="!canSubmit()" />
            </app-button-row-container>
          </form>
        }
      </div>
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    .column {
      max-width: var(--app-width-column);
      margin-inline: auto;
    }
    app-field-validation-message {
      box-sizing: border-box;
      padding-inline: var(--app-space-16);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CertificateFormComponent {
  readonly titleId = input.required<string>();
  /**
   * Used twice: as the id of the scrolling content and as the target to which the validation
   * message scrolls. It should be unique in the document.
   */
  readonly contentId = input.required<string>();
  readonly title = input.required<string>();
  readonly introduction = input.required<string>();
  /**
   * Required even where `hasForm` is false and the group is not bound to anything.
   */
  readonly form = input.required<FormGroup>();
  /**
   * The form plugin keeps the group and this place in the store in step. The debounce of -1 in the
   * template switches its delay off, so a change is not held back before it reaches the store.
   */
  readonly formPath = input.required<string>();
  /** Without it there is only what stands above the form. */
  readonly hasForm = input(true, { transform: booleanAttribute });
  /**
   * The page works this out, for example to stay quiet until the user has first ticked something.
   */
  readonly isChoiceMissing = input(false, { transform: booleanAttribute });
  readonly choiceMissingText = input('');
  /**
   * A page that does not bind it keeps a disabled button.
   */
  readonly canSubmit = input(false, { transform: booleanAttribute });
  /**
   * Angular's `ngSubmit` fires for an invalid form too, and no value comes along. The receiver has
   * to check the form and read it, as `submitData` of CertificateFormPage does.
   */
  readonly submitted = output<void>();
  readonly backClicked = output<void>();

  protected readonly submitLabel = TEXTS.requestCertificate.submit;
}
