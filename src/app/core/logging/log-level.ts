export enum LogLevel {
  all = 0,
  debug = 1,
  info = 2,
  warning = 3,
  error = 4,
  none = 5,
}

/** What a method-logging decorator prints; only the core configuration's `logDecorator` names it. */
export enum LogType {
  entry = 0,
  exit = 1,
  entryAndExit = 2,
  group = 3,
  groupCollapsed = 4,
}
