import { StateClass } from '../data-owner/data-owner.service';

/** A service that start-up starts without waiting for it. `logName` stands in the log when the start fails. */
export interface StartUpService {
  logName: string;
  start: () => Promise<unknown>;
}

/** What start-up needs of higher folders. The app's composition supplies it. */
export abstract class StartUpParts {
  /** Load actions of the stored states, in the order in which they are loaded. */
  abstract readonly loadActions: (new () => object)[];
  /** Stored entries whose loss the user must hear of: after a restart everything else works as before. */
  abstract readonly keysWorthAnAlert: string[];
  /** States that outlast a reset of the app. */
  abstract readonly lastingStates: StateClass[];
  /** The services that the choice of the first page needs, in their starting order. */
  abstract services(): StartUpService[];
  /** Those of the features, also in their starting order. They are many, and lie in a file of their own. */
  abstract loadFeatureServices(): Promise<StartUpService[]>;
  /** Asks the backend; the answer and its maintenance notice are kept in the session state. */
  abstract isAppVersionSupported(): Promise<boolean>;
}
