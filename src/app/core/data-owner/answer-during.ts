import { ObservableInput, firstValueFrom, from } from 'rxjs';
import { Visit } from './data-owner.service';

/** Rejects when the person has signed out until the answer is there: nobody may go on with it then. */
export async function answerDuring<T>(visit: Visit, call: ObservableInput<T>): Promise<T> {
  const answer = await firstValueFrom(from(call));
  if (!visit.isCurrent()) {
    throw new Error('The answer belongs to a former visit');
  }
  return answer;
}
