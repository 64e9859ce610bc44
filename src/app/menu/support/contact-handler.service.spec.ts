/*
 * Checks greeting, office hours and telephone numbers against a clock that the tests set
 * themselves. The lists of special days enter through the content adapter, whose answer is
 * replaced, so reading the article and parsing it run for real. What the service made of a list is
 * then read from the two lines of the card, and what it could not read from the logs in the store.
 */
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { CmsReaderAdapterService } from '../../backend/content/cms-reader-adapter.service';
import { LogsState } from '../../core/logs/logs.state';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SetIsBrowser, SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { TEXTS } from '../../core/texts/text-table';
import { ContactHandlerService } from './contact-handler.service';

const { contact } = TEXTS;

describe('ContactHandlerService', () => {
  // The fake timers replace Date as well, so the service sees the hour that a test sets. They are
  // taken back after each test, so that no later one runs on a standing clock.
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  function start(device: Partial<DeviceInfoWrapperService> = {}) {
    const { store } = startTestAppWithBackend([
      { provide: DeviceInfoWrapperService, useValue: { isAndroid: async () => false, isIos: async () => false, ...device } },
    ]);
    const service = TestBed.inject(ContactHandlerService);
    const getContent = vi.spyOn(TestBed.inject(CmsReaderAdapterService), 'getContent');
    // Publishes a text and waits until the service has taken it in. Without a text there is no
    // article at all, which is a different case from an article with an empty list.
    const publish = async (text?: string) => {
      const article = text === undefined ? null : { id: 1, type: 'CMArticle', detailText: `<p>${text}</p>` };
      getContent.mockReturnValue(of({ data: { content: { inetArticleByPath: article } } }));
      await service.readOfficeHoursFromCms();
    };
    /** What the card says below the title at that time. */
    const linesAt = (time: string) => {
      // A time without a zone is read as local time, like the hours and dates that the service
      // compares, so the results do not depend on where the tests run.
      vi.setSystemTime(new Date(`2027-03-${time}`));
      return service.updateOfficeHoursDependentTexts({ ...contact.supportContact, phoneNumber: '030 1' }, 'app').text.split('<br/>');
    };
    return { store, service, getContent, publish, linesAt, logs: () => store.selectSnapshot(LogsState.getLogStatements) };
  }

  it('greets by the hour', () => {
    const { service } = start();
    // Each hour is tried in its last minute, on both sides of every change: 00:59 is still
    // evening, 01:59 is day, 04:59 is day, 05:59 is morning, 10:59 is morning, 11:59 is day, 17:59
    // is day and 18:59 is evening.
    const greetings = [0, 1, 4, 5, 10, 11, 17, 18, 23].map(hour => {
      vi.setSystemTime(new Date(2027, 0, 1, hour, 59));
      return service.getWelcomeMessage();
    });
    const [morning, day, evening] = ['Guten Morgen, ', 'Guten Tag, ', 'Guten Abend, '];
    expect(greetings).toEqual([evening, day, day, morning, morning, day, day, evening, evening]);
  });

  it('changes the greeting of an open page with the clock', () => {
    const { service } = start();
    vi.setSystemTime(new Date(2027, 0, 1, 10, 59, 30));
    // The signal ends its subscription with the injection context, so it cannot be made outside of
    // one.
    const greeting = TestBed.runInInjectionContext(() => service.followWelcomeMessage());
    expect(greeting()).toContain('Morgen');
    // From 10:59:30 one minute leads to 11:00:30, the first tick of the timer and already past the
    // morning.
    vi.advanceTimersByTime(60_000);
    expect(greeting()).toContain('Tag');
  });

  it('shows the number while somebody is there: on weekdays, but for what the editors say of the day', async () => {
    const { publish, linesAt } = start();
    // Monday, before the list has come
    expect(linesAt('01T08:00')).toEqual(['030 1', contact.notReachable]);
    await publish(
      JSON.stringify([
        { date: '02.03.2027', time: '08:00-12:00' },
        { date: '02.03.2027', time: '15:00-16:00', text: 'Heute mit Pause' },
        { date: '03.03.2027', text: 'Betriebsausflug' },
        { date: '04.03.2027', time: '8:00-12:00' },
        { date: '06.03.2027', time: '08:00-20:00', text: 'Tag der offenen Tür' },
        null,
      ]),
    );
    // The 1st is a Monday and has no entry, so the usual hours hold, up to and including 18:59. On
    // the 2nd two entries add up, the last minute of each still counts, and the text of one serves
    // for the whole day. The 3rd has no time and is closed, as is the 4th, whose time lacks the
    // leading zero. The 6th is a Saturday: an entry cannot open it, and its text stays unseen.
    const closed = contact.notReachable;
    expect(
      ['01T07:59', '01T08:00', '01T18:59', '01T19:00', '06T10:00', '04T10:00', '02T12:00', '02T12:01', '02T16:00', '03T10:00'].map(linesAt),
    ).toEqual([
      [closed, contact.officeHours],
      ['030 1', contact.officeHours],
      ['030 1', contact.officeHours],
      [closed, contact.officeHours],
      [closed, contact.officeHours],
      [closed, contact.officeHours],
      ['030 1', 'Heute mit Pause'],
      [closed, 'Heute mit Pause'],
      ['030 1', 'Heute mit Pause'],
      [closed, 'Betriebsausflug'],
    ]);
  });

  it('says nothing of a day that is over, or that has become one like any other', async () => {
    const { publish, linesAt } = start();
    await publish(JSON.stringify([{ date: '01.03.2027', text: 'Heute ist Feiertag' }]));
    expect(linesAt('01T10:00')).toEqual([contact.notReachable, 'Heute ist Feiertag']);
    expect(linesAt('02T07:00')).toEqual([contact.notReachable, contact.officeHours]);
    // Not awaited yet: the call in between still works with the old list and sets the line to the
    // holiday again. The new list has to win over that once it is there.
    const reading = publish('[]');
    linesAt('01T10:00'); // a page shows what is known until the list has come
    await reading;
    expect(linesAt('01T10:00')).toEqual(['030 1', contact.officeHours]);
  });

  it('keeps the usual hours without a list that it can read, and tells the support why', async () => {
    const { getContent, service, publish, linesAt, logs } = start();
    // No article, or valid JSON that is not a list, counts as a list without entries and leaves no
    // trace in the logs.
    for (const text of [undefined, '{"date":"01.03.2027"}', '"geschlossen"']) {
      await publish(text);
      expect(linesAt('01T10:00')).toEqual(['030 1', contact.officeHours]);
    }
    expect(logs()).toEqual([]);

    // Broken JSON is logged twice, once with the error and once with the text as the editors wrote
    // it. The logs add up, so the next failure begins at index 2.
    await publish('[{"date"');
    expect(logs()).toEqual([
      expect.stringContaining('[EXCEPTION] - wrong syntax in officehours: '),
      expect.stringMatching(/\[EXCEPTION\] - config: \[\{"date"$/),
    ]);
    getContent.mockReturnValue(throwError(() => new Error('offline')));
    // A failed reading resolves like any other; a rejection would end the test here.
    await service.readOfficeHoursFromCms();
    expect(logs()[2]).toContain('offline');
    expect(linesAt('01T10:00')).toEqual(['030 1', contact.officeHours]);
  });

  it.each([
    { topic: 'contract', device: { isAndroid: async () => true }, phoneNumber: contact.phoneNumberInsurance },
    { topic: 'postbox', device: { isAndroid: async () => true }, phoneNumber: contact.phoneNumberAndroid },
    { topic: 'postbox', device: { isIos: async () => true }, phoneNumber: contact.phoneNumberIos },
    { topic: 'postbox', device: {}, phoneNumber: 'unbekannt' },
    { topic: 'postbox', isBrowser: true, phoneNumber: contact.phoneNumberBrowser },
  ])('has for "$topic" the number $phoneNumber', async ({ topic, device, isBrowser = false, phoneNumber }) => {
    const { store, service } = start(device);
    // The platform matters only for technical topics: "contract" gets the insurance number even on
    // Android. A device that is neither Android nor iOS, and no browser, ends at "unbekannt".
    store.dispatch([new SetIsBrowser(isBrowser), new SetSelectedSupportTopic({ id: topic })]);
    const card = contact.supportContact;
    expect(await service.fillContactComponentTexts(card)).toEqual({ ...card, phoneNumber });
  });
});
