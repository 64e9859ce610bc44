/*
 * Checks the news page and the news slider in a test app whose store is filled by actions: the
 * news, the selected id and the ids already read. The page tests look at the rendered article and
 * at the list of read news afterwards. The slider tests tap all cards once while setting up, then
 * compare texts, emitted ids and counted actions.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { createComponent } from '../../../testing/create-component';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { CmsTeasableItem } from '../../backend/content/content.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetReadNews } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { SetContentForNewsCard, SetCurrentNewsCardId } from '../../core/session-state/session.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { CardSliderComponent } from '../../ui/card-slider/card-slider.component';
import { NewsSliderComponent } from './news-slider.component';
import { NewsPage } from './news.page';

/**
 * The name goes into title and address as well, so an expectation shows which picture was chosen:
 * 'Preview' gives 'Rubrik Preview' and '/Preview.jpg'.
 */
const picture = (name: string) => ({ name, title: `Rubrik ${name}`, alt: '', data: { uri: `/${name}.jpg` } });

/**
 * What a test passes in `more` is spread last and so wins over the defaults.
 */
const news = (id: number, more: Partial<CmsTeasableItem> = {}): CmsTeasableItem => ({
  id,
  type: 'CMArticle',
  title: `Titel ${id}`,
  modificationDate: '2026-03-05',
  ...more,
});

describe('NewsPage', () => {
  async function open(items: CmsTeasableItem[], id: string) {
    // Empty objects are enough here: ionViewWillEnter, which would track the page, is called by
    // Ionic's outlet and not by TestBed.
    const { store } = startTestAppWithBackend([
      { provide: RoutingHandlerService, useValue: {} },
      { provide: WebtrekkService, useValue: {} },
    ]);
    // This has to come before the page is created, because the page takes its article from a
    // snapshot while its fields are set. '7' stands for news read earlier.
    store.dispatch([new SetReadNews(['7']), new SetContentForNewsCard(items), new SetCurrentNewsCardId(id)]);
    const fixture = TestBed.createComponent(NewsPage);
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    return {
      page,
      // A missing element gives undefined, an empty one ''.
      text: (selector: string) => page.querySelector(selector)?.textContent.trim(),
      readNews: () => store.selectSnapshot(AppState.getReadNews),
    };
  }

  it('shows the article and remembers that it was read, the newest first and each once', async () => {
    // "Preview" comes first in the list, so taking simply the first picture would fail the test.
    const article = news(3, { detailText: '<h3>Unterwegs</h3>', pictures: [picture('Preview'), picture('Pageheader')] });
    const { page, text, readNews } = await open([news(1), article], '3');
    expect(page.querySelector('img')!.src).toMatch(/\/Pageheader\.jpg$/);
    expect([text('.tag-line'), text('h2'), text('.text h3')]).toEqual(['Rubrik Pageheader5. März 2026', 'Titel 3', 'Unterwegs']);
    expect(readNews()).toEqual(['3', '7']);
    // Once a component has been created the test module can't be configured again, so it is reset
    // before the second `open`.
    TestBed.resetTestingModule();
    // '7' is in the list from the start and must not be added a second time.
    expect((await open([news(7)], '7')).readNews()).toEqual(['7']);
  });

  it.each([
    { words: 0, time: 'Lesedauer 1 Minute' },
    { words: 200, time: 'Lesedauer 1 Minute' },
    { words: 201, time: 'Lesedauer 2 Minuten' },
  ])('takes $words words for "$time"', async ({ words, time }) => {
    // The line breaks around the paragraph must not count as words. Left at the ends of the plain
    // text, they would turn 200 words into 202 parts and 1 minute into 2.
    const detailText = `\n  <p>${Array(words).fill('Wort').join(' ')}</p>\n  `;
    expect((await open([news(1, { detailText })], '1')).text('.reading-time')).toBe(time);
  });

  it('waits without a trace when the news are gone', async () => {
    const { text, readNews } = await open([], '1');
    expect([text('h2'), readNews()]).toEqual(['Lade Inhalt', ['7']]);
  });
});

describe('NewsSliderComponent', () => {
  async function show(items: CmsTeasableItem[]) {
    const trackAction = vi.fn();
    const { store } = startTestAppWithBackend([{ provide: WebtrekkService, useValue: { trackAction } }]);
    // News 2 counts as read before the slider is created, so a list of 1 and 2 has one card with a
    // badge and one without.
    store.dispatch(new SetReadNews(['2']));
    const fixture = createComponent(NewsSliderComponent, { newsData: items, label: 'Heltrava News', webtrekkCaller: 'HomePage' });
    const tapped: string[] = [];
    fixture.componentInstance.onShowNewsClick.subscribe(id => tapped.push(id));
    await fixture.whenStable();
    const cards = [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('app-news-slide button')];
    // Each card is tapped here, so `tapped` is already filled when a test gets it.
    cards.forEach(card => card.click());
    // The elements are kept but their text is read at each call, so a later change of the store
    // shows up in `texts()`.
    return { fixture, store, trackAction, tapped, texts: () => cards.map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim()) };
  }

  it('marks what has not been read, until it is', async () => {
    const { fixture, store, texts, tapped } = await show([news(1, { pictures: [picture('Preview')] }), news(2)]);
    expect(texts()).toEqual(['NeuRubrik Preview05.03.2026Titel 1', '05.03.2026Titel 2']);
    expect(tapped).toEqual(['1', '2']);
    store.dispatch(new SetReadNews(['1', '2']));
    await fixture.whenStable();
    expect(texts()[0]).toBe('Rubrik Preview05.03.2026Titel 1');
  });

  it('counts which news came into sight', async () => {
    const { fixture, trackAction } = await show([news(1), news(2)]);
    const slider = fixture.debugElement.query(By.directive(CardSliderComponent)).componentInstance as CardSliderComponent;
    // Index 2 lies past the two news, which leaves the id in the counted name empty.
    [1, 2].forEach(index => slider.slideDidChange.emit(index));
    expect(trackAction.mock.calls.flat()).toEqual(['HomePage.slide.2', 'HomePage.slide.']);
  });

  it.each([
    { items: [], shown: '' },
    { items: [news(2)], shown: 'Heltrava News05.03.2026Titel 2' },
  ])('needs no slider for $items.length news', async ({ items, shown }) => {
    const { fixture } = await show(items);
    const element: HTMLElement = fixture.nativeElement;
    // Runs of two or more white space characters come from the layout of the template and are
    // dropped; single spaces within the texts stay.
    expect([element.textContent.trim().replace(/\s{2,}/g, ''), element.querySelector('.swiper')]).toEqual([shown, null]);
  });
});
