/*
 * Follows the forecast from the content service to the screen. The first block lets the handler
 * read two prepared articles and compares what the store holds afterwards with what it held
 * before. The second shows the forecast component, which takes its text and hourglass from the
 * store and opens the explanation in a modal page. The third opens that page by itself, once as a
 * modal and once as a page reached by its address. Actions are dispatched to the store directly
 * wherever a test needs something to be known already.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngxs/store';
import { Observable, of, throwError } from 'rxjs';
import { createComponent } from '../../../testing/create-component';
import { openModalPage } from '../../../testing/modal-page';
import { settle, startTestApp } from '../../../testing/test-app';
import { TestModalController } from '../../../testing/test-modal-controller';
import { CmsReaderAdapterService } from '../../backend/content/cms-reader-adapter.service';
import { CmsReaderService } from '../../backend/content/cms-reader.service';
import { CmsArticleResponse, CmsContentNode } from '../../backend/content/content.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { LogsState } from '../../core/logs/logs.state';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { ProcessingForecastPage } from './processing-forecast.page';
import { ProcessingTimeForecastComponent } from './processing-time-forecast.component';
import { ProcessingTimeHandlerService } from './processing-time-handler.service';
import { SetExplanation, SetStateType, SetText } from './processing-time.actions';
import { ProcessingTimeState } from './processing-time.state';

type Articles = Record<string, Observable<CmsArticleResponse>>;

/**
 * Both paths must equal those in the handler. The articles are looked up by them, and under
 * another path the lookup would give undefined instead of an Observable.
 */
const TEXT = 'processingtimeforecast/text';
const EXPLANATION = 'processingtimeforecast/explanation';
/**
 * Builds the nested answer of the content service around one node. The fields of the node come
 * last and so win over the defaults: `{ type: 'CMVideo' }` replaces 'CMArticle'. With null there
 * is an answer, but no article in it.
 */
const answer = (node: Partial<CmsContentNode> | null) =>
  ({ data: { content: { inetArticleByPath: node && { id: 1, type: 'CMArticle', ...node } } } }) as CmsArticleResponse;
const explanation = answer({ title: 'Warum?', detailText: '<p>Viele <b>Rechnungen</b></p>' });
/**
 * The tags go when this becomes the plain text of the forecast, but the entity stays: the tests
 * expect 'Etwa 5&nbsp;Tage' in the store.
 */
const onTime = answer({ title: 'OK', detailText: '<p>Etwa <b>5</b>&nbsp;Tage</p>' });

const contentService = (articles: Articles) => [
  { provide: CmsReaderAdapterService, useValue: { getContent: (id: string) => articles[id] } },
  { provide: CmsReaderService, useValue: { cmsHostName: '' } },
];
/**
 * Reads all three fields, so that a test also notices a change to one that should have stayed.
 */
const knownTo = (store: Store) => ({
  text: store.selectSnapshot(ProcessingTimeState.text),
  explanation: store.selectSnapshot(ProcessingTimeState.explanation),
  stateType: store.selectSnapshot(ProcessingTimeState.stateType),
});

describe('ProcessingTimeHandlerService', () => {
  // Differs from the defaults of the state in every field. A row that learns nothing therefore
  // proves that the old values were kept, not that the state was empty.
  const earlier = { text: 'earlier', explanation: answer({ title: 'earlier' }), stateType: 'DELAYED' };

  // The last member of a row names just the fields that differ from `earlier` afterwards. The
  // title must be exactly 'OK': 'ok' already counts as delay. Both articles are read before
  // anything is stored, so an explanation that fails also keeps back a text that was read.
  it.each<[string, Articles, Partial<typeof earlier>]>([
    [
      'an insurer on time',
      { [TEXT]: of(onTime), [EXPLANATION]: of(explanation) },
      { text: 'Etwa 5&nbsp;Tage', explanation, stateType: 'OK' },
    ],
    [
      'any other title as delay',
      { [TEXT]: of(answer({ title: 'ok', detailText: 'Lange' })), [EXPLANATION]: of(explanation) },
      { text: 'Lange', explanation },
    ],
    ['a missing text as delay', { [TEXT]: of(answer(null)), [EXPLANATION]: of(explanation) }, { explanation }],
    ['no explanation', { [TEXT]: of(onTime), [EXPLANATION]: of(answer(null)) }, { text: 'Etwa 5&nbsp;Tage', stateType: 'OK' }],
    ['nothing when one of both cannot be read', { [TEXT]: of(onTime), [EXPLANATION]: throwError(() => new Error('offline')) }, {}],
    ['nothing of what is no article', { [TEXT]: of(answer({ type: 'CMVideo' })), [EXPLANATION]: of(explanation) }, {}],
  ])('learns of %s', async (_, articles, learned) => {
    const { store } = startTestApp(contentService(articles));
    store.dispatch([new SetText(earlier.text), new SetExplanation(earlier.explanation), new SetStateType('DELAYED')]);
    // Resolves in the failing rows too, because the handler catches the error; a rejection would
    // end the test here.
    await TestBed.inject(ProcessingTimeHandlerService).initializeProcessingTimeForecast();
    // What was learned is laid over the earlier values. For 'no explanation' that gives the new
    // text, the earlier explanation and 'OK'.
    expect(knownTo(store)).toEqual({ ...earlier, ...learned });
  });
});

describe('ProcessingTimeForecastComponent', () => {
  // Hands out the mocks next to the element, so that a test can see which modals are open and what
  // was tracked. The routing handler is an empty object: a call to one of its methods would throw.
  async function show() {
    const modals = new TestModalController();
    const trackAction = vi.fn();
    const { store } = startTestApp([
      { provide: ModalController, useValue: modals },
      { provide: WebtrekkService, useValue: { trackAction } },
      { provide: RoutingHandlerService, useValue: {} },
    ]);
    const fixture = createComponent(ProcessingTimeForecastComponent, {});
    await fixture.whenStable();
    return { store, fixture, modals, trackAction, element: fixture.nativeElement as HTMLElement };
  }

  // Nothing has been dispatched at first, so the component shows the defaults of the state: no
  // text, and 'OK' as the normal hourglass. Afterwards the entity from the store has to appear as
  // a real non-breaking space, not as the letters '&nbsp;'.
  it('shows the title alone until more is known', async () => {
    const { store, fixture, element } = await show();
    expect(element.textContent.trim()).toBe('Aktuelle Bearbeitungszeit');
    expect(element.querySelector('.hourglass.normal')).not.toBeNull();
    store.dispatch([new SetText('Etwa 5&nbsp;Tage'), new SetStateType('DELAYED')]);
    await fixture.whenStable();
    expect(element.textContent).toContain('Etwa 5\u00A0Tage');
    expect(element.querySelector('.hourglass.delayed')).not.toBeNull();
  });

  it('opens the explanation, which a logout can close', async () => {
    const { store, modals, trackAction, element } = await show();
    // Two clicks without waiting in between, as from an impatient user. They may open one page and
    // track one action.
    element.querySelector('button')!.click();
    element.querySelector('button')!.click();
    await settle();
    expect(modals.open).toEqual(['ProcessingForecastPage']);
    expect(trackAction.mock.calls).toEqual([['ProcessingTimeForecastComponent.Forecast']]);
    expect(store.selectSnapshot(LogsState.getLogStatements).at(-1)).toMatch(/VISITED_PAGE.*ProcessingForecastPage/);
    // Goes through the modal handler and not through the component, so it works only if the opened
    // page was registered there.
    TestBed.inject(ModalHandlerService).closeAllModals();
    expect(modals.open).toEqual([]);
  });

  it('forgets the explanation once it is closed', async () => {
    const { modals, element } = await show();
    element.querySelector('button')!.click();
    await settle();
    modals.answer('onClosePageClicked');
    await settle();
    // False means that there was nothing left to close. A page still registered after its closing
    // would take the next press of the back button for itself.
    expect(TestBed.inject(ModalHandlerService).closeTopmostModal()).toBe(false);
  });
});

describe('ProcessingForecastPage', () => {
  // Both mocks are shared by the tests of this block. Just the last test presses the close button,
  // so its counts start at zero.
  const dismiss = vi.fn(async () => true);
  const navigateBack = vi.fn();
  // `isModal` decides whether the controller finds a modal on top, which is how the page is told
  // the two ways of opening apart. Without `known` the state keeps its undefined explanation.
  const open = (isModal: boolean, known?: CmsArticleResponse) =>
    openModalPage(ProcessingForecastPage, {
      providers: [
        ...contentService({}),
        { provide: ModalController, useValue: { getTop: async () => (isModal ? { dismiss } : undefined) } },
        { provide: RoutingHandlerService, useValue: { navigateBack } },
      ],
      before: store => known && store.dispatch(new SetExplanation(known)),
    });

  // The second row has no explanation in the store, and the page then shows its loading texts in
  // place of title and article.
  it.each([
    ['the explanation', explanation, 'Warum?', 'Viele Rechnungen'],
    ['that it is still loading', undefined, 'Lade Inhalt', 'Inhalt wird geladen'],
  ])('shows %s', async (_, known, title, text) => {
    const { element } = await open(true, known);
    expect(element.querySelector('h1')!.textContent).toBe(title);
    expect(element.querySelector('article')!.textContent).toContain(text);
  });

  it('closes itself above the timeline, and steps back where it was opened by its address', async () => {
    await (await open(true)).press('schließen');
    expect(dismiss.mock.calls).toEqual([[undefined, 'onClosePageClicked']]);
    expect(navigateBack).not.toHaveBeenCalled();
    // The page is started a second time within one test, and TestBed cannot be configured anew
    // once it has created its injector.
    TestBed.resetTestingModule();
    await (await open(false)).press('schließen');
    expect(navigateBack).toHaveBeenCalledOnce();
  });
});
