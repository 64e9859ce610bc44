/*
 * Splits the text of a period into two date fields and joins them again after every change. The
 * parent hands in the entry with its index and gets the new text back with the same index; nothing
 * is stored or validated here. A change also takes away the validation message, since it referred
 * to the former dates.
 */
import { ChangeDetectionStrategy, Component, OnInit, inject, input, output } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { Store } from '@ngxs/store';
import { formatDate } from '../../../core/common/dates';
import { HidePageValidationMessage } from '../../../core/messages/message.actions';
import { TEXTS } from '../../../core/texts/text-table';
import { DateInputItemComponent } from '../../../ui/date-field/date-input-item.component';
import { createInterval, getFromDate, getUntilDate } from '../interval';
import { FilterEntry } from '../timeline-filter.model';

const DATE_FORMAT = 'DD.MM.YYYY';

/**
 * The two days of a period. Neither is the other's limit, or nobody could move the period on to another year with the
 * day that is in the way. Their order is checked when they are saved.
 */
@Component({
  selector: 'app-filter-interval',
  imports: [DateInputItemComponent],
  template: `
    <app-date-input-item
      id="vonId"
      tabindex="1"
      minDate="01.01.1999"
      defaultDateString="01.01.2000"
      hasPicker
      [label]="texts.from"
      [maxDate]="today"
      [dateControl]="dates.controls.dateFrom"
      (onValueHasChanged)="dateChanged()"
    />
    <app-date-input-item
      id="bisId"
      tabindex="2"
      hasPicker
      minDate="01.01.1999"
      [label]="texts.until"
      [maxDate]="endOfNextMonth"
      [defaultDateString]="today"
      [dateControl]="dates.controls.dateUntil"
      (onValueHasChanged)="dateChanged()"
    />
  `,
  styles: `
    :host {
      --app-width-input: 100%; /* dates begin where title and buttons do */
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterIntervalComponent implements OnInit {
  static readonly COMPONENT_NAME = 'FilterIntervalComponent';

  private readonly store = inject(Store);

  readonly entry = input.required<FilterEntry>();
  readonly entryIndex = input(0);
  readonly onDateChangedEvent = output<{ date: string; entryIndex: number }>();

  protected readonly texts = TEXTS.filter;
  /**
   * Non-nullable controls keep both values strings, so the joined text can never contain "null".
   */
  protected readonly dates = new FormGroup({
    dateFrom: new FormControl('', { nonNullable: true }),
    dateUntil: new FormControl('', { nonNullable: true }),
  });
  protected readonly today = formatDate(new Date(), DATE_FORMAT);
  /**
   * Day 0 of a month is the last day of the month before. In January 2024 this asks for day 0 of
   * March and gives 29.02.2024; in December the month overflows into the next year.
   */
  protected readonly endOfNextMonth = formatDate(new Date(new Date().getFullYear(), new Date().getMonth() + 2, 0), DATE_FORMAT);

  /**
   * A required input cannot be read before it is set, so the fields are filled here and not where
   * they are declared. "15.03.2024 bis 20.03.2024" gives its first ten characters and the text
   * after " bis ". Later values of the entry are not written back, so typing is not disturbed by
   * its own result.
   */
  ngOnInit(): void {
    const { value } = this.entry();
    this.dates.setValue({ dateFrom: getFromDate(value), dateUntil: getUntilDate(value) });
  }

  /**
   * Emits even when the start lies after the end, because the user may be halfway through moving
   * both.
   */
  protected dateChanged(): void {
    const { dateFrom, dateUntil } = this.dates.getRawValue();
    this.store.dispatch(new HidePageValidationMessage());
    this.onDateChangedEvent.emit({ date: createInterval(dateFrom, dateUntil), entryIndex: this.entryIndex() });
  }
}
