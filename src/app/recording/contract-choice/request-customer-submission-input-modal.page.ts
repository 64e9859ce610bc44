/*
 * Collects a customer's contract number and name and closes the modal with them in the same result
 * shape that choosing one of the user's own contracts gives. The form's values are also kept in
 * the store under the form path. Submitting passes two checks, the form's validity and the number
 * field's own, before the result is built and handed to the inherited answer method.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { NonNullableFormBuilder, Validators } from '@angular/forms';
import { isIncomplete } from '../../core/forms/is-incomplete';
import { ValidationService } from '../../core/forms/validation.service';
import { CUSTOMER_SUBMISSION } from '../../submission/request/submission-labels';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { NewSubtitleComponent } from '../../ui/text-blocks/new-subtitle.component';
import { ContractNumberInputComponent } from '../parts/contract-number-input.component';
import { QUESTION_FORM_PARTS, QuestionFormPage } from '../parts/question-form-page';
import { ContractSelectionResult } from './select-contract-number.model';

/** Asks advisers for which of their customers documents are. */
@Component({
  selector: 'app-request-customer-submission-input-modal',
  imports: [...QUESTION_FORM_PARTS, ContractNumberInputComponent, InputItemComponent, NewSubtitleComponent],
  templateUrl: './request-customer-submission-input-modal.page.html',
  styleUrl: '../parts/question-form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestCustomerSubmissionInputModalPage extends QuestionFormPage<'onStartProcessClicked'> {
  static readonly COMPONENT_NAME = 'RequestCustomerSubmissionInputModalPage';

  private readonly formBuilder = inject(NonNullableFormBuilder);
  /**
   * A required view query throws when it is read before the view exists, so it is read in the
   * submit handler and not during construction.
   */
  private readonly numberField = viewChild.required(ContractNumberInputComponent);

  protected readonly name = RequestCustomerSubmissionInputModalPage.COMPONENT_NAME;
  protected readonly formPath = 'selectContractNumberState.selectContractNumberDataForm';
  /**
   * The third entry of the number is an asynchronous validator. Angular runs it after the required
   * check has passed, so an empty number never gets as far as the format check, and the form is
   * not valid while the check is pending.
   */
  protected readonly form = this.formBuilder.group({
    vBCustomerContractNumber: ['', Validators.required, inject(ValidationService).validateContractnumber],
    vBCustomerChristianName: ['', Validators.required],
    vBCustomerFamilyName: ['', Validators.required],
  });
  /**
   * Field initializers run in order, so this has to stay below the form.
   */
  protected readonly isIncomplete = isIncomplete(this.form);

  protected onStartProcessClicked(): void {
    if (this.isAnswered(this.form.valid) && this.numberField().isValid()) {
      this.answer('onStartProcessClicked', this.getResult());
    }
  }

  /** Nothing is known of the customer's tariffs. */
  private getResult(): ContractSelectionResult {
    // The number goes on exactly as typed, so "123 456 789" keeps its blanks. The names lose their
    // outer blanks: " Jonas " and " von Berg " become "Jonas von Berg".
    const { vBCustomerContractNumber, vBCustomerChristianName, vBCustomerFamilyName } = this.form.getRawValue();
    return {
      selectedContractType: CUSTOMER_SUBMISSION,
      selectedContractNumber: vBCustomerContractNumber,
      selectedPerson: `${vBCustomerChristianName.trim()} ${vBCustomerFamilyName.trim()}`,
      tariffTypes: [],
      submissionHasTariffWithTravel: false,
      submissionHasTariffWithFlatrateBenefit: false,
    };
  }
}
