import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Actions, Store, createSelector, ofActionDispatched } from '@ngxs/store';
import { getActionTypeFromInstance } from '@ngxs/store/plugins';
import { once } from '../../core/common/once';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { AddDocuments } from '../lists/documents.actions';
import { DocumentsState } from '../lists/documents.state';
import { AddSentServiceRequests } from '../lists/sent-service-requests.actions';
import { SentServiceRequestState } from '../lists/sent-service-requests.state';
import { AddSentSubmissions, SetUserInterventionOfSubmission } from '../lists/sent-submissions.actions';
import { SentSubmissionsState } from '../lists/sent-submissions.state';
import { IncrementRetrys, SwitchState } from '../../submission/queue/to-be-sent-submissions.actions';
import { ToBeSentSubmissionsState } from '../../submission/queue/to-be-sent-submissions.state';
import * as Timeline from './timeline-entries.actions';

/** Characters on one line of a card, by the greatest width of the window. */
const LINE_LENGTHS = [
  { width: 320, title: 18, state: 25 },
  { width: 360, title: 22, state: 30 },
  { width: 400, title: 23, state: 32 },
  { width: Infinity, title: 26, state: 36 },
];

const CHANGES = [
  ...Object.values(Timeline),
  AddDocuments,
  AddSentSubmissions,
  SetUserInterventionOfSubmission,
  AddSentServiceRequests,
] as const;

/** As one value: a reset empties all three lists, and no empty list may be combined with a former full one. */
const insurerLists = createSelector(
  [SentSubmissionsState.submissions, DocumentsState.documents, SentServiceRequestState.serviceRequests],
  (submissions, documents, serviceRequests) => ({ submissions, documents, serviceRequests }),
);

/** Feeds the timeline: whatever changes in the send queue or in one of the insurer's lists shows at once. */
@Injectable({ providedIn: 'root' })
export class TimelineHandlerService {
  static readonly COMPONENT_NAME = 'TimelineHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly actions = inject(Actions);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly window = inject(DOCUMENT).defaultView;

  async initialize(): Promise<void> {
    this.setLineLengthFromWindowSize();
    this.watch();
  }

  private readonly watch = once(() => {
    this.actions
      .pipe(ofActionDispatched(...CHANGES))
      .subscribe(change => this.logger.log(TimelineHandlerService.COMPONENT_NAME, getActionTypeFromInstance(change) ?? '', change));
    // For another person the state of the timeline begins anew, without the length of the lines.
    this.dataOwner.personChanged$.subscribe(() => this.setLineLengthFromWindowSize());
    this.store
      .select(ToBeSentSubmissionsState.toBeSentSubmissions)
      .subscribe(queue => this.store.dispatch(new Timeline.ReplaceToBeSentSubmissionsInTimeline(queue)));
    this.store.select(insurerLists).subscribe(({ submissions, documents, serviceRequests }) => {
      this.store.dispatch([
        new Timeline.ReplaceSentSubmissionsInTimeline(submissions, documents),
        new Timeline.ReplaceSentServiceRequestsInTimeline(serviceRequests, documents),
        new Timeline.ReplaceDocumentsInTimeline(documents, submissions, serviceRequests),
      ]);
    });
  });

  setLineLengthFromWindowSize(): void {
    const width = this.window?.innerWidth ?? Infinity;
    const { title, state } = LINE_LENGTHS.find(length => width <= length.width)!;
    this.store.dispatch([new Timeline.SetLineLengthTitle(title), new Timeline.SetLineLengthState(state)]);
  }

  /** For documents that could not be sent: the queue takes them up again. Another item stays as it is. */
  async resendSubmission(id: string | undefined): Promise<void> {
    this.logger.log(TimelineHandlerService.COMPONENT_NAME, 'resendSubmission', id);
    if (!id) {
      throw new Error('Can not send submission, no entryId!');
    }
    const queue = this.store.selectSnapshot(ToBeSentSubmissionsState.toBeSentSubmissions);
    if (queue.some(item => item.id === id && item.sentState === 'TRANSMISSION_FAILED')) {
      this.store.dispatch([new IncrementRetrys(id), new SwitchState(id, 'UNSENT')]);
    }
  }
}
