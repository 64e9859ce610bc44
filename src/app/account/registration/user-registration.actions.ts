export class SetBiometricLoginPresetForAccountData {
  static readonly type = '[USER_REGISTRATION]: SetBiometricLoginPresetForAccountData';
  constructor(readonly biometricLoginPreset: boolean) {}
}
