import { PostboxInfoAction } from '../../postbox/entries/timeline-view.model';
import { TimelineTab } from './list-builder';

/** What the user is shown first: the place where they left, or an entry. Nothing stays at the top. */
export type StartTarget = 'lastPosition' | 'firstDocument' | 'firstErroneousSubmission' | 'firstNewState';

export interface StartView {
  tab: TimelineTab;
  target?: StartTarget;
}

const START_VIEWS: Record<PostboxInfoAction, StartView> = {
  general: { tab: 'input', target: 'lastPosition' },
  inbox: { tab: 'input', target: 'firstDocument' },
  inboxKeepPosition: { tab: 'input', target: 'lastPosition' },
  outbox: { tab: 'output' },
  outboxKeepPosition: { tab: 'output', target: 'lastPosition' },
  questions: { tab: 'output', target: 'firstErroneousSubmission' },
  stateChange: { tab: 'output', target: 'firstNewState' },
};

/** Who receives no letters in the app has nothing to look for in the inbox. */
export function getStartView(action: PostboxInfoAction, receivesLetters: boolean): StartView {
  const view = START_VIEWS[action] ?? { tab: 'input' };
  return receivesLetters ? view : { ...view, tab: 'output' };
}
