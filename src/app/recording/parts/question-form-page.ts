import { Directive, inject } from '@angular/core';
import { AbstractControl, ReactiveFormsModule } from '@angular/forms';
import { NgxsFormDirective, UpdateFormValue } from '@ngxs/form-plugin';
import { Store } from '@ngxs/store';
import { HidePageValidationMessage, ShowMessageAsPageValidation } from '../../core/messages/message.actions';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { CAPTURE_MODAL_PARTS, CaptureModalPage } from '../modals/capture-modal-page';

/** What the questions with a form are made of. */
export const QUESTION_FORM_PARTS = [...CAPTURE_MODAL_PARTS, NgxsFormDirective, PageValidationMessageComponent, ReactiveFormsModule];

/** A question with a form that is bound to the store. The run reads the answer there. */
@Directive()
export abstract class QuestionFormPage<Role extends string> extends CaptureModalPage<Role | 'closeProcess'> {
  protected readonly store = inject(Store);

  protected abstract readonly formPath: string;
  protected abstract readonly form: AbstractControl;

  protected closeProcess(): void {
    this.answer('closeProcess');
  }

  /** The store follows the form only when the user pauses, but the run goes on at once. */
  protected answerWithForm(role: Role, data?: unknown): void {
    this.store.dispatch(new UpdateFormValue({ path: this.formPath, value: this.form.getRawValue() }));
    this.answer(role, data);
  }

  /** Tells the user that the answer is missing, or takes that message back. */
  protected isAnswered(isAnswered: boolean): boolean {
    this.store.dispatch(isAnswered ? new HidePageValidationMessage() : new ShowMessageAsPageValidation('MissingSelection', true));
    return isAnswered;
  }
}
