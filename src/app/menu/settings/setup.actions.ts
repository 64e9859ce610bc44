// The settings page fills its form with the stored preferences.
export class PreAllocateEmailPresetInSetupForm {
  /**
   * NGXS finds the handlers of an action by this string, so no two actions may share one.
   */
  static readonly type = '[SETUP]: PreAllocateEmailPresetInSetupForm';
  constructor(readonly value: boolean) {}
}
export class PreAllocateBiometricLoginPresetInSetupForm {
  static readonly type = '[SETUP]: PreAllocateBiometricLoginPresetInSetupForm';
  constructor(readonly value: boolean) {}
}
export class PreAllocateAutomaticBarcodePresetInSetupForm {
  static readonly type = '[SETUP]: PreAllocateAutomaticBarcodePresetInSetupForm';
  constructor(readonly value: boolean) {}
}
export class PreAllocateAutoSnappingPresetInSetupForm {
  static readonly type = '[SETUP]: PreAllocateAutoSnappingPresetInSetupForm';
  constructor(readonly value: boolean) {}
}
/**
 * Also puts the switch back: `AdviserMode` sends it with the mode as it stands when the user
 * decides against switching off.
 */
export class PreAllocateVBSubmissionPresetInSetupForm {
  static readonly type = '[SETUP]: PreAllocateVBSubmissionPresetInSetupForm';
  constructor(readonly value: boolean) {}
}
/**
 * `AdviserMode` sends an empty string once the card has closed, so that the typed code does not
 * stay in the form's part of the store.
 */
export class PreAllocateVBCodeInSetupForm {
  static readonly type = '[SETUP]: PreAllocateVBCodeInSetupForm';
  constructor(readonly value: string) {}
}
/** Biometric login has been switched on or off elsewhere. */
export class SetBiometricLoginPresetForSetup {
  static readonly type = '[SETUP]: SetBiometricLoginPresetForSetup';
  /**
   * The payload has a name of its own here, so a handler cannot read `value` as with the actions
   * above.
   */
  constructor(readonly biometricLoginPreset: boolean) {}
}

// Change of e-mail address and password
export class PreAllocateCurrentPasswordInSetupForm {
  static readonly type = '[SETUP]: PreAllocateCurrentPasswordInSetupForm';
  constructor(readonly value: string) {}
}
/**
 * Carries no payload; the type alone tells the handler what to do.
 */
export class ResetChangeUsernamePasswordData {
  static readonly type = '[SETUP]: ResetChangeUsernamePasswordData';
}

// Password that confirms the deletion of the account, or its withdrawal
export class PreAllocatePasswordInCheckPasswordForm {
  static readonly type = '[SETUP]: PreAllocatePasswordInCheckPasswordForm';
  constructor(readonly value: string) {}
}
export class ResetCheckPasswordData {
  static readonly type = '[SETUP]: ResetCheckPasswordData';
}
