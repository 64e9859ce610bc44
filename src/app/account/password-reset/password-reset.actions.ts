/**
 * Each action here changes just one form of PasswordResetState: three empty theirs, and the last
 * one puts an address into the user name form.
 */
export class ResetNewPasswordData {
  static readonly type = '[PASSWORD_RESET]: ResetNewPasswordData';
}
export class ResetUnlockCodeData {
  static readonly type = '[PASSWORD_RESET]: ResetUnlockCodeData';
}
export class ResetResetPasswordNewDeviceData {
  static readonly type = '[PASSWORD_RESET]: ResetResetPasswordNewDeviceData';
}
export class PreAllocateEmailInUsernameForm {
  static readonly type = '[PASSWORD_RESET]: PreAllocateEmailInUsernameForm';
  constructor(readonly eMail: string) {}
}
