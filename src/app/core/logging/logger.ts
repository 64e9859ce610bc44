import { Injectable, inject } from '@angular/core';
import { CoreConfiguration, VALDORIA_CORE_CONFIG } from './core-configuration';
import { LogLevel } from './log-level';
import { LEVEL_OF_CHANNEL, LogChannel, fillZero, formatLogMessage, printLogLine } from './log-line';
import { StageConfigService } from './stage-config.service';

/**
 * The logger of the whole app. Callers never wait for a line: the first one may have to wait for the
 * stage settings, which then decide the level.
 */
@Injectable({ providedIn: 'root' })
export class Logger {
  private readonly baseConfig = inject(VALDORIA_CORE_CONFIG);
  private readonly stageConfig = inject(StageConfigService, { optional: true });
  private config?: CoreConfiguration;

  readonly formatLogMessage = formatLogMessage;
  readonly fillZero = fillZero;

  log(componentName: string, ...values: unknown[]): Promise<void> {
    return this.print('log', componentName, values);
  }

  info(componentName: string, ...values: unknown[]): Promise<void> {
    return this.print('info', componentName, values);
  }

  warn(componentName: string, ...values: unknown[]): Promise<void> {
    return this.print('warn', componentName, values);
  }

  error(componentName: string, ...values: unknown[]): Promise<void> {
    return this.print('error', componentName, values);
  }

  async getConfig(): Promise<CoreConfiguration> {
    const levelKey = this.baseConfig.stageConfigLogLevelKey;
    if (!this.config && levelKey && this.stageConfig) {
      const settings = await this.stageConfig.getSettings();
      const logLevel = levelKey.split('.').reduce<unknown>((value, part) => (value as Record<string, unknown>)[part], settings);
      this.config = { ...this.baseConfig, logLevel: typeof logLevel === 'number' ? logLevel : LogLevel.none };
    }
    return (this.config ??= this.baseConfig);
  }

  private async print(channel: LogChannel, componentName: string, values: unknown[]): Promise<void> {
    try {
      const { logLevel } = await this.getConfig();
      if (LEVEL_OF_CHANNEL[channel] >= logLevel) {
        printLogLine(channel, componentName, values);
      }
    } catch {
      // Without a level nothing is printed. The stage-config service has reported the failed read itself.
    }
  }
}
