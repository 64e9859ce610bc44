import { Store } from '@ngxs/store';
import { sleep } from '../common/helpers';
import { AddLogStatement } from '../logs/logs.actions';

const DELAY = 2000;

/** For failures of a start-up, which has enough to do: they are recorded when it is over. */
export async function recordLater(store: Store, text: string): Promise<void> {
  await sleep(DELAY);
  store.dispatch(new AddLogStatement('EXCEPTION', text));
}
