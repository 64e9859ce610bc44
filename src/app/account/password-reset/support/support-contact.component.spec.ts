/*
 * Checks that the support contact switches from telephone to e-mail when the hours end while it is
 * on screen. The clock starts shortly before the end, the contact is read, the clock moves on by
 * two minutes, and the same component is read again.
 */
import { createComponent } from '../../../../testing/create-component';
import { settle, startTestApp } from '../../../../testing/test-app';
import { CmsReaderAdapterService } from '../../../backend/content/cms-reader-adapter.service';
import { ContentCardReaderService } from '../../../backend/content/content-card-reader.service';
import { DeviceInfoWrapperService } from '../../../core/platform/device-info-wrapper.service';
import { SetIsBrowser } from '../../../core/session-state/session.actions';
import { TEXTS } from '../../../core/texts/text-table';
import { SupportContactComponent } from './support-contact.component';

/**
 * Months count from 0, so this is 1 March 2027, 18:58:30. Two minutes later it is 19:00:30, past
 * the full hour.
 */
const MONDAY_EVENING = new Date(2027, 2, 1, 18, 58, 30);
const MINUTE = 60_000;

describe('SupportContactComponent', () => {
  // setTimeout is left real, so waiting that relies on it does not stall on the stopped clock.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: MONDAY_EVENING }));
  afterEach(() => vi.useRealTimers());

  // In a browser the number is shown without a call button, hence the empty list.
  it.each([
    { isBrowser: false, number: TEXTS.contact.phoneNumberAndroid, atWork: ['Anruf'] },
    { isBrowser: true, number: TEXTS.contact.phoneNumberBrowser, atWork: [] },
  ])('follows the hours of the app support, in a browser: $isBrowser', async ({ isBrowser, number, atWork }) => {
    const { store } = startTestApp([
      { provide: DeviceInfoWrapperService, useValue: { isAndroid: async () => true } },
      { provide: CmsReaderAdapterService, useValue: {} },
      { provide: ContentCardReaderService, useValue: { readCard: async () => undefined } },
    ]);
    store.dispatch(new SetIsBrowser(isBrowser));
    const fixture = createComponent(SupportContactComponent, { record: TEXTS.unlockCodeRedeem.supportContact });
    const page: HTMLElement = fixture.nativeElement;
    const shown = async () => {
      await settle();
      await fixture.whenStable();
      // Word joiners (U+2060) are invisible but would keep the number from matching.
      const text = page.querySelector('.text')!.textContent.replaceAll('\u2060', '');
      return { text, buttons: [...page.querySelectorAll('button')].map(button => button.textContent.trim()) };
    };
    await fixture.whenStable();
    expect(await shown()).toEqual({ text: expect.stringContaining(number), buttons: atWork });
    // Moves the date and also runs the interval callbacks that fall due.
    vi.advanceTimersByTime(2 * MINUTE);
    expect(await shown()).toEqual({ text: expect.stringContaining(TEXTS.contact.notReachable), buttons: ['E-Mail'] });
  });
});
