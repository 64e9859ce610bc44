/*
 * Types day, month and year into the real inputs, leaves the field and compares the message with
 * the expected one. The digits must still be there unchanged afterwards, even if they are no valid
 * date.
 */
import { FormControl, Validators } from '@angular/forms';
import { TestBed } from '@angular/core/testing';
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { ValidationService } from '../../core/forms/validation.service';
import { BirthDateFieldComponent } from './birth-date-field.component';

// The year 80 is not completed to 1980, 31 February does not exist, and 31.12.1899 is the last day
// before the lower limit.
it.each([
  ['17', '05', '1980', ''],
  ['17', '05', '80', 'Das Geburtsdatum ist falsch'],
  ['31', '02', '1984', 'Das Geburtsdatum ist falsch'],
  ['31', '12', '1899', 'Das Geburtsdatum darf nicht vor dem 1.1.1900 liegen'],
  ['17', '05', '2980', 'Das Geburtsdatum liegt in der Zukunft'],
  ['', '', '', 'Dieses Feld darf nicht leer sein'],
])('takes %s.%s.%s as it was typed, and says once the field was left: "%s"', async (day, month, year, text) => {
  startTestApp();
  const asyncValidators = TestBed.inject(ValidationService).validateDateOfBirth;
  const control = new FormControl('', { nonNullable: true, validators: Validators.required, asyncValidators });
  const fixture = createComponent(BirthDateFieldComponent, { id: 'birthId', control });
  const field: HTMLElement = fixture.nativeElement;
  // Elements outside the document take no focus, and the component needs the focus event to know
  // that it was entered.
  document.body.append(field);
  await fixture.whenStable();
  const inputs = [...field.querySelectorAll<HTMLInputElement>('input[inputmode=numeric]')];
  [day, month, year].forEach((typed, index) => {
    inputs[index]!.focus();
    inputs[index]!.value = typed;
    inputs[index]!.dispatchEvent(new InputEvent('input', { inputType: 'insertText' }));
  });
  inputs[2]!.blur();
  // Leaving is noticed by a click outside; the blur alone would bring no message.
  document.body.click();
  await fixture.whenStable();
  expect(field.querySelector('app-field-validation-message')!.textContent.trim()).toBe(text);
  expect(inputs.map(({ value }) => value)).toEqual([day, month, year]);
  field.remove();
});
