import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { SetEMailAndUserClearName } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { DataOwnerService, Visit } from '../../core/data-owner/data-owner.service';
import { ErrorKey } from '../../core/errors/error-keys';
import { Logger } from '../../core/logging/logger';
import { WriteQueue } from '../../core/storage/write-queue';
import { SetPassword } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { IdmAdapterService, gatewayCode, hasGatewayCode, isAnswered } from '../gateway/idm-adapter.service';
import { IdmChangeUsernamePasswordInputDto } from '../gateway/idm.model';

/** The one before was still waiting for its answer when the person signed out. */
const NOT_SENT: ErrorKey = 'TIMEOUT';

const isWrongPassword = (refusal: unknown) =>
  hasGatewayCode(refusal, gatewayCode.wrongPasswordDuringChange) || hasGatewayCode(refusal, gatewayCode.wrongPasswordWithOneTryLeft);

interface Change {
  what: 'eMail' | 'password';
  value: string;
  /** No call is made after it: the next one may be somebody else's. */
  visit: Visit;
  onMade: () => Promise<unknown>;
}

/**
 * Changes address and password at the gateway, one after the other: each change starts from what the one before has made. The
 * gateway counts wrong passwords until it is given the right one, and locks the account. So where an answer was lost it is first
 * asked which password holds, and nothing is tried again with one that only the user believes to be right.
 */
@Injectable({ providedIn: 'root' })
export class CredentialsChangeService {
  static readonly COMPONENT_NAME = 'CredentialsChangeService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly gateway = inject(IdmAdapterService);
  private readonly dataOwner = inject(DataOwnerService);
  /** This version of the gateway knows who is signed in. */
  private readonly isV4 = inject(HELTRAVA_CONFIG).restConfig.nevisUrlVersion === 'v4';

  /** Of one visit: nobody waits for the calls of a login that has ended. */
  private changes = { visit: this.dataOwner.startVisit(), queue: new WriteQueue() };
  /** The gateway may have made them, although both answers were lost. The next login tells it, too. */
  private unanswered: Change[] = [];
  /** The gateway has refused it, and knows another one from elsewhere. */
  private outdatedPassword?: string;

  /**
   * Fails when it is refused, and when nobody knows whether it was made. `onMade` runs once the app knows that it holds: at
   * once, or when a later change finds that out.
   */
  make(what: Change['what'], value: string, typedPassword: string, onMade: Change['onMade']): Promise<void> {
    if (!this.changes.visit.isCurrent()) {
      this.changes = { visit: this.dataOwner.startVisit(), queue: new WriteQueue() };
    }
    const { visit, queue } = this.changes;
    const isRight = typedPassword === this.present().password;
    return queue.add(() => this.makeInTurn({ what, value, onMade, visit }, isRight ? undefined : typedPassword));
  }

  /** With the password of the login, or the one that has taken its place meanwhile, unless another was typed. */
  private async makeInTurn(change: Change, typedPassword?: string): Promise<void> {
    if (!change.visit.isCurrent()) {
      throw new Error(NOT_SENT);
    }
    this.unanswered = this.unanswered.filter(({ visit }) => visit.isCurrent());
    await this.findOut('eMail', async () => !(await this.gateway.checkUsernameExists(this.present().eMail)));
    await this.findOut('password', async ({ value }) => !(await this.findFault(value)));
    if (typedPassword !== undefined || !this.isPresent(change)) {
      await this.ask(change, typedPassword ?? this.present().password).catch(failure => {
        // To ask for the new password would count as a wrong one, when the one that was typed is wrong.
        const canFindOut = change.what === 'eMail' || typedPassword === undefined;
        this.unanswered = isAnswered(failure) || !canFindOut ? this.unanswered : [...this.unanswered, change];
        throw failure;
      });
    }
  }

  /** Whether an unanswered change holds. Fails without an answer: until then the next one cannot start from it. */
  private async findOut(what: Change['what'], isMade: (change: Change) => Promise<boolean>): Promise<void> {
    const change = this.unanswered.find(other => other.what === what);
    if (change && (await isMade(change))) {
      await this.keep(change);
    }
    this.unanswered = this.unanswered.filter(other => other !== change);
  }

  private async ask(change: Change, password: string): Promise<void> {
    const former = this.present();
    try {
      await this.send(change, password);
    } catch (refusal) {
      this.logger.log(CredentialsChangeService.COMPONENT_NAME, 'The change was not accepted', refusal);
      if (!(await this.isMadeAllTheSame(change, password, refusal))) {
        throw refusal;
      }
    }
    await this.keep(change, former);
  }

  /** Without an answer there is a second try at once. */
  private async send(change: Change, password: string): Promise<void> {
    const body = this.bodyOf(change, password);
    try {
      await this.gateway.changeUsernamePassword(body);
    } catch (failure) {
      if (isAnswered(failure) || password !== this.present().password || !change.visit.isCurrent()) {
        throw failure;
      }
      if (change.what === 'eMail' || (await this.findFault(change.value))) {
        await this.gateway.changeUsernamePassword(body);
      }
    }
  }

  /**
   * Browsers repeat a lost request by themselves: then the gateway refuses what it has made a moment before. Fails when it has
   * something newer to say, such as that the next wrong password locks the account.
   */
  private async isMadeAllTheSame(change: Change, password: string, refusal: unknown): Promise<boolean> {
    if (!change.visit.isCurrent()) {
      return false;
    }
    if (hasGatewayCode(refusal, gatewayCode.userNameTaken)) {
      return !(await this.gateway.checkUsernameExists(this.present().eMail));
    }
    const mayBeOutdated = password === this.present().password && password !== this.outdatedPassword;
    if (change.what === 'eMail' || !mayBeOutdated || !isWrongPassword(refusal)) {
      return false;
    }
    const fault = await this.findFault(change.value);
    if (fault) {
      this.outdatedPassword = password;
      throw fault;
    }
    return true;
  }

  /** Why the gateway refuses a password. Nothing when it is the present one, which it does not take for a new one. */
  private async findFault(password: string): Promise<unknown> {
    try {
      await this.gateway.changeUsernamePassword(this.bodyOf({ what: 'password', value: password }, password));
      return undefined;
    } catch (refusal) {
      if (!isAnswered(refusal) || hasGatewayCode(refusal, gatewayCode.accountLockedDuringChange)) {
        throw refusal;
      }
      return hasGatewayCode(refusal, gatewayCode.passwordUsedBefore) ? undefined : refusal;
    }
  }

  /** Also after a logout, or the next login would begin with what does not hold any more. Somebody else keeps their own. */
  private async keep({ what, value, onMade }: Change, former = this.present()): Promise<void> {
    this.unanswered = this.unanswered.filter(other => other.what !== what);
    const { eMail, owner, password } = this.present();
    const isOwner = owner === former.owner;
    const isInForm = isOwner && eMail === former.eMail; // somebody else may be signing in, even with the same password
    if (what === 'password' && isInForm && password === former.password) {
      this.store.dispatch(new SetPassword(value));
    }
    if (what === 'eMail' && isInForm) {
      this.store.dispatch(new SetEMailAndUserClearName(value, this.store.selectSnapshot(UserState.nameOfUser)));
    }
    if (what === 'eMail' && isOwner) {
      await this.dataOwner.eMailChanged(value);
    }
    await onMade();
  }

  private isPresent({ what, value }: Change): boolean {
    const { eMail, password } = this.present();
    return what === 'password' ? value === password : DataOwnerService.ownerOf(value) === DataOwnerService.ownerOf(eMail);
  }

  private present() {
    return {
      eMail: this.store.selectSnapshot(AppState.eMail),
      owner: this.store.selectSnapshot(AppState.dataOwner),
      password: this.store.selectSnapshot(UserState.password),
    };
  }

  private bodyOf({ what, value }: Pick<Change, 'what' | 'value'>, passwort: string): IdmChangeUsernamePasswordInputDto {
    const benutzername = this.present().eMail;
    const change = what === 'eMail' ? { benutzernameneu: value } : { benutzername, passwortneu: value };
    return this.isV4
      ? { passwort, ...change }
      : {
          benutzername,
          benutzernameneu: benutzername,
          passwort,
          passwortneu: passwort,
          vendorId: this.store.selectSnapshot(AppState.deviceId),
          ...change,
        };
  }
}
