import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { serviceRequest } from '../../../testing/papers';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { PartnerAddress } from '../../backend/contracts/contracts.model';
import { PartnerHandlerService, createPartnerKey } from '../../backend/contracts/partner-handler.service';
import { RequestTypeIds } from '../../backend/submission/service-request.model';
import { formatDate } from '../../core/common/dates';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { ChangeSenderService } from './change-sender.service';

const HOME: PartnerAddress = { strasse: 'Waldstr. 5', adresszusatz: '', plz: '20095', ort: 'Hamburg', laenderkennzeichen: 'D' };
/**
 * Differs from HOME in the street alone, which is the part of an address that `asked` records.
 */
const SCHOOL = { ...HOME, strasse: 'Internat am See 3' };
const FAMILY = [0, 1, 2];
const MARA = 'mara@example.org';
const JONAS = 'jonas@example.org';
/**
 * 25 hours lie just beyond the 24 within which the sender takes a listed request for its own.
 */
const YESTERDAY = new Date(Date.now() - 25 * 60 * 60 * 1000);

/** The connection breaks before the answer, but after the insurer has taken the change, or not even that. */
type Answer = 'accept' | 'refuse' | 'lose answer' | 'lose request';

/** Keeps what it has accepted, and says so in its list, where the policy holder has no number. */
class Insurer {
  /** As "person street" */
  readonly asked: string[] = [];
  /** Of its list. */
  reads = 0;
  /**
   * New entries go to the end, which gives the order that the sender relies on when it searches
   * for the last match.
   */
  private readonly accepted: unknown[] = [];
  private readonly backend = TestBed.inject(HttpTestingController);
  private waiting: TestRequest[] = [];

  constructor(private readonly isListRead = true) {}

  /**
   * Person 0 is listed with null instead of a number, so the sender has to treat null and 0 as the
   * same person.
   */
  list(person: number, address: PartnerAddress, date = new Date()): void {
    this.accepted.push({
      ...serviceRequest({ permissionId: RequestTypeIds.ADDRESS_CHANGE, requestDate: formatDate(date, 'DD.MM.YYYY-HH:mm:ss') }),
      requestData: { contractId: 'A', personNumber: person ? `${person}` : null, name: null, contractData: address },
    });
  }

  /** To the oldest change that waits for one. */
  async answer(how: Answer): Promise<void> {
    // The POST may still be on its way through promises; without this step the queue could be
    // empty and `shift` would give undefined.
    await this.takeCalls();
    const call = this.waiting.shift()!;
    // With a lost answer the change is on the list before the connection breaks, so the look that
    // follows can find it.
    if (how === 'accept' || how === 'lose answer') {
      this.list(personOf(call), call.request.body as PartnerAddress);
    }
    if (how === 'accept') {
      call.flush({});
    } else if (how === 'refuse') {
      call.flush({ ErrorCode: '150' }, { status: 500, statusText: 'Refused' });
    } else {
      // A ProgressEvent makes Angular report a network error with status 0, without any body from
      // the insurer.
      call.error(new ProgressEvent('error'));
    }
    // An answer sets the next step going, a look at the list or the next POST. Collecting it here
    // lets a test check `asked` right afterwards.
    await this.takeCalls();
  }

  /**
   * Repeats until a round brings no new call, because an answered list read may release a POST. It
   * comes to an end since POSTs are merely queued here. `match` also removes what it returns from
   * the backend, so no call is taken twice.
   */
  async takeCalls(): Promise<void> {
    await settle();
    const calls = this.backend.match(() => true);
    calls.forEach(call => this.take(call));
    if (calls.length > 0) {
      await this.takeCalls();
    }
  }

  private take(call: TestRequest): void {
    if (call.request.method === 'POST') {
      this.asked.push(`${personOf(call)} ${(call.request.body as PartnerAddress).strasse}`);
      this.waiting.push(call);
      return;
    }
    // Whatever is not a POST counts as a read of the list, calls made while signing in included.
    this.reads++;
    if (this.isListRead) {
      call.flush(this.accepted);
    } else {
      call.flush({}, { status: 503, statusText: 'Unavailable' });
    }
  }
}

/**
 * A call without the parameter is for the policy holder, hence 0.
 */
const personOf = ({ request }: TestRequest) => Number(request.params.get('personennummer') ?? 0);

describe('ChangeSenderService', () => {
  async function start(isListRead = true) {
    const { store } = startTestAppWithBackend();
    const dataOwner = TestBed.inject(DataOwnerService);
    const partners = TestBed.inject(PartnerHandlerService);
    const sender = TestBed.inject(ChangeSenderService);
    const insurer = new Insurer(isListRead);
    const signIn = async (eMail: string) => {
      await dataOwner.signedIn(eMail);
      store.dispatch(new UserLoggedIn());
      await insurer.takeCalls();
    };
    await signIn(MARA);
    /** Gives what the page is told: the outcome, or nothing for an order that it need not tell of. */
    const move = async (persons: number[], address = HOME) => {
      const changes = persons.map(person => {
        const key = createPartnerKey('A', person);
        return { permissionId: RequestTypeIds.ADDRESS_CHANGE, key, data: address, send: () => partners.changeAddress(address, key, '') };
      });
      // The array is handed out while the sending still runs and is filled later, so a test can
      // hold it and look again after each answer.
      const outcomes: string[] = [];
      // Not awaited, as the promise stays pending until the test has answered the POSTs. A result
      // of false leaves the array empty.
      void sender.send(changes).then(
        isTold => isTold && outcomes.push('done'),
        () => outcomes.push('failed'),
      );
      await insurer.takeCalls();
      return outcomes;
    };
    return { store, insurer, signIn, move };
  }

  it.each<{ first: Answer; person: number; asked: string[]; told: string[] }>([
    { first: 'lose answer', person: 0, asked: ['0 Waldstr. 5', '1 Waldstr. 5'], told: [] },
    { first: 'lose answer', person: 1, asked: ['1 Waldstr. 5', '2 Waldstr. 5'], told: [] },
    { first: 'lose request', person: 0, asked: ['0 Waldstr. 5'], told: ['failed'] },
    { first: 'refuse', person: 0, asked: ['0 Waldstr. 5'], told: ['failed'] },
  ])('goes on with the next person only when the change for $person has arrived: $first', async ({ first, person, asked, told }) => {
    const { insurer, move } = await start();
    const outcomes = await move([person, person + 1]);
    await insurer.answer(first);
    // After a lost answer the list shows the change, so the second person is asked for, whose open
    // call explains why nothing is told yet. After a lost request the list is empty and the order
    // fails.
    expect([insurer.asked, outcomes]).toEqual([asked, told]);
  });

  it.each<{ before?: [PartnerAddress, Date?]; isListRead?: boolean; asked: string[] }>([
    { asked: ['1 Waldstr. 5', '2 Waldstr. 5'] },
    { isListRead: false, asked: [] },
    { before: [SCHOOL], asked: ['0 Waldstr. 5'] },
    { before: [HOME, YESTERDAY], asked: ['0 Waldstr. 5'] },
  ])('begins the next try with a look at what has arrived: $asked', async ({ before, isListRead, asked }) => {
    const { insurer, move } = await start(isListRead);
    const outcomes = await move(FAMILY);
    // Without `before`, person 0 is accepted and person 1 refused, so the next try has to skip 0
    // and ask for 1 and 2. With it, the first request is lost and the list then gets an entry that
    // must not count: another street, or the right one from yesterday.
    await insurer.answer(before ? 'lose request' : 'accept');
    if (before) {
      insurer.list(0, ...before);
    } else {
      await insurer.answer('refuse');
    }
    expect(outcomes).toEqual(['failed']);
    insurer.asked.length = 0;
    insurer.reads = 0;
    const again = await move(FAMILY);
    // Stops as soon as the last expected request is out. That one stays unanswered, which is why
    // `again` is still empty.
    while (insurer.asked.length < asked.length) {
      await insurer.answer('accept');
    }
    expect([insurer.asked, again]).toEqual([asked, isListRead === false ? ['failed'] : []]);
    // One read serves all three persons, and a failed read ends the try before anything is sent.
    expect(insurer.reads).toBe(1);
  });

  it('asks again after a success without a look, as nothing is open', async () => {
    // The list cannot be read here, so a needless look would fail the second order and its POST
    // would be missing.
    const { insurer, move } = await start(false);
    await move([0]);
    await insurer.answer('accept');
    await move([0]);
    await insurer.answer('accept');
    expect(insurer.asked).toEqual(['0 Waldstr. 5', '0 Waldstr. 5']);
  });

  it('lets an impatient second try wait, do the rest and tell the outcome', async () => {
    const { insurer, move } = await start();
    // The second order takes over all three persons but waits for the running call for person 0,
    // then finds that change on the list. The first order skips 1 and 2 and tells nothing.
    const outcomes = [await move(FAMILY), await move(FAMILY)];
    expect(insurer.asked).toEqual(['0 Waldstr. 5']);
    for (let answers = 0; answers < 3; answers++) {
      await insurer.answer('accept');
    }
    expect([insurer.asked, outcomes]).toEqual([
      ['0 Waldstr. 5', '1 Waldstr. 5', '2 Waldstr. 5'],
      [[], ['done']],
    ]);
  });

  it('leaves a child to whatever was ordered for it meanwhile, which does not wait for the others', async () => {
    const { insurer, move } = await start();
    // The order for the child goes out although person 0 is still unanswered. The first order
    // later waits for that call, leaves the child out and continues with person 2.
    const outcomes = [await move(FAMILY), await move([1], SCHOOL)];
    expect(insurer.asked).toEqual(['0 Waldstr. 5', '1 Internat am See 3']);
    for (let answers = 0; answers < 3; answers++) {
      await insurer.answer('accept');
    }
    expect([insurer.asked.slice(2), outcomes]).toEqual([['2 Waldstr. 5'], [['done'], ['done']]]);
  });

  it('waits for no call of a login that has ended', async () => {
    const { store, insurer, signIn, move } = await start();
    await move([0]); // is never answered
    store.dispatch(new UserLoggedOut());
    await signIn(MARA);
    await move([0], SCHOOL);
    // Were the call from the ended login still waited for, the second request would not appear.
    expect(insurer.asked).toEqual(['0 Waldstr. 5', '0 Internat am See 3']);
  });

  it.each([
    { next: MARA, asked: ['0 Waldstr. 5', '1 Waldstr. 5'], told: ['done'] },
    { next: JONAS, asked: ['0 Waldstr. 5', '0 Internat am See 3'], told: [] },
  ])('goes on after a logout for the same person alone: $next', async ({ next, asked, told }) => {
    const { store, insurer, signIn, move } = await start();
    const outcomes = await move([0, 1]);
    store.dispatch(new UserLoggedOut());
    await insurer.answer('accept');
    // With nobody signed in, the change for person 1 is held back although person 0 was accepted.
    expect(insurer.asked).toEqual(['0 Waldstr. 5']);
    await signIn(next);
    if (next === JONAS) {
      // An order of his own shows that the sender works for the new person, while the rest of the
      // former order is dropped.
      await move([0], SCHOOL);
    }
    await insurer.answer('accept');
    expect([insurer.asked, outcomes]).toEqual([asked, told]);
  });
});
