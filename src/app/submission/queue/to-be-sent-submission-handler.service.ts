import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { Observable, Subscription, defaultIfEmpty, filter, firstValueFrom, map, merge, skip } from 'rxjs';
import { SessionKeepAliveAdapterService } from '../../backend/app-support/session-keep-alive-adapter.service';
import { AdvisorKeyVaultService } from '../../backend/submission/advisor-key-vault.service';
import { SubmissionAdapterService } from '../../backend/submission/submission-adapter.service';
import { ImageTypeDetectionResult } from '../../backend/submission/submission.model';
import { AppState } from '../../core/app-state/app.state';
import { formatDate } from '../../core/common/dates';
import { sleep } from '../../core/common/helpers';
import { once } from '../../core/common/once';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { DataOwnerService, Visit } from '../../core/data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { Logger } from '../../core/logging/logger';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToastType } from '../../core/messages/message.model';
import { ToasterService } from '../../core/messages/toaster.service';
import { LoadSubmissions } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { underTitle } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';
import { ScannerPage } from '../../device/scanner/scanner-kit';
import { SetDoNotRefreshVirtualScrollForNextTick } from '../../postbox/entries/timeline-entries.actions';
import { SetUserInterventionOfSubmission } from '../../postbox/lists/sent-submissions.actions';
import { ReceiptConverterService } from '../request/receipt-converter.service';
import { SubmissionHandlerService } from '../request/submission-handler.service';
import { RefreshPagesUrisOfCurrentSubmission } from '../unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../unsent/unsent-submissions.state';
import { SentState, ToBeSentSubmission } from './to-be-sent-submission.model';
import {
  DeleteToBeSentSubmission,
  DiscardToBeSentSubmission,
  IncrementRetrys,
  RefreshPagesUrisOfToBeSentSubmissions,
  SwitchState,
} from './to-be-sent-submissions.actions';
import { ToBeSentSubmissionsState } from './to-be-sent-submissions.state';
import { UnusedPagesService } from './unused-pages.service';

const PAUSE_BETWEEN_RETRIES = 10_000;

/**
 * Uploads what waits in the send queue while its owner is signed in. Several uploads may run at once; what fails is
 * tried again at the next login, at a refresh of the timeline and when the user asks for it, without an end.
 */
@Injectable({ providedIn: 'root' })
export class ToBeSentSubmissionHandlerService {
  static readonly COMPONENT_NAME = 'ToBeSentSubmissionHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly keepAlive = inject(SessionKeepAliveAdapterService);
  private readonly submissionAdapter = inject(SubmissionAdapterService);
  private readonly submissionHandler = inject(SubmissionHandlerService);
  private readonly converter = inject(ReceiptConverterService);
  private readonly advisorKeys = inject(AdvisorKeyVaultService);
  private readonly errorMessages = inject(ErrorMessageMapperService);
  private readonly toaster = inject(ToasterService);
  private readonly unusedPages = inject(UnusedPagesService);
  private readonly featureToggles = inject(FeatureToggleService);

  private queueListener?: Subscription;
  /** Ids of the items that are uploaded or discarded at this moment: the stored states may stem from an earlier run. */
  private readonly itemsInHand = new Set<string>();

  readonly initialize = once(async () => {
    this.store.select(SessionState.userLoggedIn).subscribe(loggedIn => {
      if (loggedIn) {
        this.renewPageReferences();
        void this.unusedPages.deleteOnce();
        void this.startListeningOnToBeSentSubmissionStateChanges();
      } else {
        this.queueListener?.unsubscribe();
        this.queueListener = undefined;
      }
    });
  });

  /**
   * The person who has just signed in sees their own recording and queue from now on. The references to the pictures in them
   * may be those of an earlier run, which the scanner does not know any more.
   */
  private renewPageReferences(): void {
    const recording = this.store.selectSnapshot(UnsentSubmissionsState.currentSubmission);
    this.store.dispatch([new RefreshPagesUrisOfCurrentSubmission(recording), new RefreshPagesUrisOfToBeSentSubmissions()]);
  }

  async startListeningOnToBeSentSubmissionStateChanges(): Promise<void> {
    await this.removeQueuedRecording();
    this.queueListener ??= this.store.select(ToBeSentSubmissionsState.toBeSentSubmissions).subscribe(() => this.sendNext());
    await this.startAutomaticRetryOfPendingSubmissions();
    await this.startAutomaticRetryOfFailedSubmissions();
  }

  /** Sends the first item that waits. Its upload changes the queue, and each change calls this again for the next item. */
  private sendNext(): void {
    const next = this.itemsIn('UNSENT').find(({ id }) => !this.itemsInHand.has(id));
    if (next) {
      void this.sendSubmission(next);
    }
  }

  /** The app may have ended after the documents were queued and before their recording was removed. */
  private async removeQueuedRecording(): Promise<void> {
    const recording = this.store.selectSnapshot(UnsentSubmissionsState.currentSubmission);
    const queue = this.store.selectSnapshot(ToBeSentSubmissionsState.toBeSentSubmissions);
    if (recording && queue.some(({ submission }) => submission.clientRequestId === recording.id)) {
      await this.submissionHandler.deleteUnsentSubmission(false);
    }
  }

  /** Never fails: the queue tells how it ended. */
  async sendSubmission(item: ToBeSentSubmission): Promise<void> {
    if (this.itemsInHand.has(item.id)) {
      return;
    }
    this.itemsInHand.add(item.id);
    this.toaster.withdrawToast(item.id);
    const visit = this.dataOwner.startVisit();
    let outcome: SentState | 'SENT' = 'UNSENT';
    let failure = '';
    try {
      await this.switchState(item.id, 'IN_TRANSMISSION');
      outcome = await this.upload(item, visit);
    } catch (error) {
      this.logger.log(ToBeSentSubmissionHandlerService.COMPONENT_NAME, 'Error while sending', error);
      // Otherwise the login has ended, maybe at the insurer: the item waits for the next one.
      if (visit.isCurrent()) {
        failure = underTitle(TEXTS.timeline.headerUnsentSubmissions, this.errorMessages.getErrorMessageFor(error, ' (3)'));
        outcome = 'TRANSMISSION_FAILED';
      }
    }
    this.itemsInHand.delete(item.id);
    if (outcome === 'SENT') {
      await this.tidyUp(item);
    } else {
      await this.switchState(item.id, outcome);
    }
    if (failure) {
      this.notify(item, failure, 'Error');
    }
  }

  /** Nothing may be posted under the login of somebody else: the item then waits for its owner. */
  private async upload(item: ToBeSentSubmission, visit: Visit): Promise<'SENT' | 'UNSENT'> {
    await this.answerUntilNextLogin(item, this.keepAlive.sessionKeepAlive());
    if (!visit.isCurrent()) {
      return 'UNSENT';
    }
    await this.answerUntilNextLogin(item, this.submissionAdapter.createSubmissionForTenant(item));
    return 'SENT';
  }

  /**
   * An upload goes on after a logout, as many people sign out as soon as they have sent something. One that is still not answered
   * when its owner signs in again may never be: it is given up, and made anew. Its id makes that harmless.
   */
  private async answerUntilNextLogin({ id }: ToBeSentSubmission, call: Observable<unknown>): Promise<void> {
    const isOwners = () => this.store.selectSnapshot(ToBeSentSubmissionsState.toBeSentSubmissions).some(item => item.id === id);
    const givenUp = this.store.select(SessionState.userLoggedIn).pipe(
      skip(1),
      filter(loggedIn => loggedIn && isOwners()),
      map(() => {
        throw new Error('No answer until the next login');
      }),
    );
    await firstValueFrom(merge(call.pipe(defaultIfEmpty(undefined)), givenUp));
  }

  /** The insurer has the documents; only now may they leave the device. */
  private async tidyUp(item: ToBeSentSubmission): Promise<void> {
    this.withdrawNotices(item);
    this.markAsAnswered(item.submission.referenceSubmissionId);
    this.store.dispatch(new SetDoNotRefreshVirtualScrollForNextTick());
    this.store.dispatch(new DeleteToBeSentSubmission(item.id));
    await this.deleteWhatBelongsTo(item);
    await firstValueFrom(this.store.dispatch(new LoadSubmissions()));
    this.notify(item, TEXTS.timeline.documentsSent, 'Success');
  }

  /** Until the list says so itself, nobody is asked the same questions again. */
  private markAsAnswered(correctedId: string | undefined): void {
    if (correctedId) {
      const now = formatDate(new Date(), 'DD.MM.YYYY-HH:mm:ss');
      this.store.dispatch(new SetUserInterventionOfSubmission(correctedId, 'RESUBMITTED', now));
    }
  }

  /**
   * Removes one's own item with its documents. False when there is nothing to discard: its upload runs, or has succeeded.
   * Fails when the storage does not forget the item; then all of it stays.
   */
  async discard(id: string): Promise<boolean> {
    const item = this.store.selectSnapshot(ToBeSentSubmissionsState.toBeSentSubmissions).find(queued => queued.id === id);
    if (!item || this.itemsInHand.has(id)) {
      return false;
    }
    this.itemsInHand.add(id);
    try {
      await firstValueFrom(this.store.dispatch(new DiscardToBeSentSubmission(id)));
    } finally {
      this.itemsInHand.delete(id);
      // An item that could not be removed may have been set back for another attempt meanwhile.
      if (this.queueListener) {
        this.sendNext();
      }
    }
    this.withdrawNotices(item);
    // The insurer may have the documents all the same: only the answer was lost.
    this.store.dispatch(new LoadSubmissions());
    await this.deleteWhatBelongsTo(item);
    return true;
  }

  /** What was said about the documents, and about the questions that they are to answer. */
  private withdrawNotices({ id, submission }: ToBeSentSubmission): void {
    this.toaster.withdrawToast(id);
    if (submission.referenceSubmissionId) {
      this.toaster.withdrawToast(submission.referenceSubmissionId);
    }
  }

  /** Only when the item has left the queue. */
  private async deleteWhatBelongsTo({ submission, unsentSubmission }: ToBeSentSubmission): Promise<void> {
    await this.advisorKeys.forget(submission);
    await this.submissionHandler.deleteScanbotPagesForUnsentSubmission(unsentSubmission);
  }

  /** Uploads that the closing of the app has interrupted. */
  async startAutomaticRetryOfPendingSubmissions(): Promise<void> {
    for (const { id } of this.itemsIn('IN_TRANSMISSION')) {
      if (!this.itemsInHand.has(id)) {
        await this.switchState(id, 'TRANSMISSION_FAILED');
      }
    }
  }

  async startAutomaticRetryOfFailedSubmissions(): Promise<void> {
    for (const { id } of this.itemsIn('TRANSMISSION_FAILED')) {
      // While the others had their turn, the user may have sent or deleted it.
      if (this.itemsIn('TRANSMISSION_FAILED').some(item => item.id === id)) {
        this.store.dispatch(new IncrementRetrys(id));
        await this.switchState(id, 'UNSENT');
      }
      await sleep(PAUSE_BETWEEN_RETRIES);
    }
  }

  /** What a photographed page shows. A detection that fails must not disturb the recording. */
  async detectImageType(page: ScannerPage, contractNumber: string): Promise<ImageTypeDetectionResult> {
    if (this.featureToggles.featureDisabled('imageTypeDetection')) {
      return { detectedType: '' };
    }
    const pageTiff = await this.converter.encodeAsTiff([page]);
    try {
      return await firstValueFrom(this.submissionAdapter.detectImageTypeForTenant({ pageTiff, contractNumber }));
    } catch (error) {
      this.logger.log(ToBeSentSubmissionHandlerService.COMPONENT_NAME, 'Error while detecting the type of a page', error);
      return { detectedType: 'undefined' };
    }
  }

  private itemsIn(state: SentState): ToBeSentSubmission[] {
    return this.store.selectSnapshot(ToBeSentSubmissionsState.toBeSentSubmissions).filter(({ sentState }) => sentState === state);
  }

  private async switchState(id: string, sentState: SentState): Promise<void> {
    await firstValueFrom(this.store.dispatch(new SwitchState(id, sentState)));
  }

  /** Not for the eyes of whoever has signed in meanwhile. */
  private notify({ id, dataOwner }: ToBeSentSubmission, text: string, type: ToastType): void {
    if (dataOwner === this.store.selectSnapshot(AppState.dataOwner)) {
      this.store.dispatch(new ShowMessageAsToast(text, type, type === 'Error' ? 'untilClosed' : undefined, id));
    }
  }
}
