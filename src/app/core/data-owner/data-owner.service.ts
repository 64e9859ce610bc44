import { Injectable, InjectionToken, inject } from '@angular/core';
import { Actions, Store, ofActionDispatched } from '@ngxs/store';
import { StateReset } from 'ngxs-reset-plugin';
import { Subject, firstValueFrom } from 'rxjs';
import { ForgetUser } from '../app-state/app.actions';
import { UserLoggedOut } from '../session-state/session.actions';
import { PersistenceService } from '../storage/persistence.service';

/** States that hold what belongs to one person. A feature adds its own with `multi`. */
export const USER_BOUND_STATES = new InjectionToken<readonly (readonly object[])[]>('USER_BOUND_STATES');

/** One stay of a person in the app, from login to logout. */
export interface Visit {
  /** False once the person has signed out or another one has signed in: an answer that arrives then is dropped. */
  readonly isCurrent: () => boolean;
}

const STORAGE_KEY = 'dataOwner';

/**
 * The one place that knows whose data the app holds. When somebody else signs in, everything of the former
 * person is forgotten before the first value of the new one is stored. It does not happen at logout: the same
 * person comes back without loading everything again.
 */
@Injectable({ providedIn: 'root' })
export class DataOwnerService {
  private readonly store = inject(Store);
  private readonly persistence = inject(PersistenceService);
  private readonly userBoundStates = inject(USER_BOUND_STATES, { optional: true }) ?? [];
  private readonly personChanged = new Subject<void>();
  private visitNumber = 0;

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

  startVisit(): Visit {
    const visit = this.visitNumber;
    return { isCurrent: () => visit === this.visitNumber };
  }

  /** To be awaited after a successful sign-in, before any value of the new login is stored. */
  async signedIn(eMail: string): Promise<void> {
    const owner = DataOwnerService.ownerOf(eMail);
    const formerOwner = await this.persistence.getItem<string>(STORAGE_KEY);
    if (formerOwner !== undefined && formerOwner !== owner) {
      await this.forgetFormerPerson();
    }
    await this.persistence.setItem(STORAGE_KEY, owner);
  }

  /** The same person has taken another address as user name. */
  async eMailChanged(eMail: string): Promise<void> {
    await this.persistence.setItem(STORAGE_KEY, DataOwnerService.ownerOf(eMail));
  }

  private async forgetFormerPerson(): Promise<void> {
    this.visitNumber++;
    const states = this.userBoundStates.flat() as never[];
    if (states.length > 0) {
      await firstValueFrom(this.store.dispatch(new StateReset(...(states as [never]))));
    }
    await firstValueFrom(this.store.dispatch(new ForgetUser()));
    this.personChanged.next();
  }
}
