/*
 * Drives the four consent changes of ConsentChangesService against a backend whose requests the
 * tests pick up and answer by hand. A table describes the four changes, and `it.each` runs most
 * scenarios once per row. `start` signs somebody in, puts the consent in the state opposite to the
 * one the change brings, and returns helpers that ask, answer, lose an answer and read notices.
 * The helpers wait for the app to settle, so the request that follows an answer is open when the
 * next line looks for it. Expectations compare the stored consent with the notices shown.
 */
import { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ShowMessageService } from '../../core/messages/show-message.service';
import { ToastList } from '../../core/messages/toast-list';
import { LoadingService } from '../../core/overlay/loading.service';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SetDseConsentGiven, SetDseConsentNeeded, SetPostboxActivated } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { AgreementHandlerService } from './agreement-handler.service';
import { ConsentChangesService } from './consent-changes.service';

type Ask = 'givePostboxConsent' | 'revokePostboxConsent' | 'giveDseConsent' | 'revokeDseConsent';

const REFUSED = { status: 400, statusText: 'Bad Request' };
const MARA = 'mara@example.org';

/**
 * Shortens a request to method and last path part: a POST to `…/customer-consents/postfach`
 * becomes `POST postfach`. A URL without that segment stays whole and so matches none of the names
 * used here.
 */
const callOf = ({ method, url }: HttpRequest<unknown>) => `${method} ${url.replace(/.*customer-consents\//, '')}`;

/**
 * A matcher rather than a text, so that it can stand inside an array given to `toEqual`. The end
 * stays open because a mark may follow.
 */
const FAILURE = expect.stringMatching(/^Es ist ein technisches Problem aufgetreten/);

const POSTBOX = {
  consented: UserState.postboxConsented,
  know: (isGiven: boolean) => [new SetPostboxActivated(isGiven)],
  read: 'GET evk-postfach',
  page: 'readPostboxConsent' as const,
  // The insurer names revocation, the tests name consent, hence the negation: `says(true)` gives
  // `revocation: false`, which the handler reads as in force, and `says(false)` gives `revocation:
  // true`, read as revoked. An empty list would mean neither.
  says: (isGiven: boolean) => ({
    agreementResult: [{ agreementCategory: 'OUTPUT', agreementType: 'ELEKTRONISCHES_POSTFACH', revocation: !isGiven }],
  }),
};
const DSE = {
  consented: UserState.dseConsented,
  // The same two actions that the handler dispatches when it keeps a change, so both flags agree
  // from the start.
  know: (isGiven: boolean) => [new SetDseConsentGiven(isGiven), new SetDseConsentNeeded(!isGiven)],
  read: 'GET dse',
  page: 'readDseConsent' as const,
  says: (isGiven: boolean) => ({ consentDseNeeded: !isGiven }),
};
const DOCUMENTS_OF_SCHEME = 'Ab sofort können Sie Dokumente für Ihre BKV-Verträge einreichen';

/** What is told stands in the order in which it is read. */
const CHANGES = [
  {
    ask: 'givePostboxConsent',
    ...POSTBOX,
    gives: true,
    call: 'POST postfach',
    told: [expect.stringContaining('in das App-Postfach')],
    opposite: 'revokePostboxConsent',
    oppositeCall: 'DELETE postfach',
  },
  {
    ask: 'revokePostboxConsent',
    ...POSTBOX,
    gives: false,
    call: 'DELETE postfach',
    told: [expect.stringContaining('wieder per Post')],
    opposite: 'givePostboxConsent',
    oppositeCall: 'POST postfach',
  },
  {
    ask: 'giveDseConsent',
    ...DSE,
    gives: true,
    call: 'POST dse',
    told: [expect.stringMatching(/^Ihre Einwilligung wurde übermittelt/), DOCUMENTS_OF_SCHEME],
    opposite: 'revokeDseConsent',
    oppositeCall: 'DELETE dse',
  },
  {
    ask: 'revokeDseConsent',
    ...DSE,
    gives: false,
    call: 'DELETE dse',
    told: ['Ab sofort dürfen wir Ihre Daten nicht mehr verarbeiten'],
    opposite: 'giveDseConsent',
    oppositeCall: 'POST dse',
  },
] as const;

describe('ConsentChangesService', () => {
  // A call that a test leaves open would otherwise be given up in the middle of another one.
  beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] }));
  afterEach(() => void vi.useRealTimers());

  // The tests count on a login that sends no reads of its own here: the first `take` after it
  // accepts a single open request.
  async function start({ know, gives, consented }: (typeof CHANGES)[number]) {
    const loading = { presentLoading: async () => {}, dismissLoading: async () => {} };
    const { store, backend } = startTestAppWithBackend([{ provide: LoadingService, useValue: loading }]);
    TestBed.inject(ShowMessageService).initialize();
    const service = TestBed.inject(ConsentChangesService);
    const owner = TestBed.inject(DataOwnerService);
    const toasts = TestBed.inject(ToastList);
    const signIn = async (eMail: string) => {
      await owner.signedIn(eMail);
      store.dispatch(new UserLoggedIn());
      await settle();
    };
    // Matched requests leave the open list, so a second call returns what was sent since. An empty
    // result therefore proves that the last step sent nothing.
    const calls = () => backend.match(() => true);
    // Compares the whole list, so a surplus request fails the test as much as a missing one. The
    // request comes back unanswered, for tests that answer it late.
    const take = (name: string) => {
      const open = calls();
      expect(open.map(({ request }) => callOf(request))).toEqual([name]);
      return open[0]!;
    };
    await signIn(MARA);
    // With `gives` true the store starts at false, so a true at the end must come from the change
    // or a read after it.
    store.dispatch(know(!gives));
    return {
      store,
      signIn,
      take,
      calls,
      /** On a page of its own, which can be left. */
      ask: async (what: Ask) => {
        const page = new AbortController();
        const isDone = service[what](page.signal);
        await settle();
        // The promise is wrapped in an object because an async function adopts a bare one: `await
        // ask(...)` would then wait for an answer that the test has yet to give.
        return { isDone, leave: () => page.abort() };
      },
      open: async ({ page }: (typeof CHANGES)[number]) => {
        void service[page](new AbortController().signal);
        await settle();
      },
      answer: async (name: string, body: object = {}, options = {}) => {
        take(name).flush(body, options);
        await settle();
      },
      // An error event carries no status from the insurer, unlike `REFUSED`. That is what sends
      // the change looking for its outcome with a read.
      lose: async (name: string) => {
        take(name).error(new ProgressEvent('error'));
        await settle();
      },
      // Goes to the handler directly, since the page's own method skips the read while the consent
      // is known and clear.
      readAgain: async ({ page }: (typeof CHANGES)[number]) => {
        const agreements = TestBed.inject(AgreementHandlerService);
        void (page === 'readDseConsent' ? agreements.updateDseAgreementNeeded() : agreements.updateEvkAndPostboxAgreement());
        await settle();
      },
      isGiven: () => store.selectSnapshot(consented),
      /** All notices, as somebody reads them who closes one after the other. */
      readNotices: () => {
        const texts: string[] = [];
        for (let toast = toasts.current(); toast; toast = toasts.current()) {
          texts.push(toast.message);
          toasts.remove(toast);
        }
        return texts;
      },
    };
  }

  it.each(CHANGES)('$ask: looks for what a lost answer has done, and tells that', async change => {
    const { ask, answer, lose, isGiven, readNotices, calls } = await start(change);
    await ask(change.ask);
    await lose(change.call);
    await answer(change.read, change.says(!change.gives));
    // The read has settled the matter as not done, so the change fails and nothing further is
    // sent.
    expect([isGiven(), calls()]).toEqual([!change.gives, []]);

    // The failure has not been closed.
    await ask(change.ask);
    await lose(change.call);
    await answer(change.read, change.says(change.gives));
    // The read now confirms the change, which counts as success despite the lost answer. The list
    // holds no failure any more, although the first attempt had left one.
    expect([isGiven(), readNotices()]).toEqual([change.gives, change.told]);
  });

  it.each(CHANGES)('$ask: tells a failure while nobody knows, and reads what holds for whoever comes back', async change => {
    const { ask, answer, lose, open, calls, isGiven, readNotices } = await start(change);
    await open(change);
    // The store knows the consent and nothing is unclear, so opening the page sends no read.
    expect(calls()).toEqual([]);
    await ask(change.ask);
    await lose(change.call);
    await lose(change.read);
    expect([isGiven(), readNotices()]).toEqual([!change.gives, [FAILURE]]);

    await ask(change.ask);
    await answer(change.call, { ErrorCode: '150' }, REFUSED); // maybe because it is done already
    // After the lost read the consent is still unclear, so even a plain refusal does not decide it
    // and the insurer is asked again.
    await lose(change.read);
    expect([isGiven(), readNotices()]).toEqual([!change.gives, [expect.stringMatching(/ \((4|14)\)$/)]]);

    await open(change);
    // Opening the page reads this time because the consent is unclear. The answer goes to the
    // store without a notice.
    await answer(change.read, change.says(change.gives));
    expect([isGiven(), readNotices()]).toEqual([change.gives, []]);
  });

  it.each(CHANGES)('$ask: is done and told once for whoever leaves the page and asks again', async change => {
    const { ask, answer, take, calls, isGiven, readNotices } = await start(change);
    const first = await ask(change.ask);
    first.leave();
    const late = take(change.call);
    await ask(change.ask);
    // The second request for the same change gets the promise of the one under way, so no second
    // call goes out.
    expect(calls()).toEqual([]);
    late.flush({});
    await settle();
    if (change.ask === 'giveDseConsent') {
      // Accepting the statement starts a read that may still say "needed". Such an answer sets the
      // needed flag alone, and the consent stays given.
      await answer('GET dse', { consentDseNeeded: true }); // for a while
    }
    expect([isGiven(), readNotices()]).toEqual([change.gives, change.told]);
  });

  it.each(CHANGES)('$ask: gives way to the opposite that was asked for later', async change => {
    const { ask, answer, take, calls, isGiven, readNotices } = await start(change);
    const first = await ask(change.ask);
    first.leave();
    const late = take(change.call);
    await ask(change.opposite);
    expect(calls()).toEqual([]); // or the insurer might take them in the other order
    late.flush({});
    await settle();
    // Refused, it leaves what the first has done.
    await answer(change.oppositeCall, { ErrorCode: '150' }, REFUSED);
    // The first change was overtaken and so did not store its own success. This read brings the
    // store from `!gives` to `gives`; the refusal alone would not have told.
    await answer(change.read, change.says(change.gives));
    expect([isGiven(), readNotices()]).toEqual([change.gives, [expect.stringMatching(/ \((4|14)\)$/)]]);

    await ask(change.opposite);
    await answer(change.oppositeCall);
    expect(isGiven()).toBe(!change.gives);
  });

  it.each(CHANGES)('$ask: goes on after a logout for the same person alone', async change => {
    for (const next of [MARA, 'jonas@example.org']) {
      // `start` configures the testing module anew, which TestBed refuses once services have been
      // injected.
      TestBed.resetTestingModule();
      const { store, ask, answer, lose, signIn, take, calls, isGiven, readNotices } = await start(change);
      const first = await ask(change.ask);
      const late = take(change.call);
      store.dispatch(new UserLoggedOut());
      first.leave();
      late.error(new ProgressEvent('error'));
      await settle();
      // Signed out, the change holds back its read until it is known who comes next.
      expect(calls()).toEqual([]);
      await signIn(next);
      if (next === MARA) {
        await answer(change.read, change.says(change.gives));
        expect([isGiven(), readNotices()]).toEqual([change.gives, change.told]);
      } else {
        expect([isGiven(), readNotices()]).toEqual([undefined, []]);
        await ask(change.ask);
        await lose(change.call); // a call of his own
      }
    }
  });

  it.each(CHANGES)('$ask: is sent anew when the first call belongs to a login that has ended', async change => {
    const { store, ask, take, signIn } = await start(change);
    await ask(change.ask);
    take(change.call); // is never answered
    store.dispatch(new UserLoggedOut());
    await signIn(MARA);
    await ask(change.ask);
    // This is the assertion: had the new change joined or waited for the unanswered one, no
    // request would be open and `take` would fail.
    take(change.call);
  });

  it.each(CHANGES)('$ask: is seen on the next visit of the page when the insurer has done it later than anybody waits', async change => {
    const { ask, take, answer, open, isGiven } = await start(change);
    await ask(change.ask);
    take(change.call);
    // Moves the fake clock past the time limit of the change, which then gives up and reads.
    await vi.advanceTimersByTimeAsync(60_000);
    await answer(change.read, change.says(!change.gives));
    expect(isGiven()).toBe(!change.gives);
    // The read has said "not done", but after a change that was given up the consent is marked
    // unclear again, so the page asks once more.
    await open(change);
    await answer(change.read, change.says(change.gives));
    expect(isGiven()).toBe(change.gives);
  });

  it('takes back what was told of a consent that is revoked', async () => {
    const { ask, answer, readNotices } = await start(CHANGES[2]);
    await ask('giveDseConsent');
    await answer('POST dse');
    // The read that follows the acceptance has to be taken here, or `take` would find two open
    // requests when the revocation is sent.
    await answer('GET dse', { consentDseNeeded: false });
    await ask('revokeDseConsent');
    await answer('DELETE dse');
    expect(readNotices()).toEqual(CHANGES[3].told);
  });

  it.each(CHANGES)('$ask: does not believe what was read before', async change => {
    const { ask, take, answer, lose, readAgain, isGiven, readNotices } = await start(change);
    await readAgain(change);
    const slow = take(change.read);
    await ask(change.ask);
    await lose(change.call);
    // This read began at change count 0, and the lost answer has raised it to 1, so its result is
    // dropped. If it counted, it would settle the consent as `!gives` and the change would be told
    // as failed.
    slow.flush(change.says(!change.gives));
    await answer(change.read, change.says(change.gives));
    expect([isGiven(), readNotices()]).toEqual([change.gives, change.told]);
  });
});
