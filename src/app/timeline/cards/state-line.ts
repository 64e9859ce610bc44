import { ServiceRequestTimelineGuiData, SubmissionTimelineGuiData } from '../../postbox/entries/timeline-view.model';
import { CardContent } from './timeline-card.component';

/** What submissions and service requests show of their state. */
export function stateLine(data: SubmissionTimelineGuiData | ServiceRequestTimelineGuiData | undefined): Omit<CardContent, 'title'> {
  if (!data) {
    return {};
  }
  const { stateIconClass, isUnread, hasUnhandledError, stateText, stateClass, isStateDoubleLine } = data;
  return {
    badge: stateIconClass === 'Success' || stateIconClass === 'Pdf' ? stateIconClass : undefined,
    // A question of the insurer says more than that there is something new.
    isUnread: isUnread && !hasUnhandledError,
    state: stateText,
    stateClass,
    isDoubleLine: isStateDoubleLine,
  };
}
