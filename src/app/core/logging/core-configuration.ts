/*
 * Holds the shape of the logging configuration, its defaults and the two tokens that carry it.
 * What the app hands over may be partial; merging fills it up, and loggers inject only the
 * complete result. The factory of the second token does the merge when no provider supplies that
 * token directly.
 */
import { InjectionToken, inject } from '@angular/core';
import { LogLevel, LogType } from './log-level';

export interface LogDecoratorConfiguration {
  printArguments: boolean;
  logLevel: LogLevel;
  logType: LogType;
}

export interface CoreConfiguration {
  logLevel: LogLevel;
  /** Dotted path of the level inside the stage-settings file; when set, the logger follows the file. */
  stageConfigLogLevelKey?: string;
  /** Address of the stage-settings file. */
  runtimeEnvironmentUrl?: string;
  logDecorator: LogDecoratorConfiguration;
}

export type CoreUserConfiguration = Partial<Omit<CoreConfiguration, 'logDecorator'>> & {
  logDecorator?: Partial<LogDecoratorConfiguration>;
};

export function mergeCoreConfiguration(config: CoreUserConfiguration): CoreConfiguration {
  // Later spreads win, so a given key replaces its default, even when its value is undefined. The
  // decorator part is merged by itself, because spreading the outer object alone would let {
  // logType: LogType.exit } discard the other two defaults.
  return {
    logLevel: LogLevel.debug,
    ...config,
    logDecorator: { printArguments: true, logLevel: LogLevel.debug, logType: LogType.group, ...config.logDecorator },
  };
}

export const VALDORIA_CORE_USER_CONFIG = new InjectionToken<CoreUserConfiguration>('VALDORIA_CORE_USER_CONFIG');

export const VALDORIA_CORE_CONFIG = new InjectionToken<CoreConfiguration>('VALDORIA_CORE_CONFIG', {
  providedIn: 'root',
  factory: () => {
    const config = inject(VALDORIA_CORE_USER_CONFIG, { optional: true });
    if (!config) {
      console.warn(
        'The ValdoriaCoreModule has not been configured using ValdoriaCoreModule.forRoot().' +
          'This is definitely a bug. Please refer to the documentation.',
      );
    }
    return mergeCoreConfiguration(config ?? {});
  },
});
