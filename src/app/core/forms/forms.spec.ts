/*
 * Exercises the form helpers on small nested forms, and the date pipe on its own. The form from
 * start has an e-mail field and an array that holds both a plain field and a group, so the helpers
 * have to descend through each kind of container. It also records the value changes of its two
 * top-level children.
 */
import { TestBed } from '@angular/core/testing';
import { FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { DateFormatPipe } from './date-format.pipe';
import { FormValidationHelper, childControls } from './form-validation-helper';
import { HeltravaFormHelperService } from './heltrava-form-helper.service';
import { ValidationService } from './validation.service';

describe('form helpers', () => {
  const rules = new ValidationService();

  function start(email: string) {
    // The e-mail rule is an async validator, yet the tests read the state right after a call. Its
    // answer must arrive synchronously, as the form would otherwise be pending, which is neither
    // valid nor invalid.
    const form = new FormGroup({
      email: new FormControl(email, { asyncValidators: rules.validateEmail }),
      lines: new FormArray([new FormControl('one', Validators.required), new FormGroup({ inner: new FormControl('two') })]),
    });
    const changes: unknown[] = [];
    form.controls.email.valueChanges.subscribe(value => changes.push(value));
    form.controls.lines.valueChanges.subscribe(value => changes.push(value));
    return { form, changes, helper: TestBed.inject(HeltravaFormHelperService) };
  }

  it('lets a valid form through and shows the errors of an invalid one', () => {
    const { form, helper } = start('mara');
    expect(helper.checkValidityOfForm(start('mara@example.org').form)).toBe(true);
    expect(helper.checkValidityOfForm(form)).toBe(false);
    expect(form.controls.email.errors).toEqual({ validateEmail: { valid: false } });
    expect([form, form.controls.email, ...form.controls.lines.controls].every(control => control.touched)).toBe(true);
  });

  it('sets only the value of invalid fields again', () => {
    const { form, changes, helper } = start('mara');
    helper.resetAllValues(form);
    // Only the invalid e-mail field is set again. A field set within the array would have made the
    // array emit too.
    expect(changes).toEqual(['mara']);
  });

  it('empties every single field', () => {
    const { form, helper } = start('mara');
    helper.clearAllValues(form);
    // Groups and arrays keep their shape, as only the fields inside them are set to null.
    expect(form.value).toEqual({ email: null, lines: [null, { inner: null }] });
  });

  it('validates children before their parent and skips absent ones', () => {
    const order: string[] = [];
    const note = (name: string) => () => {
      order.push(name);
      return null;
    };
    const form = new FormGroup(
      { a: new FormControl('', note('a')), list: new FormArray([new FormControl('', note('b'))], note('list')) },
      note('form'),
    );
    // Building the form has already run the validators. The array is emptied in place because note
    // keeps writing to this same one.
    order.length = 0;
    const helper = TestBed.inject(FormValidationHelper);
    helper.updateAllField(form);
    // Each name appears once, which would fail if a child also updated its parents.
    expect(order).toEqual(['a', 'b', 'list', 'form']);
    expect(form.touched).toBe(false);
    helper.touchAndValidateAllFields(form);
    expect(form.controls.list.controls[0]?.touched).toBe(true);
    // The cast gets past the types to leave a key whose value is undefined.
    (form.controls as Record<string, unknown>)['gone'] = undefined;
    expect(childControls(form)).toEqual([form.controls.a, form.controls.list]);
  });

  it('writes a date in another format, and what is no such date as it is', () => {
    const pipe = new DateFormatPipe();
    expect(pipe.transform('05.03.2026-09:05:07', 'DD.MM.YYYY-HH:mm:ss', 'DD.MM.YYYY')).toBe('05.03.2026');
    expect(pipe.transform('demnächst', 'DD.MM.YYYY', 'YYYY')).toBe('demnächst');
    expect(pipe.transform(undefined, 'DD.MM.YYYY', 'YYYY')).toBe('');
  });
});
