import { Directive, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { NgxsFormDirective } from '@ngxs/form-plugin';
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

  protected closeProcess(): void {
    this.answer('closeProcess');
  }

  /** Tells the user that the answer is missing, or takes that message back. */
  protected isAnswered(isAnswered: boolean): boolean {
    this.store.dispatch(isAnswered ? new HidePageValidationMessage() : new ShowMessageAsPageValidation('MissingSelection', true));
    return isAnswered;
  }
}
