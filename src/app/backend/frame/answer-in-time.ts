import { ObservableInput, firstValueFrom, from } from 'rxjs';
import { withTimeLimit } from './with-time-limit';

/** The answer to a call that the user waits for; fails when none comes in time. */
export function answerInTime<Answer>(call: ObservableInput<Answer>, limit?: number): Promise<Answer> {
  return firstValueFrom(from(call).pipe(withTimeLimit(limit)));
}
