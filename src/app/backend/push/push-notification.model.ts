import { PushNotificationPayload, PushTapEvent } from '../../device/push-messages';

export interface PushNotificationStateModel {
  /** The last message that arrived while the app was open, until it is handled. */
  pushNotificationReceivedOnAppForeground?: PushNotificationPayload;
  /** The last tap on a message, until it is handled. */
  pushNotificationClickedOnAppBackground?: PushTapEvent;
  // What the deep-link handler is to open
  submissionId?: string;
  serviceRequestId?: string;
  goToInbox?: boolean;
}
