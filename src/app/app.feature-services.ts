import { Injector } from '@angular/core';
import { CmsReaderAdapterService } from './backend/content/cms-reader-adapter.service';
import { HealthContractHandlerService } from './backend/contracts/health-contract-handler.service';
import { DeepLinkHandlerService } from './backend/push/deep-link-handler.service';
import { PushMessageHandlerService } from './backend/push/push-message-handler.service';
import { PushNotificationService } from './backend/push/push-notification.service';
import { ServiceRequestHandlerService } from './certificates/service-request-handler.service';
import { FeatureToggleService } from './core/config/feature-toggle.service';
import { DeleteFilesHandlerService } from './core/platform/delete-files-handler.service';
import { BiometricHandlerService } from './core/secrets/biometric-handler.service';
import { SecureStorageHandlerService } from './core/secrets/secure-storage-handler.service';
import { UserNameHandlerService } from './core/secrets/user-name-handler.service';
import { StartUpService } from './core/start-up/start-up-parts';
import { EyecatchersHandlerService } from './notices/eyecatchers-handler.service';
import { EgaHandlerService } from './health/record/ega-handler.service';
import { AgreementHandlerService } from './menu/consents/agreement-handler.service';
import { AppRateService } from './menu/rating/app-rate.service';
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
import { TimelineFilterService } from './timeline/filter/timeline-filter.service';
import { TimelineHandlerService } from './postbox/entries/timeline-handler.service';

/**
 * What start-up starts for the features, in this order. Each adds its services here. Behind a service stands what begins
 * with a login; start-up's own `checkBarcodePreferences` does, too.
 */
export function featureServices(injector: Injector): StartUpService[] {
  const service = <T extends { initialize(): Promise<unknown> }>(logName: string, type: new (...args: never[]) => T) => ({
    logName,
    start: () => injector.get<T>(type).initialize(),
  });
  return [
    service('timelineFilterService', TimelineFilterService),
    service('SubmissionHandlerService', SubmissionListService), // reads the sent submissions
    service('ServiceRequestHandlerService', ServiceRequestHandlerService), // reads the service requests
    service('DeleteFilesHandlerService', DeleteFilesHandlerService), // deletes the files of former logins
    service('RoutingHandlerService', RoutingHandlerService),
    service('pushNotificationService', PushNotificationService), // registers the phone for push messages
    service('pushMessageHandlerService', PushMessageHandlerService), // shows the push messages that have waited
    service('keepAliveHandlerService', KeepAliveHandlerService), // keeps the insurer's session alive
    service('sessionTimeoutHandlerService', SessionTimeoutHandlerService), // counts the time without a tap
    service('agreementHandlerService', AgreementHandlerService), // reads the consents
    ...(injector.get(FeatureToggleService).featureEnabled('contractEnabled')
      ? [service('healthContractHandlerService', HealthContractHandlerService)] // reads the contracts
      : []),
    service('TimelineHandler', TimelineHandlerService),
    service('DocumentsHandlerService', DocumentsHandlerService), // reads the letters
    service('ToBeSendSubmissionHandler', ToBeSentSubmissionHandlerService), // sends what waits in the queue
    service('recordSubmissionHandlerService', RecordSubmissionHandlerService),
    service('secureStorageHandlerService', SecureStorageHandlerService),
    service('userNameHandlerService', UserNameHandlerService),
    service('biometricHandlerService', BiometricHandlerService),
    service('egaHandlerService', EgaHandlerService), // reads whether there is a health record
    service('cmsReaderAdapterService', CmsReaderAdapterService),
    service('deepLinkHandlerService', DeepLinkHandlerService), // opens what a push message was tapped for
    service('eyecatchersHandlerService', EyecatchersHandlerService), // shows notices
    service('maintenanceHandlerService', MaintenanceHandlerService),
    service('contactHandlerService', ContactHandlerService),
    service('menuPageTopicHandlerService', MenuPageTopicHandlerService),
    service('appRateService', AppRateService), // asks for a rating
  ];
}
