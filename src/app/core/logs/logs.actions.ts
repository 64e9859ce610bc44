/*
 * Actions for the logs in the store: adding carries a kind and a text but no time, while saving
 * and loading carry nothing.
 */
import { LogStatementType } from './logs.model';

export class AddLogStatement {
  static readonly type = '[LOGS]: AddLogStatement';
  constructor(
    readonly type: LogStatementType,
    readonly text: string,
  ) {}
}
export class SaveLogsState {
  static readonly type = '[LOGS]: SaveLogsState';
}
export class LoadLogsState {
  static readonly type = '[LOGS]: LoadLogsState';
}
