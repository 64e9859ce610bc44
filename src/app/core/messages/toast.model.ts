import { ToastType } from './message.model';

interface ToastText {
  /** HTML, as the message. */
  title: string;
  message: string;
}

/** A short notice that closes by itself, or when the user taps it. */
export interface PlainToast extends ToastText {
  kind: 'plain';
  type: ToastType;
  /** Milliseconds on the screen; 0 until the user closes it. */
  duration: number;
  /** Means nothing on any other page, and goes with its own. */
  isOfPage: boolean;
  /** Goes with the page that has shown it, but not before the user has had it in sight. */
  goesWithPage: boolean;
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
