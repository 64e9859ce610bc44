/**
 * Requests to change the support form's state: emptying it, or filling in the person or the scope
 * around what is there.
 */
export class ClearForm {
  static readonly type = '[SUPPORT]: ClearForm';
}
export class PreAllocateEmailAndContractNumber {
  static readonly type = '[SUPPORT]: PreAllocateEmailAndContractNumber';
  constructor(
    readonly eMail: string,
    readonly contractNumber: string,
  ) {}
}
export class SetContactScope {
  static readonly type = '[SUPPORT]: SetContactScope';
  constructor(readonly contactScope: string) {}
}
