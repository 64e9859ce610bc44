export type ToastType = 'Success' | 'SuccessPermanent' | 'Error' | 'Alert' | 'Info';

/**
 * How long a notice stays, in milliseconds; 0 until it has been read. That is what was in sight for a second before the user
 * did something: it makes way for the next notice, the next page and the next try. What comes when nobody waits for it
 * stays `untilClosed`.
 */
export type ToastDuration = number | 'untilClosed';

/** One pending message to the user. Without `showAsAlert` and `showAsToast` the present page shows it. */
export interface MessageData {
  /** HTML; an empty text hides the messages on the page. */
  messageText: string;
  isError?: boolean;
  showAsAlert: boolean;
  showAsToast: boolean;
  toastType?: ToastType;
  duration?: ToastDuration;
  /** What the toast tells of. Without it, that is its text. */
  about?: string;
}

export interface MessageStateModel {
  messageData?: MessageData;
}
