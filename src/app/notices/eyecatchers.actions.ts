/** Replaces a notice with the same id. One that cannot be hidden counts as unread again. */
export class AddEyecatcher {
  static readonly type = '[EYECATCHERS]: AddEyecatcher';
  constructor(
    readonly id: string,
    readonly title: string,
    readonly text: string,
    readonly timestamp: string,
    readonly image: string,
    readonly closeButtonTitle: string,
    readonly hideable: boolean,
    readonly hideAllways: boolean,
  ) {}
}
export class DeleteEyecatcher {
  static readonly type = '[EYECATCHERS]: DeleteEyecatcher';
  constructor(readonly id: string) {}
}
export class HideEyecatcher {
  static readonly type = '[EYECATCHERS]: HideEyecatcher';
  constructor(readonly id: string) {}
}
export class UnHideEyecatcher {
  static readonly type = '[EYECATCHERS]: UnHideEyecatcher';
  constructor(readonly id: string) {}
}
/** Whoever put up the notice learns from it what the user chose, and clears it then. */
export class EyecatcherClosed {
  static readonly type = '[EYECATCHERS]: EyecatcherClosed';
  constructor(
    readonly id: string,
    readonly buttonClicked: boolean,
  ) {}
}
export class ClearEyecatcherClosed {
  static readonly type = '[EYECATCHERS]: ClearEyecatcherClosed';
  constructor(readonly id: string) {}
}
export class SaveEyecatchersState {
  static readonly type = '[EYECATCHERS]: SaveEyecatchersState';
}
export class LoadEyecatchersState {
  static readonly type = '[EYECATCHERS]: LoadEyecatchersState';
}
