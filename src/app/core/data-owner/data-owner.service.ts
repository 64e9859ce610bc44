import { Injectable, InjectionToken, inject } from '@angular/core';
import { Actions, Store, TypedSelector, ofActionDispatched } from '@ngxs/store';
import { StateReset } from 'ngxs-reset-plugin';
import { Subject, filter, firstValueFrom } from 'rxjs';
import { ForgetNameOfStranger, ForgetUser, RenameDataOwner, SetDataOwner, SetKnownPeople } from '../app-state/app.actions';
import { AppState } from '../app-state/app.state';
import { toHex } from '../common/helpers';
import { Logger } from '../logging/logger';
import { ClearClosedHints, LoadElectronicHealthRecordStatus, UserLoggedOut } from '../session-state/session.actions';
import { SessionState } from '../session-state/session.state';
import { PersistenceService } from '../storage/persistence.service';
import { SetPassword } from '../user-state/user.actions';
import { UserState } from '../user-state/user.state';

export type StateClass = ConstructorParameters<typeof StateReset>[number];

/** States that hold what belongs to one person; `app.states.ts` lists them. */
export const USER_BOUND_STATES = new InjectionToken<readonly StateClass[]>('USER_BOUND_STATES');

/** Names and birthdays must not stand in the plain storage. Their digest still tells whether it is the same person. */
async function digest(text: string): Promise<string> {
  const bytes = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(text));
  return toHex(new Uint8Array(bytes));
}

/** Selectors for the people whose papers wait on this device. */
export const OWNERS_OF_PAPERS = new InjectionToken<readonly TypedSelector<(string | undefined)[]>[]>('OWNERS_OF_PAPERS');

/** One stay of a person in the app, from login to logout. */
export interface Visit {
  /** False once the person has signed out or another one has signed in: an answer that arrives then is dropped. */
  readonly isCurrent: () => boolean;
}

/** Something that a person has asked the insurer for. It outlives the page, and a logout. */
export interface Wish {
  /**
   * To be awaited before each call for it, and before its outcome is told. Waits while nobody is signed in. False once
   * somebody else has signed in, or the same was asked for again: then the later try goes on, and tells the outcome.
   */
  readonly isCurrent: () => Promise<boolean>;
}

/**
 * The one place that knows whose data the app holds. When somebody else signs in, everything of the former
 * person is forgotten before the first value of the new one is stored. It does not happen at logout: the same
 * person comes back without loading everything again, and the health record signs out and in with the password
 * in memory.
 */
@Injectable({ providedIn: 'root' })
export class DataOwnerService {
  static readonly COMPONENT_NAME = 'DataOwnerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly persistence = inject(PersistenceService);
  private readonly userBoundStates = inject(USER_BOUND_STATES);
  private readonly ownersOfPapers = inject(OWNERS_OF_PAPERS);
  private readonly personChanged = new Subject<void>();
  private visitNumber = 0;
  /** The latest try for each thing that the present person has asked for. */
  private readonly wishes = new Map<string, Wish>();
  /** Of this run. After a logout in the browser the store knows only what the storage has kept. */
  private latestOwner?: string;

  /** Another person has signed in: caches outside the store are to be emptied now. */
  readonly personChanged$ = this.personChanged.asObservable();

  constructor() {
    inject(Actions)
      .pipe(ofActionDispatched(UserLoggedOut))
      .subscribe(() => this.visitNumber++);
  }

  /** The address, in the form in which two of them are compared. */
  static ownerOf(eMail: string): string {
    return eMail.trim().toLowerCase();
  }

  /** For what is read, asked for before the call: the answer counts only while the visit is current. */
  startVisit(): Visit {
    const visit = this.visitNumber;
    return { isCurrent: () => visit === this.visitNumber };
  }

  /** For what is asked for. The name says what, and for whom where there may be several. */
  startWish(name: string): Wish {
    // Some things can be asked for without a login, which then need not wait for one.
    const needsLogin = this.store.selectSnapshot(SessionState.userLoggedIn);
    const wish: Wish = {
      isCurrent: async () => {
        const login$ = this.store.select(SessionState.userLoggedIn).pipe(filter(Boolean));
        // The app may end first.
        const isLoggedIn = !needsLogin || (await firstValueFrom(login$, { defaultValue: false }));
        return isLoggedIn && this.wishes.get(name) === wish;
      },
    };
    this.wishes.set(name, wish);
    return wish;
  }

  /**
   * To be awaited as soon as the gateway has accepted a sign-in, before anything of its answer is stored and
   * before `UserLoggedIn`. Only address and password, which every login stores before it asks, stay.
   */
  async signedIn(eMail: string): Promise<void> {
    const owner = DataOwnerService.ownerOf(eMail);
    const formerOwner = this.latestOwner ?? this.store.selectSnapshot(AppState.dataOwner);
    this.latestOwner = owner;
    if (!formerOwner) {
      await firstValueFrom(this.store.dispatch(new ForgetNameOfStranger()));
    } else if (formerOwner !== owner) {
      await this.forgetFormerPerson();
    }
    await firstValueFrom(this.store.dispatch(new SetDataOwner(owner, eMail.trim())));
    this.forgetPeopleWithoutPapers();
  }

  /** The address of the last accepted login, as it was typed. The one typed last may be that of somebody who was refused. */
  ownerEMail(): string {
    const owner = this.store.selectSnapshot(AppState.dataOwner);
    const lastTyped = this.store.selectSnapshot(AppState.eMail);
    // Older records know only the one typed last, and the oldest do not even say whose it is.
    const isOwners = !owner || DataOwnerService.ownerOf(lastTyped) === owner;
    return this.store.selectSnapshot(AppState.ownerEMail) ?? (isOwners ? lastTyped : owner);
  }

  /** The person who is signed in has taken another address as user name. */
  async eMailChanged(eMail: string): Promise<void> {
    const formerOwner = this.store.selectSnapshot(AppState.dataOwner);
    this.latestOwner = DataOwnerService.ownerOf(eMail);
    await firstValueFrom(this.store.dispatch(new RenameDataOwner(formerOwner, this.latestOwner, eMail.trim())));
    this.forgetPeopleWithoutPapers();
  }

  /**
   * To be called when the insurer has told who is signed in. Whoever has taken another address elsewhere finds again what
   * they have recorded here under the former one. Never fails.
   */
  async identify(...person: string[]): Promise<void> {
    const visit = this.startVisit();
    const owner = this.store.selectSnapshot(AppState.dataOwner);
    try {
      const identity = await digest(person.join(' '));
      if (owner && visit.isCurrent()) {
        this.giveBackRecordings(owner, identity);
      }
    } catch (error) {
      this.logger.error(DataOwnerService.COMPONENT_NAME, 'Error while identifying the person', error);
    }
  }

  private giveBackRecordings(owner: string, identity: string): void {
    const knownPeople = this.store.selectSnapshot(AppState.knownPeople);
    const formerAddresses = Object.keys(knownPeople).filter(address => address !== owner && knownPeople[address] === identity);
    formerAddresses.forEach(address => this.store.dispatch(new RenameDataOwner(address, owner, this.ownerEMail())));
    if (knownPeople[owner] !== identity) {
      this.store.dispatch(new SetKnownPeople({ ...knownPeople, [owner]: identity }));
    }
    this.forgetPeopleWithoutPapers();
  }

  /** The next user of the device must not find out who was here before, unless papers of that person still wait. */
  private forgetPeopleWithoutPapers(): void {
    const known = Object.entries(this.store.selectSnapshot(AppState.knownPeople));
    const owners = [this.store.selectSnapshot(AppState.dataOwner), ...this.ownersOfPapers.flatMap(read => this.store.selectSnapshot(read))];
    const stillKnown = known.filter(([address]) => owners.includes(address));
    if (stillKnown.length < known.length) {
      this.store.dispatch(new SetKnownPeople(Object.fromEntries(stillKnown)));
    }
  }

  private async forgetFormerPerson(): Promise<void> {
    this.visitNumber++;
    this.wishes.clear();
    const password = this.store.selectSnapshot(UserState.password);
    const reset = new StateReset(...this.userBoundStates);
    await firstValueFrom(this.store.dispatch([reset, new SetPassword(password), new ForgetUser(), new ClearClosedHints()]));
    // The lists are read again at every login, but the status of the health record is otherwise read at start-up alone.
    await firstValueFrom(this.store.dispatch(new LoadElectronicHealthRecordStatus()));
    reset.statesToReset.forEach(({ name }) => this.removeStored(name));
    this.personChanged.next();
  }

  /** A persisted state takes its name and the key of its entry from one constant. */
  private removeStored(name: string | null): void {
    this.persistence
      .removeItem(`${name}`)
      .catch(error => this.logger.error(DataOwnerService.COMPONENT_NAME, 'Error while removing the stored state', name, error));
  }
}
