/**
 * Setting the lock flag makes the state dispatch the save action itself.
 */
export class SetUnlockCodeLocked {
  static readonly type = '[UNLOCK_CODE_REQUEST]: SetUnlockCodeLocked';
  constructor(readonly locked: boolean) {}
}
export class SaveUnlockCodeRequestState {
  static readonly type = '[UNLOCK_CODE_REQUEST]: SaveUnlockCodeRequestState';
}
