import { AccountActivationState } from './account/activation/account-activation.state';
import { DeviceRegistrationState } from './account/device-registration/device-registration.state';
import { TanRequestState } from './account/device-registration/tan-request.state';
import { LoginWebpostfachTanRequestState } from './account/login/login-webpostfach-tan-request.state';
import { LoginState } from './account/login/login.state';
import { PasswordResetState } from './account/password-reset/password-reset.state';
import { UnlockCodeRequestState } from './account/password-reset/unlock-code-request.state';
import { UserRegistrationState } from './account/registration/user-registration.state';
import { DeepLinkState } from './backend/push/deep-link.state';
import { PushNotificationState } from './backend/push/push-notification.state';
import { CertificateState } from './certificates/certificate.state';
import { AddressState } from './contracts/changes/address/address.state';
import { NameDataState } from './contracts/changes/name/name-data.state';
import { AppState } from './core/app-state/app.state';
import { LogsState } from './core/logs/logs.state';
import { MessageState } from './core/messages/message.state';
import { SessionState } from './core/session-state/session.state';
import { UserState } from './core/user-state/user.state';
import { EyecatchersState } from './notices/eyecatchers.state';
import { EgaRegistrationState } from './health/record/ega-registration.state';
import { FeedbackState } from './menu/feedback/feedback.state';
import { SetupState } from './menu/settings/setup.state';
import { SupportState } from './menu/support/support.state';
import { DocumentsState } from './postbox/lists/documents.state';
import { SentServiceRequestState } from './postbox/lists/sent-service-requests.state';
import { SentSubmissionsState } from './postbox/lists/sent-submissions.state';
import { DocumentViewBeanState } from './postbox/views/document-view-bean.state';
import { ServiceRequestViewBeanState } from './postbox/views/service-request-view-beans.state';
import { SubmissionViewBeanState } from './postbox/views/submission-view-beans.state';
import { SelectContractNumberState } from './recording/contract-choice/select-contract-number.state';
import { RecordSubmissionState } from './recording/record-submission.state';
import { TravelReceiptState } from './recording/travel/travel-receipt.state';
import { ToBeSentSubmissionsState } from './submission/queue/to-be-sent-submissions.state';
import { UnsentSubmissionsState } from './submission/unsent/unsent-submissions.state';
import { TimelineFilterState } from './timeline/filter/timeline-filter.state';
import { ProcessingTimeState } from './timeline/forecast/processing-time.state';
import { TimelineViewModelState } from './postbox/entries/timeline-view-model.state';

/**
 * States that hold what belongs to one person: they return to their defaults when somebody else signs in, and
 * their stored entries are removed. Not here: forms that a login still needs, and entries that wait for their owner.
 */
export const userBoundStates = [
  LogsState,
  UserState,
  PushNotificationState,
  DeepLinkState,
  AccountActivationState,
  SupportState,
  FeedbackState,
  SetupState,
  CertificateState,
  AddressState,
  NameDataState,
  EyecatchersState,
  EgaRegistrationState,
  RecordSubmissionState,
  SelectContractNumberState,
  TravelReceiptState,
  TimelineViewModelState,
  TimelineFilterState,
  SentSubmissionsState,
  SentServiceRequestState,
  DocumentsState,
  SubmissionViewBeanState,
  ServiceRequestViewBeanState,
  DocumentViewBeanState,
];

/** What a person has recorded waits here for its owner: no reset may touch it. */
export const documentStates = [UnsentSubmissionsState, ToBeSentSubmissionsState];

/** Whose papers wait on this device. */
export const ownersOfPapers = [UnsentSubmissionsState.waitingOwners, ToBeSentSubmissionsState.waitingOwners];

/** All states of the app. */
export const states = [
  AppState,
  SessionState,
  MessageState,
  LoginState,
  LoginWebpostfachTanRequestState,
  DeviceRegistrationState,
  TanRequestState,
  PasswordResetState,
  UnlockCodeRequestState,
  UserRegistrationState,
  ProcessingTimeState,
  ...documentStates,
  ...userBoundStates,
];
