/**
 * NGXS actions around the time until which the e-mailed code counts: setting and resetting it both
 * end in the save action.
 */
export class SetTanValidUntil {
  static readonly type = '[WEBPOSTFACH_TAN_REQUEST]: SetTanValidUntil';
  constructor(readonly validUntil: number) {}
}
export class WebpostfachResetTanRequestState {
  static readonly type = '[WEBPOSTFACH_TAN_REQUEST]: WebpostfachResetTanRequestState';
}
export class WebpostfachSaveTanRequestState {
  static readonly type = '[WEBPOSTFACH_TAN_REQUEST]: WebpostfachSaveTanRequestState';
}
