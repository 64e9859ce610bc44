/**
 * An action that tells the store which eyecatcher to delete, by id.
 */
export class DeleteEyecatcher {
  static readonly type = '[EYECATCHERS]: DeleteEyecatcher';
  constructor(readonly id: string) {}
}
