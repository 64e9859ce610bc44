import { Signal, signal } from '@angular/core';

export interface OneAtATime {
  /** Gives what the action gives, or nothing when another is still running. */
  <T>(action: () => Promise<T>): Promise<T | undefined>;
  /** For buttons that wait with the user. */
  readonly isRunning: Signal<boolean>;
}

/** For what a tap starts: further taps before it has ended, well or badly, belong to the same wish. */
export function oneAtATime(): OneAtATime {
  const isRunning = signal(false);
  const run = async <T>(action: () => Promise<T>): Promise<T | undefined> => {
    if (isRunning()) {
      return undefined;
    }
    isRunning.set(true);
    try {
      return await action();
    } finally {
      isRunning.set(false);
    }
  };
  return Object.assign(run, { isRunning: isRunning.asReadonly() });
}
