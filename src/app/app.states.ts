import { AppState } from './core/app-state/app.state';
import { LogsState } from './core/logs/logs.state';
import { SessionState } from './core/session-state/session.state';
import { UserState } from './core/user-state/user.state';

/** The states that exist from the start. Pages of features bring theirs with them. */
export const states = [AppState, SessionState, UserState, LogsState];
