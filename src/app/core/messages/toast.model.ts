import { ToastType } from './message.model';

interface ToastText {
  /** HTML, as the message. */
  title: string;
  message: string;
}

/** A short notice. A tap closes it. */
export interface PlainToast extends ToastText {
  kind: 'plain';
  type: ToastType;
}

/** A notice over a dimmed page that waits for the user's answer. */
export interface ButtonToast extends ToastText {
  kind: 'question' | 'accept' | 'close-only';
  position: 'toast-center-center' | 'toast-top-header-center';
  yesButtonLabel?: string;
  noButtonLabel?: string;
  yesButtonIsDefault?: boolean;
}

export type Toast = PlainToast | ButtonToast;
