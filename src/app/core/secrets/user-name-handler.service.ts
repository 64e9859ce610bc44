/*
 * Carries the user's name between the secure store and the app's state. Initializing first reads
 * the stored name into the state, then follows the name there and writes changes back. Failures
 * are logged and leave the rest of the app running.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { concatMap, filter } from 'rxjs';
import { SetUserClearName } from '../app-state/app.actions';
import { isSet } from '../common/helpers';
import { once } from '../common/once';
import { Logger } from '../logging/logger';
import { SetNameOfUser } from '../user-state/user.actions';
import { UserState } from '../user-state/user.state';
import { SecureStorageHandlerService } from './secure-storage-handler.service';

/** Knows the user's name before the login, so that the login page can greet by it. */
@Injectable({ providedIn: 'root' })
export class UserNameHandlerService {
  static readonly COMPONENT_NAME = 'UserNameHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly storage = inject(SecureStorageHandlerService);

  async initialize(): Promise<void> {
    // Comes first, so that a stored name is already in the state when the subscription begins; it
    // is then compared and not written again.
    await this.readUserNameFromKeyChain();
    this.keepStoredNameUpToDate();
  }

  /** Never fails. */
  async readUserNameFromKeyChain(): Promise<void> {
    try {
      const name = await this.storage.getUserNameFromKeyChain();
      if (name && this.isName(name)) {
        this.store.dispatch([new SetNameOfUser(name), new SetUserClearName(name)]);
      }
    } catch (error) {
      this.logger.log(UserNameHandlerService.COMPONENT_NAME, 'The stored name cannot be read', error);
    }
  }

  /** Never fails. */
  async updateKeyChain(name: string): Promise<void> {
    try {
      // If this read fails, nothing is written and the stored name stays as it is.
      if ((await this.storage.getUserNameFromKeyChain()) !== name) {
        await this.storage.setUserName(name);
      }
    } catch (error) {
      this.logger.log(UserNameHandlerService.COMPONENT_NAME, 'The stored name cannot be replaced', error);
    }
  }

  /**
   * `once` keeps a repeated `initialize` from adding a second subscription. `concatMap` finishes
   * comparing and writing one name before it takes the next, so the last name wins. As
   * `updateKeyChain` does not reject, one failure does not end the stream.
   */
  private readonly keepStoredNameUpToDate = once(() => {
    this.store
      .select(UserState.nameOfUser)
      .pipe(
        filter(isSet),
        filter(name => this.isName(name)),
        concatMap(name => this.updateKeyChain(name)),
      )
      .subscribe();
  });

  /**
   * Two characters are enough: "Al" passes, "A" does not. It guards both directions, reading and
   * writing.
   */
  private isName(name: string): boolean {
    return name.length > 1;
  }
}
