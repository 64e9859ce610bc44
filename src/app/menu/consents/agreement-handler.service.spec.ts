/*
 * Checks how the service reads, gives and revokes a customer's consents, with a test backend on
 * which each call stays open until it is answered. start() signs a user in and returns helpers:
 * call() takes one open call, calls() takes and names them all, and flags(), dse() and toast()
 * read what has reached the state. As a test decides when an answer comes, it can let a logout or
 * a revocation overtake a read. Two rules recur: a failed read resolves and at most shows a
 * message, while a change that the backend refuses rejects and leaves the message to the caller.
 */
import { HttpErrorResponse, HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { SetEMailAndUserClearName } from '../../core/app-state/app.actions';
import { DeleteMessage } from '../../core/messages/message.actions';
import { MessageState } from '../../core/messages/message.state';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import * as User from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { ReadFailedListsAgain } from '../../postbox/entries/timeline-entries.actions';
import { AgreementHandlerService } from './agreement-handler.service';

const FAILURE = { status: 500, statusText: 'Internal Server Error' };
/**
 * Shortens a call to method, level and consent: a GET whose address ends in
 * '/protected/03/customer-consents/dse' becomes 'GET protected/dse'.
 */
const consentOf = ({ method, url }: HttpRequest<unknown>) => `${method} ${url.replace(/.*\/(\w+)\/03\/customer-consents/, '$1')}`;

const POSTBOX = { agreementCategory: 'OUTPUT', agreementType: 'ELEKTRONISCHES_POSTFACH' };
const CONTRACT_MAIL = { agreementCategory: 'ELEKTRONISCH', agreementType: 'VERTRAG' };
const ADVERTISING = { agreementCategory: 'ELEKTRONISCH', agreementType: 'WERBUNG' };
const SURVEY = { agreementCategory: 'ELEKTRONISCH', agreementType: 'KUNDENBEFRAGUNG' };

describe('AgreementHandlerService', () => {
  function start() {
    const { store, backend } = startTestAppWithBackend();
    store.dispatch(new UserLoggedIn());
    return {
      store,
      service: TestBed.inject(AgreementHandlerService),
      markAsOutdated: vi.spyOn(TestBed.inject(HealthContractHandlerService), 'markContractsAsOutdated'),
      /** The open calls, such as "GET protected/dse", which count as taken with this. */
      calls: () => backend.match(() => true).map(({ request }) => consentOf(request)),
      call: (consent: string) => backend.expectOne(request => consentOf(request) === consent),
      flags: () => {
        const { postboxActivated, evkConsented, npsConsented, advertisingConsented } = store.snapshot().user;
        return { postboxActivated, evkConsented, npsConsented, advertisingConsented };
      },
      dse: () => [store.selectSnapshot(UserState.dseConsentNeeded), store.selectSnapshot(UserState.dseConsentGiven)],
      toast: () => store.selectSnapshot(MessageState.messageData)?.messageText,
    };
  }

  it('reads at every login and at each new level, however often the app has started', async () => {
    const { store, service, calls } = start();
    void service.initialize();
    void service.initialize();
    const protectedReads = ['GET protected/nps-werbung', 'GET protected/dse'];
    // calls() takes what it names, so each expectation sees only the calls made since the one
    // before. Two calls of initialize() have led to a single set of reads.
    expect(calls()).toEqual(protectedReads);
    store.dispatch(new User.SetAuthLevel('1'));
    expect(calls()).toEqual(protectedReads);
    store.dispatch(new User.SetAuthLevel('2'));
    expect(calls()).toEqual(['GET private/evk-postfach']);
    store.dispatch(new UserLoggedOut());
    expect(calls()).toEqual([]);
    store.dispatch(new UserLoggedIn());
    // The level was not set again after the logout, yet the private read comes back with the
    // login.
    expect(calls()).toEqual([...protectedReads, 'GET private/evk-postfach']);
  });

  const nothing = { postboxActivated: undefined, evkConsented: undefined, npsConsented: undefined, advertisingConsented: undefined };
  // The list in which an agreement stands matters as much as its type. In 'evk-postfach' the
  // survey is passed over, in 'nps-werbung' the postbox, and advertising found in 'nps-werbung'
  // sets npsConsented as well.
  it.each([
    { read: 'evk-postfach', agreements: [POSTBOX, CONTRACT_MAIL], found: { postboxActivated: true, evkConsented: true } },
    { read: 'evk-postfach', agreements: [ADVERTISING, SURVEY], found: { advertisingConsented: true } },
    { read: 'nps-werbung', agreements: [SURVEY, POSTBOX], found: { npsConsented: true } },
    { read: 'nps-werbung', agreements: [ADVERTISING], found: { npsConsented: true, advertisingConsented: true } },
  ] as const)('takes from "$read" the consents in force: $found', async ({ read, agreements, found }) => {
    const { service, call, flags, toast } = start();
    const answer = async (body: object | null) => {
      const reading = read === 'nps-werbung' ? service.checkNpsAgreement() : service.checkEvkAndPostboxAgreement();
      call(`GET ${read === 'nps-werbung' ? 'protected' : 'private'}/${read}`).flush(body);
      await reading;
    };
    // Each agreement comes twice, once without a word on revocation and once revoked. Neither
    // counts as a consent: it takes an explicit false, as in the next answer.
    await answer({ agreementResult: agreements.flatMap(agreement => [agreement, { ...agreement, revocation: true }]) });
    expect(flags()).toEqual(nothing);
    await answer({ agreementResult: agreements.map(agreement => ({ ...agreement, revocation: false })) });
    expect(flags()).toEqual({ ...nothing, ...found });
    // An answer without agreements, or without a body, takes back nothing that is known and is not
    // reported as a failure.
    await answer({});
    await answer(null);
    expect([flags(), toast()]).toEqual([{ ...nothing, ...found }, undefined]);
  });

  it('knows that there is no postbox only when the insurer has said so since the login', async () => {
    const { store, service, call } = start();
    const consented = () => store.selectSnapshot(UserState.postboxConsented);
    const answer = (revocation: boolean) => ({ agreementResult: [{ ...POSTBOX, revocation }] });
    const read = () => {
      const reading = service.checkEvkAndPostboxAgreement();
      return { reading, request: call('GET private/evk-postfach') };
    };
    const failing = read();
    failing.request.flush('', FAILURE);
    await failing.reading;
    expect(consented()).toBeUndefined();
    const succeeding = read();
    succeeding.request.flush(answer(true));
    await succeeding.reading;
    expect(consented()).toBe(false);
    const late = read();
    // Starting another read is enough to make the state unknown again, before any answer.
    expect(consented()).toBeUndefined();

    // The revocation overtakes the open read, whose answer still speaks of a consent and must not
    // turn the false back into true.
    const revoking = service.deletePostboxAgreement();
    call('DELETE private/postfach').flush({});
    await revoking;
    late.request.flush(answer(false)); // of the time before
    await late.reading;
    expect(consented()).toBe(false);
  });

  it('tells which read has failed, but not of the one that asks for the statement', async () => {
    const { service, call, toast } = start();
    // All three fail with the same body, so the number at the end of the toast tells the reads
    // apart: 1 for 'evk-postfach', 2 for 'nps-werbung'. The read for the statement fails first,
    // while no other toast could hide one of its own.
    const reading = [service.checkEvkAndPostboxAgreement(), service.checkNpsAgreement(), service.checkDseAgreement()];
    const refusal = { ErrorCode: '150' };
    call('GET protected/dse').flush(refusal, FAILURE);
    await settle();
    expect(toast()).toBeUndefined();
    call('GET private/evk-postfach').flush(refusal, FAILURE);
    await settle();
    expect(toast()).toMatch(/ \(1\)$/);
    call('GET protected/nps-werbung').flush(refusal, FAILURE);
    // It also shows that failed reads resolve: a rejection would end the test here.
    await Promise.all(reading);
    expect(toast()).toMatch(/ \(2\)$/);
  });

  it('tries a failed read again when home page or timeline is entered, without a word', async () => {
    const { store, service, call, calls, flags, toast } = start();
    // Sent before anything has failed, it must not add a second 'evk-postfach' read, at which
    // call() below would throw.
    store.dispatch(new ReadFailedListsAgain());
    void service.initialize();
    store.dispatch(new User.SetAuthLevel('2'));
    call('GET private/evk-postfach').flush('', FAILURE);
    // Takes the protected reads away without an answer. They are unfinished, not failed, and so
    // are not among those read again.
    calls();
    await settle();
    // Removes the message of the first failure, so that the toast checked below can come only from
    // the second attempt.
    store.dispatch(new DeleteMessage());
    store.dispatch(new ReadFailedListsAgain());
    call('GET private/evk-postfach').flush({ agreementResult: [{ ...POSTBOX, revocation: false }] });
    await settle();
    expect([flags().postboxActivated, toast()]).toEqual([true, undefined]);
    store.dispatch(new ReadFailedListsAgain());
    expect(calls()).toEqual([]);
  });

  it('gives and revokes in the name of the person who is signed in', async () => {
    const { store, service, call, flags } = start();
    store.dispatch([
      new SetEMailAndUserClearName('mara@example.org'),
      new User.SetNameOfUser('Mara', 'Albrecht', 'Mara Albrecht'),
      new User.SetDateOfBirth('14.05.1984'),
      new User.SetDistributionChannel('D'),
    ]);
    const body = {
      email: 'mara@example.org',
      keeInputData: { consent: true, gebDat: '14.05.1984', name: 'Albrecht', vorname: 'Mara', vertriebsweg: 'D' },
    };
    const giving = [service.setPostboxAgreement(), service.setEvkAgreement()];
    for (const consent of ['POST private/postfach', 'POST private/evk']) {
      const sent = call(consent);
      expect(sent.request.body).toEqual(body);
      sent.flush({});
    }
    // The postbox resolves with true because it can also resolve with false, when no call is made,
    // as in the next test. The other consent resolves without a value.
    expect(await Promise.all(giving)).toEqual([true, undefined]);
    expect(flags()).toMatchObject({ postboxActivated: true, evkConsented: true });
    const revoking = service.deletePostboxAgreement();
    call('DELETE private/postfach').flush({});
    await revoking;
    expect(flags().postboxActivated).toBe(false);
  });

  it('opens no postbox for an account that is to be deleted', async () => {
    const { store, service, calls, toast } = start();
    store.dispatch(new User.SetDateOfAccountDeletion('01.04.2027'));
    // Declined by resolving with false, not by rejecting, and here the service itself tells the
    // user.
    expect(await service.setPostboxAgreement()).toBe(false);
    expect(calls()).toEqual([]);
    expect(toast()).toMatch(/^Sie können Ihren Posteingang nicht freischalten/);
  });

  it('gives and revokes the consent to the data-protection statement, which changes the contracts', async () => {
    const { store, service, call, dse, markAsOutdated } = start();
    store.dispatch(new User.SetDseConsentNeeded(true));
    const giving = service.setDseAgreement();
    // As long as the call is open, nothing changes: the state and the contracts follow only when
    // the backend has confirmed.
    expect([...dse(), markAsOutdated.mock.calls.length]).toEqual([true, false, 0]);
    call('POST protected/dse').flush({});
    expect(await giving).toBe(true);
    expect([...dse(), markAsOutdated.mock.calls.length]).toEqual([false, true, 1]);

    const reading = service.updateDseAgreementNeeded();
    call('GET protected/dse').flush({ consentDseNeeded: true });
    await reading;
    expect(dse()).toEqual([true, true]);

    // This read starts first and is answered last. Its 'not needed' would overwrite what holds
    // since the revocation, so it is dropped. The count goes from 1 to 2 through the revocation
    // alone, as reads do not mark the contracts as outdated.
    const slowReading = service.updateDseAgreementNeeded();
    const revoking = service.deleteDseAgreement();
    call('DELETE protected/dse').flush({});
    await revoking;
    call('GET protected/dse').flush({ consentDseNeeded: false });
    await slowReading;
    expect([...dse(), markAsOutdated.mock.calls.length]).toEqual([true, false, 2]);
  });

  it('learns from the contracts that the statement is to be accepted', async () => {
    const { store, service, call, dse } = start();
    const scheme = { contractNumber: 'A', bkvContract: true, permissions: [{ id: '23' }] };
    void service.initialize();
    call('GET protected/dse').flush({ consentDseNeeded: false });
    await settle();
    // The contracts alone change nothing yet. At level 2 the same contracts make the statement
    // needed, although the backend has answered that it is not.
    store.dispatch(new User.SetHealthContractsData([scheme]));
    expect(dse()[0]).toBe(false);
    store.dispatch(new User.SetAuthLevel('2'));
    expect(dse()[0]).toBe(true);
  });

  it.each([
    { revocation: false, isGiven: true },
    { revocation: true, isGiven: false },
    { revocation: undefined, isGiven: undefined },
  ])('finds out whether contract documents come by e-mail when the answer was lost: $isGiven', async ({ revocation, isGiven }) => {
    const { service, call, flags } = start();
    const outcome = service.setEvkAgreement().then(
      () => 'given',
      () => 'failed',
    );
    call('POST private/evk').error(new ProgressEvent('error'));
    await settle();
    call('GET private/evk-postfach').flush({ agreementResult: [{ ...CONTRACT_MAIL, revocation }] });
    // With false the lost call counts as given after all. With true or undefined it has failed,
    // but only true makes evkConsented false; undefined leaves it unknown.
    expect([await outcome, flags().evkConsented]).toEqual([isGiven ? 'given' : 'failed', isGiven]);
  });

  it('leaves a failure to whoever asked', async () => {
    const { service, call, flags, toast, markAsOutdated } = start();
    // The expectations are attached before the calls are answered, so that each rejection finds a
    // handler.
    const refused = [service.setDseAgreement(), service.setPostboxAgreement()].map(giving =>
      expect(giving).rejects.toBeInstanceOf(HttpErrorResponse),
    );
    const refusal = { ErrorCode: '150' };
    call('POST protected/dse').flush(refusal, FAILURE);
    call('POST private/postfach').flush(refusal, FAILURE);
    await Promise.all(refused);
    expect([flags(), toast(), markAsOutdated.mock.calls]).toEqual([nothing, undefined, []]);
  });

  it('drops what was read when it arrives after a logout, failures too', async () => {
    const { store, service, call, flags, dse, toast } = start();
    const running = [service.updateDseAgreementNeeded(), service.checkEvkAndPostboxAgreement(), service.checkNpsAgreement()];
    // The logout leaves the calls open: a cancelled one could not be answered below. What they
    // bring has to be dropped on arrival, the consents as well as the message of the failed read.
    store.dispatch(new UserLoggedOut());
    call('GET protected/dse').flush({ consentDseNeeded: true });
    call('GET private/evk-postfach').flush({ agreementResult: [{ ...POSTBOX, revocation: false }] });
    call('GET protected/nps-werbung').flush('', FAILURE);
    await Promise.all(running);
    expect([flags(), ...dse(), toast()]).toEqual([nothing, undefined, false, undefined]);
  });
});
