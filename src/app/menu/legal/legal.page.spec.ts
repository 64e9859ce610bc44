/*
 * Checks which consent texts the legal page lists, in what order, and how its rows open. Cards
 * come from a stubbed reader that answers with the last part of the requested path as title, so
 * the expected titles are simply the content ids. Consents and distribution channel are put into
 * the store before the page opens; one test answers the requests by hand to control when each text
 * arrives.
 */
import { openModalPage } from '../../../testing/modal-page';
import { settle } from '../../../testing/test-app';
import { ContentCardReaderService } from '../../backend/content/content-card-reader.service';
import { ContentCard } from '../../backend/content/content.model';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { TEXTS } from '../../core/texts/text-table';
import { SetDistributionChannel, SetEvkConsented, SetNpsConsented } from '../../core/user-state/user.actions';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { LegalPage } from './legal.page';

/**
 * The row for the general legal information, expected last in the list whatever the consents are.
 */
const LEGAL = 'Rechtliche Informationen';

const article = (title: string) => ({ title, text: `Text ${title}`, contentId: title, suppressable: true, backgroundImage: '' });

describe('LegalPage', () => {
  async function open({
    nps = false,
    evk = false,
    channel = 'D',
    readCard = async (path: string): Promise<ContentCard | undefined> => article(path),
  }) {
    const openInInternalBrowser = vi.fn(async () => []);
    const page = await openModalPage(LegalPage, {
      providers: [
        { provide: ContentCardReaderService, useValue: { readCard: (path: string) => readCard(path.split('/').at(-1)!) } },
        { provide: UrlOpenerService, useValue: { openInInternalBrowser } },
        { provide: MenuHelper, useValue: {} },
      ],
      // Set before the page is created, so that it starts with the user's consents already known.
      before: store => store.dispatch([new SetNpsConsented(nps), new SetEvkConsented(evk), new SetDistributionChannel(channel)]),
    });
    // Lets the promises of the cards resolve first, then waits for the rows to be rendered.
    await settle();
    await page.fixture.whenStable();
    const rows = () => [...page.element.querySelectorAll('app-faq-topic')];
    const titleOf = (row: Element) => row.querySelector('button')!.textContent.trim();
    return {
      ...page,
      openInInternalBrowser,
      titles: () => rows().map(titleOf),
      /** Those with a line above. */
      first: () =>
        rows()
          .filter(row => row.classList.contains('first'))
          .map(titleOf),
      expanded: () =>
        rows()
          .filter(row => row.querySelector('[aria-expanded=true]'))
          .map(titleOf),
    };
  }

  // The channel decides the ending of the ids: D gives 'direct', E 'exclusive' and an empty one
  // 'broker'. Texts on NPS come before those on EVK.
  it.each([
    { nps: false, evk: false, channel: 'D', texts: [] },
    { nps: true, evk: false, channel: 'D', texts: ['consent-nps-direct', 'consent-kee-nps-direct'] },
    { nps: false, evk: true, channel: 'E', texts: ['consent-evk-exclusive', 'consent-kee-evk-exclusive'] },
    {
      nps: true,
      evk: true,
      channel: '',
      texts: ['consent-nps-broker', 'consent-kee-nps-broker', 'consent-evk-broker', 'consent-kee-evk-broker'],
    },
  ])('shows the texts of the consents given, and a line above the first row: $texts', async ({ texts, ...user }) => {
    const { titles, first } = await open(user);
    // The second part expects exactly one row with a line: the first text, or the legal
    // information when there are no texts.
    expect([titles(), first()]).toEqual([[...texts, LEGAL], [[...texts, LEGAL][0]]]);
  });

  it('shows each text when it comes, and none in place of a missing one', async () => {
    // Holds the resolve function of each pending request by id, so the test decides when and in
    // which order the cards arrive.
    const answers: Record<string, (card: ContentCard | undefined) => void> = {};
    const { store, fixture, titles, first } = await open({
      nps: true,
      readCard: path => {
        if (path === 'consent-nps-direct') {
          // One request fails outright; the other texts must still appear, and no row may stand
          // for this one.
          return Promise.reject(new Error('offline'));
        }
        return new Promise(resolve => (answers[path] = resolve));
      },
    });
    const answer = async (path: string, card: ContentCard | undefined) => {
      answers[path]!(card);
      await fixture.whenStable();
      return titles();
    };
    expect(titles()).toEqual([LEGAL]);
    // The card has been requested although the EVK consent is not given, but it stays hidden until
    // then.
    expect(await answer('consent-kee-evk-direct', article('Dokumente'))).toEqual([LEGAL]);
    // A card that is not suppressable stands for missing content here and gets no row, not even
    // after the consent below.
    expect(await answer('consent-evk-direct', { ...article('Inhalt nicht gefunden'), suppressable: false })).toEqual([LEGAL]);
    store.dispatch(new SetEvkConsented(true)); // known late
    // The card that arrived earlier appears now that the consent is known. 'Werbung' came last but
    // stands first, so the order is fixed and does not follow the arrival.
    expect(await answer('consent-kee-nps-direct', article('Werbung'))).toEqual(['Werbung', 'Dokumente', LEGAL]);
    expect(first()).toEqual(['Werbung']);
  });

  it('has one text open at a time, and opens the terms of use outside', async () => {
    const { titles, press, expanded, openInInternalBrowser, tracked } = await open({ evk: true });
    // The consent to EVK alone gives two texts ahead of the legal row; the defaults only satisfy
    // the type checker.
    const [earlier = '', present = ''] = titles();
    await press(earlier);
    await press(present);
    // Opening the second text has closed the first; pressing the open one again closes it too.
    expect(expanded()).toEqual([present]);
    await press(present);
    expect(expanded()).toEqual([]);
    await press(LEGAL);
    expect(openInInternalBrowser).toHaveBeenCalledExactlyOnceWith(TEXTS.menu.dsgvoLink);
    // Only the legal row is tracked; opening and closing the consent texts leaves no entry.
    expect(tracked).toEqual(['LegalPage.LegalInformation']);
  });
});
