import { ChangeDetectionStrategy, Component, ElementRef, inject, input, output, viewChild } from '@angular/core';
import { Logger } from '../../core/logging/logger';
import { TEXTS } from '../../core/texts/text-table';
import { FieldButtonComponent } from '../form-field/field-button.component';

const TIME_UNTIL_PICKER_IS_OPEN = 300;
/** Stands in the hidden field while the picker is open, so that every choice is a change, also that of the date it opened on. */
const NEVER_CHOSEN = '1000-01-01';

/** Opens the date picker of the device, which belongs to a date field of the browser that nobody sees. All dates are ISO texts. */
@Component({
  selector: 'app-date-picker-button',
  imports: [FieldButtonComponent],
  template: `
    <input
      #field
      type="date"
      tabindex="-1"
      aria-hidden="true"
      [min]="minDate() ?? ''"
      [max]="maxDate() ?? ''"
      (input)="dateChosen.emit(holdToBorders(field.value))"
    />
    <button appFieldButton icon="calendar-blank" [attr.aria-label]="openCalendar" (click)="opening.emit()"></button>
  `,
  styles: `
    :host {
      color: var(--app-text-title);
    }
    /* The calendar opens below it: at the left end of the row, where it has room */
    input {
      position: absolute;
      left: 0;
      bottom: 0;
      width: 1px;
      height: 100%;
      padding: 0;
      border: 0;
      opacity: 0;
      pointer-events: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DatePickerButtonComponent {
  static readonly COMPONENT_NAME = 'DatePickerButtonComponent';

  private readonly logger = inject(Logger);
  protected readonly openCalendar = TEXTS.iconNames.openCalendar;
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  readonly minDate = input<string>();
  readonly maxDate = input<string>();
  /** The button was pressed: time to call `open`. */
  readonly opening = output<void>();
  /** Comes once, or on iOS whenever the picker is turned. It is empty when the user has emptied the picker. */
  readonly dateChosen = output<string>();

  /** Browsers allow this only while they handle a press of the user. */
  open(date: string): void {
    const field = this.field().nativeElement;
    field.value = date;
    try {
      field.showPicker();
    } catch (error) {
      this.logger.log(DatePickerButtonComponent.COMPONENT_NAME, 'The picker is opened by a tap instead', error);
      field.focus();
      field.click();
    }
    setTimeout(() => (field.value = NEVER_CHOSEN), TIME_UNTIL_PICKER_IS_OPEN);
  }

  /** Not every device keeps its picker to the limits. */
  protected holdToBorders(date: string): string {
    const [first, last] = [this.minDate(), this.maxDate()];
    if (date && first && date < first) {
      return first;
    }
    return last && date > last ? last : date;
  }
}
