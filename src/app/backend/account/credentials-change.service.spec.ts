/*
 * Runs changes of address and password through AccountHandlerService against a small in-memory
 * gateway, and checks that the app and the gateway end up agreeing, without wrong passwords piling
 * up. A test starts changes without waiting for them, then lets the HTTP calls be answered one at
 * a time, each with a fate that decides whether it reaches the gateway and whether its answer
 * comes back. Outcomes are gathered in `told` in the order they happen, so a single comparison
 * covers both results and sequence. The gateway's state is changed before the answer is flushed,
 * which is how a change can hold although the app hears nothing.
 */
import { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { SetDataOwner, SetEMailAndUserClearName } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SetPassword } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { IdmChangeUsernamePasswordInputDto } from '../gateway/idm.model';
import { AccountHandlerService } from './account-handler.service';

const MARA = 'mara@example.org';
const NEW = 'neu@example.org';

/** What becomes of a call. The browser makes one again by itself when the connection breaks before the answer. */
type Fate = 'answered' | 'answer lost' | 'never arrives' | 'repeated by the browser';

/** One account, with the rules of the gateway. */
class Gateway {
  eMail = MARA;
  password = 'Sommer2026';
  wrongPasswords = 0;
  /**
   * What has taken hold, in order. Refused values leave no trace here, so a change made twice
   * would show up as a second entry.
   */
  readonly changes: string[] = [];

  /** Nothing, or the code of the refusal. */
  change({ benutzername, benutzernameneu, passwort, passwortneu }: IdmChangeUsernamePasswordInputDto): string | undefined {
    // The password is checked before anything else, so even an address that is taken gets 602 and
    // counts when the password is wrong. A password change handled twice ends here too: the second
    // time it still carries the former password.
    if (passwort !== this.password) {
      // Tries one to three give 602, the fourth 604, and from the fifth on it is 605.
      return ++this.wrongPasswords < 4 ? '602' : this.wrongPasswords === 4 ? '604' : '605';
    }
    // Any call with the right password clears the count, even one that is refused further down.
    // That is why asking for a password with itself costs nothing when it is the present one.
    this.wrongPasswords = 0;
    if (benutzernameneu) {
      return this.changeTo(benutzernameneu, this.eMail, '609', () => (this.eMail = benutzernameneu));
    }
    // An outdated address is refused with the code of a wrong password but does not raise the
    // count. A password change must therefore carry the new address once that one holds.
    return benutzername === this.eMail ? this.changeTo(passwortneu!, this.password, '615', () => (this.password = passwortneu!)) : '602';
  }

  private changeTo(value: string, present: string, refusal: string, take: () => void): string | undefined {
    // A value equal to the present one is refused just like one beginning with "taken". The
    // service has to tell the two apart, as the first means that its change was already made.
    if (value === present || value.startsWith('taken')) {
      return refusal;
    }
    take();
    this.changes.push(value);
    return undefined;
  }
}

/** Mara is signed in. */
function start() {
  // The gateway above takes a body with `benutzernameneu` for a change of address. Only "v4"
  // leaves that field out of a password change, so the tests depend on this setting.
  const config = { ...levelConfig, restConfig: { ...levelConfig.restConfig, nevisUrlVersion: 'v4' } };
  const { store, backend } = startTestAppWithBackend([{ provide: HELTRAVA_CONFIG, useValue: config }]);
  const gateway = new Gateway();
  store.dispatch([new SetDataOwner(MARA), new SetEMailAndUserClearName(MARA), new SetPassword('Sommer2026'), new UserLoggedIn()]);
  const account = TestBed.inject(AccountHandlerService);
  const told: string[] = [];
  /** Notes the outcome, and from when on the change is known to hold. */
  const change = (value: string, currentPassword = 'Sommer2026') => {
    const model = { newEMail: value, newPassword: value, currentPassword };
    // The form is read as soon as the change is called, before anything is awaited. Several
    // changes can thus be started in a row, each replacing the form of the one before.
    store.reset({ ...store.snapshot(), setup: { changeUsernamePasswordDataForm: { model } } });
    const onMade = async () => void told.push(`${value} holds`);
    const outcome = value.includes('@') ? account.changeUsername(onMade) : account.changePassword(onMade);
    // A refusal is noted with its code. A lost answer, and an error thrown before any call was
    // made, carry no code and both read "no answer".
    void outcome.catch(failure => told.push(`${value}: ${failure.error?.ErrorCode ?? 'no answer'}`));
    return outcome.catch(() => {});
  };
  // Calls to other addresses ask whether an account exists: 716 says that the gateway does not
  // know the address, as happens with the old one after a change.
  const handle = ({ url, body }: HttpRequest<IdmChangeUsernamePasswordInputDto>) =>
    url.endsWith('chguser') ? gateway.change(body!) : body!.benutzername === gateway.eMail ? undefined : '716';
  /** Calls go out one after the other. Says whether there was one. */
  const handleCall = async (fate: Fate = 'answered') => {
    await settle();
    const [call, ...others] = backend.match(() => true);
    // Two open calls at once fail the test, since a change must wait for the one before it.
    expect(others).toEqual([]);
    if (!call) {
      return false;
    }
    const times = { answered: 1, 'answer lost': 1, 'never arrives': 0, 'repeated by the browser': 2 }[fate];
    // For a repeated call the app sees only the second answer. A password change made the first
    // time then reports 602, and a change of address 609. With no arrival there is no code at all.
    const code = Array.from({ length: times }, () => handle(call.request)).at(-1);
    if (fate === 'answer lost' || fate === 'never arrives') {
      call.flush(null, { status: 504, statusText: 'Gateway Timeout' });
    } else {
      call.flush(code ? { ErrorCode: code } : {}, { status: code ? 401 : 200, statusText: 'Answer' });
    }
    await settle();
    return true;
  };
  const handleAll = async (...fates: Fate[]) => {
    // Once the listed fates are used up, `shift` gives undefined and the remaining calls are
    // answered normally. It ends when no call is open.
    while (await handleCall(fates.shift()));
  };
  /** With what the app would sign in again. */
  const known = () => [store.selectSnapshot(AppState.eMail), store.selectSnapshot(UserState.password)];
  return { store, gateway, change, handleCall, handleAll, told, known };
}

describe('A change of address or password', () => {
  // Fates belong to calls, not to changes, and the service's own questions use them up as well. In
  // the case of the browser's repeats, the "answered" in the middle is for the question whether
  // Herbst2027 already holds.
  it.each<{ what: string; changes: string[]; fates: Fate[]; told: string[]; made: string[] }>([
    {
      what: 'is tried again at once when its answer was lost',
      changes: ['Herbst2027'],
      fates: ['answer lost'],
      told: ['Herbst2027 holds'],
      made: ['Herbst2027'],
    },
    { what: 'is tried again at once, also for an address', changes: [NEW], fates: ['answer lost'], told: [`${NEW} holds`], made: [NEW] },
    {
      what: 'arrives with the second try',
      changes: ['Herbst2027'],
      fates: ['never arrives'],
      told: ['Herbst2027 holds'],
      made: ['Herbst2027'],
    },
    {
      what: 'holds when the browser has repeated it',
      changes: ['Herbst2027', NEW],
      fates: ['repeated by the browser', 'answered', 'repeated by the browser'],
      told: ['Herbst2027 holds', `${NEW} holds`],
      made: ['Herbst2027', NEW],
    },
    {
      what: 'is made once for five impatient taps',
      changes: Array(5).fill('Herbst2027'),
      fates: [],
      told: ['Herbst2027 holds'],
      made: ['Herbst2027'],
    },
    {
      what: 'starts from the one on its way',
      changes: ['Herbst2027', 'Winter2028', NEW, 'Sommer2029'],
      fates: ['answered', 'answer lost'],
      told: ['Herbst2027 holds', 'Winter2028 holds', `${NEW} holds`, 'Sommer2029 holds'],
      made: ['Herbst2027', 'Winter2028', NEW, 'Sommer2029'],
    },
    {
      what: 'finds out what a former one without any answer has made, also when it is refused itself',
      changes: ['Herbst2027', 'taken@example.org'],
      fates: ['answer lost', 'never arrives'],
      told: ['Herbst2027: no answer', 'Herbst2027 holds', 'taken@example.org: 609'],
      made: ['Herbst2027'],
    },
    {
      what: 'signs with the new address although nobody has confirmed it',
      changes: [NEW, 'Herbst2027'],
      fates: ['answer lost', 'never arrives'],
      told: [`${NEW}: no answer`, `${NEW} holds`, 'Herbst2027 holds'],
      made: [NEW, 'Herbst2027'],
    },
    {
      what: 'is made at last when it is asked for again',
      changes: ['Herbst2027', 'Herbst2027'],
      fates: ['never arrives', 'never arrives'],
      told: ['Herbst2027: no answer', 'Herbst2027 holds'],
      made: ['Herbst2027'],
    },
    {
      what: 'to what somebody else has is refused',
      changes: ['taken@example.org'],
      fates: ['never arrives'],
      told: ['taken@example.org: 609'],
      made: [],
    },
  ])('$what', async ({ changes, fates, told: expected, made }) => {
    const { gateway, change, handleAll, told, known } = start();
    // All are started before the first answer, while the typed password still equals the stored
    // one. Each therefore signs with whatever password holds when its turn comes, not with the
    // typed one.
    changes.forEach(value => void change(value));
    await handleAll(...fates);
    expect(told).toEqual(expected);
    expect(gateway.changes).toEqual(made);
    expect(known()).toEqual([gateway.eMail, gateway.password]);
    // A question about a password that does not hold yet counts as a wrong one, so the right one
    // has to follow. When Herbst2027 never arrived, asking for it raises the count to 1, and the
    // second try with Sommer2026 brings it back to 0.
    expect(gateway.wrongPasswords).toBe(0);
  });

  it('counts a mistyped password once, whatever becomes of the answer', async () => {
    const { gateway, change, handleAll, told } = start();
    void change('Herbst2027', 'Winter2026');
    await handleAll('answer lost');
    void change(NEW, 'Winter2026');
    await handleAll('answered');
    // One count for each tap: after the lost answer there is neither a second try nor a later
    // question, because the typed password differs from the stored one.
    expect([told, gateway.wrongPasswords]).toEqual([['Herbst2027: no answer', `${NEW}: 602`], 2]);
  });

  it('warns before the last try when the password was changed elsewhere, as each tap counts', async () => {
    const { gateway, change, handleAll, told } = start();
    gateway.password = 'Winter2026';
    for (let taps = 0; taps < 3; taps++) {
      void change('Herbst2027');
      await handleAll();
    }
    // The first tap counts twice, once for Sommer2026 and once for asking whether Herbst2027
    // holds. The service then remembers that Sommer2026 is outdated and asks no more, so the next
    // taps bring the count to 3 and 4, the last with 604.
    expect([told, gateway.wrongPasswords]).toEqual([['602', '602', '604'].map(code => `Herbst2027: ${code}`), 4]);
  });

  it.each<Fate>(['answer lost', 'never arrives'])('locks nobody out who taps again and again in a bad network: %s', async fate => {
    const { gateway, change, handleAll, told } = start();
    for (let taps = 0; taps < 5; taps++) {
      void change('Herbst2027');
      // After the first tap, each further one only asks whether the change holds, and stops when
      // that gets no answer. The former password is not sent again until this is known.
      await handleAll(fate, fate);
    }
    void change('Herbst2027');
    await handleAll();
    expect([told.at(-1), gateway.changes, gateway.wrongPasswords]).toEqual(['Herbst2027 holds', ['Herbst2027'], 0]);
  });

  it.each([
    { value: 'Herbst2027', next: MARA, known: [MARA, 'Herbst2027'] },
    { value: NEW, next: MARA, known: [NEW, 'Sommer2026'] },
    { value: 'Herbst2027', next: 'jonas@example.org', known: ['jonas@example.org', 'Sommer2026'] },
    { value: NEW, next: 'jonas@example.org', known: ['jonas@example.org', 'Sommer2026'] },
  ])('made after the logout is for the next login of $next: $known', async ({ value, next, known: expected }) => {
    const { store, change, handleAll, known } = start();
    void change(value);
    // The call has to be out before the logout; a change still waiting its turn would be dropped
    // instead.
    await settle();
    store.dispatch(new UserLoggedOut());
    if (next !== MARA) {
      // With equal passwords only the address shows that somebody else is signing in. Without that
      // comparison Jonas would be given Herbst2027.
      store.dispatch([new SetEMailAndUserClearName(next), new SetPassword('Sommer2026')]); // the same, by chance
    }
    await handleAll();
    expect(known()).toEqual(expected);
  });

  it('does not wait for a call of the person before', async () => {
    const { store, gateway, change, handleCall } = start();
    void change('Herbst2027'); // is never answered
    await settle();
    store.dispatch([new UserLoggedOut(), new UserLoggedIn()]);
    void change('Winter2028');
    await settle();
    // The second call goes out although the first is still open, because the new login has its own
    // queue. The check for other calls throws before the gateway handles either, so no change is
    // recorded below.
    await expect(handleCall()).rejects.toThrow(); // there are two calls
    expect(gateway.changes).toEqual([]);
  });

  it('makes no call for somebody who has signed out', async () => {
    const { store, gateway, change, handleAll, told } = start();
    void change('Herbst2027');
    void change('Winter2028');
    await settle();
    store.dispatch(new UserLoggedOut());
    await TestBed.inject(DataOwnerService).signedIn('jonas@example.org');
    store.dispatch(new UserLoggedIn());
    // The open call fails without a second try, as its visit is over, and the waiting change then
    // fails before sending anything.
    await handleAll('never arrives');
    expect([told, gateway.changes]).toEqual([['Herbst2027: no answer', 'Winter2028: no answer'], []]);
  });
});
