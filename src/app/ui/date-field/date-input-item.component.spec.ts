/*
 * Types into the real day, month and year inputs as a user would, then reads back the shown texts,
 * the focus, the value of the form control and the reported events. The helper open builds the
 * component on a fixed day and hands out the tools for this. Typed text counts only after a pause
 * of 100 ms, so the clock is faked and type ends by moving it on by that much. Fields go by
 * position: 0 is the day, 1 the month, 2 the year.
 */
import { FormControl } from '@angular/forms';
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { DeviceInformation } from '../../device/device-information';
import { NetworkStatus } from '../../device/network-status';
import { SetIsBrowser } from '../../core/session-state/session.actions';
import { DateInputItemComponent } from './date-input-item.component';

const YEAR_OF_TODAY = 2026;

describe('DateInputItemComponent', () => {
  async function open(inputs: Record<string, unknown> = {}, { isBrowser = false, value = '' } = {}) {
    // Only Date is faked at first: the upper limit comes from it when no maxDate is given, while
    // whenStable still has real timers to wait with.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(YEAR_OF_TODAY, 6, 15) });
    const device = { getDevice: () => ({ platform: 'android' }), getAppInformation: async () => ({ id: 'app' }) };
    const { store } = startTestApp([
      { provide: DeviceInformation, useValue: device },
      { provide: NetworkStatus, useValue: {} },
    ]);
    // Must come before the component is created, which reads this state once, as a snapshot.
    store.dispatch(new SetIsBrowser(isBrowser));
    const control = new FormControl(value);
    const fixture = createComponent(DateInputItemComponent, { dateControl: control, ...inputs });
    const events: boolean[] = [];
    fixture.componentInstance.onValueHasChanged.subscribe(isDate => events.push(isDate));
    document.body.append(fixture.nativeElement); // only there an element takes the focus
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    const fields = [...element.querySelectorAll<HTMLInputElement>('input[inputmode=numeric]')];
    // From here setTimeout is faked too, so a test decides when the pause after typing is over.
    vi.useFakeTimers({ now: new Date(YEAR_OF_TODAY, 6, 15) });

    const press = (field: HTMLInputElement, key: string) => {
      const caret = field.selectionStart ?? 0;
      if (key === '<') {
        field.setRangeText('', caret - 1, caret, 'end');
      } else {
        field.setRangeText(key, caret, field.selectionEnd ?? caret, 'end');
      }
      // setRangeText fires no event of its own. The inputType matters: after a deletion the
      // component does not rewrite the text at once.
      field.dispatchEvent(new InputEvent('input', { inputType: key === '<' ? 'deleteContentBackward' : 'insertText' }));
    };
    /** Presses the keys ("<" deletes) in the fields for day, month and year; a blank is a moment of thought. */
    const type = (...keys: string[]) => {
      keys.forEach((text, index) => {
        if (text) {
          fields[index]!.focus();
          // Keys go to whatever has the focus, not to the field they started in, because the
          // component moves the focus while a date is typed in one go.
          [...text].forEach(key => (key === ' ' ? vi.advanceTimersByTime(100) : press(document.activeElement as HTMLInputElement, key)));
        }
      });
      vi.advanceTimersByTime(100);
    };
    return {
      item: fixture.componentInstance,
      element,
      fields,
      control,
      events,
      type,
      texts: () => fields.map(field => field.value),
      focused: () => fields.indexOf(document.activeElement as HTMLInputElement),
    };
  }

  afterEach(() => {
    vi.useRealTimers();
    document.body.replaceChildren();
  });

  // One field alone makes no date, so the control stays empty. A 4 becomes 04 because no second
  // digit can follow it, 35 is cut to 31, and years are held to 1900 and today.
  it.each<[string[], string[]]>([
    [['4'], ['04', '', '']],
    [['35'], ['31', '', '']],
    [['3 5'], ['31', '', '']],
    [['25'], ['25', '', '']],
    [['25<7'], ['27', '', '']],
    [['1x'], ['1', '', '']],
    [
      ['', '7'],
      ['', '07', ''],
    ],
    [
      ['', '15'],
      ['', '12', ''],
    ],
    [
      ['', '00'],
      ['', '00', ''],
    ],
    [
      ['', '', '2150'],
      ['', '', String(YEAR_OF_TODAY)],
    ],
    [
      ['', '', '1850'],
      ['', '', '1900'],
    ],
  ])('takes the keys %o for %o', async (keys, texts) => {
    const { type, texts: shown, control } = await open();
    type(...keys);
    expect([shown(), control.value]).toEqual([texts, '']);
  });

  it.each([
    ['3', '02', '', '03'],
    ['29', '02', '', '28'],
    ['29', '02', '1900', '29'], // the date itself is refused
    ['35', '04', '', '30'],
    ['35', '05', '', '31'],
  ])('takes the day %s in month "%s" of "%s" for %s', async (keys, month, year, day) => {
    const { type, texts, control } = await open();
    // Month and year go first, because the day is held to the length of the month only while it is
    // typed. Without a year February ends on the 28th; 1900 divides by 4, so 29 stays in the field
    // although the control gets no date.
    type('', month, year);
    type(keys);
    expect([texts()[0], control.value]).toEqual([day, '']);
  });

  it.each([
    [0, '0', '01'],
    [0, '2', '02'],
    [1, '1', '01'],
    [2, '85', '1900'],
  ])('completes field %i with "%s" to "%s" when the user leaves it', async (index, keys, text) => {
    const { type, fields } = await open();
    type(...Array(index).fill(''), keys);
    // Leaving the field turns 0 into 01 and pads 2 to 02; the year 85 is compared as a number and
    // raised to 1900.
    fields[index]!.blur();
    expect(fields[index]!.value).toBe(text);
  });

  it('takes a date that is typed in one go, and drops digits too many', async () => {
    const { type, texts, focused, fields } = await open();
    // The third digit overflows the day and begins the month, the fifth begins the year, and the
    // ninth is dropped because no field follows.
    type('251219847');
    expect([texts(), focused()]).toEqual([['25', '12', '1984'], 2]);
    // The month is filled already, so the 7 only moves the focus there.
    type('7');
    expect([texts(), focused()]).toEqual([['25', '12', '1984'], 1]);
    // With the caret in front, the extra digit does not lead on to the month: it is refused and
    // the caret returns to 0.
    fields[0]!.setSelectionRange(0, 0);
    type('1');
    expect([texts()[0], focused(), fields[0]!.selectionStart]).toEqual(['25', 0, 0]);
  });

  it.each([
    ['1.3.1980', ['01', '03', '1980']],
    ['01/12/1980', ['01', '12', '1980']],
  ])('takes the date %s that is typed with its separators', async (keys, texts) => {
    const { type, texts: shown, control } = await open();
    type(keys);
    expect([shown(), control.value]).toEqual([texts, texts.join('.')]);
  });

  it('gives its control each date, and nothing while there is none', async () => {
    const { type, control, events, fields } = await open();
    expect(events).toEqual([]);
    type('29', '02', '1984');
    // Only the last event is compared, since leaving a field ends the pause early and may report
    // in between.
    expect([control.value, events.at(-1)]).toEqual(['29.02.1984', true]);
    type('', '', '<');
    expect([control.value, events.at(-1)]).toEqual(['', false]);
    type('', '', '5'); // no leap year
    expect([control.value, events.at(-1)]).toEqual(['', false]);
    fields[0]!.setSelectionRange(0, 2);
    type('01', '', '');
    expect([control.value, events.at(-1)]).toEqual(['01.02.1985', true]);
    // The component writes with setValue, which marks a control neither touched nor dirty.
    expect([control.touched, control.dirty]).toEqual([false, false]);
  });

  it('counts what was typed at once when the user goes on', async () => {
    const { fields, type, control } = await open({}, { value: '07.03.1980' });
    type('', '', '<');
    // Done by hand, because type would let the pause run out.
    fields[2]!.setRangeText('1', 3, 3, 'end');
    fields[2]!.dispatchEvent(new InputEvent('input', { inputType: 'insertText' }));
    expect(control.value).toBe('');
    fields[2]!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    expect(control.value).toBe('07.03.1981');
  });

  it('reports the default date like any other', async () => {
    const { type, events } = await open();
    type('01', '01', '1980');
    // The ISO date kept for the picker has already fallen back to 1980-01-01, so only the text of
    // the control, empty until now, shows the change.
    expect(events.at(-1)).toBe(true);
  });

  it('shows the date of its control and reports it once', async () => {
    const { texts, events, control } = await open({}, { value: '07.03.1980' });
    vi.advanceTimersByTime(1000);
    expect([texts(), events, control.value]).toEqual([['07', '03', '1980'], [true], '07.03.1980']);
  });

  it('holds typed years to limits that change, and to none that cannot be read', async () => {
    const { item, type, texts, control } = await open({ minDate: '2020-01-01' });
    // 2020-01-01 is not in the form DD.MM.YYYY, so it sets no lower limit and 1203 stays.
    type('01', '01', '1203');
    expect(control.value).toBe('01.01.1203');
    item.updateMinBorder('15.06.2023');
    // 1203 becomes 120 and then 1202, which is raised to 2023. The result may lie before
    // 15.06.2023, as only the year is held to the limit.
    type('', '', '<2');
    expect([texts()[2], control.value]).toEqual(['2023', '01.01.2023']);
  });

  it('takes the date that is chosen in the picker, even the one on which it opened', async () => {
    const { element, control, events, texts } = await open({ minDate: '01.01.1920', maxDate: '31.12.2010' });
    const picker = element.querySelector<HTMLInputElement & { showPicker(): void }>('input[type=date]')!;
    const openedOn: string[] = [];
    picker.showPicker = () => openedOn.push(picker.value);
    const button = element.querySelector<HTMLElement>('[aria-label="Kalender öffnen"]')!;
    const choose = (date: string) => {
      button.click();
      vi.advanceTimersByTime(300);
      expect(picker.value).not.toBe(date);
      picker.value = date;
      picker.dispatchEvent(new Event('input'));
      vi.advanceTimersByTime(100);
    };
    choose('1980-01-01');
    // The report is made from the fields before they are filled, so the first choice gives false
    // and the second gives true.
    expect([control.value, texts(), events]).toEqual(['01.01.1980', ['01', '01', '1980'], [false]]);
    choose('2024-02-29'); // by a device that does not keep to the limits
    expect([control.value, texts(), events]).toEqual(['31.12.2010', ['31', '12', '2010'], [false, true]]);
    choose('');
    expect([control.value, texts(), events.at(-1)]).toEqual(['', ['', '', ''], false]);
    expect(openedOn).toEqual(['1980-01-01', '1980-01-01', '2010-12-31']);
  });

  it('has no picker in a browser', async () => {
    const { element } = await open({ hasPicker: true }, { isBrowser: true });
    expect(element.querySelector('button, input[type=date]')).toBeNull();
  });
});
