/*
 * Fixes which error each form rule reports for which input. Some rules answer through an
 * observable, some return their errors directly, and others are given the names of fields and
 * write errors onto those fields from the validator of the group. For the last kind the tests
 * often give a field a failing validator of its own, to tell whether its errors were replaced or
 * left alone. Limits that depend on today are checked against a fixed clock.
 */
import { FormControl, FormGroup } from '@angular/forms';
import { firstValueFrom } from 'rxjs';
import { CONTRACT_NUMBER_PATTERN } from './validation-patterns';
import { ValidationService } from './validation.service';

/**
 * These names serve both as methods of the service and, in many rows, as the expected error key.
 */
type AsyncRule =
  | 'validateEmail'
  | 'validatePassword'
  | 'validateContractnumber'
  | 'validateTan'
  | 'validateActivationCode'
  | 'validateDateOfBirth'
  | 'validateFilterDate'
  | 'validateSelected';

describe('ValidationService', () => {
  const service = new ValidationService();

  // Months count from 0, so this is noon on 15 July 2026. A date of birth on that day passes and
  // one on the 16th is too young. Only Date is replaced, so real timers keep running.
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 6, 15, 12), toFake: ['Date'] }));
  afterEach(() => void vi.useRealTimers());

  // An address in brackets is checked for its shape only, so 300 passes as a part. A refused mail
  // host counts as a whole label in any case: EPost fails, homepost passes. "Sommer1 " has eight
  // characters and would match PASSWORD_PATTERN, so the rule has to deal with the space itself.
  // Four equal characters in a row are allowed, five are not. Contract numbers may contain spaces
  // but no tab, and ten digits fail because a prefix of three would leave only seven.
  it.each<[AsyncRule, unknown, string | undefined]>([
    ['validateEmail', 'Mara.Albrecht+app@post.example.org', undefined],
    ['validateEmail', '"mara albrecht"@example.org', undefined],
    ['validateEmail', 'mara@[10.0.0.300]', undefined],
    ['validateEmail', 'mara@sub.EPost.example', 'validateEmailHoster'],
    ['validateEmail', 'mara@DE-MAIL.example', 'validateEmailHoster'],
    ['validateEmail', 'mara@homepost.example', undefined],
    ['validateEmail', 'mara@example', 'validateEmail'],
    ['validateEmail', 'mara..albrecht@example.org', 'validateEmail'],
    ['validateEmail', 'mara albrecht@example.org', 'validateEmail'],
    ['validateEmail', 'mara@example.o', 'validateEmail'],
    ['validateEmail', '', 'validateEmail'],
    ['validatePassword', 'Sommer12', undefined],
    ['validatePassword', 'Sommer1 ', 'validatePassword'],
    ['validatePassword', 'sommer12', 'validatePassword'],
    ['validatePassword', 'Sommerzeit', 'validatePassword'],
    ['validatePassword', 'Sommmmer1', undefined],
    ['validatePassword', 'Sommmmmer1', 'validatePassword'],
    ['validateContractnumber', '12345678', undefined],
    ['validateContractnumber', ' 12 345 6789 ', undefined],
    ['validateContractnumber', '440/12345678', undefined],
    ['validateContractnumber', '44012345678', undefined],
    ['validateContractnumber', '1234567', 'validateContractnumber'],
    ['validateContractnumber', '1234567890', 'validateContractnumber'],
    ['validateContractnumber', '1234\t5678', 'validateContractnumber'],
    ['validateTan', '123456 ', undefined],
    ['validateTan', '12345', 'validateTan'],
    ['validateTan', '1234567', 'validateTan'],
    ['validateActivationCode', ' 1234 5678 ', undefined],
    ['validateActivationCode', '1234567a', 'validateActivationCode'],
    ['validateActivationCode', null, 'validateActivationCode'],
    ['validateDateOfBirth', '15.07.2026', undefined],
    ['validateDateOfBirth', '1900-01-01', undefined],
    ['validateDateOfBirth', '', 'validateDateOfBirth'],
    ['validateDateOfBirth', '31.02.1980', 'validateDateOfBirth'],
    ['validateDateOfBirth', 'ab.cd.efgh', 'validateDateOfBirth'],
    ['validateDateOfBirth', '01/02/1980', 'validateDateOfBirthFormat'],
    ['validateDateOfBirth', '1.2.1980', 'validateDateOfBirthFormat'],
    ['validateDateOfBirth', '31.12.1899', 'validateDateOfBirthTooOld'],
    ['validateDateOfBirth', '16.07.2026', 'validateDateOfBirthTooYoung'],
    ['validateFilterDate', '01.01.2000', undefined],
    ['validateFilterDate', '', 'validateFilterDate'],
    ['validateFilterDate', 'gestern', 'validateFilterDateFormat'],
    ['validateFilterDate', '31.12.1999', 'validateFilterDateTooEarly'],
    ['validateFilterDate', '2026-07-16', 'validateFilterDateTooNew'],
    ['validateSelected', true, undefined],
    ['validateSelected', false, 'validateSelected'],
  ])('%s finds for %o: %s', async (rule, value, key) => {
    // A rule that finds nothing emits null, not an empty object.
    const errors = await firstValueFrom(service[rule](new FormControl(value)));
    expect(errors).toEqual(key ? { [key]: { valid: false } } : null);
  });

  it('leaves the number proper in group 4', () => {
    // The prefix is optional: of nine plain digits it would leave six, too few for group 4, so the
    // match falls back to no prefix and group 4 takes all nine.
    expect(CONTRACT_NUMBER_PATTERN.exec('440/12345678')?.[4]).toBe('12345678');
  });

  // With the clock in 2026, the years 2021 to 2025 are the accepted range and the current year is
  // already refused. The number 0 counts as empty, not as a year with too few digits.
  it.each([
    [2025, null],
    ['2021', null],
    [2026, { YearInThePast: true }],
    [2020, { FiveYearsInThePast: true }],
    [202, { YearFourDigits: true }],
    ['20x5', { YearFourDigits: true }],
    [0, { required: true }],
    ['', { required: true }],
  ])('accepts a certificate year of the last five: %o', (year, errors) => {
    expect(service.validateField5YearsInThePast(new FormControl(year))).toEqual(errors);
    // The group variant must put the same errors on the field itself. They are there at once,
    // since a group runs its validator when it is built.
    const form = new FormGroup({ year: new FormControl(year) }, service.validate5YearsInThePast('year'));
    expect(form.controls.year.errors).toEqual(errors);
  });

  // The two edges differ: exactly one year back is refused, while exactly one year ahead is
  // accepted. A text that is no date gets no error from this rule.
  it.each([
    ['', { required: true }],
    ['15.07.2025', { OneYearInThePast: true }],
    ['16.07.2025', null],
    ['15.07.2027', null],
    ['16.07.2027', { OneYearInTheFuture: true }],
    ['unbekannt', null],
  ])('accepts a certificate date within a year: %s', (date, errors) =>
    expect(service.validateOneYearPlusMinus(new FormControl(date))).toEqual(errors),
  );

  it.each([
    [' ', { required: true }],
    ['1234 5678', null],
    ['1234', { validateContractnumber: true }],
  ])('sets the errors of a contract number that is checked on demand: "%s"', (text, errors) => {
    const field = new FormControl(text);
    // Shows that the call replaces whatever errors the field had, also with null when the number
    // is valid.
    field.setErrors({ earlier: true });
    service.validateContractnumberField(field);
    expect(field.errors).toEqual(errors);
  });

  it('replaces the errors of the second field when two must be equal', () => {
    // The second field has a validator that always fails. Its error disappears because the
    // validator of the group runs after those of its children and overwrites their errors.
    const form = new FormGroup(
      { first: new FormControl('a'), second: new FormControl('b', () => ({ own: true })) },
      service.validatePasswordsMatch('first', 'second'),
    );
    const { second } = form.controls;
    expect(second.errors).toEqual({ PasswordsDontMatch: true });
    second.setValue('a');
    expect(second.errors).toBeNull();
    expect(form.valid).toBe(true);
    // Two empty fields are equal, yet they are reported as required and not as a match.
    form.setValue({ first: '', second: '' });
    expect(second.errors).toEqual({ required: true });
    form.setValidators(service.validateEMailsMatch('first', 'second'));
    // New validators take effect with the next update only, which this change of the first field
    // sets off. The second is still empty but now gets the error for unequal values.
    form.patchValue({ first: 'c' });
    expect(second.errors).toEqual({ EMailsDontMatch: true });
  });

  // Only the boolean true selects, the string "true" does not. Where a value merely has to be
  // present, the number 0 will do, while the rules for numbers treat "0" and -1 as missing.
  it.each([
    ['validateMandatoryIfSelected', service.validateMandatoryIfSelected('choice', 'field'), true, '', true],
    ['validateMandatoryIfSelected', service.validateMandatoryIfSelected('choice', 'field'), 'true', '', false],
    ['validateMandatoryIfSelected', service.validateMandatoryIfSelected('choice', 'field'), true, 0, false],
    ['validateMandatoryIfSelectedValue', service.validateMandatoryIfSelectedValue('choice', 'abroad', 'field'), 'abroad', null, true],
    ['validateMandatoryIfSelectedValue', service.validateMandatoryIfSelectedValue('choice', 'abroad', 'field'), 'home', null, false],
    ['validateMandatoryNumber', service.validateMandatoryNumber('field'), false, null, true],
    ['validateMandatoryNumber', service.validateMandatoryNumber('field'), false, '0', true],
    ['validateMandatoryNumber', service.validateMandatoryNumber('field'), false, '3', false],
    ['validateMandatoryNumberIfSelected', service.validateMandatoryNumberIfSelected('choice', 'field'), true, -1, true],
    ['validateMandatoryNumberIfSelected', service.validateMandatoryNumberIfSelected('choice', 'field'), false, -1, false],
  ])('%s asks for a field, choice %o and value %o', (_name, validator, choice, value, required) => {
    // When the rule does not apply, the field must keep its own error. Finding null instead would
    // mean that the group had wiped it.
    const form = new FormGroup({ choice: new FormControl<unknown>(choice), field: new FormControl<unknown>(value, () => ({ own: true })) });
    form.setValidators(validator);
    form.updateValueAndValidity();
    expect(form.controls.field.errors).toEqual(required ? { required: true } : { own: true });
  });

  // A period that ends before it begins marks both fields, a start before today only the first.
  // Today to today is valid and clears both. Without an end, or with another place, neither field
  // is touched.
  it.each([
    ['abroad', '2026-07-20', '2026-07-18', { AbroadTimespanInvalid: true }, { AbroadTimespanInvalid: true }],
    ['abroad', '2026-07-14', '2026-07-18', { AbroadTimespanHasToBeginInFuture: true }, { own: true }],
    ['abroad', '2026-07-15', '2026-07-15', null, null],
    ['abroad', '2026-07-20', '', { own: true }, { own: true }],
    ['home', '2026-07-20', '2026-07-18', { own: true }, { own: true }],
  ])('checks the period of a journey: %s %s to %s', (place, from, until, fromErrors, untilErrors) => {
    const own = () => ({ own: true });
    const form = new FormGroup({ place: new FormControl(place), from: new FormControl(from, own), until: new FormControl(until, own) });
    form.setValidators(service.validateFutureTimespanIfSelected('place', 'abroad', 'from', 'until'));
    form.updateValueAndValidity();
    expect([form.controls.from.errors, form.controls.until.errors]).toEqual([fromErrors, untilErrors]);
  });

  // The first digit is 0 in these rows: seven digits get two zeros in front, and of nine digits
  // the leading 9 gives way to a 0. An empty text gives nine zeros, not an error.
  it.each([
    ['12345678', '012345678'],
    [' 123 4567 ', '001234567'],
    ['912345678', '012345678'],
    ['', '000000000'],
  ])('writes the contract number "%s" with nine digits', (text, number) => {
    expect(service.create9DigitContractnumber(text)).toBe(number);
  });
});
