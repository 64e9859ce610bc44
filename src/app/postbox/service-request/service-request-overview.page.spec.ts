/*
 * Runs the page of a service request against a test backend and a real store, with tracking,
 * document and marking calls replaced by mocks. `start` fills the lists, opens a request and
 * creates the page, then hands back helpers that act as the user, the backend or a push message
 * would. Page creation alone marks nothing as read and tracks nothing, so a test that expects this
 * has to call `enter` first.
 */
import { TestBed } from '@angular/core/testing';
import { letter, serviceRequest } from '../../../testing/papers';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { DocumentMetaData } from '../../backend/documents/document.model';
import { ServiceRequest, ServiceRequestData } from '../../backend/submission/service-request.model';
import { ServiceRequestHandlerService } from '../../certificates/service-request-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { LogsState } from '../../core/logs/logs.state';
import { AppStoreHandlerService } from '../../core/platform/app-store-handler.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { StopLoadServiceRequests } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TimelineHandlerService } from '../entries/timeline-handler.service';
import { TimelineViewModelState } from '../entries/timeline-view-model.state';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { AddDocuments } from '../lists/documents.actions';
import { AddSentServiceRequests } from '../lists/sent-service-requests.actions';
import { createServiceRequestViewBean } from '../views/create-view-beans';
import { AddServiceRequestViewBean, ClearServiceRequestViewBeanCache } from '../views/service-request-view-beans.actions';
import { ServiceRequestOverviewPage } from './service-request-overview.page';

/**
 * A letter that belongs to the request 'R1', because its `ordnungsbegriff` holds that id. A plain
 * `letter` lacks this link and serves as a stranger's letter in the tests below. What is passed in
 * `more` wins over these values.
 */
const answer = (more: Partial<DocumentMetaData> = {}) => letter({ ordnungsbegriff: 'R1', betreff: 'Bescheinigung', ...more });

describe('ServiceRequestOverviewPage', () => {
  // With `isOnList: false` the request is opened but missing from the list, so the page has to
  // live on the opened bean. Passing `state: undefined` would bring back the default `{
  // showHistory: true }`; `historyAfterHelp` therefore assigns the variable later.
  async function start(
    request: ServiceRequest,
    { letters = [] as DocumentMetaData[], state = { showHistory: true } as object | undefined, isOnList = true } = {},
  ) {
    // One object stands in for three services, so a test can take whichever mock it needs straight
    // from the result of `start`.
    const calls = {
      trackPage: vi.fn(),
      trackAction: vi.fn(),
      markDocumentAsReceived: vi.fn(async () => true),
      openDocument: vi.fn(async () => {}),
      setServiceRequestToRead: vi.fn(async () => {}),
    };
    // The routing mock reads `state` at the time of the call, not now. That lets a second page see
    // other navigation data than the first.
    const { store } = startTestAppWithBackend([
      { provide: DocumentsHandlerService, useValue: calls },
      { provide: WebtrekkService, useValue: calls },
      { provide: ServiceRequestHandlerService, useValue: calls },
      { provide: AppStoreHandlerService, useValue: {} },
      { provide: UrlOpenerService, useValue: {} },
      { provide: RoutingHandlerService, useValue: { getRoutingExtrasState: () => state } },
    ]);
    await TestBed.inject(TimelineHandlerService).initialize();
    // The bean is made without answers, so letters reach the page through the document list that
    // `read` fills.
    const open = (opened: ServiceRequest) =>
      store.dispatch([new ClearServiceRequestViewBeanCache(), new AddServiceRequestViewBean(createServiceRequestViewBean(opened, []))]);
    // Without a second argument the letters given to `start` are put in again.
    const read = (requests: ServiceRequest[], documents = letters) =>
      store.dispatch([new AddSentServiceRequests(requests), new AddDocuments(documents)]);
    read(isOnList ? [request] : []);
    // Has to come before the page is created: the page skips the first opened request it sees and
    // takes a later one for a push message.
    open(request);
    const fixture = TestBed.createComponent(ServiceRequestOverviewPage);
    // `enter`, `open` and `read` end with this wait, so that expectations meet a page that has
    // caught up with the store.
    const update = async () => {
      await fixture.whenStable();
      await settle();
    };
    await update();
    const page: HTMLElement = fixture.nativeElement;
    // `textContent` puts nothing in place of a line break, which is why expected texts such as
    // '12345 UlmÖsterreich' run together.
    const textsOf = (selector: string, element = page) =>
      [...element.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
    return {
      ...calls,
      store,
      page,
      update,
      textsOf,
      // The page is created without a router outlet, so Ionic's hooks are called by hand, in their
      // usual order. The first tracks the page and sets the timeline's view, the second puts the
      // page in sight, and from then on it marks things as read.
      enter: async () => {
        fixture.componentInstance.ionViewWillEnter();
        fixture.componentInstance.ionViewDidEnter();
        await update();
      },
      // Changes the opened bean but not the list, so the page finds no match there and shows the
      // bean itself.
      open: async (opened: ServiceRequest) => {
        open(opened);
        await update();
      },
      read: async (requests: ServiceRequest[], documents?: DocumentMetaData[]) => {
        read(requests, documents);
        await update();
      },
      history: () => textsOf('app-status-history h2'),
      // Builds a second page without navigation data, as on the way back from help. It must then
      // rely on the timeline view in the store, so `enter` has to have run on the first page.
      historyAfterHelp: async () => {
        state = undefined;
        const returned = TestBed.createComponent(ServiceRequestOverviewPage);
        await returned.whenStable();
        return textsOf('app-status-history h2', returned.nativeElement);
      },
      letters: () => textsOf('app-document-overview-entry h2'),
      startView: () => store.selectSnapshot(TimelineViewModelState.postboxInfoActionAtStartup),
      // Tells whether the list of requests is to be loaded. Tests dispatch
      // `StopLoadServiceRequests` beforehand, so that a true value can be put down to the page.
      isListAsked: () => store.selectSnapshot(SessionState.loadServiceRequests),
    };
  }

  // The `<b>` in the street shows whether the address is escaped: it must appear as text. The
  // country code 'A' has to come out as 'Österreich'.
  const NEW_DATA = {
    adelstitel: 'von',
    vorname: 'Anna',
    nachname: 'Berg',
    strasse: 'Weg 1 <b>',
    plz: '12345',
    ort: 'Ulm',
    laenderkennzeichen: 'A',
  };
  const CONTRACT = '12345678';
  // A missing `title`, `line` or `icon` is an expectation too: nothing of that kind may be on the
  // page. Some types occur twice because their data decide: '22' has a line with the year 2023 for
  // the date 01.01.2023 and none without a date, and '20002' has no content without
  // `contractData`.
  const cases: { id: string; data?: Partial<ServiceRequestData>; title?: string; line?: string; content: string[]; icon?: string }[] = [
    {
      id: '14',
      title: 'Versicherungsschein',
      line: 'Nachtrag für Versicherungsschein',
      content: ['Mara Berg', CONTRACT],
      icon: 'shield-check',
    },
    { id: '15', title: 'Bescheinigung Finanzamt', content: [CONTRACT], icon: 'coins' },
    {
      id: '16',
      title: 'Bescheinigung Ausland',
      line: 'Bescheinigung für eine Auslandsreise',
      content: ['Mara Berg', CONTRACT],
      icon: 'globe-hemisphere-west',
    },
    {
      id: '16',
      data: { tripData: {} },
      title: 'Bescheinigung Ausland',
      line: 'Bescheinigung für ein Visum',
      content: ['Mara Berg', CONTRACT],
      icon: 'globe-hemisphere-west',
    },
    {
      id: '18',
      data: { date: '01.03.2024-00:00:00' },
      title: 'Bescheinigung Arbeitgeber',
      line: 'Beitragsbescheinigung für Arbeitgeberzuschuss ab 01.03.2024',
      content: [CONTRACT],
      icon: 'briefcase',
    },
    {
      id: '19',
      data: { date: '01.01.2023' },
      title: 'Bescheinigung Arbeitgeber',
      line: 'Nachweis über gezahlte BeiträgeBescheinigungsjahr: 2023',
      content: [CONTRACT],
      icon: 'briefcase',
    },
    {
      id: '20',
      title: 'Bescheinigung Hochschule',
      line: 'Bescheinigung für die Hochschule oder Universität',
      content: ['Mara Berg'],
      icon: 'graduation-cap',
    },
    {
      id: '21',
      data: { date: '<i>bald' },
      title: 'Bescheinigung Arbeitgeber',
      line: 'Vorläufige Bescheinigung begünstigter Beiträge ab <i>bald',
      content: [CONTRACT],
      icon: 'briefcase',
    },
    {
      id: '22',
      data: { date: '01.01.2023' },
      title: 'Bescheinigung Finanzamt',
      line: 'BeitragbescheinigungBescheinigungsjahr: 2023',
      content: [CONTRACT],
      icon: 'coins',
    },
    { id: '22', title: 'Bescheinigung Finanzamt', content: [CONTRACT], icon: 'coins' },
    { id: '999', title: 'Neue Valdoria Karte', content: [CONTRACT], icon: 'credit-card' },
    {
      id: '20001',
      data: { contractData: NEW_DATA },
      title: 'Adressänderung',
      line: 'Adressänderung',
      content: ['Mara Berg', 'Weg 1 <b>12345 UlmÖsterreich'],
      icon: 'mailbox',
    },
    { id: '20001', data: { name: null }, title: 'Adressänderung', line: 'Adressänderung', content: [] },
    {
      id: '20002',
      data: { contractData: NEW_DATA },
      title: 'Namensänderung',
      line: 'Namensänderung',
      content: ['Anna von Berg'],
      icon: 'user',
    },
    { id: '20002', title: 'Namensänderung', line: 'Namensänderung', content: [] },
    { id: '12345', content: [CONTRACT] },
  ];
  it.each(cases)('says of a request of the type $id with $data what was asked for', async ({ id, data, title, line, content, icon }) => {
    const request = serviceRequest({ permissionId: id });
    // Lays the data of the case over the fixture's, so fields that a case doesn't name keep their
    // fixture values.
    const { textsOf, page } = await start({ ...request, requestData: { ...request.requestData, ...data } });
    // The two types of change have five digits. '12345' has five as well but is unknown, and must
    // be treated as an ordinary request.
    const isChange = id.length === 5 && id !== '12345';
    expect(textsOf('app-text-header [role=heading]')).toEqual([isChange ? 'Ihr Änderungsauftrag' : 'Ihre Bescheinigung']);
    expect(textsOf('app-new-text')).toEqual(title ? [title] : []);
    expect(textsOf('app-document-title > div')).toEqual([isChange ? 'Ihr Änderungsauftrag vom' : 'Ihre Anfrage vom', '05.03.2024']);
    expect(textsOf('app-service-request-overview-title p')).toEqual(line ? [line.replace(/(ab|jahr:) /, '$1\u00a0')] : []);
    expect(textsOf('app-service-request-overview-content p')).toEqual(content);
    // Compares the complete list of references, so a second icon would fail the test as much as a
    // wrong one.
    const icons = [...page.querySelectorAll('app-service-request-overview-content use')].map(use => use.getAttribute('href'));
    expect(icons).toEqual(icon ? [`assets/icons.svg#${icon}-duotone`] : []);
  });

  it('follows the lists, whichever is read last', async () => {
    const { page, history, letters, read } = await start(serviceRequest());
    expect([history(), letters()]).toEqual([['Eingegangen'], []]);
    const finished = serviceRequest({ status: 'FINISHED' });
    // Only the status changes here. The new step has to appear although the opened bean still
    // carries the old status.
    await read([finished]);
    expect([history(), letters()]).toEqual([['Fertig', 'Eingegangen'], []]);
    // Without a date the name of its file is made up.
    await read([finished], [answer({ versanddatum: '' }), letter({ documentid: 'D2' })]);
    // 'D2' stays out because it is not linked to 'R1'.
    expect(letters()).toEqual(['Bescheinigung']);
    // The offer of help comes half a second later than all else.
    const text = () => page.textContent.replace(page.querySelector('app-app-starter-card')?.textContent ?? '', '');
    // Both are taken before the same letter is read once more, to be compared with what is there
    // afterwards.
    const [row, formerText] = [page.querySelector('app-document-overview-entry'), text()];
    await read([finished], [answer({ versanddatum: '' })]);
    // `toBe` asks for the very same element: a list read again with equal content must not rebuild
    // the row.
    expect(page.querySelector('app-document-overview-entry')).toBe(row);
    expect(text()).toBe(formerText);
  });

  it('keeps a request in sight that the list no longer has', async () => {
    // The list is empty, so both steps must come from the status of the opened bean.
    const { history } = await start(serviceRequest({ status: 'BACKOFFICE' }), { isOnList: false });
    expect(history()).toEqual(['Bearbeitung erfolgt', 'Eingegangen']);
  });

  it.each([
    { from: 'the outbox', state: { showHistory: true }, steps: ['Eingegangen'], startView: 'outboxKeepPosition' },
    { from: 'the inbox', state: { showHistory: false }, steps: [], startView: 'inboxKeepPosition' },
  ])(
    'shows who comes from $from the steps $steps, also after a look at the help page, and leads back there',
    async ({ state, steps, startView: expected }) => {
      // `showHistory: false` is a full answer and hides the steps. The page falls back on the
      // stored timeline view when the value is missing, not when it is false.
      const { enter, history, startView, trackPage, historyAfterHelp } = await start(serviceRequest(), { state });
      await enter();
      expect([history(), startView()]).toEqual([steps, expected]);
      expect(trackPage).toHaveBeenCalledExactlyOnceWith('ServiceRequestOverviewPage');
      // The second page has no navigation data, so equal steps prove that `outboxKeepPosition` or
      // `inboxKeepPosition` was enough to decide.
      expect(await historyAfterHelp()).toEqual(steps);
    },
  );

  it('marks the request as read, once for each of its states, and reads the list again', async () => {
    const { store, enter, read, setServiceRequestToRead, isListAsked } = await start(serviceRequest({ read: false }));
    store.dispatch(new StopLoadServiceRequests());
    // The request is unread and loaded, but the page is not in sight yet.
    expect(setServiceRequestToRead).not.toHaveBeenCalled();
    await enter();
    expect(setServiceRequestToRead).toHaveBeenCalledExactlyOnceWith('R1');
    expect(isListAsked()).toBe(true);
    // The list still calls the request unread. Id and status are those already marked, so no
    // second call may follow.
    await read([serviceRequest({ read: false })]);
    expect(setServiceRequestToRead).toHaveBeenCalledOnce();
    // A new status makes a new pair of id and status, and the request is marked again.
    await read([serviceRequest({ read: false, status: 'FINISHED' })]);
    expect(setServiceRequestToRead).toHaveBeenCalledTimes(2);
  });

  it('only notes when the request cannot be marked', async () => {
    const { store, enter, read, setServiceRequestToRead, isListAsked } = await start(serviceRequest({ read: false }));
    store.dispatch(new StopLoadServiceRequests());
    // Set after `start` and still in time, because the call is made on entering.
    setServiceRequestToRead.mockRejectedValue(new Error('403'));
    await enter();
    await read([serviceRequest({ read: false })]);
    // The pair of id and status is noted before the call goes out, so a failure is not tried again
    // when the same list returns.
    expect(setServiceRequestToRead).toHaveBeenCalledOnce();
    expect(isListAsked()).toBe(false);
    // The dot after the colon demands that some message for the error follows.
    expect(store.selectSnapshot(LogsState.getLogs).map(({ text }) => text)).toContainEqual(
      expect.stringMatching(/^set ServiceRequest to read: ./),
    );
  });

  it('marks its letters as read, also those that come later', async () => {
    const { enter, read, markDocumentAsReceived } = await start(serviceRequest(), { letters: [answer({ gelesen: false })] });
    expect(markDocumentAsReceived).not.toHaveBeenCalled();
    await enter();
    // Three cases in one list: 'D1' is now read, 'D2' is a new unread answer, and the last letter
    // is unread but belongs to no request here.
    await read([serviceRequest()], [answer({ gelesen: true }), answer({ documentid: 'D2', gelesen: false }), letter({ gelesen: false })]);
    // Compares the whole list of calls, so neither a second one for 'D1' nor one for the unlinked
    // letter would pass.
    expect(markDocumentAsReceived.mock.calls).toMatchObject([[{ documentid: 'D1' }], [{ documentid: 'D2' }]]);
  });

  it('starts again when a push message leads to another request', async () => {
    const { enter, open, textsOf, history, startView, trackPage, setServiceRequestToRead } = await start(serviceRequest(), {
      state: { showHistory: false },
    });
    // The page must be in sight first, or the request opened next would not start it anew.
    await enter();
    await open(serviceRequest({ serviceRequestId: 'R2', permissionId: '20002', read: false }));
    expect(textsOf('app-text-header [role=heading]')).toEqual(['Ihr Änderungsauftrag']);
    // The first request came from the inbox without steps. The next one shows them, and the way
    // back changes to the outbox with it.
    expect([history(), startView()]).toEqual([['Eingegangen'], 'outboxKeepPosition']);
    expect(setServiceRequestToRead).toHaveBeenCalledExactlyOnceWith('R2');
    // Once for entering and once for the second request.
    expect(trackPage).toHaveBeenCalledTimes(2);
  });

  it('offers help after what the page was opened for', async () => {
    const { textsOf } = await start(serviceRequest());
    expect(textsOf('app-app-starter-card')).toEqual([]);
    // The card appears after 500 ms of real time, within the second that `waitFor` allows by
    // default.
    await vi.waitFor(() => expect(textsOf('app-app-starter-card')).toEqual(['Wie können wir noch behilflich sein?']));
  });

  it('opens its letters', async () => {
    const { page, openDocument, trackAction } = await start(serviceRequest(), { letters: [answer()] });
    page.querySelector<HTMLElement>('app-pdf-tile button')!.click();
    // The expected name joins contract number, subject, date and time with underscores. The click
    // is not awaited, so the document has to be asked for within the click itself.
    expect(openDocument).toHaveBeenCalledWith('D1', '12345678_Bescheinigung_2024_03_05_10_15.pdf', expect.any(AbortSignal));
    expect(trackAction.mock.calls).toEqual([['SubmissionOverview.ServiceRequestOverviewPage.openDocument']]);
  });
});
