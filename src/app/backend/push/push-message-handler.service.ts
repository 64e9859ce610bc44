import { Injectable, inject } from '@angular/core';
import { Actions, Store, ofActionDispatched } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { once } from '../../core/common/once';
import { describeError } from '../../core/errors/describe-error';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToastType } from '../../core/messages/message.model';
import { ToasterService } from '../../core/messages/toaster.service';
import { LoadDocuments, LoadServiceRequests, LoadSubmissions, UserLoggedOut } from '../../core/session-state/session.actions';
import { escapeMarkup } from '../../core/texts/markup';
import { UserState } from '../../core/user-state/user.state';
import { PushNotificationPayload } from '../../device/push-messages';
import { AccountHandlerService } from '../account/account-handler.service';
import { SessionKeepAliveAdapterService } from '../app-support/session-keep-alive-adapter.service';
import { HealthContractHandlerService } from '../contracts/health-contract-handler.service';
import { RequestTypeIds } from '../submission/service-request.model';
import { SetDeepLinkRequested } from './deep-link.actions';
import * as Push from './push-notification.actions';
import { PushNotificationState } from './push-notification.state';
import { PushTargets } from './push-targets';
import { selectWhenReady } from './select-when-ready';

/**
 * Acts on push messages as soon as somebody is signed in: reloads the lists they concern, shows the text of those
 * that came while the app was open, and hands the target of a tapped one to the deep-link handler.
 */
@Injectable({ providedIn: 'root' })
export class PushMessageHandlerService {
  static readonly COMPONENT_NAME = 'PushMessageHandlerService';

  private readonly store = inject(Store);
  private readonly sessionKeepAlive = inject(SessionKeepAliveAdapterService);
  private readonly targets = inject(PushTargets);
  private readonly account = inject(AccountHandlerService);
  private readonly contracts = inject(HealthContractHandlerService);

  private readonly toaster = inject(ToasterService);
  private readonly actions = inject(Actions);
  private shownTexts: string[] = [];

  readonly initialize = once(async () => {
    this.actions.pipe(ofActionDispatched(UserLoggedOut)).subscribe(() => this.withdrawToasts());
    selectWhenReady(this.store, PushNotificationState.notificationOnBackground).subscribe(({ notification }) => {
      if (notification) {
        this.handleTapped(notification);
      }
    });
    selectWhenReady(this.store, PushNotificationState.notificationOnForeground).subscribe(message => this.handleReceived(message));
  });

  static getToastType(message: PushNotificationPayload): ToastType {
    return message.data?.MESSAGE_TYPE === 'ALERT' ? 'Alert' : 'SuccessPermanent';
  }

  isPushForSubmission(message?: PushNotificationPayload): boolean {
    return message?.data?.TARGET === 'SUBMISSION';
  }

  isPushForServiceRequest(message?: PushNotificationPayload): boolean {
    return message?.data?.TARGET === 'SERVICE_REQUEST';
  }

  isPushForDocument(message?: PushNotificationPayload): boolean {
    return message?.data?.TARGET === 'DOCUMENT';
  }

  extractSubmissionId(message?: PushNotificationPayload): string | undefined {
    return message?.data?.SUBMISSION_ID || undefined;
  }

  extractServiceRequestId(message?: PushNotificationPayload): string | undefined {
    return message?.data?.SERVICE_REQUEST_ID || undefined;
  }

  /** Push messages are plain text, toasts show mark-up. */
  presentToast(message: PushNotificationPayload): void {
    if (message.body) {
      const text = escapeMarkup(message.body);
      this.shownTexts.push(text);
      this.store.dispatch(new ShowMessageAsToast(text, PushMessageHandlerService.getToastType(message), 'untilClosed'));
    }
  }

  /** Everybody can read what stands above the login page. */
  private withdrawToasts(): void {
    this.shownTexts.forEach(text => this.toaster.withdrawToast(text));
    this.shownTexts = [];
  }

  triggerTimelineRefresh(): Promise<void> {
    return this.reload([new LoadSubmissions(), new LoadServiceRequests(), new LoadDocuments()]);
  }

  triggerReadDocuments(): Promise<void> {
    return this.reload([new LoadDocuments()]);
  }

  /**
   * To be called when the insurer has carried out a change of name or address. Many pages show names from memory, so these
   * are read anew at once. An address is read by the page that shows it, so it is enough to forget the former one.
   */
  async updateUserDataIfNecessary(serviceRequestId: string | undefined): Promise<void> {
    const request = serviceRequestId ? this.targets.serviceRequests.find(serviceRequestId) : undefined;
    if (request?.permissionId === RequestTypeIds.NAME_CHANGE) {
      await this.readNames();
    } else if (request?.permissionId === RequestTypeIds.ADDRESS_CHANGE) {
      this.contracts.clearCachedAddresses();
    }
  }

  /** Nobody has asked for them, so nobody is told of a failure. */
  private async readNames(): Promise<void> {
    try {
      await this.account.getUserData();
      await this.contracts.cacheAllInsuredPersons();
    } catch (error) {
      this.store.dispatch(new AddLogStatement('EXCEPTION', describeError(error)));
    }
  }

  private handleTapped(message: PushNotificationPayload): void {
    this.reloadWhatChanged(message);
    // Service requests and documents can be read with an activated account alone.
    const accountIsActivated = this.store.selectSnapshot(UserState.authLevel2);
    if (this.isPushForSubmission(message)) {
      const id = this.extractSubmissionId(message);
      this.requestDeepLink(new Push.SetSubmissionId(id), !!id);
    } else if (this.isPushForServiceRequest(message)) {
      const id = this.extractServiceRequestId(message);
      this.requestDeepLink(new Push.SetServiceRequestId(id), !!id && accountIsActivated);
    } else if (this.isPushForDocument(message)) {
      this.requestDeepLink(new Push.SetGoToInbox(), accountIsActivated);
    }
    this.store.dispatch(new Push.DeleteBackgroundPushNotification());
  }

  private handleReceived(message: PushNotificationPayload): void {
    this.reloadWhatChanged(message);
    this.presentToast(message);
    this.store.dispatch(new Push.DeleteForegroundPushNotification());
  }

  private reloadWhatChanged(message: PushNotificationPayload): void {
    if (this.isPushForSubmission(message)) {
      void this.triggerTimelineRefresh();
    } else if (this.isPushForServiceRequest(message)) {
      void this.triggerTimelineRefresh();
      void this.updateUserDataIfNecessary(this.extractServiceRequestId(message));
    } else if (this.isPushForDocument(message)) {
      void this.triggerReadDocuments();
    }
  }

  /**
   * The login flows leave the navigation to a requested deep link. So it is requested only when it can open
   * something; otherwise they lead home as usual.
   */
  private requestDeepLink(target: object, canBeOpened: boolean): void {
    this.store.dispatch(target);
    if (canBeOpened) {
      this.store.dispatch(new SetDeepLinkRequested(true));
    }
  }

  /** Only with a living session: the lists would otherwise fail one after another. */
  private async reload(triggers: object[]): Promise<void> {
    try {
      await firstValueFrom(this.sessionKeepAlive.sessionKeepAlive());
      this.store.dispatch(triggers);
    } catch (error) {
      this.store.dispatch(new AddLogStatement('EXCEPTION', describeError(error)));
    }
  }
}
