/*
 * Checks for contact messages and for feedback alike that the same contents are not sent twice
 * while an answer is pending. Both handlers run against a simulated backend, where a test decides
 * when a request is answered or fails. Each submission yields its outcome and the request it
 * caused, and a missing request means that it joined an earlier one. What may go out again is
 * checked too: after an answer, after an error, with other contents and for another person.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { phoneInformation } from '../../../testing/phone-information';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { AppFeedbackHandlerService } from '../feedback/app-feedback-handler.service';
import { SetNPSInFeedbackForm } from '../feedback/feedback.actions';
import { AppSupportRequestHandlerService } from './app-support-request-handler.service';
import { SetContactScope } from './support.actions';

interface Kind<Handler = unknown> {
  what: string;
  handler: Type<Handler>;
  send: (handler: Handler) => Promise<void>;
  /** Changes the form. */
  another: object;
}
/**
 * Does nothing at run time. It lets the compiler infer the handler, so that send is checked
 * against it, and then widens the type so that both kinds fit into one array.
 */
const kind = <Handler>(details: Kind<Handler>) => details as Kind;

const KINDS = [
  kind({
    what: 'a contact message',
    handler: AppSupportRequestHandlerService,
    send: handler => handler.sendAppSupportRequest(true, true),
    another: new SetContactScope('Vertrag'),
  }),
  kind({
    what: 'feedback',
    handler: AppFeedbackHandlerService,
    send: handler => handler.sendAppFeedback(true),
    another: new SetNPSInFeedbackForm(3),
  }),
];

describe.each(KINDS)('$what', ({ handler, send, another }) => {
  async function start() {
    // Read anew whenever the network status is asked for, so passTime can change it between two
    // submissions.
    let connectionType = 'wifi';
    const { store, backend } = startTestAppWithBackend([
      withNgxsFormPlugin(),
      {
        provide: DeviceInfoWrapperService,
        useValue: {
          ...phoneInformation,
          isAndroid: async () => true,
          isIos: async () => false,
          isBrowser: async () => false,
          getAppId: async () => 'app',
          getNetworkStatus: async () => ({ connected: true, connectionType }),
        },
      },
    ]);
    const owner = TestBed.inject(DataOwnerService);
    // The data owner is told first, so that the person is known when the login is announced to the
    // store.
    const signIn = async (eMail: string) => {
      await owner.signedIn(eMail);
      store.dispatch(new UserLoggedIn());
    };
    await signIn('mara@example.org');
    return {
      store,
      signIn,
      /** With the request that it makes, if any. */
      submit: async () => {
        // The handler is the same instance each time, and with it the record of messages on their
        // way. Both endings become plain words, so a failure is no unhandled rejection. The
        // promise is returned inside an object, or awaiting submit would wait for an answer that
        // the test has yet to give.
        const outcome = send(TestBed.inject(handler)).then(
          () => 'sent',
          () => 'failed',
        );
        await settle();
        // A match takes requests off the list of open ones, so a later submission does not find an
        // earlier request again.
        return { outcome, request: backend.match(({ method }) => method === 'POST').at(0) };
      },
      // Changes what surrounds the message but not what the person wrote: the network and the logs
      // do not count when two messages are compared.
      passTime: () => {
        connectionType = 'cellular';
        store.dispatch(new AddLogStatement('VISITED_PAGE', '[/tabs/home]'));
      },
    };
  }

  it('arrives once when it is sent again while the first answer is late', async () => {
    const { submit, passTime } = await start();
    const first = await submit();
    passTime();
    const second = await submit();
    expect(second.request).toBeUndefined();
    // One answer settles both submissions, since the second waits for the promise of the first.
    // After that the message is forgotten, and a third try makes a request of its own.
    first.request!.flush({});
    expect([await first.outcome, await second.outcome]).toEqual(['sent', 'sent']);
    expect((await submit()).request).toBeDefined();
  });

  it('is sent again after a lost answer, which only the user can decide', async () => {
    const { submit } = await start();
    const first = await submit();
    // Stands for a broken connection. Whether the message arrived is unknown then, so it is not
    // repeated by itself, but a new try must not be held back.
    first.request!.error(new ProgressEvent('error'));
    expect(await first.outcome).toBe('failed');
    expect((await submit()).request).toBeDefined();
  });

  it('is sent at once with other contents, and by another person', async () => {
    const { store, submit, signIn } = await start();
    const first = await submit();
    store.dispatch(another);
    expect((await submit()).request).toBeDefined();
    store.dispatch(new UserLoggedOut());
    await signIn('jonas@example.org');
    const next = await submit();
    // The late answer to the first person's message must not clear the entry of the second person.
    // The entry is removed only if it still holds the same promise, so the last submission finds
    // the pending one and makes no request, while that one goes on without being cancelled.
    first.request!.flush({});
    await first.outcome;
    expect([next.request?.cancelled, (await submit()).request]).toEqual([false, undefined]);
  });
});
