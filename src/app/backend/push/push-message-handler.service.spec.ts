/*
 * Feeds push messages into the store, as received while the app is open or as tapped, and checks
 * what the handler makes of them: reloaded lists, toasts, a stored target and the deep-link flag.
 * The keep-alive answer is in the hands of the test, so it can see that reloading waits for it.
 * Toasts are mostly read from the dispatched actions rather than from the screen. Messages take
 * effect only after a login, so most tests sign in first.
 */
import { TestBed } from '@angular/core/testing';
import { Actions, ofActionDispatched } from '@ngxs/store';
import { StateResetAll } from 'ngxs-reset-plugin';
import { Subject } from 'rxjs';
import { settle, startTestApp } from '../../../testing/test-app';
import { LogsState } from '../../core/logs/logs.state';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ShowMessageService } from '../../core/messages/show-message.service';
import { ToastList } from '../../core/messages/toast-list';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SetAuthLevel } from '../../core/user-state/user.actions';
import { PushNotificationPayload } from '../../device/push-messages';
import { AccountHandlerService } from '../account/account-handler.service';
import { SessionKeepAliveAdapterService } from '../app-support/session-keep-alive-adapter.service';
import { HealthContractHandlerService } from '../contracts/health-contract-handler.service';
import { DeepLinkState } from './deep-link.state';
import { PushMessageHandlerService } from './push-message-handler.service';
import { AddBackgroundPushNotification, AddForegroundPushNotification } from './push-notification.actions';
import { PushTargets } from './push-targets';

/**
 * Names of the session flags that the load actions set. Filtering keeps this order, so results can
 * be compared as arrays.
 */
const ALL_LISTS = ['loadSubmissions', 'loadServiceRequests', 'loadDocuments'];
const SUBMISSION = { TARGET: 'SUBMISSION', SUBMISSION_ID: 's1' };
const SERVICE_REQUEST = { TARGET: 'SERVICE_REQUEST', SERVICE_REQUEST_ID: 'r1' };
const DOCUMENT = { TARGET: 'DOCUMENT' };

describe('PushMessageHandlerService', () => {
  async function start({ authLevel = '2' } = {}) {
    // Answers only when a test emits or fails it, which leaves time to look at the state before
    // the answer.
    const keepAlive = new Subject<unknown>();
    // An id that is missing here, such as "unknown", makes the lookup give undefined, as for a
    // request that is not in the list.
    const permissionIds: Record<string, string> = { name: '20002', address: '20001', other: '14' };
    const calls: string[] = [];
    const { store } = startTestApp([
      { provide: SessionKeepAliveAdapterService, useValue: { sessionKeepAlive: () => keepAlive } },
      {
        provide: PushTargets,
        useValue: { serviceRequests: { find: (id: string) => permissionIds[id] && { permissionId: permissionIds[id] } } },
      },
      { provide: AccountHandlerService, useValue: { getUserData: async () => void calls.push('getUserData') } },
      {
        provide: HealthContractHandlerService,
        useValue: {
          cacheAllInsuredPersons: async () => {
            calls.push('cacheAllInsuredPersons');
            // Fails on every call, after noting it, so that the test for names also covers the
            // failure.
            throw new Error('no names');
          },
          clearCachedAddresses: () => void calls.push('clearCachedAddresses'),
        },
      },
    ]);
    const toasts: string[] = [];
    // Subscribed before the handler is initialized, so no toast can be missed.
    TestBed.inject(Actions)
      .pipe(ofActionDispatched(ShowMessageAsToast))
      .subscribe(({ message, type }) => toasts.push(`${type}: ${message}`));
    const service = TestBed.inject(PushMessageHandlerService);
    await service.initialize();
    // Called again on purpose: the handler must not subscribe twice and act twice on one message.
    await service.initialize();
    store.dispatch(new SetAuthLevel(authLevel));
    const session = () => store.snapshot().session as Record<string, unknown>;
    return {
      store,
      calls,
      toasts,
      service,
      login: () => store.dispatch(new UserLoggedIn()),
      receive: (message: PushNotificationPayload) => store.dispatch(new AddForegroundPushNotification(message)),
      // A tapped message lies one level deeper, under "notification", than one received while the
      // app is open. It has no body here.
      tap: (data?: PushNotificationPayload['data']) => store.dispatch(new AddBackgroundPushNotification({ notification: { data } })),
      reloaded: async () => {
        // Taken before the keep-alive answers. A flag that is already set here would mean that the
        // handler did not wait.
        const early = ALL_LISTS.filter(trigger => session()[trigger]);
        keepAlive.next(null);
        await settle();
        return { early, lists: ALL_LISTS.filter(trigger => session()[trigger]) };
      },
      failKeepAlive: async () => {
        keepAlive.error({ status: 503 });
        await settle();
      },
      pushState: () => store.snapshot().pushNotification,
      isDeepLinkRequested: () => store.selectSnapshot(DeepLinkState.deepLinkRequested),
    };
  }

  // The target is compared exactly, so "submission" in lower case reloads nothing, just like a
  // message without data. Its text is shown all the same.
  it.each([
    { data: SUBMISSION, lists: ALL_LISTS },
    { data: SERVICE_REQUEST, lists: ALL_LISTS },
    { data: DOCUMENT, lists: ['loadDocuments'] },
    { data: { TARGET: 'submission' }, lists: [] },
    { data: undefined, lists: [] },
  ])('reloads $lists for the message $data that came while the app was open, and shows its text', async ({ data, lists }) => {
    const { login, receive, reloaded, toasts, pushState, isDeepLinkRequested } = await start();
    login();
    receive({ body: 'Neues für Sie', data });
    expect(await reloaded()).toEqual({ early: [], lists });
    expect(toasts).toEqual(['SuccessPermanent: Neues für Sie']);
    // A received message is deleted once it has been handled, and it neither stores a target nor
    // requests a deep link: only a tap does.
    expect([pushState(), isDeepLinkRequested()]).toEqual([{}, false]);
  });

  // Only the exact spelling "ALERT" gives an alert; anything else falls back to the permanent
  // success toast.
  it.each([
    { MESSAGE_TYPE: 'ALERT', toast: 'Alert' },
    { MESSAGE_TYPE: 'alert', toast: 'SuccessPermanent' },
  ])('shows a message of the type "$MESSAGE_TYPE" as $toast', async ({ MESSAGE_TYPE, toast }) => {
    const { login, receive, toasts } = await start();
    login();
    receive({ body: 'Wartung', data: { MESSAGE_TYPE } });
    expect(toasts).toEqual([`${toast}: Wartung`]);
  });

  it('leaves no message above the login page, where everybody could read it', async () => {
    const { store, login, service } = await start();
    const shown = TestBed.inject(ToastList).current;
    // Here the toast has to reach the list that is displayed, which recording the dispatched
    // action would not show.
    TestBed.inject(ShowMessageService).initialize();
    login();
    service.presentToast({ body: 'Ihre Rechnung <1>' });
    expect(shown()).toMatchObject({ message: 'Ihre Rechnung &#60;1&#62;' });
    // The handler remembers the escaped texts it has shown and withdraws them by that text at the
    // sign-out.
    store.dispatch(new UserLoggedOut());
    expect(shown()).toBeUndefined();
  });

  it('shows a message word for word', async () => {
    const { login, receive, toasts } = await start();
    login();
    receive({ body: 'Belege <b> & Rezepte' });
    const toast = document.createElement('p');
    // Parsing the text as mark-up and reading it back must give the original. An unescaped <b>
    // would become an element and vanish from the text.
    toast.innerHTML = toasts[0]!;
    expect(toast.textContent).toBe('SuccessPermanent: Belege <b> & Rezepte');
  });

  // The target is stored in any case, but the flag needs more: an id for submissions, an id and
  // the activated account for service requests, and the activated account alone for documents. At
  // level 1 the service request r1 is therefore stored without a request for the deep link.
  it.each([
    { data: SUBMISSION, authLevel: '1', opens: { submissionId: 's1' }, requested: true, lists: ALL_LISTS },
    { data: { TARGET: 'SUBMISSION' }, authLevel: '2', opens: {}, requested: false, lists: ALL_LISTS },
    { data: SERVICE_REQUEST, authLevel: '2', opens: { serviceRequestId: 'r1' }, requested: true, lists: ALL_LISTS },
    // The list cannot be read yet: the login flow is to lead home.
    { data: SERVICE_REQUEST, authLevel: '1', opens: { serviceRequestId: 'r1' }, requested: false, lists: ALL_LISTS },
    { data: DOCUMENT, authLevel: '2', opens: { goToInbox: true }, requested: true, lists: ['loadDocuments'] },
    { data: DOCUMENT, authLevel: '1', opens: { goToInbox: true }, requested: false, lists: ['loadDocuments'] },
    { data: { TARGET: 'OTHER' }, authLevel: '2', opens: {}, requested: false, lists: [] },
  ])('hands on $opens when $data is tapped at the auth level $authLevel', async ({ data, authLevel, opens, requested, lists }) => {
    const { login, tap, pushState, isDeepLinkRequested, reloaded, toasts } = await start({ authLevel });
    login();
    tap(data);
    expect(pushState()).toEqual(opens);
    expect(isDeepLinkRequested()).toBe(requested);
    expect((await reloaded()).lists).toEqual(lists);
    // The user has already seen the text of a message they tapped, so it is not shown again.
    expect(toasts).toEqual([]);
  });

  it('keeps messages until somebody signs in, also after the store has been emptied', async () => {
    const { store, login, receive, tap, toasts, isDeepLinkRequested } = await start();
    login();
    // Puts the store back to its defaults, which also ends the session. The subscriptions have to
    // outlive this and wait for the next login.
    store.dispatch(new StateResetAll());
    receive({ body: 'älter' });
    receive({ body: 'neuer' });
    tap(SUBMISSION);
    expect([toasts, isDeepLinkRequested()]).toEqual([[], false]);
    login();
    // Only the last received message is kept, so "älter" is gone. The tapped one is stored apart
    // from it and is handled as well; a submission needs no auth level, which the reset has
    // cleared.
    expect([toasts, isDeepLinkRequested()]).toEqual([['SuccessPermanent: neuer'], true]);
  });

  it('reloads nothing when the session no longer lives, and notes it', async () => {
    const { store, login, tap, failKeepAlive } = await start();
    login();
    tap(SUBMISSION);
    await failKeepAlive();
    // The load actions are dispatched only after a successful keep-alive, so the flag has never
    // been set.
    expect(store.snapshot().session.loadSubmissions).toBe(false);
    // The three lists share one keep-alive call, so its failure is logged once and not once per
    // list.
    expect(store.selectSnapshot(LogsState.getLogs).map(({ type, text }) => `${type} ${text}`)).toEqual(['EXCEPTION {"status":503}']);
  });

  // The order matters for "name": the user data is read before the names of the insured persons.
  // An address is only forgotten, not read.
  it.each([
    { id: 'name', calls: ['getUserData', 'cacheAllInsuredPersons'] },
    { id: 'address', calls: ['clearCachedAddresses'] },
    { id: 'other', calls: [] },
    { id: 'unknown', calls: [] },
    { id: undefined, calls: [] },
  ])('renews $calls after a message about the service request "$id"', async ({ id, calls }) => {
    const app = await start();
    // Completes normally even for "name", where reading fails: the handler logs the error instead
    // of passing it on.
    await app.service.updateUserDataIfNecessary(id);
    expect(app.calls).toEqual(calls);
    const logs = app.store.selectSnapshot(LogsState.getLogs);
    expect(logs.length).toBe(id === 'name' ? 1 : 0); // the names cannot be read
  });
});
