/*
 * Drives the form fields as a user would, with focus, blur and input events, and compares message,
 * attributes and control after the steps. The open helper creates one component, puts it into the
 * document and returns functions that act on it, some of which also wait for rendering.
 * startTestApp runs before open in each test, since providers must be in place when a component is
 * created. The groups cover one-line fields, a form bound to the store, the password hint and the
 * text area, whose messages follow different rules.
 */
import { ChangeDetectionStrategy, Component, Injectable, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AsyncValidatorFn, FormControl, FormGroup, ReactiveFormsModule, ValidationErrors, Validators } from '@angular/forms';
import { NgxsFormDirective, UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { State, provideStates } from '@ngxs/store';
import { firstValueFrom, from } from 'rxjs';
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { ToasterService } from '../../core/messages/toaster.service';
import { ValidationService } from '../../core/forms/validation.service';
import { InputItemWithBackgroundComponent } from './input-item-with-background.component';
import { InputItemComponent } from './input-item.component';
import { MultiLineInputItemComponent } from './multi-line-input-item.component';
import { OneLineItem } from './one-line-item';
import { PasswordHintComponent } from './password-hint.component';

/**
 * Await the result before using it: the first rendering has to be finished before the field is
 * looked up.
 */
async function open<Item>(type: Type<Item>, inputs: Record<string, unknown>) {
  const fixture = createComponent(type, inputs);
  await fixture.whenStable();
  document.body.append(fixture.nativeElement); // only there an element takes the focus
  const element: HTMLElement = fixture.nativeElement;
  // The exclamation mark only satisfies the type checker. For a component without an input or
  // textarea this is null, and then field, type, focus and leave cannot be used.
  const field = element.querySelector<HTMLInputElement>('input, textarea')!;
  return {
    fixture,
    item: fixture.componentInstance,
    element,
    field,
    button: (name: string) => element.querySelector<HTMLButtonElement>(`button[aria-label="${name}"]`)!,
    message: () => element.querySelector('app-field-validation-message')?.textContent?.trim(),
    // Setting value from a script fires no event, so the input event is sent by hand; Angular's
    // value accessor listens for it to update the control. The text replaces what was there, it is
    // not appended.
    type: (text: string) => {
      field.value = text;
      field.dispatchEvent(new Event('input'));
      return fixture.whenStable();
    },
    // The comma expression focuses first and then returns the promise, so that awaiting it covers
    // the rendering that the focus caused.
    focus: () => (field.focus(), fixture.whenStable()),
    leave: () => (field.blur(), fixture.whenStable()),
  };
}

/**
 * A function, so that each test gets a fresh, untouched control. It starts invalid, because the
 * empty string fails the required rule.
 */
const required = () => new FormControl('', { nonNullable: true, validators: Validators.required });

describe('one-line fields', () => {
  it('tell what is wrong once the user has left them, and keep still while the user types', async () => {
    startTestApp();
    const control = required();
    const { field, element, message, focus, type, leave } = await open(InputItemComponent, { control, id: 'name', label: 'Name<br>' });
    // A label's control property gives the element that its "for" points to, so this proves that
    // label and input share one id.
    expect(element.querySelector('label')?.control).toBe(field);
    await focus();
    // The control is already invalid here, but nobody has left the field yet, so there is nothing
    // to tell.
    expect(message()).toBe('');
    await leave();
    expect([message(), field.getAttribute('aria-invalid')]).toEqual(['Dieses Feld darf nicht leer sein', 'true']);
    await focus();
    await type('Mara');
    // The control is valid by now and the message still stands, because InputItemComponent judges
    // the text on focus and blur, not on input.
    expect([message(), control.value, control.dirty]).toEqual(['Dieses Feld darf nicht leer sein', 'Mara', true]);
    await leave();
    expect([message(), field.getAttribute('aria-invalid')]).toEqual(['', null]);
  });

  // Each row holds the errors, the order given by the page and the expected text. In the first row
  // the order lifts PasswordsDontMatch above required; in the second the same key is false and is
  // passed over; in the third there is no order, and validatePassword still wins over required.
  it.each<[ValidationErrors, string[], string]>([
    [{ required: true, PasswordsDontMatch: true }, ['PasswordsDontMatch'], 'Die Passwörter sind nicht gleich'],
    [{ required: true, PasswordsDontMatch: false }, ['PasswordsDontMatch'], 'Dieses Feld darf nicht leer sein'],
    [{ validatePassword: true, required: true }, [], 'Bitte geben Sie ein gültiges Passwort ein'],
  ])('choose the text of the errors %o by the order %o', async (errors, errorOrder, text) => {
    startTestApp();
    // This validator ignores the text and reports the row's errors at any time, so only the choice
    // between them is tested.
    const control = new FormControl('', () => errors);
    // Errors are told only for a field that has been left, which this stands in for.
    control.markAsTouched();
    const { item } = await open(InputItemComponent, { control, errorOrder });
    expect(item.handleError()).toBe(text);
  });

  it('show a refusal of the backend until the user comes back', async () => {
    startTestApp();
    const control = new FormControl('Sommer2026');
    const { fixture, item, message, focus } = await open(InputItemComponent, { control });
    // setError hands its text back and marks the control as touched, though the user has not left
    // the field.
    expect([item.setError('Passwort fehlerhaft'), control.touched]).toEqual(['Passwort fehlerhaft', true]);
    await fixture.whenStable();
    expect(message()).toBe('Passwort fehlerhaft');
    await focus();
    // The control has no validators, so the check on focus finds no error and empties the message.
    expect(message()).toBe('');
  });

  // setError remembers the value it refused, here "Sommer2026". On blur the first row still holds
  // that value, so the refusal stays; the second holds "Winter2026", so the field is judged anew
  // and the message goes.
  it.each([
    { text: 'Sommer2026', shown: 'Passwort fehlerhaft' },
    { text: 'Winter2026', shown: '' },
  ])('show a refusal to somebody who has never left them, and leaves them with "$text": "$shown"', async ({ text, shown }) => {
    startTestApp();
    const { item, message, focus, type, leave } = await open(InputItemComponent, { control: new FormControl('Sommer2026') });
    await focus();
    item.setError('Passwort fehlerhaft');
    await type(text);
    await leave();
    expect(message()).toBe(shown);
  });

  // Both classes inherit the toggle from OneLineItem, so one test serves them both.
  it.each<Type<OneLineItem>>([InputItemComponent, InputItemWithBackgroundComponent])('show and hide a password', async type => {
    startTestApp();
    const { fixture, item, field, button } = await open(type, { type: 'password', passwordtoggle: true });
    const events: unknown[] = [];
    item.onTogglePasswordEvent.subscribe(event => events.push(event));
    expect([field.type, field.autocomplete]).toEqual(['password', 'current-password']);
    button('Passwort anzeigen').click();
    await fixture.whenStable();
    // Some browsers send what they check to a service
    expect([field.type, field.getAttribute('spellcheck')]).toEqual(['text', 'false']);
    button('Passwort verbergen').click();
    await fixture.whenStable();
    // Each click reports the state after the change: first shown, then hidden.
    expect([field.type, events]).toEqual(['password', [{ showPassword: true }, { showPassword: false }]]);
  });

  it('explain themselves above the field, until the user begins to write', async () => {
    startTestApp();
    const { fixture, item, element, button, focus } = await open(InputItemComponent, {
      infoicon: true,
      infoText: 'Auf Ihrem <b>Brief</b>',
      infoLinecount: '6',
    });
    const toggled: boolean[] = [];
    item.infoToggled.subscribe(isOpen => toggled.push(isOpen));
    const room = () => element.querySelector<HTMLElement>('.room');
    button('Mehr erfahren').click();
    await fixture.whenStable();
    // The room is reserved from infoLinecount: 6 lines give 15 * (6 + 1) = 105 pixels.
    expect([room()?.textContent, room()?.style.minHeight]).toEqual(['Auf Ihrem Brief', '105px']);
    await focus();
    // Focus closes the info and emits false, which follows the true from the click.
    expect([room(), toggled]).toEqual([null, [true, false]]);
  });

  it('explain themselves in a toast', async () => {
    const presentToastWithCloseButton = vi.fn();
    startTestApp([{ provide: ToasterService, useValue: { presentToastWithCloseButton } }]);
    const texts = { infoTitle: 'Code', infoText: 'Im Brief', infoTrackingKey: 'Code.Info' };
    const { item, button } = await open(InputItemComponent, { infoicon: true, infoType: 'popup', ...texts });
    button('Mehr erfahren').click();
    expect(presentToastWithCloseButton).toHaveBeenCalledExactlyOnceWith('Code', 'Im Brief', 'Code.Info', true);
    // With any type but "overlay", toggleInfo returns after the toast, so the info above the field
    // never opens.
    expect(item.showHideInfo()).toBe(false);
  });

  it('can be locked while their control stays in use', async () => {
    startTestApp();
    const control = new FormControl('Mara');
    const { fixture, field } = await open(InputItemComponent, { control, disabled: true });
    // The disabled input locks only the element. A disabled control would drop out of its form's
    // value and validation, so it has to stay enabled.
    expect([field.matches(':disabled'), control.enabled]).toEqual([true, true]);
    fixture.componentRef.setInput('disabled', false);
    await fixture.whenStable();
    expect(field.matches(':disabled')).toBe(false);
  });

  it('take only what their pattern and length allow, where they have any', async () => {
    startTestApp();
    const control = new FormControl('12a');
    const { fixture, field } = await open(InputItemComponent, { control });
    expect([control.valid, field.hasAttribute('pattern'), field.maxLength]).toEqual([true, false, 999]);
    fixture.componentRef.setInput('pattern', '[0-9]*');
    fixture.componentRef.setInput('maxLength', '2');
    await fixture.whenStable();
    // "12a" breaks both new rules: the letter does not fit [0-9]*, and 3 characters exceed 2.
    // Sorting makes the order in which the errors were added irrelevant.
    expect(Object.keys(control.errors ?? {}).sort()).toEqual(['maxlength', 'pattern']);
  });

  // Only inputType reaches the field; key just makes the test's title readable. A line break
  // changes no text in a one-line field, so it must not count as the first edit.
  it.each([
    { key: 'Backspace', inputType: 'deleteContentBackward', kept: '' },
    { key: 'Enter', inputType: 'insertLineBreak', kept: 'Sommer2026' },
  ])('that are cleared by the first edit hold $kept after $key', async ({ inputType, kept }) => {
    startTestApp();
    const control = new FormControl('Sommer2026');
    const { field, focus } = await open(InputItemComponent, { control, clearOnEdit: true });
    await focus();
    // An event sent by a script does not edit the text itself, so an emptied field can only be the
    // work of the component. Element and control are compared at once, without waiting.
    field.dispatchEvent(new InputEvent('beforeinput', { inputType }));
    expect([field.value, control.value]).toEqual([kept, kept]);
  });

  it('take the focus half a second after their page asks', async () => {
    startTestApp();
    const { item, field } = await open(InputItemComponent, {});
    // Switched on after open, which waits in real time, but before setFocus, so that its delay
    // runs on the fake clock: nothing at 499 ms, the focus at 500.
    vi.useFakeTimers();
    item.setFocus();
    vi.advanceTimersByTime(499);
    expect(document.activeElement).not.toBe(field);
    vi.advanceTimersByTime(1);
    expect(document.activeElement).toBe(field);
  });

  // Runs after failed tests too, so that neither a fake clock nor an old field in the document,
  // perhaps with the focus, reaches the next test.
  afterEach(() => {
    vi.useRealTimers();
    document.body.replaceChildren();
  });
});

/**
 * The form plugin keeps a form's values under "model" below the path that the form names, hence
 * the nesting of the defaults.
 */
@State({ name: 'person', defaults: { form: { model: { name: 'Mara' } } } })
@Injectable()
class PersonState {}

/**
 * A negative debounce makes the plugin pass changes on without a delay. The path in ngxsForm has
 * to match the state's name and its form key.
 */
@Component({
  imports: [InputItemComponent, NgxsFormDirective, ReactiveFormsModule],
  template: `<form ngxsFormDebounce="-1" ngxsForm="person.form" [formGroup]="form">
    <app-input-item [control]="form.controls.name" />
  </form>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PersonPage {
  readonly form = new FormGroup({ name: new FormControl('') });
}

it('fields follow a form that is kept in the store, and the store follows them', async () => {
  const { store } = startTestApp([withNgxsFormPlugin(), provideStates([PersonState])]);
  const { fixture, field, type } = await open(PersonPage, {});
  // The form itself starts with an empty name, so "Mara" can only have come from the store.
  expect(field.value).toBe('Mara');
  await type('Jonas');
  // Polls the store, since the typed text gets there through the plugin and not through this test.
  await vi.waitUntil(() => store.selectSnapshot(state => state.person.form.model.name) === 'Jonas');
  // Now the other direction: the action names the same path as the form, and the new value has to
  // reach the element.
  store.dispatch(new UpdateFormValue({ path: 'person.form', value: { name: 'Ada' } }));
  await fixture.whenStable();
  expect(field.value).toBe('Ada');
});

describe('PasswordHintComponent', () => {
  // The four flags stand for characters, numbers, length and repetition. "sommer26" lacks a
  // capital letter but is long enough with 8 characters; "Aaaaaa1" has only 7 and repeats the "a"
  // five times. The empty text keeps the repetition rule, as nothing in it is repeated.
  it.each([
    ['', [false, false, false, true]],
    ['Sommer2026', [true, true, true, true]],
    ['sommer26', [false, true, true, true]],
    ['ÄÖÜäöü!!', [false, false, true, true]],
    ['Aaaaaa1', [true, true, false, false]],
  ])('ticks off the rules that "%s" keeps, just as the validator does', async (password, kept) => {
    startTestApp();
    // The function is taken off its service and called without it, so it must not depend on
    // "this".
    const validate = TestBed.inject(ValidationService).validatePassword as AsyncValidatorFn;
    const control = new FormControl('x');
    const { fixture, item, element } = await open(PasswordHintComponent, { control });
    // Set after the first rendering, so the hint has to follow a change and not just read the
    // value it started with.
    control.setValue(password);
    await fixture.whenStable();
    expect([item.checkCharactersOk(), item.checkNumbersOk(), item.checkLengthOk(), item.checkRepetitionOk()]).toEqual(kept);
    expect(element.querySelectorAll('.kept')).toHaveLength(kept.filter(isKept => isKept).length);
    // Only a broken repetition rule is marked as broken; the other rules merely stay without their
    // tick.
    expect(element.querySelector('.broken') !== null).toBe(!kept[3]);
    // Null means no error, so hint and validator agree only if the validator accepts exactly those
    // passwords that keep all four rules.
    expect((await firstValueFrom(from(validate(control)))) === null).toBe(kept.every(isKept => isKept));
  });
});

describe('MultiLineInputItemComponent', () => {
  it('tells what is wrong before the user has been in it when its page asks, and follows each change', async () => {
    startTestApp();
    const { fixture, message, type, focus, leave } = await open(MultiLineInputItemComponent, { control: required() });
    expect(message()).toBe('');
    // Nobody has been in the field yet; the page alone brings out the message.
    fixture.componentRef.setInput('forceErrorMessage', true);
    await fixture.whenStable();
    expect(message()).toBe('Dieses Feld darf nicht leer sein');
    await focus();
    await type('Danke');
    // Unlike the one-line fields, the text area judges its text on each input, so the message goes
    // and comes back without a blur.
    expect(message()).toBe('');
    await type('');
    expect(message()).toBe('Dieses Feld darf nicht leer sein');
    fixture.componentRef.setInput('forceErrorMessage', false);
    await fixture.whenStable();
    // The text is still empty and invalid, but the field has not been left, so without the page's
    // demand the message is hidden again.
    expect(message()).toBe('');
    await leave();
    expect(message()).toBe('Dieses Feld darf nicht leer sein');
  });
});
