/*
 * Actions for the push state of the NGXS store: they keep or drop a message or a tap, and set or
 * clear what is to be opened. The state copies an action's own fields straight into itself, so a
 * constructor parameter here has to bear the name of its field in PushNotificationStateModel;
 * otherwise the value lands where no selector reads it.
 */
import { PushNotificationPayload, PushTapEvent } from '../../device/push-messages';

export class AddForegroundPushNotification {
  static readonly type = '[PUSH_NOTIFICATION]: AddForegroundPushNotification';
  constructor(readonly pushNotificationReceivedOnAppForeground: PushNotificationPayload) {}
}
export class AddBackgroundPushNotification {
  static readonly type = '[PUSH_NOTIFICATION]: AddBackgroundPushNotification';
  constructor(readonly pushNotificationClickedOnAppBackground: PushTapEvent) {}
}
export class SetSubmissionId {
  static readonly type = '[PUSH_NOTIFICATION]: SetSubmissionId';
  /**
   * Dispatched without an id it clears the target altogether, as the handler resets the target
   * fields before it copies this one.
   */
  constructor(readonly submissionId?: string) {}
}
export class SetServiceRequestId {
  static readonly type = '[PUSH_NOTIFICATION]: SetServiceRequestId';
  constructor(readonly serviceRequestId?: string) {}
}
export class SetGoToInbox {
  static readonly type = '[PUSH_NOTIFICATION]: SetGoToInbox';
}
export class DeleteForegroundPushNotification {
  static readonly type = '[PUSH_NOTIFICATION]: DeleteForegroundPushNotification';
}
export class DeleteBackgroundPushNotification {
  static readonly type = '[PUSH_NOTIFICATION]: DeleteBackgroundPushNotification';
}
export class DeleteSubmissionId {
  static readonly type = '[PUSH_NOTIFICATION]: DeleteSubmissionId';
}
export class DeleteServiceRequestId {
  static readonly type = '[PUSH_NOTIFICATION]: DeleteServiceRequestId';
}
export class DisableGoToInbox {
  static readonly type = '[PUSH_NOTIFICATION]: DisableGoToInbox';
}
