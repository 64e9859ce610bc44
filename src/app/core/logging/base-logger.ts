/*
 * Prints log lines in the same call, without a promise to wait for. The four public methods differ
 * only in the channel they hand to one private method, which compares that channel's level with
 * the configured one. Because the level comes from the injected configuration alone,
 * StageConfigService can report a failed read here without waiting for that same read.
 */
import { Injectable, inject } from '@angular/core';
import { VALDORIA_CORE_CONFIG } from './core-configuration';
import { LEVEL_OF_CHANNEL, LogChannel, printLogLine } from './log-line';

/** Prints at once, by the built-in level alone: for the service that reads the level's file. */
@Injectable({ providedIn: 'root' })
export class BaseLogger {
  private readonly config = inject(VALDORIA_CORE_CONFIG);

  log(componentName: string, ...values: unknown[]): void {
    this.print('log', componentName, values);
  }

  info(componentName: string, ...values: unknown[]): void {
    this.print('info', componentName, values);
  }

  warn(componentName: string, ...values: unknown[]): void {
    this.print('warn', componentName, values);
  }

  error(componentName: string, ...values: unknown[]): void {
    this.print('error', componentName, values);
  }

  private print(channel: LogChannel, componentName: string, values: unknown[]): void {
    // At level warning (3) a 'log' line (1) is dropped and an 'error' line (4) is printed; none
    // (5) lies above all four channels.
    if (LEVEL_OF_CHANNEL[channel] >= this.config.logLevel) {
      printLogLine(channel, componentName, values);
    }
  }
}
