/*
 * Builds the card for a submission that has been sent. The view data of the entry pass through
 * stateLine, which gives badge, unread mark and state; icon, title and tag are added to that here.
 * As content is a computed that reads timelineEntry(), an entry with new data gives new content
 * without further calls.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { SUBMISSION_ICONS } from '../../postbox/rules/card-icons';
import { SentEntryCard } from './sent-entry-card';
import { stateLine } from './state-line';
import { CardContent, TimelineCardComponent } from './timeline-card.component';

/** Documents that have reached the insurer. */
@Component({
  selector: 'app-sent-submission-timeline-entry',
  imports: [TimelineCardComponent],
  templateUrl: './sent-entry-card.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SentSubmissionTimelineEntryComponent extends SentEntryCard {
  static readonly COMPONENT_NAME = 'SentSubmissionTimelineEntryComponent';

  protected readonly componentName = SentSubmissionTimelineEntryComponent.COMPONENT_NAME;
  protected readonly content = computed<CardContent>(() => {
    const { isVBSubmission, submissionTimelineGuiData: data } = this.timelineEntry();
    // Without view data both comparisons are false and the tag stays away. 'Error' gives the tag
    // but no badge, as stateLine lets just 'Success' and 'Pdf' through.
    const isUrgent = data?.stateIconClass === 'PartlySuccess' || data?.stateIconClass === 'Error';
    return {
      ...stateLine(data),
      icon: SUBMISSION_ICONS[data?.iconClass ?? ''],
      title: isVBSubmission ? TEXTS.timeline.customerDocumentsFrom : TEXTS.timeline.documentsFrom,
      tag: isUrgent ? TEXTS.timeline.urgent : undefined,
    };
  });
}
