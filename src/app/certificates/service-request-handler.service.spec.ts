/*
 * Tests how requests for certificates are sent, how their outcome is told and when the list of
 * sent requests is read again. `start` sets up a test app with a mock backend and records routes
 * and toasts, and the tests answer the HTTP requests by hand, one at a time. That makes the order
 * of answers, logins and logouts explicit, which is what most of the cases turn on. An outcome is
 * true, false, null or "dropped", and `handleReturnValue` turns the first three into toasts and
 * navigation.
 */
import { TestBed } from '@angular/core/testing';
import { Actions, ofActionDispatched } from '@ngxs/store';
import { StateResetAll } from 'ngxs-reset-plugin';
import { serviceRequest } from '../../testing/papers';
import { settle } from '../../testing/test-app';
import { startTestAppWithBackend } from '../../testing/test-backend';
import { FeatureToggleService } from '../core/config/feature-toggle.service';
import { DataOwnerService } from '../core/data-owner/data-owner.service';
import { ShowMessageAsToast } from '../core/messages/message.actions';
import { ToasterService } from '../core/messages/toaster.service';
import * as Session from '../core/session-state/session.actions';
import { SessionState } from '../core/session-state/session.state';
import { TEXTS } from '../core/texts/text-table';
import { SetAuthLevel } from '../core/user-state/user.actions';
import { SentServiceRequestState } from '../postbox/lists/sent-service-requests.state';
import { ServiceRequestViewBeanState } from '../postbox/views/service-request-view-beans.state';
import { RoutingHandlerService } from '../shell/navigation/routing-handler.service';
import { TimelineViewModelState } from '../postbox/entries/timeline-view-model.state';
import { PreAllocateContractsInCertificateEmployerForm } from './certificate.actions';
import { CertificateState } from './certificate.state';
import { ServiceRequestHandlerService } from './service-request-handler.service';

const { permissionId, requestData } = serviceRequest();
const REQUEST = { permissionId, requestData };
/**
 * Requests that differ in `contractId` alone, which is enough to make them different ones.
 * `REQUEST` sent twice, in contrast, counts as the same being asked for again.
 */
const requestFor = (contractId: string) => ({ permissionId, requestData: { ...requestData, contractId } });
const { documentsRequested, documentsRequestedError } = TEXTS.serviceRequestOverview;

describe('ServiceRequestHandlerService', () => {
  function start({ withRating = true } = {}) {
    const routes: unknown[][] = [];
    // Does nothing until a toast with a button has been shown, whose callback then takes its
    // place.
    let accept = () => {};
    const { store, backend } = startTestAppWithBackend([
      { provide: RoutingHandlerService, useValue: { navigate: async (...way: unknown[]) => routes.push(way) } },
      { provide: FeatureToggleService, useValue: { featureEnabled: (name: string) => name === 'appRating' && withRating } },
      {
        provide: ToasterService,
        useValue: {
          withdrawToast: () => {},
          // The fourth argument is what the button of the toast would run. It is kept here so that
          // a test can press it later, or not at all.
          presentToastWithAcceptButton: (...toast: Parameters<ToasterService['presentToastWithAcceptButton']>) => (accept = toast[3]),
        },
      },
    ]);
    // Collects what goes through the action `ShowMessageAsToast`. The toast with an accept button
    // goes through the ToasterService instead, so the result null leaves this list empty.
    const toasts: string[] = [];
    TestBed.inject(Actions)
      .pipe(ofActionDispatched(ShowMessageAsToast))
      .subscribe(({ message, type }) => toasts.push(`${type}: ${message}`));
    const service = TestBed.inject(ServiceRequestHandlerService);
    // Waits first so that a pending request can go out, and afterwards so that its answer is
    // worked through. `expectOne` throws unless exactly one request with the method is open, so
    // each use also checks that nothing else of that kind is under way.
    const answer = async (method: string, status: number, body: object | null = null) => {
      await settle();
      backend.expectOne({ method }).flush(body, { status, statusText: 'Answer' });
      await settle();
    };
    return {
      ...{ store, backend, service, routes, toasts, answer },
      // Level 2 stands for the activated account. With '1' the list is not read, as the first test
      // shows.
      login: (authLevel = '2') => store.dispatch([new Session.UserLoggedIn(), new SetAuthLevel(authLevel)]),
      ids: () => store.selectSnapshot(SentServiceRequestState.serviceRequests).map(({ serviceRequestId }) => serviceRequestId),
      // The arrow looks the variable up at the time of the call. Handing out `accept` itself would
      // fix the empty function from the start.
      accept: () => accept(),
      /** The statuses are those that the backend answers with, one after the other. */
      send: async (statuses: number[]) => {
        // As many requests as there are statuses, with the contract ids '0', '1' and so on, so
        // none repeats another.
        const result = service.createAllServiceRequests(statuses.map((_, index) => requestFor(`${index}`)));
        // The next request goes out after the previous answer; two open at once would make
        // `expectOne` throw. With no statuses the loop is skipped and nothing is sent.
        for (const status of statuses) {
          await answer('POST', status);
        }
        return result;
      },
    };
  }

  it('reads the list for an activated account, and once more when it was asked for meanwhile', async () => {
    const { store, service, backend, login, answer, ids } = start();
    await service.initialize();
    // The second call must not subscribe again, or the login below would cause two requests where
    // `answer` accepts one.
    await service.initialize();
    login('1');
    backend.expectNone({ method: 'GET' });
    store.dispatch(new SetAuthLevel('2'));
    // Both arrive while the first GET is still open. They lead to one further GET, not to two.
    store.dispatch([new Session.LoadServiceRequests(), new Session.LoadServiceRequests()]);
    await answer('GET', 200, [serviceRequest({ serviceRequestId: 'old' })]);
    // Still set after the first answer, because the reading asked for meanwhile is outstanding.
    expect(store.selectSnapshot(SessionState.loadServiceRequests)).toBe(true);
    await answer(
      'GET',
      200,
      ['old', 'new'].map(serviceRequestId => serviceRequest({ serviceRequestId })),
    );
    backend.verify();
    expect(ids()).toEqual(['new', 'old']);
    expect(store.snapshot().timelineViewModel).toMatchObject({ isLoading: false, serviceRequestsLoadedAtStartup: true });
    expect(store.selectSnapshot(SessionState.loadServiceRequests)).toBe(false);
    expect(store.selectSnapshot(ServiceRequestViewBeanState.isServiceRequestViewBeanCacheDirty)).toBe(true);
  });

  it('drops the list of a person who has signed out', async () => {
    const { store, service, login, answer, ids } = start();
    await service.initialize();
    login();
    // The GET is already under way when the person signs out. It is not cancelled, since flushing
    // a cancelled request would throw; its late answer has to be ignored instead.
    store.dispatch([new Session.UserLoggedOut(), new StateResetAll()]);
    await answer('GET', 200, [serviceRequest()]);
    expect([ids(), store.selectSnapshot(TimelineViewModelState.serviceRequestsLoadedAtStartup)]).toEqual([[], false]);
  });

  // A 200 means that the same request already existed, a 201 or 204 that this one went through.
  // One failure makes the whole result false, whatever the others say. Without a failure one new
  // request is enough for true, and 200 alone throughout gives null. An empty list counts as
  // false.
  it.each([
    { statuses: [201, 204], result: true },
    { statuses: [201, 200], result: true },
    { statuses: [200, 201], result: true },
    { statuses: [200, 200], result: null },
    { statuses: [400, 201], result: false },
    { statuses: [400, 200], result: false },
    { statuses: [], result: false },
  ])('has the result $result after the answers $statuses', async ({ statuses, result }) => {
    expect(await start().send(statuses)).toBe(result);
  });

  it('sends no more after one that gets no answer', async () => {
    vi.useFakeTimers();
    const { service, backend, login } = start();
    login();
    const result = service.createAllServiceRequests(['1', '2'].map(requestFor));
    await settle();
    const unanswered = backend.expectOne({ method: 'POST' });
    // Long enough for the service to give up: the open request is cancelled and the result is
    // false.
    await vi.advanceTimersByTimeAsync(60_000);
    vi.useRealTimers();
    expect([await result, unanswered.cancelled]).toEqual([false, true]);
    // Fails if the request for contract '2' had still gone out.
    backend.verify();
  });

  describe('when the same is asked for again before the first answer', () => {
    // The earlier call ends as "dropped" whether its own answer was a failure or a success, so the
    // user is not told twice. The later one has the result of its own answer.
    it.each([
      { first: 400, second: 201, results: ['dropped', true] },
      { first: 201, second: 200, results: ['dropped', null] },
    ])('tells only the outcome of the later try: $first, $second', async ({ first, second, results }) => {
      const { service, backend, login } = start();
      login();
      const send = async () => {
        const result = service.createAllServiceRequests([REQUEST]);
        await settle();
        // Wrapped in an object on purpose of timing: returned bare, the promise would be awaited
        // along with `send`, and it settles only after the answers that are given further down.
        return { result, request: backend.expectOne(({ method }) => method === 'POST') };
      };
      const one = await send();
      const two = await send();
      // Answered in reverse order, so the outcome cannot depend on which answer comes first.
      two.request.flush(null, { status: second, statusText: 'Answer' });
      one.request.flush(null, { status: first, statusText: 'Answer' });
      expect([await one.result, await two.result]).toEqual(results);
    });

    it('still sends and tells what only the first has asked for', async () => {
      const { service, backend, answer, login } = start();
      login();
      const first = service.createAllServiceRequests(['1', '2'].map(requestFor));
      await answer('POST', 201);
      // Asks again for contract '1', which the first call has already finished, while that call
      // still has '2' to send. The overlap is partial, so the first call keeps an outcome of its
      // own.
      const second = service.createAllServiceRequests([requestFor('1')]);
      await settle();
      // Comes in the order of sending: '2' of the first call, then '1' of the second. The
      // comparison of the body below confirms it.
      const [ofFirst, ofSecond] = backend.match({ method: 'POST' });
      ofFirst!.flush(null, { status: 400, statusText: 'Bad Request' });
      ofSecond!.flush(null, { status: 200, statusText: 'OK' });
      expect([ofFirst!.request.body, await first, await second]).toEqual([requestFor('2'), false, null]);
    });
  });

  it('takes it for a success that its next attempt finds what the lost answer had created', async () => {
    vi.useFakeTimers();
    const { service, backend, login } = start();
    login();
    const result = service.createAllServiceRequests([REQUEST]);
    await settle();
    // A network error carries no status, so it stays open whether the backend has created the
    // request.
    backend.expectOne({ method: 'POST' }).error(new ProgressEvent('error'));
    // Gives the service the time to try once more by itself.
    await vi.advanceTimersByTimeAsync(5000);
    // On a first attempt a 200 would give null. After a lost answer it most likely speaks of the
    // service's own request, so the result is true.
    backend.expectOne({ method: 'POST' }).flush(null, { status: 200, statusText: 'OK' });
    vi.useRealTimers();
    expect(await result).toBe(true);
  });

  // `leaves` stands for everything that goes with leaving the form: it is emptied, the timeline
  // opens at the outbox and the list is to be read again. Null does this only once the toast is
  // accepted, and does not ask for a rating even then. A failure keeps the form as it was filled
  // in.
  it.each([
    { result: true, toasts: [`Success: ${documentsRequested}`], isAccepted: false, leaves: true, rates: true },
    { result: true, toasts: [`Success: ${documentsRequested}`], withRating: false, isAccepted: false, leaves: true, rates: false },
    { result: null, toasts: [], isAccepted: false, leaves: false, rates: false },
    { result: null, toasts: [], isAccepted: true, leaves: true, rates: false },
    { result: false, toasts: [`Error: ${documentsRequestedError}`], isAccepted: false, leaves: false, rates: false },
  ])('tells the result $result, accepted: $isAccepted', async ({ result, isAccepted, leaves, rates, withRating, ...expected }) => {
    // Rows without `withRating` pass undefined, for which the default true applies.
    const { store, service, routes, toasts, accept } = start({ withRating });
    const contracts = [{ name: 'Vollversicherung', contractNumber: '1', personNumber: 0, selected: true, certificates: [] }];
    store.dispatch(new PreAllocateContractsInCertificateEmployerForm(contracts));
    await service.handleReturnValue(result, 'employer');
    if (isAccepted) {
      accept();
    }
    expect(toasts).toEqual(expected.toasts);
    expect(store.selectSnapshot(CertificateState.certificateEmployerDataFormModel)).toEqual({ contracts: leaves ? [] : contracts });
    expect(routes).toEqual(leaves ? [[['/tabs/timeline'], { replaceUrl: true }, true]] : []);
    expect(store.selectSnapshot(TimelineViewModelState.postboxInfoActionAtStartup)).toBe(leaves ? 'outbox' : 'general');
    expect(store.selectSnapshot(SessionState.loadServiceRequests)).toBe(leaves);
    expect(!!store.snapshot().session.requestAppRatingDialog).toBe(rates);
  });

  // The signal is aborted before the outcome is handled, as when the page is left during sending.
  // The list is still marked for reading, because the requests may have reached the backend; route
  // and form stay untouched.
  it.each([true, null])('leads nobody away who has left the page meanwhile, and keeps the form: %s', async result => {
    const { store, service, routes, accept } = start();
    const contracts = [{ name: 'Vollversicherung', contractNumber: '1', personNumber: 0, selected: true, certificates: [] }];
    store.dispatch(new PreAllocateContractsInCertificateEmployerForm(contracts));
    await service.handleReturnValue(result, 'employer', AbortSignal.abort());
    if (result === null) {
      accept();
    }
    expect([routes, store.selectSnapshot(SessionState.loadServiceRequests)]).toEqual([[], true]);
    expect(store.selectSnapshot(CertificateState.certificateEmployerDataFormModel)).toEqual({ contracts });
  });

  it('names to whoever has left the page which certificate has failed, and for whom', async () => {
    const { service } = start();
    const toasts = TestBed.inject(Actions).pipe(ofActionDispatched(ShowMessageAsToast));
    const told: string[] = [];
    toasts.subscribe(({ message }) => told.push(message));
    const request = { permissionId: '16', requestData: { ...requestData, name: 'Jonas & Co' } };
    // The same request twice leads to one toast that names the certificate and the person once.
    // The ampersand arrives escaped, since the message is mark-up.
    await service.handleReturnValue(false, 'abroad', AbortSignal.abort(), [request, request]);
    expect(told).toEqual([`<b>Bescheinigung Ausland: Jonas &#38; Co</b><br/>${documentsRequestedError}`]);
  });

  it('sends nothing without a network, and says so', async () => {
    const { store, service, backend, toasts } = start();
    store.dispatch(new Session.SetNetworkIsAvailableError(true));
    // The result goes straight on to be told, as a page would do it. The toast has the type Alert
    // and speaks of the network, not of a failed request.
    await service.handleReturnValue(await service.createAllServiceRequests([REQUEST]), 'employer');
    backend.verify();
    expect(toasts).toEqual([`Alert: ${TEXTS.contract.noNetworkError}`]);
  });

  // `sent` counts the requests over the whole test: the first is under way at the logout, the
  // second goes out just for the same person.
  it.each([
    { next: 'mara@example.org', sent: 2, told: [`Success: ${documentsRequested}`] },
    { next: 'jonas@example.org', sent: 1, told: [] },
  ])('goes on after a logout for the same person alone, who then reads the outcome: $next', async ({ next, sent, told }) => {
    const { store, service, backend, login, answer, toasts } = start();
    const dataOwner = TestBed.inject(DataOwnerService);
    await dataOwner.signedIn('mara@example.org');
    login();
    const result = service.createAllServiceRequests([REQUEST, requestFor('2')]);
    // Chained and not awaited, because the promise stays open until somebody signs in again.
    const isTold = result.then(outcome => service.handleReturnValue(outcome, 'employer'));
    store.dispatch(new Session.UserLoggedOut());
    await answer('POST', 201);
    // The answer has arrived, yet while nobody is signed in the second request waits and nothing
    // is told.
    expect([backend.match({ method: 'POST' }), toasts]).toEqual([[], []]);
    // The owner has to be known before the login, since it decides whether the waiting work goes
    // on.
    await dataOwner.signedIn(next);
    login();
    if (sent === 2) {
      await answer('POST', 201);
    }
    // Ends for the other person as well: the outcome is settled, but without a toast and without
    // the second request.
    await isTold;
    expect([backend.match({ method: 'POST' }), toasts]).toEqual([[], told]);
  });
});
