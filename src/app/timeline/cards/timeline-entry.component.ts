/*
 * Decides which card an entry of the timeline gets. The computed card asks the entry rules one
 * after the other and reduces the entry to a key, by which one of the imported card components can
 * be chosen. Two outputs carry an entry up to the parent, one for its details and one for its
 * button.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';
import { Logger } from '../../core/logging/logger';
import * as rules from '../../postbox/entries/rules/entry-rules';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { DocumentTimelineEntryComponent } from './document-timeline-entry.component';
import { FailedUnsentSubmissionTimelineEntryComponent } from './failed-unsent-submission-timeline-entry.component';
import { SentServiceRequestTimelineEntryComponent } from './sent-service-request-timeline-entry.component';
import { SentSubmissionTimelineEntryComponent } from './sent-submission-timeline-entry.component';
import { UnsentSubmissionTimelineEntryComponent } from './unsent-submission-timeline-entry.component';

/** Shows an entry of the timeline on the card for its kind. What still waits to be sent has none. */
@Component({
  selector: 'app-timeline-entry',
  imports: [
    DocumentTimelineEntryComponent,
    FailedUnsentSubmissionTimelineEntryComponent,
    SentServiceRequestTimelineEntryComponent,
    SentSubmissionTimelineEntryComponent,
    UnsentSubmissionTimelineEntryComponent,
  ],
  templateUrl: './timeline-entry.component.html',
  styles: `
    :host {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimelineEntryComponent implements OnInit {
  static readonly COMPONENT_NAME = 'TimelineEntryComponent';

  private readonly logger = inject(Logger);

  readonly timelineEntry = input<TimelineViewEntry>();
  readonly showDetailsEvent = output<TimelineViewEntry>();
  readonly buttonEvent = output<TimelineViewEntry>();

  /**
   * The first rule that fits wins, so their order counts if an entry could meet two. Documents
   * still to be sent are keyed by their own state, which tells those on their way from those that
   * failed. Without an entry the key is undefined.
   */
  protected readonly card = computed(() => {
    const entry = this.timelineEntry();
    if (rules.isDocumentEntry(entry)) {
      return 'document';
    }
    if (rules.isSentSubmissionEntry(entry)) {
      return 'submission';
    }
    if (rules.isSentServiceRequestEntry(entry)) {
      return 'serviceRequest';
    }
    return rules.isToBeSentSubmissionEntry(entry) ? entry?.state : undefined;
  });

  /**
   * Inputs are not yet set in the constructor. This hook runs once, so an entry that is exchanged
   * later is not logged.
   */
  ngOnInit(): void {
    this.logger.log(TimelineEntryComponent.COMPONENT_NAME, 'Entry', this.timelineEntry());
  }
}
