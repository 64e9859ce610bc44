import { Injectable, inject } from '@angular/core';
import { Actions, Store, ofActionDispatched } from '@ngxs/store';
import { filter, skip } from 'rxjs';
import { LoginHandlerService } from '../../backend/account/login-handler.service';
import { AppState } from '../../core/app-state/app.state';
import { focusedElement } from '../../core/common/focus';
import { sleep } from '../../core/common/helpers';
import { once } from '../../core/common/once';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { Logger } from '../../core/logging/logger';
import { HOME_ROUTE_URL, LOGIN_ROUTE_URL } from '../../core/navigation/route-paths';
import { LoadingService } from '../../core/overlay/loading.service';
import { LoadElectronicHealthRecordStatus, SetMimicEgaTimeout } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { SetPassword } from '../../core/user-state/user.actions';
import { EgaStartOptions, HealthRecord, HealthRecordEvent } from '../../device/other-apps/health-record';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { giveFocusBack } from '../../shell/tabs/former-focus';

const TIME_TO_REFUSE = 1000;
const NO_LIMIT = 0;

/**
 * Drives the provider's component, which shows the health record in front of the app while nobody is signed in there.
 * Whoever comes back within the idle time is signed in again without being asked. The stored deadline says that
 * somebody is away in the record.
 */
@Injectable({ providedIn: 'root' })
export class EgaAdapterService {
  static readonly COMPONENT_NAME = 'EgaAdapterService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly actions = inject(Actions);
  private readonly healthRecord = inject(HealthRecord);
  private readonly loading = inject(LoadingService);
  private readonly loginHandler = inject(LoginHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly errorMessages = inject(ErrorMessageMapperService);
  private readonly config = inject(HELTRAVA_CONFIG);

  /** Of the last start, for the component's question. */
  private oAuthIdToken = '';
  private runningStart?: Promise<void>;
  private isReturning = false;

  /** Whoever comes back before the start has ended, and with it the logout, waits for that. */
  returnAfter(start: Promise<void>): void {
    this.runningStart = start;
  }

  /** Fails when the component refuses at once. A later refusal counts as a return. */
  async startEga(authorizationCode: string, oAuthIdToken: string): Promise<void> {
    this.oAuthIdToken = oAuthIdToken;
    this.initListener();
    this.generateLastReturnTimeFromEga();
    // In place of the component's own message, which might repeat the authorization code.
    const start = this.healthRecord.startEga(this.createStartOptions(authorizationCode)).catch(() => {
      throw new Error('The component of the health record has refused to start');
    });
    try {
      await Promise.race([start, sleep(TIME_TO_REFUSE)]);
    } catch (error) {
      this.resetLastReturnTimeFromEga();
      throw error;
    }
    start.catch(error => {
      this.log('A late refusal', error);
      void this.reLoginUser();
    });
  }

  readonly initListener = once(() => {
    // Whoever signs in by hand meanwhile, perhaps somebody else, must not be replaced by the one in the record.
    this.actions
      .pipe(
        ofActionDispatched(SetPassword),
        filter(() => this.isAway()),
      )
      .subscribe(() => this.resetLastReturnTimeFromEga());
    if (this.store.selectSnapshot(SessionState.isAndroid)) {
      const returns = this.store.select(SessionState.appActive).pipe(skip(1), filter(Boolean));
      returns.subscribe(() => void this.reLoginUser());
    }
    this.listen('requestConsentToken', () => this.healthRecord.setConsentToken({ consentToken: this.oAuthIdToken }));
    this.listen('logError', () => this.reLoginUser());
    this.listen('eGAClosed', () => this.reLoginUser());
  });

  /** The user has left the record, but is not signed in yet. */
  isComingBack(): boolean {
    return this.isReturning;
  }

  /** Several signals may tell of one return: only the first counts. Never fails. */
  async reLoginUser(): Promise<void> {
    if (!this.isAway() || this.isReturning) {
      return;
    }
    const isTimedOut = this.isLastReturnTimeFromEgaReached();
    this.isReturning = true;
    try {
      await this.runningStart;
      // The start may have failed in the end, or the user has signed in by hand.
      if (this.isAway()) {
        this.resetLastReturnTimeFromEga();
        await this.comeBack(isTimedOut);
      }
    } finally {
      this.isReturning = false;
    }
  }

  generateLastReturnTimeFromEga(): void {
    this.store.dispatch(new SetMimicEgaTimeout(Date.now() + this.config.sessionTimeoutConfig.idleTimeInSeconds * 1000));
  }

  resetLastReturnTimeFromEga(): void {
    this.store.dispatch(new SetMimicEgaTimeout());
  }

  isLastReturnTimeFromEgaReached(): boolean {
    const deadline = this.store.selectSnapshot(SessionState.mimicEgaTimeout);
    return deadline === undefined || Date.now() > deadline;
  }

  private isAway(): boolean {
    return this.store.selectSnapshot(SessionState.mimicEgaTimeout) !== undefined;
  }

  private async comeBack(isTimedOut: boolean): Promise<void> {
    void this.loading.presentLoading(NO_LIMIT);
    if (!this.store.selectSnapshot(AppState.isEgaRegistered)) {
      // The user may have opened an account there. The next login reads it.
      this.store.dispatch(new LoadElectronicHealthRecordStatus());
    }
    const isSignedIn = !isTimedOut && (await this.signInAgain());
    await this.loading.dismissLoading(true);
    await this.showPageAfterReturn(isSignedIn);
  }

  private async signInAgain(): Promise<boolean> {
    try {
      await this.loginHandler.autoReloginUser();
      // The logout has made the app forget what this person may do in it.
      void this.loginHandler.getUserData();
      return true;
    } catch (error) {
      this.log('The user could not be signed in again', this.errorMessages.getErrorMessageFor(error));
      return false;
    }
  }

  /** The page behind the record stays, unless the user has met the login page meanwhile. */
  private async showPageAfterReturn(isSignedIn: boolean): Promise<void> {
    const isAtLogin = (await this.routingHandler.getCurrentRoute()) === LOGIN_ROUTE_URL;
    if (isSignedIn === isAtLogin) {
      await this.routingHandler.navigate([isSignedIn ? HOME_ROUTE_URL : LOGIN_ROUTE_URL], { replaceUrl: true });
    } else if (!focusedElement()) {
      giveFocusBack(document.body);
    }
  }

  private createStartOptions(authCode: string): EgaStartOptions {
    const { eGAEnvironment, consentURL } = this.config.egaConfig;
    const isIos = this.store.selectSnapshot(SessionState.isIos);
    const isAndroid = this.store.selectSnapshot(SessionState.isAndroid);
    return {
      oAuthClientId: isIos ? 'corvane-ios-app' : isAndroid ? 'corvane-android-app' : '',
      keycloakIdentityProviderHint: 'corvaneoauth',
      isPKV: true,
      authCode,
      environment: eGAEnvironment,
      consentURL,
    };
  }

  /** What the events carry is the provider's and the user's own business: only their names are logged. */
  private listen(event: HealthRecordEvent, react: () => Promise<void>): void {
    const answer = async () => {
      this.log(event);
      await react().catch(() => this.log('No answer to', event));
    };
    this.healthRecord.addListener(event, () => void answer()).catch(error => this.log('Cannot listen to', event, error));
  }

  private log(...values: unknown[]): void {
    this.logger.log(EgaAdapterService.COMPONENT_NAME, ...values);
  }
}
