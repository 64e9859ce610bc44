import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  OnInit,
  afterNextRender,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import { FormControl } from '@angular/forms';
import { Store } from '@ngxs/store';
import { formatDate, parseDate } from '../../core/common/dates';
import { Logger } from '../../core/logging/logger';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SessionState } from '../../core/session-state/session.state';
import { FieldControlComponent } from '../form-field/field-control.component';
import { createFieldId } from '../form-field/field-id';
import { FieldLineComponent } from '../form-field/field-line.component';
import { FormFieldComponent } from '../form-field/form-field.component';
import { DatePart, DateParts, FULL_LENGTH, NO_DATE, acceptPart, acceptTypedPart, completePart } from './date-parts';
import { DatePickerButtonComponent } from './date-picker-button.component';

const GERMAN = 'DD.MM.YYYY';
const ISO = 'YYYY-MM-DD';

const SETTLING_TIME = 100;

const NEXT_PART: Partial<Record<DatePart, DatePart>> = { day: 'month', month: 'year' };
/** Many type a date as they write it: 1.3.1980. */
const ENDS_WITH_SEPARATOR = /\d[-./ ]$/;

function toIso(germanDate: string): string | undefined {
  const date = parseDate(germanDate, GERMAN);
  return date && formatDate(date, ISO);
}

function yearOf(isoDate: string | undefined): number | undefined {
  return isoDate ? Number(isoDate.slice(0, 4)) : undefined;
}

/**
 * A date, typed into three short fields or chosen in the calendar of the device. The control of the page holds it as
 * "DD.MM.YYYY", and an empty text as long as the fields hold no date.
 */
@Component({
  selector: 'app-date-input-item',
  imports: [DatePickerButtonComponent, FieldControlComponent, FieldLineComponent, FormFieldComponent],
  templateUrl: './date-input-item.component.html',
  styleUrl: './date-input-item.component.css',
  host: { '[attr.id]': 'null', '[attr.tabindex]': 'null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DateInputItemComponent implements OnInit {
  static readonly COMPONENT_NAME = 'DateInputItemComponent';

  private readonly logger = inject(Logger);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly isBrowser = inject(Store).selectSnapshot(SessionState.isBrowser);

  readonly dateControl = input<FormControl>();
  readonly label = input<string>();
  readonly id = input<string>();
  readonly errorMsg = input('');
  readonly hasPicker = input(true, { transform: booleanAttribute });
  /** The limits and the start of the picker, as "DD.MM.YYYY". They are read once; see `updateMinBorder`. */
  readonly minDate = input('01.01.1900');
  readonly maxDate = input<string>();
  readonly defaultDateString = input('01.01.1980');
  readonly extraClass = input('bottomMargin');
  /** What browsers may fill in: "bday". */
  readonly autocomplete = input<string>();
  /** Pages may set these inputs, but nothing depends on them. */
  readonly tabindex = input('0');
  readonly errorOrder = input<readonly string[]>([]);

  /** Tells whether the three fields hold a date. A date chosen in the picker is reported before it stands in them. */
  readonly onValueHasChanged = output<boolean>();

  protected readonly parts: readonly { name: DatePart; label: string; placeholder: string }[] = [
    { name: 'day', label: 'Tag', placeholder: 'tt' },
    { name: 'month', label: 'Monat', placeholder: 'mm' },
    { name: 'year', label: 'Jahr', placeholder: 'jjjj' },
  ];
  protected readonly fieldId = createFieldId(this.id);
  protected readonly isIos = signal(false);
  protected readonly isPickerOffered = computed(() => this.hasPicker() && !this.isBrowser);
  protected readonly minDateValue = signal<string | undefined>(undefined);
  protected readonly maxDateValue = signal<string | undefined>(undefined);

  private readonly fields = viewChildren(FieldControlComponent);
  private readonly accepted = signal<DateParts>(NO_DATE);
  /** Tells a missing date from one that does not exist: the control is empty with both. */
  readonly isEmpty = computed(() => Object.values(this.accepted()).every(text => !text));
  private readonly years = computed(() => ({ first: yearOf(this.minDateValue()), last: yearOf(this.maxDateValue()) }));
  /** The date that the picker opens on: that of the fields, or the default date. */
  private dateControlValue = '';
  private settling?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.settling));
    afterNextRender(() => this.showControlValue());
  }

  async ngOnInit(): Promise<void> {
    this.updateMinBorder(this.minDate());
    this.updateMaxBorder(this.maxDate() ?? formatDate(new Date(), GERMAN));
    this.isIos.set(await this.deviceInfo.isIos());
  }

  /** The new limits hold for what is entered from now on. Of a typed date only the year is held to them. */
  updateMinBorder(date: string): void {
    this.minDateValue.set(toIso(date));
  }

  updateMaxBorder(date: string): void {
    this.maxDateValue.set(toIso(date));
  }

  protected isPartComplete(part: DatePart): boolean {
    return this.accepted()[part].length === FULL_LENGTH[part];
  }

  protected partTyped(part: DatePart, { target, inputType }: Event & { inputType?: string }): void {
    const field = target as HTMLInputElement;
    const text = field.value.replace(/\D/g, '');
    const goesOn = ENDS_WITH_SEPARATOR.test(field.value);
    if (text.length > FULL_LENGTH[part]) {
      this.refuseDigit(part, field, text);
    } else if (inputType?.startsWith('delete')) {
      this.setPart(part, text);
    } else {
      this.setPart(part, acceptTypedPart(part, text, this.accepted(), this.years()));
    }
    if (goesOn) {
      const next = this.fieldOf(NEXT_PART[part]);
      next?.focus();
      next?.element.select(); // as the tab key does
    }
  }

  protected partLoosesFocus(part: DatePart): void {
    const text = this.accepted()[part];
    const completed = completePart(part, text, this.years());
    if (completed !== text) {
      this.setPart(part, completed);
    }
    this.settle();
  }

  /** What was typed counts after a short pause, or at once when the user goes on. */
  protected settle(): void {
    if (this.settling === undefined) {
      return;
    }
    clearTimeout(this.settling);
    this.settling = undefined;
    this.showParts(this.accepted());
    this.updateDateControl();
  }

  protected iconClicked(picker: DatePickerButtonComponent): void {
    this.settle();
    this.dateControlValue = this.getIsoDate();
    picker.open(this.dateControlValue);
  }

  protected dateChosen(isoDate: string): void {
    const date = parseDate(isoDate, ISO);
    if (!date) {
      this.showParts(NO_DATE);
      this.updateDateControl();
      return;
    }
    this.dateControlValue = formatDate(date, ISO);
    this.setControlValue(formatDate(date, GERMAN));
    this.reportChange();
    this.updateDateInputFields(date);
  }

  private showControlValue(): void {
    const date = parseDate(String(this.dateControl()?.value ?? ''), GERMAN);
    if (date) {
      this.updateDateInputFields(date);
      this.dateControlValue = this.getIsoDate();
      this.reportChange();
    }
  }

  private updateDateInputFields(date: Date): void {
    this.showParts({ day: formatDate(date, 'DD'), month: formatDate(date, 'MM'), year: formatDate(date, 'YYYY') });
  }

  private showParts(parts: DateParts): void {
    this.accepted.set(parts);
    this.parts.forEach(({ name }) => this.showPart(name, parts[name]));
  }

  private setPart(part: DatePart, text: string): void {
    this.showPart(part, text);
    this.accepted.update(parts => ({ ...parts, [part]: acceptPart(part, text, this.years()) }));
    clearTimeout(this.settling);
    this.settling = setTimeout(() => this.settle(), SETTLING_TIME);
  }

  private showPart(part: DatePart, text: string): void {
    const field = this.fieldOf(part)?.element;
    // Only then, because it moves the caret to the end
    if (field && field.value !== text) {
      field.value = text;
    }
  }

  /** A digit behind a full day or month leads on to the next field, and begins it: many type a date in one go. */
  private refuseDigit(part: DatePart, field: HTMLInputElement, text: string): void {
    const caret = field.selectionStart ?? 0;
    const accepted = this.accepted()[part];
    field.value = accepted;
    const next = NEXT_PART[part];
    if (next && caret > FULL_LENGTH[part] && text.startsWith(accepted) && accepted) {
      this.fieldOf(next)?.focus();
      if (!this.accepted()[next]) {
        this.setPart(next, acceptTypedPart(next, text.slice(-1), this.accepted(), this.years()));
      }
    } else {
      field.setSelectionRange(caret - 1, caret - 1);
    }
  }

  private fieldOf(part: DatePart | undefined): FieldControlComponent | undefined {
    return this.fields()[this.parts.findIndex(({ name }) => name === part)];
  }

  private getDate(): Date | undefined {
    const { day, month, year } = this.accepted();
    return parseDate(`${year}-${month}-${day}`, ISO);
  }

  private getIsoDate(): string {
    const date = this.getDate();
    return (date ? formatDate(date, ISO) : toIso(this.defaultDateString())) ?? '';
  }

  private updateDateControl(): void {
    const date = this.getDate();
    const germanDate = date ? formatDate(date, GERMAN) : '';
    const isoDate = this.getIsoDate();
    const hasChanged = isoDate !== this.dateControlValue || germanDate !== (this.dateControl()?.value ?? '');
    this.dateControlValue = isoDate;
    this.setControlValue(germanDate);
    if (hasChanged) {
      this.reportChange();
    }
  }

  private setControlValue(germanDate: string): void {
    const control = this.dateControl();
    if (control && control.value !== germanDate) {
      control.setValue(germanDate);
    }
  }

  private reportChange(): void {
    const isDate = this.getDate() !== undefined;
    this.logger.log(DateInputItemComponent.COMPONENT_NAME, this.id(), isDate ? 'holds a date' : 'holds no date');
    this.onValueHasChanged.emit(isDate);
  }
}
