/*
 * Closes the modal with the chosen kind, '1' or '2', as `selection`, by one of two ways. With the
 * second auth level, a radio group sits in a form that is bound to the travel receipt in the
 * store; otherwise two plain buttons take the answer with one tap. On both ways the kind has to be
 * in the store before the modal closes: the bound form writes without a debounce, while the
 * buttons dispatch the action themselves.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { UserState } from '../../core/user-state/user.state';
import { NewSubtitleComponent } from '../../ui/text-blocks/new-subtitle.component';
import { InputRadioComponent } from '../parts/input-radio.component';
import { QUESTION_FORM_PARTS, QuestionFormPage } from '../parts/question-form-page';
import { SetKindOfReceipt } from './travel-receipt.actions';
import { TRAVEL_FORM_PATH, createTravelForm } from './travel-receipt-form';
import { INVOICE_TYPE_OTHER, INVOICE_TYPE_TRAVEL } from './travel-receipt.model';

/** Asks whether the invoice is of a journey abroad. */
@Component({
  selector: 'app-select-travel-or-not-modal',
  imports: [...QUESTION_FORM_PARTS, InputRadioComponent, IonRadioGroup, NewSubtitleComponent],
  template: `
    <app-capture-modal #frame closesAtOnce [name]="name">
      @if (authLevel2) {
        <form ngxsFormDebounce="-1" [formGroup]="form" [ngxsForm]="formPath" (ngSubmit)="onStartProcessClicked()">
          <app-new-pagetitle [text]="texts.travelOrNot.title" />
          <app-new-subtitle [text]="texts.travelOrNot.subTitle" />
          <app-page-validation-message [scrollToTopOf]="frame" />
          <ion-radio-group formControlName="kindOfReceipt" [attr.aria-label]="texts.travelOrNot.subTitle" (ionChange)="selectionChanged()">
            <app-input-radio [type]="travel" [value]="travel" [text]="texts.travelOrNot.travelReceipt" />
            <app-input-radio isLast [type]="other" [value]="other" [text]="texts.travelOrNot.otherReceipt" />
          </ion-radio-group>
          <app-button-row-container type="first">
            <app-primary-button id="submitButtonId" type="submit" [label]="texts.travelOrNot.submit" [disabled]="!canSubmitForm()" />
          </app-button-row-container>
          <app-button-row-container type="last">
            <app-secondary-button id="abortButtonId" [label]="texts.abort" (onClickEvent)="closeProcess()" />
          </app-button-row-container>
        </form>
      } @else {
        <app-new-pagetitle [text]="texts.travelOrNot.titleNoAuthlevel2" />
        <app-button-row-container type="first">
          <app-primary-button id="yesButtonId" [label]="texts.yes" (onClickEvent)="selectTravelReceipt(true)" />
        </app-button-row-container>
        <app-button-row-container type="last">
          <app-secondary-button id="noButtonId" [label]="texts.no" (onClickEvent)="selectTravelReceipt(false)" />
        </app-button-row-container>
      }
    </app-capture-modal>
  `,
  styleUrl: '../parts/question-form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectTravelOrNotModalPage extends QuestionFormPage<'onStartProcessClicked'> {
  static readonly COMPONENT_NAME = 'SelectTravelOrNotModalPage';

  protected readonly name = SelectTravelOrNotModalPage.COMPONENT_NAME;
  protected readonly travel = INVOICE_TYPE_TRAVEL;
  protected readonly other = INVOICE_TYPE_OTHER;
  /**
   * A snapshot, so the template keeps the branch it opened with even if the level changes while
   * the modal is shown.
   */
  protected readonly authLevel2 = this.store.selectSnapshot(UserState.authLevel2);

  protected readonly formPath = TRAVEL_FORM_PATH;
  protected readonly form = createTravelForm();
  /**
   * Kept apart from the form's validity: `createTravelForm` also requires days, diagnosis and
   * contract, which this page does not ask for, so `form.valid` could hold the button back after a
   * choice. Nothing sets it back to false.
   */
  protected readonly canSubmitForm = signal(false);

  protected selectionChanged(): void {
    this.canSubmitForm.set(true);
  }

  /**
   * A submit event can arrive while the button is disabled. An empty kind is falsy, so the page
   * then stays open with its validation message.
   */
  protected onStartProcessClicked(): void {
    const selection = this.form.controls.kindOfReceipt.value;
    if (this.isAnswered(!!selection)) {
      this.answer('onStartProcessClicked', { selection });
    }
  }

  /**
   * No form is bound in this branch, so the kind is dispatched here, and before `answer`, so that
   * whoever gets the answer finds it in the store. `true` gives '1', `false` gives '2'.
   */
  protected selectTravelReceipt(isTravel: boolean): void {
    const selection = isTravel ? INVOICE_TYPE_TRAVEL : INVOICE_TYPE_OTHER;
    this.store.dispatch(new SetKindOfReceipt(selection));
    this.answer('onStartProcessClicked', { selection });
  }
}
