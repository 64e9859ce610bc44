import { Injectable } from '@angular/core';
import { AbstractControl, ValidationErrors } from '@angular/forms';
import { Observable, of } from 'rxjs';
import { parseDate } from '../common/dates';
import { isUnset } from '../common/helpers';
import { deploymentSettings } from '../config/deployment-settings';
import {
  ACTIVATION_CODE_PATTERN,
  CONTRACT_NUMBER_PATTERN,
  EMAIL_PATTERN,
  PASSWORD_PATTERN,
  REPEATED_CHARACTER_PATTERN,
  TAN_PATTERN,
} from './validation-patterns';

type AsyncResult = Observable<ValidationErrors | null>;
/** Sets the errors of one of the group's fields. The group itself has none. */
type GroupValidator = (group: AbstractControl) => null;

function isEmpty(value: unknown): boolean {
  return isUnset(value) || value === '';
}

function textOf(control: AbstractControl): string {
  return String(control.value ?? '');
}

/** Passwords and codes are sent without the blanks around them, which come along when they are pasted. */
function trimmed(value: unknown): string {
  return String(value ?? '').trim();
}

/** Contract numbers are often typed in groups. */
function withoutBlanks(text: string): string {
  return text.replaceAll(' ', '');
}

function answer(brokenRule: string | false | undefined): AsyncResult {
  return of(brokenRule ? { [brokenRule]: { valid: false } } : null);
}

function isRefusedMailService(address: string): boolean {
  const text = address.toUpperCase();
  return deploymentSettings.refusedMailServices
    .map(domain => domain.toUpperCase())
    .some(domain => text.endsWith(`@${domain}`) || text.endsWith(`.${domain}`));
}

function parseTypedDate(text: string): { date?: Date } | undefined {
  if (/^.{2}\..{2}\..{4}$/.test(text)) {
    return { date: parseDate(text, 'DD.MM.YYYY') };
  }
  return /^.{4}-.{2}-.{2}$/.test(text) ? { date: parseDate(text, 'YYYY-MM-DD') } : undefined;
}

/** The key of the rule that a date breaks: `key` itself for no date at all, else with an ending. */
function brokenDateRule(text: string, key: string, firstYear: number, endings: { early: string; late: string }): string | undefined {
  if (!text) {
    return key;
  }
  const typed = parseTypedDate(text);
  if (!typed) {
    return `${key}Format`;
  }
  if (!typed.date) {
    return key;
  }
  if (typed.date.getFullYear() < firstYear) {
    return key + endings.early;
  }
  return typed.date > new Date() ? key + endings.late : undefined;
}

/** For certificates of one of the last five years. */
function yearErrors(value: unknown): ValidationErrors | null {
  const year = Number(value);
  const currentYear = new Date().getFullYear();
  if (isEmpty(value) || year === 0) {
    return { required: true };
  }
  if (!(year >= 1000)) {
    return { YearFourDigits: true };
  }
  if (year >= currentYear) {
    return { YearInThePast: true };
  }
  return year < currentYear - 5 ? { FiveYearsInThePast: true } : null;
}

function yearsFromNow(years: number): Date {
  const date = new Date();
  date.setFullYear(date.getFullYear() + years);
  return date;
}

function mustBeEqual(first: string, second: string, key: string): GroupValidator {
  return group => {
    const field = group.get(second);
    const repeated = trimmed(field?.value);
    if (trimmed(group.get(first)?.value) !== repeated) {
      field?.setErrors({ [key]: true });
    } else {
      field?.setErrors(repeated ? null : { required: true });
    }
    return null;
  };
}

function requiredIf(field: string, isMissing: (value: unknown, group: AbstractControl) => boolean): GroupValidator {
  return group => {
    const control = group.get(field);
    if (isMissing(control?.value, group)) {
      control?.setErrors({ required: true });
    }
    return null;
  };
}

/**
 * The rules for what users type. A broken rule is an error key on the field, for which the error texts have
 * the words. All validators can be handed to a form as they are.
 */
@Injectable({ providedIn: 'root' })
export class ValidationService {
  static readonly COMPONENT_NAME = 'ValidationService';

  // Asynchronous validators of one field

  readonly validateEmail = (control: AbstractControl): AsyncResult => {
    const text = textOf(control);
    return answer(EMAIL_PATTERN.test(text) ? isRefusedMailService(text) && 'validateEmailHoster' : 'validateEmail');
  };

  readonly validatePassword = (control: AbstractControl): AsyncResult => {
    const text = trimmed(control.value);
    return answer((!PASSWORD_PATTERN.test(text) || REPEATED_CHARACTER_PATTERN.test(text)) && 'validatePassword');
  };

  readonly validateContractnumber = (control: AbstractControl): AsyncResult =>
    answer(!CONTRACT_NUMBER_PATTERN.test(withoutBlanks(textOf(control))) && 'validateContractnumber');

  readonly validateTan = (control: AbstractControl): AsyncResult => answer(!TAN_PATTERN.test(trimmed(control.value)) && 'validateTan');

  readonly validateActivationCode = (control: AbstractControl): AsyncResult =>
    answer(!ACTIVATION_CODE_PATTERN.test(textOf(control).replace(/\s/g, '')) && 'validateActivationCode');

  readonly validateDateOfBirth = (control: AbstractControl): AsyncResult =>
    answer(brokenDateRule(textOf(control), 'validateDateOfBirth', 1900, { early: 'TooOld', late: 'TooYoung' }));

  readonly validateFilterDate = (control: AbstractControl): AsyncResult =>
    answer(brokenDateRule(textOf(control), 'validateFilterDate', 2000, { early: 'TooEarly', late: 'TooNew' }));

  readonly validateSelected = (control: AbstractControl): AsyncResult => answer(!control.value && 'validateSelected');

  // Synchronous validators of one field

  readonly validateField5YearsInThePast = (control: AbstractControl): ValidationErrors | null => yearErrors(control.value);

  readonly validateOneYearPlusMinus = (control: AbstractControl): ValidationErrors | null => {
    if (isEmpty(control.value)) {
      return { required: true };
    }
    const date = parseDate(textOf(control), 'DD.MM.YYYY');
    if (date && date < yearsFromNow(-1)) {
      return { OneYearInThePast: true };
    }
    return date && date > yearsFromNow(1) ? { OneYearInTheFuture: true } : null;
  };

  /** Sets the field's errors itself, for fields that are checked on demand. */
  readonly validateContractnumberField = (control: AbstractControl): void => {
    const text = withoutBlanks(textOf(control));
    if (!text) {
      control.setErrors({ required: true });
    } else {
      control.setErrors(CONTRACT_NUMBER_PATTERN.test(text) ? null : { validateContractnumber: true });
    }
  };

  // Validators of a form, built from the names of its fields

  readonly validatePasswordsMatch = (first: string, second: string): GroupValidator => mustBeEqual(first, second, 'PasswordsDontMatch');

  readonly validateEMailsMatch = (first: string, second: string): GroupValidator => mustBeEqual(first, second, 'EMailsDontMatch');

  readonly validate5YearsInThePast = (field: string): GroupValidator => {
    return group => {
      const control = group.get(field);
      control?.setErrors(yearErrors(control.value));
      return null;
    };
  };

  readonly validateMandatoryIfSelected = (check: string, field: string): GroupValidator =>
    this.validateMandatoryIfSelectedValue(check, true, field);

  readonly validateMandatoryIfSelectedValue = (select: string, value: unknown, field: string): GroupValidator =>
    requiredIf(field, (typed, group) => group.get(select)?.value === value && isEmpty(typed));

  readonly validateMandatoryNumber = (field: string): GroupValidator => requiredIf(field, typed => !(Number(typed) > 0));

  readonly validateMandatoryNumberIfSelected = (check: string, field: string): GroupValidator =>
    requiredIf(field, (typed, group) => group.get(check)?.value === true && !(Number(typed) > 0));

  /** The period of a journey abroad, which may begin today. */
  readonly validateFutureTimespanIfSelected = (select: string, value: unknown, from: string, until: string): GroupValidator => {
    return group => {
      const [first, last] = [group.get(from), group.get(until)];
      const [begin, end] = [first?.value, last?.value].map(text => parseDate(String(text ?? ''), 'YYYY-MM-DD'));
      if (group.get(select)?.value !== value || !begin || !end) {
        return null;
      }
      if (begin > end) {
        [first, last].forEach(control => control?.setErrors({ AbroadTimespanInvalid: true }));
      } else if (begin < new Date(new Date().setHours(0, 0, 0, 0))) {
        first?.setErrors({ AbroadTimespanHasToBeginInFuture: true });
      } else {
        [first, last].forEach(control => control?.setErrors(null));
      }
      return null;
    };
  };

  /** The form in which the backend expects a contract number: "0" and its last eight digits. */
  readonly create9DigitContractnumber = (text: string): string => `0${`000000000${withoutBlanks(text.trim())}`.slice(-8)}`;
}
