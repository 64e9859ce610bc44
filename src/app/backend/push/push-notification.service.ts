/*
 * Start-up attaches the listeners, asks for permission and then waits for a login, which registers
 * the device with the platform. Tokens that the platform delivers are stored and passed to the
 * backend; received and tapped messages go into the push state as actions. The stored flag
 * deviceRegisteredWithBackend links the parts: a new token resets it, and a registration is sent
 * while it is not set. Failures after start-up end in the log, whereas a failure during start-up
 * reaches the caller of initialize().
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { Observable, first, switchMap } from 'rxjs';
import { SetDeviceRegisteredWithBackend, SetPushToken } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { once } from '../../core/common/once';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { describeError } from '../../core/errors/describe-error';
import { Logger } from '../../core/logging/logger';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { SessionState } from '../../core/session-state/session.state';
import { PushMessages } from '../../device/push-messages';
import { InstallationRegistrationHandlerService } from './installation-registration-handler.service';
import { AddBackgroundPushNotification, AddForegroundPushNotification } from './push-notification.actions';

/** Connects the app with the platform's push service: at the first login of a run, and for the whole run. */
@Injectable({ providedIn: 'root' })
export class PushNotificationService {
  static readonly COMPONENT_NAME = 'PushNotificationService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly pushMessages = inject(PushMessages);
  private readonly installationRegistration = inject(InstallationRegistrationHandlerService);
  /**
   * Set while start-up runs and after it has succeeded, so that simultaneous callers share one
   * run.
   */
  private started?: Promise<void>;

  /** Does its work once, however often start-up runs; after a failure the next run tries again. */
  initialize(): Promise<void> {
    // Clearing the field allows another attempt, and throwing again lets the present caller learn
    // of the failure. Where there is no push service, start() succeeds and is not repeated.
    this.started ??= this.start().catch(error => {
      this.started = undefined;
      throw error;
    });
    return this.started;
  }

  async initPushAndRegisterCallbackMethods(): Promise<void> {
    if (this.store.selectSnapshot(SessionState.isBrowser)) {
      return;
    }
    // Subscribed before the await, so that a change of person during register() is not missed, and
    // kept even if register() fails. switchMap drops the wait for a former person's login when the
    // person changes again.
    this.dataOwner.personChanged$.pipe(switchMap(() => this.nextLogin())).subscribe(() => this.registerDeviceIfNecessary());
    try {
      await this.pushMessages.register();
    } catch (error) {
      this.logFailure('[PUSH REGISTRATION ERROR]', error);
    }
  }

  private async start(): Promise<void> {
    if (!this.pushMessages.isAvailable()) {
      this.logger.log(PushNotificationService.COMPONENT_NAME, 'There is no push service here');
      return;
    }
    await this.listen();
    const answer = await this.pushMessages.requestPermission();
    this.store.dispatch(new AddLogStatement('ADDITIONAL_INFO', `notificationPermissionResponse:${JSON.stringify(answer)}`));
    // Not awaited: initialize() is done before anybody signs in. As nextLogin() ends after one
    // login, this happens once for each successful start-up.
    this.nextLogin().subscribe(() => this.initPushAndRegisterCallbackMethods());
  }

  /**
   * Before anybody signs in: what waits is for the owner of the phone, and is forgotten with the other data when that
   * is somebody else.
   */
  private readonly listen = once(() =>
    this.pushMessages.listen({
      token: token => this.storeToken(token),
      registrationError: error => this.logFailure('[PUSH REGISTRATION ERROR]', error),
      received: message => this.store.dispatch(new AddForegroundPushNotification(message)),
      tapped: event => this.store.dispatch(new AddBackgroundPushNotification(event)),
    }),
  );

  /** At once when somebody is signed in. */
  private nextLogin(): Observable<boolean> {
    return this.store.select(SessionState.userLoggedIn).pipe(first(loggedIn => loggedIn));
  }

  private storeToken(token: string | undefined): void {
    // A missing token does not overwrite the stored one. With 'old' stored, 'new' replaces it and
    // resets the flag in the same dispatch, before the check below reads it.
    if (token && token !== this.store.selectSnapshot(AppState.pushToken)) {
      this.store.dispatch([new SetPushToken(token), new SetDeviceRegisteredWithBackend(false)]);
    }
    // Also for a known token, so that a registration that failed earlier gets another chance.
    void this.registerDeviceIfNecessary();
  }

  /**
   * Catches its own errors, since neither caller waits for the promise.
   */
  private async registerDeviceIfNecessary(): Promise<void> {
    if (this.store.selectSnapshot(AppState.deviceRegisteredWithBackend)) {
      return;
    }
    try {
      await this.installationRegistration.registerInstallation();
    } catch (error) {
      this.logFailure('[REGISTER DEVICE ERROR]', error);
    }
  }

  private logFailure(title: string, error: unknown): void {
    this.store.dispatch(new AddLogStatement('EXCEPTION', `${title} - ${describeError(error)}`));
  }
}
