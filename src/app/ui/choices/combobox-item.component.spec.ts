/*
 * Drives the combobox as a user would, by taps, keys, typed text and leaving the field, and
 * compares the shown text with the key in the form control. One helper mounts the component and
 * returns small actions and readers. Each action waits until the fixture is stable, so it must be
 * awaited before anything is read. Tests without search use the list of titles, those with search
 * the countries.
 */
import { FormControl, ValidationErrors, Validators } from '@angular/forms';
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { ComboboxItemComponent } from './combobox-item.component';

/**
 * Values are mark-up, so the field shows "Sohn & Erbe" while the key keeps the entity. The first
 * entry is the blank row; choosing it writes an empty string to the control, not its key.
 */
const titles = ['&nbsp;', 'Baron', 'Graf', 'Gräfin', 'Sohn &amp; Erbe'].map(name => ({ key: name, value: name }));
/**
 * The names overlap on purpose of the search: "nig" leaves two entries, "nigeri" only one.
 */
const countries = [
  { key: 'D', value: 'Deutschland' },
  { key: 'NL', value: 'Niederlande' },
  { key: 'RN', value: 'Niger' },
  { key: 'NGR', value: 'Nigeria' },
];

describe('ComboboxItemComponent', () => {
  afterEach(() => document.body.replaceChildren()); // each test has a field with the same id

  async function open(control: FormControl, inputs: Record<string, unknown> = {}) {
    startTestApp();
    const keyValueList = inputs['canSearch'] ? countries : titles;
    // The given inputs come last, so a test can replace the list or the label as well.
    const fixture = createComponent(ComboboxItemComponent, { control, keyValueList, label: 'Titel', id: 'field', ...inputs });
    const element: HTMLElement = fixture.nativeElement;
    await fixture.whenStable();
    const field = element.querySelector('input')!;
    // Queried anew on each call, because the rows exist only while the list is open.
    const rows = () => [...element.querySelectorAll<HTMLElement>('[role=option]')];
    const act = async (action: () => unknown) => {
      action();
      await fixture.whenStable();
    };
    return {
      component: fixture.componentInstance,
      element,
      act,
      field,
      rows,
      // The text in the field first, then the key in the control.
      shown: () => [field.value, control.value],
      names: () => rows().map(row => row.textContent),
      // Follows the reference a screen reader would use, and gives undefined when no row is
      // highlighted.
      highlighted: () => document.getElementById(field.getAttribute('aria-activedescendant') ?? '')?.textContent,
      message: () => element.querySelector('app-field-validation-message')!.textContent.trim(),
      tap: () => act(() => field.click()),
      choose: (name: string) =>
        act(() =>
          rows()
            .find(row => row.textContent === name)!
            .click(),
        ),
      press: (key: string) => act(() => field.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }))),
      // Replaces the whole text instead of adding to it. Setting the value by script fires no
      // event, so the input event is sent by hand; the focus is needed for a later blur to have an
      // effect.
      type: (text: string) =>
        act(() => {
          field.focus();
          field.value = text;
          field.dispatchEvent(new Event('input'));
        }),
      leave: () => act(() => field.blur()),
    };
  }

  it('shows the entry of its control, and takes another one or the blank row from the list', async () => {
    const control = new FormControl('Graf', Validators.required);
    const box = await open(control);
    expect(box.shown()).toEqual(['Graf', 'Graf']);
    await box.tap();
    expect([box.highlighted(), box.rows().length]).toEqual(['Graf', 5]);
    await box.choose('Sohn & Erbe');
    expect([box.shown(), box.rows(), control.dirty]).toEqual([['Sohn & Erbe', 'Sohn &amp; Erbe'], [], true]);

    await box.tap();
    await box.choose('\u00A0');
    // The field still has the focus here, so the message is the one for a missing choice. Leaving
    // the field replaces it with the message for the control's own error.
    expect([box.shown(), box.message()]).toEqual([['', ''], 'Bitte treffen Sie eine Auswahl']);
    await box.leave();
    expect(box.message()).toBe('Dieses Feld darf nicht leer sein');
  });

  it('tells the error that its page wants first', async () => {
    // Reports both errors at once, so that the order given by the page decides which message is
    // shown.
    const refuse = (): ValidationErrors => ({ pattern: true, required: true });
    const box = await open(new FormControl('', refuse), { errorOrder: ['required'] });
    await box.tap();
    // A press outside closes the list without taking the focus away, which already checks for a
    // missing choice.
    await box.act(() => document.body.dispatchEvent(new Event('pointerdown', { bubbles: true })));
    expect([box.rows(), box.message()]).toEqual([[], 'Bitte treffen Sie eine Auswahl']);
    await box.leave();
    expect(box.message()).toBe('Dieses Feld darf nicht leer sein');
  });

  // The list has five rows and "Graf" is at index 2. The first arrow only opens the list there,
  // the second moves to 3 or 1. At both ends the highlight stays put instead of wrapping: End
  // gives 4, ArrowDown keeps 4, ArrowUp gives 3.
  it.each([
    { keys: ['ArrowDown', 'ArrowDown', 'Enter'], chosen: 'Gräfin' },
    { keys: ['ArrowUp', 'ArrowUp', 'Enter'], chosen: 'Baron' },
    { keys: ['ArrowDown', 'End', 'ArrowDown', 'ArrowUp', 'Enter'], chosen: 'Gräfin' },
    { keys: ['ArrowDown', 'Home', 'ArrowUp', 'Enter'], chosen: '' },
    { keys: ['ArrowDown', 'End', 'Escape', 'Enter'], chosen: 'Graf' },
  ])('follows the keys $keys', async ({ keys, chosen }) => {
    const box = await open(new FormControl('Graf'));
    const pageHears = vi.fn();
    // Listens outside the field, so it hears only the keys that the combobox did not use and stop.
    // After Escape the list is closed, and Enter passes through.
    box.field.parentElement!.addEventListener('keydown', ({ key }) => pageHears(key));
    for (const key of keys) {
      await box.press(key);
    }
    expect([box.shown(), box.rows()]).toEqual([[chosen, chosen], []]);
    expect(pageHears.mock.calls).toEqual(keys.includes('Escape') ? [['Enter']] : []); // a form around it is sent by the last key only
  });

  // An unknown text gives way to the choice, a full value is taken regardless of case and outer
  // blanks, and an emptied field has already cleared the control while typing.
  it.each([
    { typed: 'Fürst', left: ['Graf', 'Graf'] },
    { typed: ' gräfin', left: ['Gräfin', 'Gräfin'] },
    { typed: '', left: ['', ''] },
  ])('left with "$typed" shows what is chosen', async ({ typed, left }) => {
    const box = await open(new FormControl('Graf'));
    await box.type(typed);
    await box.leave();
    expect(box.shown()).toEqual(left);
  });

  it('points at the entry that begins with the typed text', async () => {
    const box = await open(new FormControl('Baron'));
    await box.type('grä');
    expect(box.highlighted()).toBe('Gräfin');
    // Without search, typing moves the highlight but does not choose: the control keeps its key.
    expect(box.shown()).toEqual(['grä', 'Baron']);
  });

  it('searches: offers what contains the text and takes the only entry left', async () => {
    const box = await open(new FormControl('D'), { canSearch: true });
    await box.press('ArrowDown');
    expect([box.names().length, box.highlighted()]).toEqual([4, 'Deutschland']);
    await box.type('NIG');
    // Two entries are left, so neither is taken and the control still holds the old key.
    expect([box.names(), box.shown()]).toEqual([
      ['Niger', 'Nigeria'],
      ['NIG', 'D'],
    ]);
    await box.type('Nigeri');
    expect([box.names(), box.shown()]).toEqual([['Nigeria'], ['Nigeria', 'NGR']]);
    // Six letters were typed and the seventh was added; it is selected so that further typing
    // replaces it.
    expect(box.field.value.slice(box.field.selectionStart!, box.field.selectionEnd!)).toBe('a');

    // The comparison with the previous text respects case, so "nigeri" after "Nigeri" counts as
    // new typing and is completed again. The same "Nigeri" afterwards counts as shortened and
    // stays as it is, with the key kept.
    await box.type('nigeri');
    await box.type('Nigeri'); // the proposed end was deleted
    expect(box.shown()).toEqual(['Nigeri', 'NGR']);
    await box.leave();
    expect(box.shown()).toEqual(['Nigeria', 'NGR']);
    await box.act(() => box.element.querySelector<HTMLElement>('[aria-label="Liste öffnen"]')!.click());
    // Opening by the button drops the earlier search and offers the full list.
    expect([box.names().length, box.highlighted()]).toEqual([4, 'Nigeria']);
    await box.type('');
    expect([box.names().length, box.shown()]).toEqual([4, ['', '']]);
  });

  it('shows its choice again when it is left with blanks alone', async () => {
    const box = await open(new FormControl('Graf'));
    // Blanks trim to an empty text, which would equal that of the blank row; the search for a
    // typed value is skipped then, so the choice is not lost.
    await box.type(' ');
    await box.leave();
    expect(box.shown()).toEqual(['Graf', 'Graf']);
  });

  it('is filled by its page, without a change by the user', async () => {
    const control = new FormControl('D');
    const box = await open(control, { canSearch: true });
    await box.act(() => box.component.updateValue('unknown'));
    expect(box.shown()).toEqual(['Deutschland', 'D']);
    await box.act(() => box.component.updateValue('NL'));
    // Filling by the page writes the key without marking the control as dirty, unlike a choice
    // from the list.
    expect([box.shown(), control.dirty]).toEqual([['Niederlande', 'NL'], false]);
  });

  // Four entries of 57 px make a list of 228 px. From a top of 400 it would begin at 172, below
  // the page's edge at 90, and opens upwards; from 300 it would begin at 72, and from 150 above
  // the window, so both open downwards. In the last row it fits under the field.
  it.each([
    { top: 400, bottom: window.innerHeight - 100, side: 'top' },
    { top: 150, bottom: window.innerHeight - 100, side: 'bottom' },
    { top: 300, bottom: window.innerHeight - 100, side: 'bottom' }, // the first row would lie under the header, out of reach
    { top: 400, bottom: 460, side: 'bottom' },
  ])('opens at the $side of a row from $top to $bottom', async ({ top, bottom, side }) => {
    const box = await open(new FormControl(''), { selectorId: 'row', keyValueList: titles.slice(1) });
    // A bare element with the right tag name is enough, since the component looks for the nearest
    // ion-content and reads only its top edge.
    const page = document.createElement('ion-content');
    box.element.replaceWith(page);
    page.append(box.element);
    vi.spyOn(page, 'getBoundingClientRect').mockReturnValue({ top: 90 } as DOMRect);
    vi.spyOn(document.getElementById('row')!, 'getBoundingClientRect').mockReturnValue({ top, bottom } as DOMRect);
    // The position is measured once, at the moment of opening, so the mocked rectangles have to be
    // in place before the tap.
    await box.tap();
    expect(document.querySelector('app-key-value-selector')!.classList).toContain(side);
  });
});
