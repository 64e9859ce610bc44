/*
 * Keeps the last received message, the last tap and the target to open, each until an action
 * clears it. The Add and Set handlers take the action itself as a partial state and spread its
 * fields; all handlers end in change(), which logs the values and patches them in. The three
 * target fields exclude one another: setting one resets the other two. Undefined means that
 * nothing waits, and selectWhenReady relies on that.
 */
import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { Logger } from '../../core/logging/logger';
import * as Push from './push-notification.actions';
import { PushNotificationStateModel } from './push-notification.model';

type Context = StateContext<PushNotificationStateModel>;

/** The message that was tapped last counts. */
const NO_TARGET: PushNotificationStateModel = { submissionId: undefined, serviceRequestId: undefined, goToInbox: undefined };

/** Push messages until they are handled, and what a tapped one is to open. Never stored. */
@State<PushNotificationStateModel>({ name: 'pushNotification', defaults: {} })
@Injectable()
export class PushNotificationState {
  static readonly COMPONENT_NAME = 'PushNotificationState';

  private readonly logger = inject(Logger);

  @Selector() static notificationOnForeground(state: PushNotificationStateModel) {
    return state.pushNotificationReceivedOnAppForeground;
  }
  @Selector() static notificationOnBackground(state: PushNotificationStateModel) {
    return state.pushNotificationClickedOnAppBackground;
  }
  /**
   * Hands out the state as a whole, so it also emits when a target changes.
   */
  @Selector() static notificationOnBackgroundOrForeground(state: PushNotificationStateModel) {
    return state;
  }
  @Selector() static submissionId(state: PushNotificationStateModel) {
    return state.submissionId;
  }
  @Selector() static serviceRequestId(state: PushNotificationStateModel) {
    return state.serviceRequestId;
  }
  @Selector() static goToInbox(state: PushNotificationStateModel) {
    return state.goToInbox;
  }

  // Actions whose payload fields bear the names of the state's fields
  @Action([Push.AddForegroundPushNotification, Push.AddBackgroundPushNotification])
  storeMessage(context: Context, payload: Partial<PushNotificationStateModel>) {
    // Copies the action's own field into a plain object; its static type stays behind. A message
    // and a tap do not displace each other.
    this.change(context, { ...payload });
  }
  @Action([Push.SetSubmissionId, Push.SetServiceRequestId])
  setTarget(context: Context, payload: Partial<PushNotificationStateModel>) {
    // The order matters: the reset comes first, then the new value. With submissionId 'A' held,
    // SetServiceRequestId('B') leaves submissionId undefined and serviceRequestId 'B'.
    this.change(context, { ...NO_TARGET, ...payload });
  }
  @Action(Push.SetGoToInbox) setGoToInbox(context: Context) {
    this.change(context, { ...NO_TARGET, goToInbox: true });
  }
  @Action(Push.DeleteForegroundPushNotification) deleteForegroundNotification(context: Context) {
    // The key has to be named with undefined, because a patch leaves fields that it does not
    // mention untouched.
    this.change(context, { pushNotificationReceivedOnAppForeground: undefined });
  }
  @Action(Push.DeleteBackgroundPushNotification) deleteBackgroundNotification(context: Context) {
    this.change(context, { pushNotificationClickedOnAppBackground: undefined });
  }
  @Action(Push.DeleteSubmissionId) deleteSubmissionId(context: Context) {
    this.change(context, { submissionId: undefined });
  }
  @Action(Push.DeleteServiceRequestId) deleteServiceRequestId(context: Context) {
    this.change(context, { serviceRequestId: undefined });
  }
  @Action(Push.DisableGoToInbox) disableGoToInbox(context: Context) {
    // Undefined and not false: selectWhenReady would pass false on as a value that waits.
    this.change(context, { goToInbox: undefined });
  }

  private change(context: Context, values: Partial<PushNotificationStateModel>): void {
    this.logger.log(PushNotificationState.COMPONENT_NAME, 'change', values);
    context.patchState(values);
  }
}
