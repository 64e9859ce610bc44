/*
 * Turns a channel, a component name and values into one styled console call. It also maps each
 * channel to a level, which the loggers compare with their own before they call here; this code
 * prints whatever it gets.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { describeError } from '../errors/describe-error';
import { LogLevel } from './log-level';

export type LogChannel = 'log' | 'info' | 'warn' | 'error';

export const LEVEL_OF_CHANNEL: Record<LogChannel, LogLevel> = {
  log: LogLevel.debug,
  info: LogLevel.info,
  warn: LogLevel.warning,
  error: LogLevel.error,
};

/**
 * One style for each %c in the header, in the same order. With one too few, the console would take
 * the first logged value as a style instead of printing it.
 */
const HEADER_STYLES = [
  'color: #666; font-weight: bold;',
  'color: #3e876c; font-weight: bold',
  'color:#666; font-weight:bold;',
  'color: #3e5887; font-weight: bold;',
  'color: #666; font-weight: bold;',
];

export function fillZero(value: number): string {
  return value < 10 ? `0${value}` : `${value}`;
}

export function formatLogMessage(componentName: string): string {
  const now = new Date();
  const time = [now.getHours(), now.getMinutes(), now.getSeconds()].map(fillZero).join(':');
  return `%c[%c${time}%c|%c${componentName}%c]`;
}

/** A phone keeps what is printed in its own log, where the headers of an answer, with their tokens, must not stand. */
export function printable(value: unknown): unknown {
  // Applied to each top-level value only: a failed response nested inside another object passes
  // through as it is.
  return value instanceof HttpErrorResponse ? describeError(value) : value;
}

export function printLogLine(channel: LogChannel, componentName: string, values: unknown[]): void {
  console[channel](formatLogMessage(componentName), ...HEADER_STYLES, ...values.map(printable));
}
