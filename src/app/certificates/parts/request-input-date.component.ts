import { ChangeDetectionStrategy, Component, ElementRef, inject, input, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TEXTS } from '../../core/texts/text-table';
import { DateInputItemComponent } from '../../ui/date-field/date-input-item.component';
import { FieldControlComponent } from '../../ui/form-field/field-control.component';
import { FieldErrorHelper } from '../../ui/form-field/field-error.helper';
import { createFieldId } from '../../ui/form-field/field-id';
import { FieldLineComponent } from '../../ui/form-field/field-line.component';
import { FormFieldComponent } from '../../ui/form-field/form-field.component';

/** The day from which on, or the year for which a certificate is made out. Its control holds "DD.MM.YYYY", or the year alone. */
@Component({
  selector: 'app-request-input-date',
  imports: [DateInputItemComponent, FieldControlComponent, FieldLineComponent, FormFieldComponent, ReactiveFormsModule],
  template: `
    @if (type() === 'year') {
      <app-form-field [fieldId]="fieldId()" [label]="text()" [hasErrors]="!!errorMsg()" [errorMsg]="errorMsg()">
        <app-field-line [invalid]="!!errorMsg()">
          <input
            appFieldControl
            inputmode="tel"
            enterkeyhint="done"
            autocomplete="off"
            maxlength="4"
            [id]="fieldId()"
            [placeholder]="yearPlaceholder"
            [formControl]="date()"
            [attr.aria-invalid]="!!errorMsg() || null"
            [attr.aria-describedby]="fieldId() + '-message'"
            (input)="yearTyped()"
            (focus)="isEntered = true"
          />
        </app-field-line>
      </app-form-field>
    } @else {
      <app-date-input-item
        extraClass=""
        [label]="text()"
        [dateControl]="date()"
        [minDate]="minDate()"
        [maxDate]="maxDate()"
        [defaultDateString]="defaultDateString()"
        [errorMsg]="errorMsg()"
        (onValueHasChanged)="dateChanged()"
        (focusin)="isEntered = true"
      />
    }
  `,
  styles: `
    :host {
      display: block;
      max-width: var(--app-width-input);
      padding-bottom: 25px;
    }
  `,
  // Not when the focus leaves: the message would move away what the user is just pressing
  host: { '(document:click)': 'checkIfLeft($event)', '(document:keyup)': 'checkIfLeft($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestInputDateComponent {
  private readonly fieldErrorHelper = inject(FieldErrorHelper);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly text = input('');
  readonly date = input.required<FormControl<string | undefined>>();
  /** "date" or "year". */
  readonly type = input('date');
  /** The limits of a date and the start of its picker, as "DD.MM.YYYY". */
  readonly minDate = input('01.01.1900');
  readonly maxDate = input<string>();
  readonly defaultDateString = input('01.01.1980');

  protected readonly yearPlaceholder = TEXTS.requestCertificate.yearPlaceholder;
  protected readonly fieldId = createFieldId(signal(undefined));
  protected readonly errorMsg = signal('');
  /** The first digit of a year is no mistake yet. */
  private suppressErrorMsg = true;
  protected isEntered = false;

  /** Says what is wrong with the present value. */
  handleFieldError(): void {
    this.suppressErrorMsg = false;
    this.errorMsg.set(this.fieldErrorHelper.getErrorMessage(this.date(), []));
  }

  protected yearTyped(): void {
    if (this.suppressErrorMsg) {
      this.suppressErrorMsg = false;
    } else {
      this.handleFieldError();
    }
  }

  /** A date that is still being typed is not called empty. */
  protected dateChanged(): void {
    if (this.date().value) {
      this.handleFieldError();
    } else {
      this.errorMsg.set('');
    }
  }

  protected checkIfLeft({ target }: Event): void {
    if (this.isEntered && !this.host.contains(target as Node)) {
      this.isEntered = false;
      if (this.type() === 'date' || this.date().value) {
        this.handleFieldError();
      }
    }
  }
}
