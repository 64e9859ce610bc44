import { Observable } from 'rxjs';

/** Asks the backend whether the login's session still lives. The app's composition supplies it. */
export abstract class SessionKeepAlive {
  /** One attempt; fails when there is no session any more, or no answer. */
  abstract sessionKeepAliveOnce(): Observable<unknown>;
}
