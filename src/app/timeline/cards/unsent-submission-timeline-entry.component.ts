/*
 * Shows the card for documents that are being sent. The entry goes straight to the frame, which
 * takes date and height from it, while the words are the same for every such entry.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { CardContent, TimelineCardComponent } from './timeline-card.component';

/** Documents that are on their way to the insurer. There is nothing to open yet. */
@Component({
  selector: 'app-unsent-submission-timeline-entry',
  imports: [TimelineCardComponent],
  template: `<app-timeline-card [entry]="timelineEntry()" [content]="content" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnsentSubmissionTimelineEntryComponent {
  readonly timelineEntry = input.required<TimelineViewEntry>();

  /**
   * A plain object suffices, as nothing in it depends on the entry.
   */
  protected readonly content: CardContent = {
    icon: 'cloud-arrow-up-duotone',
    title: TEXTS.timeline.documentsFrom,
    state: TEXTS.timeline.state.sent,
    isTicker: true,
  };
}
