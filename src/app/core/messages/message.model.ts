export type ToastType = 'Success' | 'SuccessPermanent' | 'Error' | 'Alert' | 'Info';

/**
 * Milliseconds; 0 until the user closes the toast. Only a success is told on the next pages, too: all else goes with the
 * page that has shown it. What must not be lost stays `onEveryPage`; what would be wrong anywhere else is shown
 * `whileOnPage`, and no longer even when the app itself leads on.
 */
export type ToastDuration = number | 'whileOnPage' | 'onEveryPage';

/** Whoever has left the page of the step must not miss its failure, as nothing else tells it. */
export const durationOfFailure = (step?: AbortSignal): ToastDuration | undefined => (step?.aborted ? 'onEveryPage' : undefined);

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
