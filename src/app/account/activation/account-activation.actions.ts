/** Empties the field of the activation code. */
export class ClearForm {
  static readonly type = '[ACCOUNT_ACTIVATION]: ClearForm';
}
/** A page that asks for these consents begins with those already given. */
export class PresetConsentInForm {
  static readonly type = '[ACCOUNT_ACTIVATION]: PresetConsentInForm';
  constructor(
    readonly consentDocumentsGiven: boolean,
    readonly consentDseGiven: boolean,
  ) {}
}
