/**
 * NGXS actions for the login forms: LoginState handles them and leaves the values that they do not
 * concern as they are.
 */
export class ResetLoginForm {
  static readonly type = '[LOGIN]: ResetLoginForm';
}
export class PreAllocateEmailInLoginForm {
  static readonly type = '[LOGIN]: PreAllocateEmailInLoginForm';
  constructor(readonly eMail: string) {}
}
export class SetPasswordInLoginForm {
  static readonly type = '[LOGIN]: SetPasswordInLoginForm';
  constructor(readonly password: string) {}
}
export class ResetLoginTanForm {
  static readonly type = '[LOGIN]: ResetLoginTanForm';
}
