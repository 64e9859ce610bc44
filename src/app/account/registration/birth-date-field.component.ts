import { ChangeDetectionStrategy, Component, ElementRef, inject, input, output, signal, viewChild } from '@angular/core';
import { FormControl } from '@angular/forms';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { DateInputItemComponent } from '../../ui/date-field/date-input-item.component';

/**
 * Asks for the day of birth. Says what is wrong with it once the user has typed a date or has left the field. It has no
 * limits of its own: nobody is to find another year there than the one that was typed.
 */
@Component({
  selector: 'app-birth-date-field',
  imports: [DateInputItemComponent],
  template: `
    <app-date-input-item
      autocomplete="bday"
      minDate=""
      maxDate=""
      [id]="id()"
      [label]="label()"
      [dateControl]="control()"
      [errorMsg]="errorMsg()"
      (onValueHasChanged)="dateChanged($event)"
    />
  `,
  host: {
    '[attr.id]': 'null',
    '(focusin)': 'isEntered = true',
    '(pointerdown)': 'isEntered = true',
    // Not when the focus leaves: the message would move away what the user is just pressing
    '(document:click)': 'checkIfLeft($event)',
    '(document:keyup)': 'checkIfLeft($event)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BirthDateFieldComponent {
  private readonly errorMessageMapper = inject(ErrorMessageMapperService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly field = viewChild.required(DateInputItemComponent);

  readonly id = input.required<string>();
  readonly label = input('');
  readonly control = input.required<FormControl<string>>();
  /** Each change by the user. Tells whether day, month and year are a date now. */
  readonly dateEntered = output<boolean>();

  protected readonly errorMsg = signal('');
  protected isEntered = false;

  handleError(): void {
    const { errors, value } = this.control();
    const isNoDate = !value && !this.field().isEmpty();
    const key = isNoDate ? 'validateDateOfBirth' : Object.keys(errors ?? {})[0];
    this.errorMsg.set(key ? this.errorMessageMapper.getErrorMessageFor(key) : '');
  }

  /** Comes also when the page opens with a date that was entered before. */
  protected dateChanged(isDate: boolean): void {
    if (isDate) {
      this.handleError();
    } else {
      this.errorMsg.set(''); // it is still being typed
    }
    if (this.isEntered) {
      this.dateEntered.emit(isDate);
    }
  }

  protected checkIfLeft({ target }: Event): void {
    if (this.isEntered && !this.host.contains(target as Node)) {
      this.isEntered = false;
      this.handleError();
    }
  }
}
