export type ToastType = 'Success' | 'SuccessPermanent' | 'Error' | 'Alert' | 'Info';

/** Milliseconds; 0 until the user closes the toast, or, when it is about the present page alone, leaves that. */
export type ToastDuration = number | 'whileOnPage';

/** One pending message to the user. Without `showAsAlert` and `showAsToast` the present page shows it. */
export interface MessageData {
  /** HTML; an empty text hides the messages on the page. */
  messageText: string;
  isError?: boolean;
  showAsAlert: boolean;
  showAsToast: boolean;
  toastType?: ToastType;
  duration?: ToastDuration;
}

export interface MessageStateModel {
  messageData?: MessageData;
}
