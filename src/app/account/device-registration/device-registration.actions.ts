/**
 * Changes to the forms of the device registration, carried out by DeviceRegistrationState: two
 * preset a single value, the biometric switch or the username, and one empties both forms.
 */
export class SetBiometricLoginPresetForTanRedeem {
  static readonly type = '[DEVICE_REGISTRATION]: SetBiometricLoginPresetForTanRedeem';
  constructor(readonly biometricLoginPreset: boolean) {}
}
export class PresetUsernameForAccountUserData {
  static readonly type = '[DEVICE_REGISTRATION]: PresetUsernameForAccountUserData';
  constructor(readonly username: string) {}
}
export class ResetDeviceRegistrationState {
  static readonly type = '[DEVICE_REGISTRATION]: ResetDeviceRegistrationState';
}
