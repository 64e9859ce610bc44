import { openModalPage } from '../../../../testing/modal-page';
import { settle } from '../../../../testing/test-app';
import { CmsReaderAdapterService } from '../../../backend/content/cms-reader-adapter.service';
import { ContentCardReaderService } from '../../../backend/content/content-card-reader.service';
import { DeviceInfoWrapperService } from '../../../core/platform/device-info-wrapper.service';
import { SetContactPageCalledFrom, SetIsBrowser, SetSelectedSupportTopic } from '../../../core/session-state/session.actions';
import { TEXTS } from '../../../core/texts/text-table';
import { MenuHelper } from '../../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../../ui/side-menu/side-menu.service';
import { MenuPageTopicHandlerService } from '../../topics/menu-page-topic-handler.service';
import { ContactPage } from './contact.page';

const { notReachable, phoneNumberAndroid, phoneNumberBrowser, phoneNumberInsurance } = TEXTS.contact;
/**
 * A promise that stays pending, for a content service that does not answer.
 */
const NEVER = new Promise<never>(() => {});

interface Circumstances {
  topic?: string;
  calledFrom?: string;
  calledFromMenu?: boolean;
  isBrowser?: boolean;
  /** On a Tuesday */
  time?: string;
  /** What the content service says of the day, if it answers at all */
  today?: object | typeof NEVER;
}

describe('ContactPage', () => {
  // Only the date and the intervals are faked. Timeouts stay real, so that waiting for the page to
  // settle does not hang.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] }));
  afterEach(() => vi.useRealTimers());

  async function open({ topic = 'contract', calledFrom, calledFromMenu, isBrowser = false, time = '10:00', today }: Circumstances = {}) {
    vi.setSystemTime(new Date(`2027-03-02T${time}`));
    const steps: string[] = [];
    // Makes a stub that records its first argument behind a name: note('to') called with
    // ['/support/contact-form'] adds 'to /support/contact-form'. Without an argument the name
    // stands alone.
    const note = (step: string) => async (argument?: unknown) => void steps.push(argument === undefined ? step : `${step} ${argument}`);
    // Without today it resolves to undefined, so there is no card. With an object it yields one
    // entry, whose date matches the day set above; with another date the entry would not be about
    // the day of the test.
    const readCard = async () => (today === NEVER ? NEVER : today && { text: JSON.stringify([{ date: '02.03.2027', ...today }]) });
    const page = await openModalPage(ContactPage, {
      inputs: { calledFromMenu: calledFromMenu ?? false },
      providers: [
        { provide: DeviceInfoWrapperService, useValue: { isAndroid: async () => true } },
        { provide: CmsReaderAdapterService, useValue: {} },
        { provide: ContentCardReaderService, useValue: { readCard } },
        { provide: SideMenuService, useValue: { prepare: () => {} } },
        { provide: MenuPageTopicHandlerService, useValue: { openContactFormPage: note('form above the menu') } },
        { provide: MenuHelper, useValue: { onCloseButtonClickedEvent: note('close'), onManualBackButtonClickedEvent: note('back') } },
        {
          provide: RoutingHandlerService,
          useValue: { navigate: note('to'), clearContactPageCalledFromRoute: note('forget'), clearFaqPageCalledFromRoute: () => {} },
        },
      ],
      // The page reads topic and calling page once, while it is constructed, so the store has to
      // be filled before.
      before: store =>
        store.dispatch([
          new SetIsBrowser(isBrowser),
          new SetSelectedSupportTopic({ id: topic }),
          ...(calledFrom ? [new SetContactPageCalledFrom(calledFrom)] : []),
        ]),
    });
    const { element, fixture } = page;
    // Waits first, since the texts are set asynchronously. The first app-contact is the hotline;
    // word joiners and non-breaking spaces are removed so that its text can be compared with the
    // plain constants.
    const card = async () => {
      await settle();
      await fixture.whenStable();
      const [hotline] = element.querySelectorAll('app-contact');
      const text = hotline!.querySelector('.text')!.innerHTML.replaceAll('\u2060', '').replaceAll('&nbsp;', ' ');
      const buttons = [...hotline!.querySelectorAll('button')].map(button => button.textContent.trim());
      return [text.split('<br>')[0], ...buttons];
    };
    return {
      ...page,
      steps,
      card,
      headings: () => [...element.querySelectorAll('[role=heading], h1')].map(({ textContent }) => textContent),
    };
  }

  // The rows with NEVER show that the card does not wait for the content service: at 10:00 it
  // offers the call, at 20:00 the mail. An entry for the day outranks the usual hours, so
  // 'Feiertag' closes the hotline at 10:00. In a browser the number comes without a call button.
  it.each<Circumstances & { card: string[] }>([
    { topic: 'postbox', card: [phoneNumberAndroid, 'Anruf'] },
    { topic: 'contract', card: [phoneNumberInsurance, 'Anruf'] },
    { topic: 'contract', today: NEVER, card: [phoneNumberInsurance, 'Anruf'] },
    { topic: 'contract', today: NEVER, time: '20:00', card: [notReachable, 'E-Mail'] },
    { topic: 'contract', today: { text: 'Feiertag' }, card: [notReachable, 'E-Mail'] },
    { topic: 'postbox', isBrowser: true, card: [phoneNumberBrowser] },
    { topic: 'postbox', isBrowser: true, time: '20:00', card: [notReachable, 'E-Mail'] },
  ])('offers for $topic at $time, in a browser: $isBrowser: $card', async ({ card: expected, ...circumstances }) => {
    expect(await (await open(circumstances)).card()).toEqual(expected);
  });

  it('leaves the call button when the hours end, and adds a way that leads somewhere', async () => {
    const { card } = await open({ time: '18:59' });
    expect(await card()).toEqual([phoneNumberInsurance, 'Anruf']);
    // One tick of the hotline's interval, from 18:59 to 19:00. The tick updates isStaffed but not
    // wasStaffed, and so the call button stays beside the new mail button.
    vi.advanceTimersByTime(60_000);
    expect(await card()).toEqual([notReachable, 'Anruf', 'E-Mail']);
  });

  it.each<Circumstances & { header: string[]; title?: string; ways: string[]; form: string }>([
    { calledFromMenu: true, header: ['Kontakt'], ways: ['zurück', 'schliessen'], form: 'form above the menu' },
    { calledFrom: '/tabs/contract', header: ['Vertrag'], ways: ['zurück', 'menü'], form: 'to /support/contact-form' },
    { calledFrom: '/support/faq', header: [], ways: ['zurück', 'schließen'], form: 'to /support/contact-form' },
    { calledFrom: '/support/help', header: [], ways: ['schließen'], form: 'to /support/contact-form' },
  ])(
    'has the ways $ways when called from $calledFrom, from the menu: $calledFromMenu',
    async ({ header, ways, form, ...circumstances }) => {
      // At 20:00 the hotline is closed and shows the mail button that the test presses. The
      // 'Anruf' after it belongs to the card for emergencies abroad.
      const { card, headings, buttons, press, steps } = await open({ ...circumstances, time: '20:00' });
      await card();
      expect(headings()).toEqual([...header, 'Kontakt bei Vertrags- und Leistungsfragen', TEXTS.contact.titleAbroad]);
      expect(buttons()).toEqual([...ways, 'E-Mail', 'Anruf']);
      await press('E-Mail');
      // splice(0) returns the noted steps and empties the list in one go.
      expect(steps.splice(0)).toEqual([form]);
    },
  );

  it('explains how to get another activation code', async () => {
    // Neither the menu nor a calling page is given, so hasTitledHeader is false, as in the rows
    // above with an empty header list.
    const { element, headings } = await open({ topic: 'activation' });
    expect(headings()[0]).toBe('Kontakt');
    expect(element.textContent).toContain('noch keinen Freischaltcode erhalten');
  });
});
