export class SetBiometricLoginPresetForAccountData {
  static readonly type = '[USER_REGISTRATION]: SetBiometricLoginPresetForAccountData';
  constructor(readonly biometricLoginPreset: boolean) {}
}
/** The registration was cancelled: its other entries save typing when it is begun again. */
export class ForgetRegistrationPassword {
  static readonly type = '[USER_REGISTRATION]: ForgetRegistrationPassword';
}
/** The registration has ended. What is asked for later too, elsewhere, stays. */
export class ResetRegistrationForms {
  static readonly type = '[USER_REGISTRATION]: ResetRegistrationForms';
}
