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

interface Change {
  what: 'eMail' | 'password';
  value: string;
  /** No call is made after it: the next one may be somebody else's. */
  visit: Visit;
  onMade: () => Promise<unknown>;
}

/**
 * Changes address and password at the gateway, one after the other: each change starts from what the one before has made.
 * Where an answer was lost, the refusal of the next try tells what holds. The gateway counts wrong passwords and locks the
 * account, so nothing is tried again with one that only the user believes to be right.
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

  private readonly changes = new WriteQueue();
  /** The gateway may have made them, although both answers were lost. The next login tells it, too. */
  private unanswered: Change[] = [];

  /**
   * Fails when it is refused, and when nobody knows whether it was made. `onMade` runs once the app knows that it holds: at
   * once, or when a later change finds that out.
   */
  make(what: Change['what'], value: string, typedPassword: string, onMade: Change['onMade']): Promise<void> {
    const change = { what, value, onMade, visit: this.dataOwner.startVisit() };
    const isRight = typedPassword === this.present().password;
    return this.changes.add(() => this.makeInTurn(change, isRight ? undefined : typedPassword));
  }

  /** With the password of the login, or the one that has taken its place meanwhile, unless another was typed. */
  private async makeInTurn(change: Change, typedPassword?: string): Promise<void> {
    if (!change.visit.isCurrent()) {
      throw new Error(NOT_SENT);
    }
    await this.findPresentEMail();
    if (typedPassword !== undefined || !this.isPresent(change)) {
      await this.ask(change, typedPassword ?? this.present().password).catch(failure => {
        this.unanswered = isAnswered(failure) ? this.unanswered : [...this.unanswered, change];
        throw failure;
      });
    }
  }

  private async findPresentEMail(): Promise<void> {
    this.unanswered = this.unanswered.filter(({ visit }) => visit.isCurrent());
    const change = this.unanswered.find(({ what }) => what === 'eMail');
    if (change && !(await this.gateway.checkUsernameExists(this.present().eMail))) {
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
      const made = await this.findMade(change, password, refusal);
      if (!made) {
        throw refusal;
      }
      if (made.value !== change.value) {
        await this.keep(made);
        await this.ask(change, made.value);
        return;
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
      await this.gateway.changeUsernamePassword(body);
    }
  }

  /**
   * What the gateway has made without the app hearing of it, if that is why it refuses: this change or a former one. Browsers
   * repeat a lost request by themselves, so there need not have been a failure before.
   */
  private async findMade(change: Change, password: string, refusal: unknown): Promise<Change | undefined> {
    const present = this.present();
    if (hasGatewayCode(refusal, gatewayCode.userNameTaken) && change.visit.isCurrent()) {
      return (await this.gateway.checkUsernameExists(present.eMail)) ? undefined : change;
    }
    if (hasGatewayCode(refusal, gatewayCode.wrongPasswordDuringChange) && password === present.password) {
      for (const other of [...this.unanswered, change]) {
        if (other.what === 'password' && change.visit.isCurrent() && (await this.isPassword(other.value))) {
          return other;
        }
      }
    }
    return undefined;
  }

  /** The gateway does not take the present password for a new one, but says something else about a wrong one. */
  private async isPassword(password: string): Promise<boolean> {
    try {
      await this.gateway.changeUsernamePassword(this.bodyOf({ what: 'password', value: password }, password));
      return true;
    } catch (refusal) {
      if (!isAnswered(refusal)) {
        throw refusal;
      }
      return hasGatewayCode(refusal, gatewayCode.passwordUsedBefore);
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
