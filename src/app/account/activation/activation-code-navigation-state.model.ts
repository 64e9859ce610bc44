/** Handed to the page of the activation code: where the user is led once the account is activated. What is missing counts as false. */
export interface ActivationCodeNavigationState {
  continueToEvkConsent?: boolean;
  continueToDocumentConsent?: boolean;
  continueToEgaConsent?: boolean;
  /** Once contracts have been loaded, as with the two that follow. */
  continueToCertificate?: boolean;
  continueToCertificateDispatcher?: boolean;
  continueToContract?: boolean;
  /** Handed on to the pages of the consents. */
  calledFromTabPage?: boolean;
}
