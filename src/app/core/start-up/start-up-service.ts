import { InjectionToken } from '@angular/core';

/** A service that start-up starts without waiting for it. `logName` stands in the log when its start fails. */
export interface StartUpService {
  logName: string;
  start: () => Promise<unknown>;
}

/** The services of the features, in their starting order; the app's composition supplies them. */
export const START_UP_SERVICES = new InjectionToken<() => StartUpService[]>('START_UP_SERVICES');
