/** A consent of the customer. The backend finds the customer by the data beside it. */
export interface CustomerConsent {
  email: string;
  keeInputData: {
    consent: boolean;
    /** Date of birth, "DD.MM.YYYY". */
    gebDat: string;
    name?: string;
    /** Distribution channel: "D", "B" or "E". */
    vertriebsweg?: string;
    /** Contract number, only for the survey consent given at registration. */
    vnr?: string;
    vorname?: string;
  };
}

/**
 * In force when `revocation` is exactly false. OUTPUT/ELEKTRONISCHES_POSTFACH is the postbox, ELEKTRONISCH with
 * VERTRAG the delivery of contract documents by e-mail, with WERBUNG advertising, with KUNDENBEFRAGUNG surveys.
 */
export interface Agreement {
  agreementCategory: string;
  agreementType: string;
  revocation?: boolean;
}

export interface AgreementResult {
  agreementResult?: Agreement[];
}

export interface DseConsentResult {
  /** The user still has to accept the company scheme's data-protection statement. */
  consentDseNeeded: boolean;
}
