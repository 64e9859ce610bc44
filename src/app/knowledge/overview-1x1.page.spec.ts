/*
 * Drives the overview page against a backend that answers only when a test says so. open() creates
 * the page, holds back each read of a collection as an open Subject and returns helpers: answer()
 * settles reads by path, pending() names those still open, list() gives the visible topics as
 * text. A test can therefore stop between the list of topics and the articles of each, and check
 * what is shown and asked for. Coverage, logout and the call from the recording are brought about
 * by actions on the store. The icon of an article has a test of its own.
 */
import { provideHttpClient } from '@angular/common/http';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { createComponent } from '../../testing/create-component';
import { openModalPage } from '../../testing/modal-page';
import { settle } from '../../testing/test-app';
import { CmsReaderAdapterService } from '../backend/content/cms-reader-adapter.service';
import { CmsCollectionResponse, CmsContentNode } from '../backend/content/content.model';
import { SetElectronicHealthRecordStatus } from '../core/app-state/app.actions';
import { HELTRAVA_CONFIG, Tenant, levelConfig } from '../core/config/level-config';
import { ShowMessageService } from '../core/messages/show-message.service';
import { ToastList } from '../core/messages/toast-list';
import { provideIonic } from '../core/overlay/provide-ionic';
import { Set1x1PageCalledFrom, UserLoggedOut } from '../core/session-state/session.actions';
import { SessionState } from '../core/session-state/session.state';
import { RoutingHandlerService } from '../shell/navigation/routing-handler.service';
import { SideMenuService } from '../ui/side-menu/side-menu.service';
import { ArticleIconComponent } from './article-icon.component';
import { Overview1x1Page } from './overview-1x1.page';

type Answer = string[] | Error | null;

const MAIN = '1x1/sammlungsinhalt';
const [BASICS, SUBMITTING] = ['001ueberblick', '002richtigeinreichen'];

/**
 * Title and segment are the same, so the texts that list() collects show directly which coverage
 * letters a card has.
 */
const card = (segment: string): CmsContentNode => ({ id: segment, type: 'CMArticle', title: segment, segment });
/**
 * With null the request succeeds but finds no collection, which has to end like a failed read.
 * 'Mein Titel' differs from the title of every topic, so a test can tell which of the two was
 * used.
 */
const collection = (segments: string[] | null): CmsCollectionResponse => ({
  data: {
    content: {
      inetCollectionByPath: segments && { id: 1, type: 'CMCollection', detailText: 'Mein Titel', teasableItems: segments.map(card) },
    },
  },
});
const coverage = (isFull: boolean) =>
  new SetElectronicHealthRecordStatus({ electronicHealthPermission: isFull, electronicHealthRecord: false });

describe('Overview1x1Page', () => {
  // Put back here, so that an expectation that fails halfway cannot leave replaced timeouts to the
  // next test.
  afterEach(() => vi.useRealTimers());

  async function open(actions: object[] = [], tenant: Tenant = 'VALDORIA') {
    const reads: { path: string; answer: Subject<CmsCollectionResponse> }[] = [];
    const navigate = vi.fn(async () => true);
    const page = await openModalPage(Overview1x1Page, {
      providers: [
        provideIonic(),
        provideHttpClient(),
        { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } },
        { provide: SideMenuService, useValue: { prepare: () => {} } },
        { provide: RoutingHandlerService, useValue: { navigate, navigateBack: async () => {} } },
      ],
      // The actions come before the page exists, because it decides while it is created whether it
      // is an overlay and whether the list can be shown at once.
      before: store => {
        store.dispatch(actions);
        vi.spyOn(TestBed.inject(CmsReaderAdapterService), 'getCollectionContent').mockImplementation(path => {
          const answer = new Subject<CmsCollectionResponse>();
          reads.push({ path, answer });
          return answer;
        });
        TestBed.inject(ShowMessageService).initialize();
      },
    });
    const { element } = page;
    const fixture = page.fixture as ComponentFixture<Overview1x1Page>;
    const text = (found: Iterable<Element>) => Array.from(found, ({ textContent }) => textContent.trim());
    const enter = () => fixture.componentInstance.ionViewWillEnter();
    enter();
    await settle();
    return {
      ...page,
      navigate,
      enter,
      // Goes through the answers in the order of the keys and lets the page settle after each. So
      // one call can give the list of topics and then the articles of a topic, whose read begins
      // only once the list is there.
      answer: async (answers: Record<string, Answer>) => {
        for (const [path, answer] of Object.entries(answers)) {
          const index = reads.findIndex(read => read.path === path);
          const [read] = reads.splice(index, 1);
          if (answer instanceof Error) {
            read!.answer.error(answer);
          } else {
            read!.answer.next(collection(answer));
          }
          await settle();
          await fixture.whenStable();
        }
      },
      pending: () => reads.map(({ path }) => path),
      // One text per topic, in document order: heading, rows, button. A topic whose articles could
      // not be read ends in 'Erneut versuchen'; one still being read has its heading alone.
      list: () =>
        Array.from(element.querySelectorAll('section'), section =>
          [...text(section.querySelectorAll('h2, app-selection-item .label, ion-button'))].join(' '),
        ),
      messages: () => [TestBed.inject(ToastList).current()?.message].filter(Boolean),
    };
  }

  // The fourth and fifth characters decide, in capitals or not: '002ZVarzt' gives zv, while
  // '003alle' gives al and '4' gives nothing, so these two are for everybody. As long as the
  // coverage is unknown, topics with such letters are left out. Once it is known, the topic for
  // the other coverage keeps its title but is not read, hence no button. Tenant OSTRELA gets the
  // zv cards without any action.
  it.each<{ isFull?: boolean; tenant?: Tenant; rows: string; topics: string[] }>([
    { isFull: true, rows: '001vvarzt 003alle 4', topics: ['008vvthema Erneut versuchen', '009zvthema'] },
    { isFull: false, rows: '002ZVarzt 003alle 4', topics: ['008vvthema', '009zvthema Erneut versuchen'] },
    { rows: '003alle 4', topics: [] },
    { tenant: 'OSTRELA', rows: '002ZVarzt 003alle 4', topics: ['008vvthema', '009zvthema Erneut versuchen'] },
  ])('lists for a customer of $tenant what is for the coverage, full: $isFull', async ({ isFull, tenant, rows, topics }) => {
    const { answer, pending, list } = await open(isFull === undefined ? [] : [coverage(isFull)], tenant);
    await answer({ [MAIN]: [BASICS, '008vvthema', '009zvthema', ''] });
    await answer({ [`1x1/${BASICS}`]: ['001vvarzt', '002ZVarzt', '003alle', '4'] });
    // pending() returns a new array, so the loop is not disturbed when answer() takes entries out
    // of the reads. Failing what is still open marks the topics that were really asked for.
    for (const path of pending()) {
      await answer({ [path]: new Error('a') });
    }
    // The empty text at the end is the topic without a segment: it is shown, but counts as read,
    // with no articles.
    expect(list()).toEqual([`${BASICS} ${rows}`, ...topics, '']);
  });

  it('keeps the list when the coverage becomes known, and adds what is for it', async () => {
    const { store, fixture, element, answer, pending, list } = await open();
    await answer({ [MAIN]: [BASICS, '009vvthema'], [`1x1/${BASICS}`]: ['001vvarzt', '002zvarzt', '003alle'] });
    const row = element.querySelector('app-selection-item');
    store.dispatch(coverage(true));
    await fixture.whenStable();
    expect([list(), pending()]).toEqual([[`${BASICS} 001vvarzt 003alle`, '009vvthema'], ['1x1/009vvthema']]);
    // '001vvarzt' has come in above, so the former first row is now the second. It has to be the
    // same element, since holdInSight() can hold only rows that are still connected after the
    // change.
    expect(element.querySelectorAll('app-selection-item')[1]).toBe(row);
    store.dispatch(coverage(false));
    await fixture.whenStable();
    expect(list()).toEqual([`${BASICS} 002zvarzt 003alle`, '009vvthema']);
  });

  it('says of each topic whether it is missing, and reads only what is missing when asked again', async () => {
    const { answer, pending, list, press, enter } = await open();
    await answer({ [MAIN]: [BASICS, SUBMITTING, '003leistungen'] });
    await answer({ [`1x1/${BASICS}`]: new Error('a'), '1x1/003leistungen': null });
    // Two of the three reads have ended, but without a single article there is no list yet.
    expect(list()).toEqual([]);
    await answer({ [`1x1/${SUBMITTING}`]: ['001rezept'] });
    expect(list()).toEqual([`${BASICS} Erneut versuchen`, `${SUBMITTING} 001rezept`, '003leistungen Erneut versuchen']);
    await press('Erneut versuchen');
    expect(pending()).toEqual([`1x1/${BASICS}`, '1x1/003leistungen']);
    // An empty collection counts as read: the button goes, and entering again asks for nothing.
    await answer({ [`1x1/${BASICS}`]: ['001begriffe'], '1x1/003leistungen': [] });
    expect(list()).toEqual([`${BASICS} 001begriffe`, `${SUBMITTING} 001rezept`, '003leistungen']);
    enter();
    expect(pending()).toEqual([]);
  });

  it('shows after a second what is there, and the rest when it comes', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const { fixture, element, answer, list } = await open();
    await answer({ [MAIN]: [BASICS, SUBMITTING], [`1x1/${BASICS}`]: ['001begriffe'] });
    expect(element.textContent).toContain('Bitte haben Sie einen Moment Geduld.');
    vi.advanceTimersByTime(1000);
    await settle();
    await fixture.whenStable();
    expect(list()).toEqual([`${BASICS} 001begriffe`, SUBMITTING]);
    expect(element.textContent).toContain('Der Inhalt wird geladen.');
    await answer({ [`1x1/${SUBMITTING}`]: ['001rezept'] });
    expect(list()).toEqual([`${BASICS} 001begriffe`, `${SUBMITTING} 001rezept`]);
  });

  it.each<{ why: string; answer: Answer }>([
    { why: 'cannot be read', answer: new Error('a') },
    { why: 'is missing', answer: null },
  ])('says itself that the list $why, and offers another try', async ({ answer: failure }) => {
    const { element, answer, pending, messages, press } = await open();
    await answer({ [MAIN]: failure });
    expect(element.querySelector('[role=status]')?.textContent).toContain('Der Inhalt konnte nicht geladen werden.');
    expect(messages()).toEqual([]);
    await press('Erneut versuchen');
    expect(pending()).toEqual([MAIN]);
  });

  it('keeps and tells nothing that comes after a logout', async () => {
    const { store, answer, pending, messages } = await open();
    await answer({ [MAIN]: [BASICS] });
    // The read of the articles is still open here. Its failure reaches a session that has ended,
    // and must neither raise a message nor start another read.
    store.dispatch(new UserLoggedOut());
    await answer({ [`1x1/${BASICS}`]: new Error('a') });
    expect([pending(), messages()]).toEqual([[], []]);
  });

  it('shows and reads above the recording only what is said about submitting', async () => {
    const { answer, pending, list, buttons, press, dismissals } = await open([new Set1x1PageCalledFrom('/record-submission')]);
    await answer({ [MAIN]: [BASICS, SUBMITTING] });
    // The other topic was in the list, too, but is not asked for, because the page hands its own
    // filtered topics to readMissing().
    expect(pending()).toEqual([`1x1/${SUBMITTING}`]);
    await answer({ [`1x1/${SUBMITTING}`]: ['001rezept'] });
    expect(list()).toEqual([`${SUBMITTING} 001rezept`]);
    expect(buttons()).not.toContain('menü');
    await press('zurück');
    expect(dismissals).toEqual([[undefined, 'backToSubmission']]);
  });

  it('opens an article', async () => {
    const { store, answer, press, navigate, tracked } = await open();
    await answer({ [MAIN]: [BASICS], [`1x1/${BASICS}`]: ['001 Mein Arzt'] });
    await press('001 Mein Arzt');
    await vi.waitFor(() => expect(navigate).toHaveBeenCalledExactlyOnceWith(['/tabs/contract/detail-1x1'], { replaceUrl: true }));
    // This is the title of the collection that was read, not that of the topic. For tracking,
    // blanks are removed: '001 Mein Arzt' becomes '001MeinArzt'.
    expect(store.selectSnapshot(SessionState.selectedContentTitleFor1x1)).toBe('Mein Titel');
    expect(tracked).toEqual(['Overview1x1Page', 'Overview1x1Page.MeinTitel.001MeinArzt']);
  });
});

it('shows a question mark in place of an icon that does not come', async () => {
  const fixture = createComponent(ArticleIconComponent, { article: { icon: '/herz.svg', alt: 'Herz' } });
  await fixture.whenStable();
  const element: HTMLElement = fixture.nativeElement;
  expect(element.querySelector('img')!.getAttribute('loading')).toBe('lazy');
  element.querySelector('img')!.dispatchEvent(new Event('error'));
  await fixture.whenStable();
  expect(element.querySelector('use')?.getAttribute('href')).toBe('assets/icons.svg#question-mark');
});
