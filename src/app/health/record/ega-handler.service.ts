import { Injectable, inject } from '@angular/core';
import { Actions, Store, ofActionSuccessful } from '@ngxs/store';
import { NEVER, Observable, combineLatest, filter, firstValueFrom, from, fromEvent, merge, takeUntil } from 'rxjs';
import { LoginHandlerService } from '../../backend/account/login-handler.service';
import { CustomerAdapterServiceProtectedService } from '../../backend/customer/customer-adapter.service';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { IdmAdapterService } from '../../backend/gateway/idm-adapter.service';
import { IdmOAuthResponse } from '../../backend/gateway/idm.model';
import { SetElectronicHealthRecordStatus } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { once } from '../../core/common/once';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { answerDuring } from '../../core/data-owner/answer-during';
import { DataOwnerService, Visit } from '../../core/data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { LoadingService } from '../../core/overlay/loading.service';
import {
  LoadElectronicHealthRecordStatus,
  StopLoadElectronicHealthRecordStatus,
  UserLoggedOut,
} from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { EgaAdapterService } from './ega-adapter.service';
import { EgaObstacleService } from './ega-obstacle.service';

const NO_LIMIT = 0;

/** The consent information has no key, and only it is encoded: so the gateway reads it. */
function createConsentForm(answer: IdmOAuthResponse | undefined): string {
  const element = (name: string) => answer?.elements?.find(element => element.name === name);
  const [information, accept] = [element('consentInformation'), element('accept')];
  if (!information || !accept) {
    throw new Error('The gateway has sent no consent form for the health record');
  }
  return `${encodeURIComponent(information.value)}&accept=${accept.label}`;
}

/** Knows whether the user has an electronic health record, and opens it. */
@Injectable({ providedIn: 'root' })
export class EgaHandlerService {
  static readonly COMPONENT_NAME = 'EgaHandlerService';

  private readonly store = inject(Store);
  private readonly actions = inject(Actions);
  private readonly adapter = inject(EgaAdapterService);
  private readonly customers = inject(CustomerAdapterServiceProtectedService);
  private readonly gateway = inject(IdmAdapterService);
  private readonly loginHandler = inject(LoginHandlerService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly obstacles = inject(EgaObstacleService);
  private readonly loading = inject(LoadingService);
  private readonly loadingSteps = inject(LoadingStepService);
  private readonly errorMessages = inject(ErrorMessageMapperService);
  private readonly toaster = inject(ToasterService);
  private readonly tenant = inject(HELTRAVA_CONFIG).tenant;

  /** The last attempt to read the status has not succeeded, or not yet. */
  private isStatusMissing = false;
  private runningStart?: Promise<void>;

  /** The status is read at the first login of a run, and again when that has failed or somebody else signs in. */
  async initialize(): Promise<void> {
    if (this.tenant !== 'OSTRELA') {
      await firstValueFrom(this.store.dispatch(new LoadElectronicHealthRecordStatus()));
      this.watchLogins();
    }
  }

  async readElectronicHealthRecordStatus(): Promise<void> {
    const visit = this.dataOwner.startVisit();
    const status = await answerDuring(visit, answerInTime(this.customers.getElectronicHealthRecordStatusForTennant()));
    if (!status) {
      throw new Error('The status of the health record is missing');
    }
    await firstValueFrom(this.store.dispatch(new SetElectronicHealthRecordStatus(status)));
  }

  /**
   * To be asked before anything else that leads to the record, as the way there is long. Where it cannot be opened, the
   * user is told why, and what to do.
   */
  async canOpenRecordHere(): Promise<boolean> {
    this.toaster.withdrawToast(TEXTS.ega.notStarted); // of the former attempt
    const obstacle = await this.obstacles.findObstacle();
    if (obstacle) {
      this.store.dispatch(new ShowMessageAsToast(obstacle, 'Alert'));
    }
    return !obstacle;
  }

  /**
   * Shows its own overlay, and a message when it fails. Never rejects. Ends when the record lies in front of the app and
   * the user has been signed out, or when nothing comes of it: the `signal` says that the user has left the page.
   */
  startElectronicHealthRecord(signal?: AbortSignal): Promise<void> {
    if (!this.runningStart) {
      this.runningStart = this.start(signal).finally(() => (this.runningStart = undefined));
      this.adapter.returnAfter(this.runningStart);
    }
    return this.runningStart;
  }

  async createOAuthIdToken(): Promise<string> {
    const answer = await this.gateway.createOAuthIdToken({
      benutzername: this.store.selectSnapshot(AppState.eMail),
      passwort: this.store.selectSnapshot(UserState.password),
      vendorId: this.store.selectSnapshot(AppState.deviceId),
    });
    if (!answer?.oauth_id_token) {
      throw new Error('The gateway has given no token for the health record');
    }
    return answer.oauth_id_token;
  }

  /** The first time, the gateway asks for a consent, which the user has given on the page before. */
  async getAuthorizationCode(oAuthIdToken: string, visit = this.dataOwner.startVisit(), left?: Observable<unknown>): Promise<string> {
    const eHealthRecordAccountExists = this.store.selectSnapshot(AppState.isEgaRegistered);
    const input = { oauth_id_token: oAuthIdToken, eHealthRecordAccountExists };
    const answer = await answerDuring(visit, this.gateway.initializeOAuth(input, left));
    const code = answer?.code ?? (await this.gateway.consentOAuth(createConsentForm(answer)))?.code;
    if (!code) {
      throw new Error('The gateway has given no code for the health record');
    }
    return code;
  }

  private readonly watchLogins = once(() => {
    combineLatest([this.store.select(SessionState.userLoggedIn), this.store.select(SessionState.loadElectronicHealthRecordStatus)])
      .pipe(filter(conditions => conditions.every(Boolean)))
      .subscribe(() => {
        this.store.dispatch(new StopLoadElectronicHealthRecordStatus());
        void this.loadStatus();
      });
    this.actions
      .pipe(
        ofActionSuccessful(UserLoggedOut),
        filter(() => this.isStatusMissing),
      )
      .subscribe(() => this.store.dispatch(new LoadElectronicHealthRecordStatus()));
  });

  /** Until it has been read, what is stored of an earlier run holds. */
  private async loadStatus(): Promise<void> {
    const visit = this.dataOwner.startVisit();
    this.isStatusMissing = true;
    try {
      await this.readElectronicHealthRecordStatus();
      this.isStatusMissing = false;
    } catch (error) {
      if (visit.isCurrent()) {
        this.recordFailure(error);
      }
    }
  }

  private async start(signal?: AbortSignal): Promise<void> {
    const login = this.dataOwner.startVisit();
    const visit = { isCurrent: () => login.isCurrent() && !signal?.aborted };
    // The page may have shown it already, for a time that a slow line exceeds.
    await this.loading.dismissLoading();
    const isPossible = this.store.selectSnapshot(UserState.authLevel2) && (await this.canOpenRecordHere());
    if (!isPossible || !visit.isCurrent()) {
      return;
    }
    const endOverlay = this.loadingSteps.showOverlay(signal, NO_LIMIT);
    try {
      const left = merge(this.actions.pipe(ofActionSuccessful(UserLoggedOut)), signal ? fromEvent(signal, 'abort') : NEVER);
      // Ends at once when the user leaves: the next tap on the record must not wait for an answer to this one.
      const { code, oAuthIdToken } = await firstValueFrom(from(this.signInToRecord(visit, left)).pipe(takeUntil(left)));
      await this.adapter.startEga(code, oAuthIdToken);
      await this.loginHandler.logoutUser();
      // Whoever is back already must not meet the page before they are signed in again.
      await endOverlay(!this.adapter.isComingBack());
    } catch (error) {
      await endOverlay(true);
      if (visit.isCurrent()) {
        this.recordFailure(error);
        this.store.dispatch(new ShowMessageAsToast(TEXTS.ega.notStarted, 'Error'));
      }
    }
  }

  private async signInToRecord(visit: Visit, left: Observable<unknown>): Promise<{ code: string; oAuthIdToken: string }> {
    const oAuthIdToken = await answerDuring(visit, this.createOAuthIdToken());
    const code = await answerDuring(visit, this.getAuthorizationCode(oAuthIdToken, visit, left));
    return { code, oAuthIdToken };
  }

  private recordFailure(error: unknown): void {
    this.store.dispatch(new AddLogStatement('EXCEPTION', this.errorMessages.getErrorMessageFor(error)));
  }
}
