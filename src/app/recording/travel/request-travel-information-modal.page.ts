/*
 * Asks for the details of a journey in a form that is bound to the store. The two date fields
 * limit each other: a chosen start becomes the earliest end, and a chosen end the latest start. A
 * change of either also takes back the message about a missing answer. On submit the form is
 * checked first and then the contract number, if it is asked for; only then does the page answer.
 */
import { ChangeDetectionStrategy, Component, computed, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { isIncomplete } from '../../core/forms/is-incomplete';
import { HidePageValidationMessage } from '../../core/messages/message.actions';
import { TEXTS } from '../../core/texts/text-table';
import { DateInputItemComponent } from '../../ui/date-field/date-input-item.component';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { MultiLineInputItemComponent } from '../../ui/fields/multi-line-input-item.component';
import { NewSubtitleComponent } from '../../ui/text-blocks/new-subtitle.component';
import { ContractNumberInputComponent } from '../parts/contract-number-input.component';
import { QUESTION_FORM_PARTS, QuestionFormPage } from '../parts/question-form-page';
import { getJourneyLimits } from './journey-limits';
import { TRAVEL_FORM_PATH, createTravelForm } from './travel-receipt-form';
import { TravelReceiptState } from './travel-receipt.state';

const LONGEST_DIAGNOSIS = 1000;

/** Asks what the insurer has to know of a journey during which somebody was treated. */
@Component({
  selector: 'app-request-travel-information-modal',
  imports: [
    ...QUESTION_FORM_PARTS,
    ContractNumberInputComponent,
    DateInputItemComponent,
    InputItemComponent,
    MultiLineInputItemComponent,
    NewSubtitleComponent,
  ],
  templateUrl: './request-travel-information-modal.page.html',
  styleUrl: '../parts/question-form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestTravelInformationModalPage extends QuestionFormPage<'onStartProcessClicked'> {
  static readonly COMPONENT_NAME = 'RequestTravelInformationModalPage';

  /**
   * A required query throws when it is read before the view exists, so both fields are read in
   * event handlers only.
   */
  private readonly startField = viewChild.required<DateInputItemComponent>('start');
  private readonly endField = viewChild.required<DateInputItemComponent>('end');
  /** Only while the number is asked for. */
  private readonly numberField = viewChild(ContractNumberInputComponent);

  protected readonly name = RequestTravelInformationModalPage.COMPONENT_NAME;
  protected readonly infoInsuranceNumber = TEXTS.userData.infoInsuranceNumber;
  /**
   * Worked out once, when the page is created.
   */
  protected readonly limits = getJourneyLimits(new Date());
  /**
   * A snapshot: later changes in the store do not alter it while the page is open.
   */
  protected readonly contractPersonSelected = this.store.selectSnapshot(TravelReceiptState.travelReceiptDataFormModel)
    .contractPersonSelected;

  protected readonly formPath = TRAVEL_FORM_PATH;
  /**
   * Has to stand above the fields that are derived from it, as they read it while being
   * initialised.
   */
  protected readonly form = createTravelForm();
  protected readonly isIncomplete = isIncomplete(this.form);

  protected readonly longestDiagnosis = LONGEST_DIAGNOSIS;
  /**
   * The control emits on changes only, so the signal needs a value to begin with.
   */
  private readonly diagnosis = toSignal(this.form.controls.diagnosis.valueChanges, { initialValue: '' });
  /**
   * After 240 characters, 760 are left.
   */
  protected readonly charactersLeft = computed(() => LONGEST_DIAGNOSIS - this.diagnosis().length);

  protected fromValueChanged(): void {
    this.store.dispatch(new HidePageValidationMessage());
    // The raw value also contains controls that are disabled.
    const { travelStart } = this.form.getRawValue();
    // An emptied start leaves the former limit of the end field in place.
    if (travelStart) {
      this.endField().updateMinBorder(travelStart);
    }
  }

  /**
   * The counterpart of fromValueChanged: moves the upper limit of the start.
   */
  protected untilValueChanged(): void {
    this.store.dispatch(new HidePageValidationMessage());
    const { travelEnd } = this.form.getRawValue();
    if (travelEnd) {
      this.startField().updateMaxBorder(travelEnd);
    }
  }

  protected onStartProcessClicked(): void {
    // The number is not checked while the form is invalid, as the condition stops there. Without a
    // number field that part counts as valid.
    if (this.isAnswered(this.form.valid) && (this.numberField()?.isValid() ?? true)) {
      // Carries no details, since the run takes them from the store.
      this.answer('onStartProcessClicked', {});
    }
  }
}
