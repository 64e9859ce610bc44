/**
 * Set, save, load and forget until when the e-mailed code counts and for whom; TanRequestState
 * handles them, and setting or resetting also saves.
 */
export class SetTanValidUntil {
  static readonly type = '[TAN_REQUEST]: SetTanValidUntil';
  /** `eMail`: the address to which the code was sent. */
  constructor(
    readonly validUntil: number,
    readonly eMail: string,
  ) {}
}
export class SaveTanRequestState {
  static readonly type = '[TAN_REQUEST]: SaveTanRequestState';
}
export class LoadTanRequestState {
  static readonly type = '[TAN_REQUEST]: LoadTanRequestState';
}
export class ResetTanRequestState {
  static readonly type = '[TAN_REQUEST]: ResetTanRequestState';
}
