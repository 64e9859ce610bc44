import { startTestApp } from '../../../testing/test-app';
import { CmsTeasableItem } from '../../backend/content/content.model';
import { ForgetUser } from '../app-state/app.actions';
import * as Session from './session.actions';
import { SessionState } from './session.state';

const news = (...names: string[]): CmsTeasableItem[] => names.map((name, index) => ({ id: `${index}`, type: 'CMArticle', name }));

describe('SessionState', () => {
  it.each([
    {
      audience: 'everybody while the filter is off',
      filter: new Session.SetCurrentNewsFilter(false, 'D', true),
      shown: ['df-1', 'af-1', 'da-1', 'aa-1', 'ds-1', 'bf-1', 'as-1'],
    },
    {
      audience: 'a direct customer with full coverage',
      filter: new Session.SetCurrentNewsFilter(true, 'D', true),
      shown: ['df-1', 'af-1', 'da-1', 'aa-1'],
    },
    { audience: 'a customer without channel', filter: new Session.SetCurrentNewsFilter(true, undefined, false), shown: ['aa-1', 'as-1'] },
    {
      audience: 'a customer whose coverage is not known',
      filter: new Session.SetCurrentNewsFilter(true, 'D', undefined),
      shown: ['da-1', 'aa-1'],
    },
  ])('shows $audience the right news', ({ filter, shown }) => {
    const { store } = startTestApp();
    store.dispatch(new Session.SetContentForNewsCard(news('df-1', 'af-1', 'da-1', 'aa-1', 'ds-1', 'bf-1', 'as-1')));
    store.dispatch(filter);
    expect(store.selectSnapshot(SessionState.getContentForNewsCard)?.map(({ name }) => name)).toEqual(shown);
  });

  it('hands out the same list of news until the news or the audience change', () => {
    const { store } = startTestApp();
    const lists: unknown[] = [];
    store.select(SessionState.getContentForNewsCard).subscribe(list => lists.push(list));
    store.dispatch(new Session.SetContentForNewsCard(news('aa-1')));
    store.dispatch(new Session.SetLastCalledService('readSubmissions'));
    expect(lists).toHaveLength(2);
  });

  it('tells news that are missing from an empty list of news', () => {
    const { store } = startTestApp();
    const held = () => [store.selectSnapshot(SessionState.getContentForNewsCard), store.selectSnapshot(SessionState.hasContentForNewsCard)];
    expect(held()).toEqual([undefined, false]);
    store.dispatch(new Session.SetContentForNewsCard([]));
    expect(held()).toEqual([[], true]);
  });

  it('finds the chosen news by number or text, and forgets the choice with new news', () => {
    const { store } = startTestApp();
    store.dispatch([new Session.SetContentForNewsCard(news('aa-0', 'aa-1')), new Session.SetCurrentNewsCardId(1)]);
    expect(store.selectSnapshot(SessionState.getContentForCurrentNewsCardIndex)?.name).toBe('aa-1');
    store.dispatch(new Session.SetContentForNewsCard(news('aa-0', 'aa-1')));
    expect(store.selectSnapshot(SessionState.getContentForCurrentNewsCardIndex)).toBeUndefined();
  });

  it('forgets what the former person has read about', () => {
    const { store } = startTestApp();
    const card = { title: 'Leben mit Diabetes', text: '', contentId: '1', suppressable: true, backgroundImage: '' };
    const before = store.snapshot().session;
    store.dispatch([
      new Session.SetContentFor1x1({ title: '', cards: [card] }),
      new Session.SetSubContentFor1x1([{ title: '', cards: [card] }]),
      new Session.SetSelectedContentFor1x1(card),
      new Session.SetSelectedContentTitleFor1x1('Gesund werden'),
      new Session.SetScrollPosition1x1(400),
    ]);
    store.dispatch(new ForgetUser());
    expect(store.snapshot().session).toEqual(before);
  });

  it.each([
    { type: 'app', errors: [true, true, false, false] },
    { type: 'submission', errors: [true, false, true, false] },
    { type: 'ega', errors: [true, false, false, true] },
    { type: undefined, errors: [false, false, false, false] },
  ] as const)('knows what an announced maintenance of "$type" closes', ({ type, errors }) => {
    const { store } = startTestApp();
    store.dispatch(new Session.SetAppMaintenanceCheckResult(type && { type, title: '', message: '' }));
    const { maintenanceError, appMaintenanceError, submissionMaintenanceError, egaMaintenanceError } = SessionState;
    const closed = [maintenanceError, appMaintenanceError, submissionMaintenanceError, egaMaintenanceError];
    expect(closed.map(selector => store.selectSnapshot(selector))).toEqual(errors);
  });

  it.each([
    { reason: -3, unavailable: true },
    { reason: 0, unavailable: true },
    { reason: undefined, unavailable: false },
  ])('counts the backend as unavailable: $unavailable, for the reason $reason', ({ reason, unavailable }) => {
    const { store } = startTestApp();
    store.dispatch(new Session.BackendIsNotAvailableError(reason));
    expect(store.selectSnapshot(SessionState.backendIsNotAvailableError)).toBe(unavailable);
    expect(store.selectSnapshot(SessionState.backendIsNotAvailableErrorCode)).toBe(reason);
  });

  it.each([
    { id: 'activation', technical: true, form: true },
    { id: 'negativeAppRating', technical: true, form: false },
    { id: 'feedback', technical: false, form: true },
    { id: 'contractDontAsk', technical: false, form: false },
  ])('sorts the support topic "$id"', ({ id, technical, form }) => {
    const { store } = startTestApp();
    expect(store.selectSnapshot(SessionState.hasContactForm)).toBe(false);
    store.dispatch(new Session.SetSelectedSupportTopic({ id }));
    expect(store.selectSnapshot(SessionState.isTechnicalSupportTopicSelected)).toBe(technical);
    expect(store.selectSnapshot(SessionState.hasContactForm)).toBe(form);
  });

  it('keeps every closing of a hint, and an empty list after the next login', () => {
    const { store } = startTestApp();
    store.dispatch([new Session.AddClosedHint('authlevel'), new Session.AddClosedHint('authlevel')]);
    expect(store.selectSnapshot(SessionState.closedHints)).toEqual(['authlevel', 'authlevel']);
    store.dispatch(new Session.ClearClosedHints());
    expect(store.selectSnapshot(SessionState.closedHints)).toEqual([]);
  });

  it('never skips the device-lock check', () => {
    const { store } = startTestApp();
    store.dispatch(new Session.SetIgnoreUnsecuredDevice(true));
    expect(store.selectSnapshot(SessionState.isIgnoreUnsecuredDevice)).toBe(false);
  });
});
