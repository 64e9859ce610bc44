/** "MANUAL_BACK" shows the back arrow, whose click the host page answers. */
export type BackButtonType = 'MANUAL_BACK' | 'NONE' | undefined;
