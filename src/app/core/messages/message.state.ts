/*
 * Turns message actions into a single pending value in the store. An error value is first
 * translated to text by the error mapper, while the text of a toast is taken over unchanged. The
 * handlers end in one private setter that logs and replaces the whole state, so a newer message
 * overwrites one that nobody has taken yet. Deleting empties the slot; hiding a page message fills
 * it with an empty text instead.
 */
import { Injectable, Injector, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { ErrorMessageMapperService } from '../errors/error-message-mapper.service';
import { Logger } from '../logging/logger';
import * as Message from './message.actions';
import { MessageData, MessageStateModel } from './message.model';

type Context = StateContext<MessageStateModel>;

/** Holds the one pending message until a toast, an alert or the present page has taken it. */
@State<MessageStateModel>({ name: 'message', defaults: {} })
@Injectable()
export class MessageState {
  static readonly COMPONENT_NAME = 'MessageState';

  private readonly logger = inject(Logger);
  private readonly injector = inject(Injector);

  @Selector() static messageData(state: MessageStateModel) {
    return state.messageData;
  }

  @Action(Message.ShowMessage)
  showMessage(context: Context, { errorThing, isError }: Message.ShowMessage) {
    const messageText = this.textFor(errorThing);
    this.set(context, 'ShowMessage', { messageText, isError, showAsAlert: true, showAsToast: false, duration: 0 });
  }

  @Action(Message.ShowMessageAsPageValidation)
  showMessageAsPageValidation(context: Context, { errorThing, isError }: Message.ShowMessageAsPageValidation) {
    const messageText = this.textFor(errorThing);
    this.set(context, 'ShowMessageAsPageValidation', { messageText, isError, showAsAlert: false, showAsToast: false, duration: 0 });
  }

  @Action(Message.ShowMessageAsToast)
  showMessageAsToast(context: Context, { message, type, duration, about }: Message.ShowMessageAsToast) {
    // Only a Success toast keeps its number: with the default of 5000 a Success stays at 5000,
    // while an Info becomes 0. The value 'untilClosed' passes for each type.
    this.set(context, 'ShowMessageAsToast', {
      messageText: message,
      showAsAlert: false,
      showAsToast: true,
      toastType: type,
      duration: type === 'Success' || duration === 'untilClosed' ? duration : 0,
      about,
    });
  }

  @Action(Message.DeleteMessage)
  deleteMessage(context: Context) {
    this.set(context, 'DeleteMessage', undefined);
  }

  @Action(Message.HidePageValidationMessage)
  hidePageValidationMessage(context: Context) {
    this.set(context, 'HidePageValidationMessage', {
      messageText: '',
      isError: false,
      showAsAlert: false,
      showAsToast: false,
      duration: 0,
    });
  }

  private set(context: Context, actionName: string, messageData: MessageData | undefined): void {
    this.logger.log(MessageState.COMPONENT_NAME, actionName, messageData);
    // Replaces instead of patching, so no toast type or subject of the previous message is left
    // behind in the next one.
    context.setState({ messageData });
  }

  /** The mapper leads to services that use the store, which does not exist yet when its states are made. */
  private textFor(errorThing: unknown): string {
    return this.injector.get(ErrorMessageMapperService).getErrorMessageFor(errorThing);
  }
}
