import { Injectable, Injector, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { documentStates } from './app.states';
import { AppVersionCheckAdapterService } from './backend/app-support/app-version-check-adapter.service';
import { CmsReaderAdapterService } from './backend/content/cms-reader-adapter.service';
import { HealthContractHandlerService } from './backend/contracts/health-contract-handler.service';
import { DeepLinkHandlerService } from './backend/push/deep-link-handler.service';
import { PushMessageHandlerService } from './backend/push/push-message-handler.service';
import { PushNotificationService } from './backend/push/push-notification.service';
import { ServiceRequestHandlerService } from './certificates/service-request-handler.service';
import { LoadAppState } from './core/app-state/app.actions';
import { APP_STATE_KEY } from './core/app-state/app.state';
import { FeatureToggleService } from './core/config/feature-toggle.service';
import { levelConfig } from './core/config/level-config';
import { StageConfigService } from './core/logging/stage-config.service';
import { LoadLogsState } from './core/logs/logs.actions';
import { DeleteFilesHandlerService } from './core/platform/delete-files-handler.service';
import { DeviceInfoWrapperService } from './core/platform/device-info-wrapper.service';
import { BiometricHandlerService } from './core/secrets/biometric-handler.service';
import { SecureStorageHandlerService } from './core/secrets/secure-storage-handler.service';
import { UserNameHandlerService } from './core/secrets/user-name-handler.service';
import { SetCmsHostName, SetOcpStage } from './core/session-state/session.actions';
import { SessionState } from './core/session-state/session.state';
import { StartUpParts, StartUpService } from './core/start-up/start-up-parts';
import { EyecatchersHandlerService } from './health/eyecatchers/eyecatchers-handler.service';
import { LoadEyecatchersState } from './health/eyecatchers/eyecatchers.actions';
import { AgreementHandlerService } from './menu/consents/agreement-handler.service';
import { ContactHandlerService } from './menu/support/contact-handler.service';
import { MenuPageTopicHandlerService } from './menu/topics/menu-page-topic-handler.service';
import { DocumentsHandlerService } from './postbox/documents/documents-handler.service';
import { SubmissionListService } from './postbox/lists/submission-list.service';
import { RecordSubmissionHandlerService } from './recording/capture/record-submission-handler.service';
import { RoutingHandlerService } from './shell/navigation/routing-handler.service';
import { KeepAliveHandlerService } from './shell/session/keep-alive-handler.service';
import { SessionTimeoutHandlerService } from './shell/session/session-timeout-handler.service';
import { MaintenanceHandlerService } from './shell/status-pages/maintenance-handler.service';
import { ToBeSentSubmissionHandlerService } from './submission/queue/to-be-sent-submission-handler.service';
import { LoadToBeSentSubmissionState } from './submission/queue/to-be-sent-submissions.actions';
import { TO_BE_SENT_SUBMISSIONS_KEY } from './submission/queue/to-be-sent-submissions.state';
import { LoadUnsentSubmissionState } from './submission/unsent/unsent-submissions.actions';
import { UNSENT_SUBMISSIONS_KEY } from './submission/unsent/unsent-submissions.state';
import { LoadFilterState } from './timeline/filter/timeline-filter.actions';
import { TimelineFilterService } from './timeline/filter/timeline-filter.service';
import { TimelineHandlerService } from './timeline/timeline-handler.service';

/**
 * What start-up loads and starts, in this order. Each feature adds its stored state and its services here.
 */
@Injectable({ providedIn: 'root' })
export class AppStartUpParts extends StartUpParts {
  private readonly injector = inject(Injector);

  override readonly loadActions = [
    LoadAppState,
    LoadUnsentSubmissionState,
    LoadToBeSentSubmissionState,
    LoadLogsState,
    LoadEyecatchersState,
    LoadFilterState,
  ];
  override readonly keysWorthAnAlert = [APP_STATE_KEY, UNSENT_SUBMISSIONS_KEY, TO_BE_SENT_SUBMISSIONS_KEY];
  override readonly lastingStates = documentStates;

  override services(): StartUpService[] {
    const service = <T extends { initialize(): Promise<unknown> }>(logName: string, type: new (...args: never[]) => T) => ({
      logName,
      start: () => this.injector.get<T>(type).initialize(),
    });
    // Behind a service stands what begins with a login. Start-up's own `checkBarcodePreferences` does, too.
    return [
      service('featureToggleService', FeatureToggleService),
      service('timelineFilterService', TimelineFilterService),
      { logName: 'deviceInfoWrapperService', start: () => this.startDeviceInformation() },
      service('SubmissionHandlerService', SubmissionListService), // reads the sent submissions
      service('ServiceRequestHandlerService', ServiceRequestHandlerService), // reads the service requests
      service('DeleteFilesHandlerService', DeleteFilesHandlerService), // deletes the files of former logins
      service('RoutingHandlerService', RoutingHandlerService),
      service('pushNotificationService', PushNotificationService), // registers the phone for push messages
      service('pushMessageHandlerService', PushMessageHandlerService), // shows the push messages that have waited
      service('keepAliveHandlerService', KeepAliveHandlerService), // keeps the insurer's session alive
      service('sessionTimeoutHandlerService', SessionTimeoutHandlerService), // counts the time without a tap
      service('agreementHandlerService', AgreementHandlerService), // reads the consents
      ...(this.injector.get(FeatureToggleService).featureEnabled('contractEnabled')
        ? [service('healthContractHandlerService', HealthContractHandlerService)] // reads the contracts
        : []),
      service('TimelineHandler', TimelineHandlerService),
      service('documentsHandlerService', DocumentsHandlerService), // reads the letters
      service('toBeSentSubmissionHandlerService', ToBeSentSubmissionHandlerService), // sends what waits in the queue
      service('recordSubmissionHandlerService', RecordSubmissionHandlerService),
      service('secureStorageHandlerService', SecureStorageHandlerService),
      service('userNameHandlerService', UserNameHandlerService),
      service('biometricHandlerService', BiometricHandlerService),
      service('cmsReaderAdapterService', CmsReaderAdapterService),
      service('deepLinkHandlerService', DeepLinkHandlerService), // opens what a push message was tapped for
      service('eyecatchersHandlerService', EyecatchersHandlerService), // shows notices
      service('maintenanceHandlerService', MaintenanceHandlerService),
      service('contactHandlerService', ContactHandlerService),
      service('menuPageTopicHandlerService', MenuPageTopicHandlerService),
    ];
  }

  /** The web mailbox may serve another stage than the one that it was built for; its settings file says which. */
  private async startDeviceInformation(): Promise<void> {
    await this.injector.get(DeviceInfoWrapperService).initialize();
    const store = this.injector.get(Store);
    if (levelConfig.useStageConfig && store.selectSnapshot(SessionState.isBrowser)) {
      const { stage, cmsServiceConfig } = await this.injector.get(StageConfigService).getSettings();
      store.dispatch([new SetOcpStage(stage), new SetCmsHostName(cmsServiceConfig.hostname)]);
    }
  }

  override isAppVersionSupported(): Promise<boolean> {
    return this.injector.get(AppVersionCheckAdapterService).isAppVersionSupported();
  }
}
