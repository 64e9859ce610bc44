import { ToastDuration, ToastType } from './message.model';

/** Shows an alert with the text that belongs to an error value or error key. */
export class ShowMessage {
  static readonly type = '[MESSAGE]: ShowMessage';
  constructor(
    readonly errorThing: unknown,
    readonly isError = false,
  ) {}
}
/** The same on the present page. */
export class ShowMessageAsPageValidation {
  static readonly type = '[MESSAGE]: ShowMessageAsPageValidation';
  constructor(
    readonly errorThing: unknown,
    readonly isError = false,
  ) {}
}
/**
 * The text is shown as it is. A number of milliseconds counts for the type "Success" alone. Whoever tells something that may
 * change says what it is `about`: the next toast about the same takes its place, and `withdrawToast` takes it back.
 */
export class ShowMessageAsToast {
  static readonly type = '[MESSAGE]: ShowMessageAsToast';
  constructor(
    readonly message: string,
    readonly type: ToastType,
    readonly duration: ToastDuration = 5000,
    readonly about?: string,
  ) {}
}
export class DeleteMessage {
  static readonly type = '[MESSAGE]: DeleteMessage';
}
export class HidePageValidationMessage {
  static readonly type = '[MESSAGE]: HidePageValidationMessage';
}
