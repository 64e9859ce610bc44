/*
 * Drives the two travel modals through their rendered elements and compares what they close with
 * and what the store then holds. `openModalPage` fills the store before the page is created and
 * records each dismissal as a pair of data and role. The form plugin has to be provided, as the
 * pages' fields reach the store through it. The last test stands apart from the pages and checks
 * the limits of the journey's days for a given today.
 */
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { Store } from '@ngxs/store';
import { openModalPage } from '../../../testing/modal-page';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SetAuthLevel } from '../../core/user-state/user.actions';
import { getJourneyLimits } from './journey-limits';
import { RequestTravelInformationModalPage } from './request-travel-information-modal.page';
import { SelectTravelOrNotModalPage } from './select-travel-or-not-modal.page';
import { PreAllocateDataInTravelReceiptDataForm, SetKindOfReceipt } from './travel-receipt.actions';
import { TravelReceiptState } from './travel-receipt.state';

const modelOf = (store: Store) => store.selectSnapshot(TravelReceiptState.travelReceiptDataFormModel);

/**
 * Goes past the button, so a form can be submitted here even while its button is disabled.
 */
function submit(element: HTMLElement): void {
  element.querySelector('form')!.dispatchEvent(new Event('submit'));
}

describe('SelectTravelOrNotModalPage', () => {
  const open = (authLevel: '1' | '2') =>
    openModalPage(SelectTravelOrNotModalPage, {
      providers: [withNgxsFormPlugin()],
      // The contract is stored first, so the tests can tell that choosing a kind leaves the other
      // values alone.
      before: store =>
        store.dispatch([new SetAuthLevel(authLevel), new PreAllocateDataInTravelReceiptDataForm('12345678', 'Mara Albrecht', true)]),
    });

  it('has the kind in the store when it closes, and keeps what was known before', async () => {
    const { element, fixture, store, dismissals } = await open('2');
    const button = element.querySelector<HTMLIonButtonElement>('#submitButtonId')!;
    // Nothing is chosen yet: the modal must stay open and name the missing choice.
    submit(element);
    await fixture.whenStable();
    expect([dismissals.length, button.disabled, element.querySelector('[role=alert]')?.textContent]).toEqual([
      0,
      true,
      'Bitte treffen Sie eine Auswahl',
    ]);

    // The first radio button is the travel receipt, hence '1' below.
    element.querySelector('ion-radio')!.click();
    await fixture.whenStable();
    expect(button.disabled).toBe(false);
    submit(element);
    // Nothing is awaited after the submit, so the kind must have reached the store synchronously.
    // A debounce on the form would break this.
    expect(dismissals).toEqual([[{ selection: '1' }, 'onStartProcessClicked']]);
    expect(modelOf(store)).toMatchObject({ kindOfReceipt: '1', contractNumber: '12345678', contractPersonSelected: true });
  });

  it.each([
    { answer: 'Ja', selection: '1' },
    { answer: 'Nein', selection: '2' },
  ])('takes "$answer" for $selection before the activation', async ({ answer, selection }) => {
    // Auth level '1' renders the two buttons in place of the form, so the kind gets into the store
    // by `SetKindOfReceipt`.
    const { buttons, press, store, dismissals } = await open('1');
    expect(buttons()).toEqual(['schliessen', 'Ja', 'Nein']);
    await press(answer);
    expect(dismissals).toEqual([[{ selection }, 'onStartProcessClicked']]);
    expect(modelOf(store)).toMatchObject({ kindOfReceipt: selection, contractNumber: '12345678' });
  });
});

describe('RequestTravelInformationModalPage', () => {
  async function open(before: object[]) {
    const modal = await openModalPage(RequestTravelInformationModalPage, {
      providers: [withNgxsFormPlugin(), { provide: DeviceInfoWrapperService, useValue: { isIos: async () => false } }],
      // The kind comes first, as if the question before this page had been answered; `before` adds
      // what a test wants to be known already.
      before: store => store.dispatch([new SetKindOfReceipt('1'), ...before]),
    });
    const { element, fixture } = modal;
    // Acts like a user who fills one field and leaves it: setting `value` alone fires no event, so
    // the form would not notice the text.
    const type = async (id: string, text: string) => {
      const field = element.querySelector<HTMLInputElement>(`#${id}`)!;
      field.value = text;
      field.dispatchEvent(new Event('input'));
      field.dispatchEvent(new Event('blur'));
      await fixture.whenStable();
    };
    // A date is three fields whose ids derive from that of the day: `travelStartId`,
    // `travelStartId-month` and `travelStartId-year`.
    const typeDate = async (id: string, [day, month, year]: [string, string, string]) => {
      await type(id, day);
      await type(`${id}-month`, month);
      await type(`${id}-year`, year);
    };
    return { ...modal, type, typeDate, canSubmit: () => !element.querySelector<HTMLIonButtonElement>('#submitButtonId')!.disabled };
  }

  const today = new Date();
  // The 3rd and the 9th of last month are past on whatever day the tests run. Starting from day 1
  // avoids an overflow, as a 31st of February would land in March; in January, month -1 becomes
  // December of the year before.
  const lastMonth = new Date(today.getFullYear(), today.getMonth() - 1, 1);
  // `getMonth` counts from 0, so March is 2 and becomes '03'.
  const month = String(lastMonth.getMonth() + 1).padStart(2, '0');
  const year = String(lastMonth.getFullYear());

  it('asks for the journey alone when contract and person are known', async () => {
    const page = await open([new PreAllocateDataInTravelReceiptDataForm('12345678', 'Mara Albrecht', true)]);
    // The selector matches either field, so null means that both are absent.
    expect(page.element.querySelector('#contractNumberId, #treatedPersonId')).toBeNull();
    await page.typeDate('travelStartId', ['03', month, year]);
    await page.typeDate('travelEndId', ['09', month, year]);
    // Both days are there, but the diagnosis is still required.
    expect(page.canSubmit()).toBe(false);
    await page.type('diagnosisId', 'Grippe');
    // 'Grippe' has 6 characters, and 994 + 6 makes 1000.
    expect(page.element.querySelector('.counter')?.textContent?.trim()).toBe('994');
    expect(page.canSubmit()).toBe(true);
    submit(page.element);
    // The modal hands over no data of its own; the entries are read from the store, as the next
    // check does.
    expect(page.dismissals).toEqual([[{}, 'onStartProcessClicked']]);
    expect(modelOf(page.store)).toEqual({
      kindOfReceipt: '1',
      travelStart: `03.${month}.${year}`,
      travelEnd: `09.${month}.${year}`,
      diagnosis: 'Grippe',
      contractPersonSelected: true,
      contractNumber: '12345678',
      treatedPerson: 'Mara Albrecht',
    });
  });

  it('lets each of the two days limit the choice of the other', async () => {
    const page = await open([]);
    const limits = () =>
      [...page.element.querySelectorAll<HTMLInputElement>('input[type=date]')].map(({ min, max }) => [min, max] as const);
    await page.typeDate('travelStartId', ['03', month, year]);
    await page.typeDate('travelEndId', ['09', month, year]);
    // Takes `max` of the first date input and `min` of the second: the start may not be after the
    // 9th, the end not before the 3rd.
    const [[, lastStart] = [], [firstEnd] = []] = limits();
    expect([firstEnd, lastStart]).toEqual([`${year}-${month}-03`, `${year}-${month}-09`]);
  });

  it('keeps the page open for a wrong insurance number', async () => {
    const page = await open([new PreAllocateDataInTravelReceiptDataForm('', '', false)]);
    await page.typeDate('travelStartId', ['03', month, year]);
    await page.typeDate('travelEndId', ['09', month, year]);
    await page.type('diagnosisId', 'Grippe');
    await page.type('treatedPersonId', 'Mara Albrecht');
    // Contract and person were not chosen before, so both fields are asked for, and the number is
    // still empty.
    expect(page.canSubmit()).toBe(false);
    await page.type('contractNumberId', '12345');
    // Any text in the field is enough for the button; the format is looked at on submit, which
    // then shows the message.
    expect(page.canSubmit()).toBe(true);
    submit(page.element);
    await page.fixture.whenStable();
    expect(page.element.textContent).toContain('Die Versicherungsnummer entspricht nicht dem richtigen Format');
    expect(page.dismissals).toEqual([]);
    // The same page accepts a corrected number, here with a prefix and a slash.
    await page.type('contractNumberId', '440/12345678');
    submit(page.element);
    expect(page.dismissals).toHaveLength(1);
  });
});

// Each triple is earliest, latest and offered day. For 20.12.2026 a start may go back to the first
// of the same month two years before and is offered as the first of last month; an end may reach
// one year ahead and is offered as today. The January row checks that last month falls into the
// year before. Months in `Date` count from 0, so 11 is December.
it.each([
  { today: new Date(2026, 11, 20), start: ['01.12.2024', '20.12.2026', '01.11.2026'], end: ['01.11.2026', '20.12.2027', '20.12.2026'] },
  { today: new Date(2026, 0, 5), start: ['01.01.2024', '05.01.2026', '01.12.2025'], end: ['01.12.2025', '05.01.2027', '05.01.2026'] },
])('a journey may lie between $start and $end', ({ today, start, end }) => {
  const limits = getJourneyLimits(today);
  expect([limits.start, limits.end].map(({ earliest, latest, offered }) => [earliest, latest, offered])).toEqual([start, end]);
});
