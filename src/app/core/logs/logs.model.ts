/**
 * Describes the log as the store holds it: one list of timestamped texts, each of one kind.
 */
export type LogStatementType = 'EXCEPTION' | 'VISITED_PAGE' | 'ADDITIONAL_INFO' | 'NETWORK_STATE_CHANGE';

export interface LogStatement {
  /** Local time, "DD.MM.YYYY-HH:mm:ss.SSS" */
  timestamp: string;
  type: LogStatementType;
  text: string;
}

export interface LogsStateModel {
  /** The oldest first. */
  logs: LogStatement[];
}
