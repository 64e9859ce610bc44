/*
 * Decides which hints about the timeline to show, and leads to the papers that one of them speaks
 * of. `check` looks at two hints independently: the one on filters comes from the content service
 * and arrives later, the one on merged documents has fixed texts and needs a fitting entry. A
 * press on the button of the second comes out through `documentsAsked$`, which ends when the
 * service is destroyed. Its subscriber has to call `openFirstDocuments` with the entries, as
 * nothing here connects the two.
 */
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { Observable, filter } from 'rxjs';
import { DeepLinkHandlerService } from '../../backend/push/deep-link-handler.service';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { TEXTS } from '../../core/texts/text-table';
import { ClearEyecatcherClosed } from '../../notices/eyecatchers.actions';
import { EyecatchersHandlerService } from '../../notices/eyecatchers-handler.service';
import { idFirstTimeDocumentMergeInfoRead, idFirstTimeFiltersInfoRead } from '../../notices/eyecatchers.model';
import { EyecatchersState } from '../../notices/eyecatchers.state';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { ToldHintsService } from './told-hints.service';

/** Explains what is new in the timeline, once to everybody. Each timeline page has one of its own. */
@Injectable()
export class FirstTimeHintsService {
  static readonly COMPONENT_NAME = 'FirstTimeHintsService';

  private readonly store = inject(Store);
  private readonly eyecatchers = inject(EyecatchersHandlerService);
  private readonly deepLinks = inject(DeepLinkHandlerService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly toldHints = inject(ToldHintsService);

  /** The user wants to see an entry of the kind that the hint told of. */
  readonly documentsAsked$: Observable<unknown> = this.store.select(EyecatchersState.getEyecatcherClosed).pipe(
    filter(closed => closed?.id === idFirstTimeDocumentMergeInfoRead && closed.buttonClicked),
    takeUntilDestroyed(),
  );

  /**
   * Returns before the hint on filters has been read; the hint on merged documents is decided at
   * once.
   */
  check(entries: readonly TimelineViewEntry[]): void {
    void this.checkFirstTimeFilters();
    this.checkFirstTimeDocumentMerge(entries);
  }

  /** The timeline does not wait for it. */
  private async checkFirstTimeFilters(): Promise<void> {
    // mayTell is asked last, so only for a hint that has not been read yet.
    if (this.store.selectSnapshot(EyecatchersState.isFirstTimeFiltersInfoRead) || !this.toldHints.mayTell(idFirstTimeFiltersInfoRead)) {
      return;
    }
    // Begun before the request and asked after it. If the visit has ended while the hint was
    // loading, the hint is dropped instead of being shown to somebody else.
    const visit = this.dataOwner.startVisit();
    const hint = await this.eyecatchers.getEyecatcherContentNode('stoerer/stoerer-postfach-filter');
    if (visit.isCurrent()) {
      this.eyecatchers.addEyecatcherFromCms(idFirstTimeFiltersInfoRead, hint, true);
    }
  }

  /**
   * Without an entry that shows an answer nothing is told, and a later check with other entries
   * can still tell it.
   */
  private checkFirstTimeDocumentMerge(entries: readonly TimelineViewEntry[]): void {
    const isKnown = this.store.selectSnapshot(EyecatchersState.isFirstTimeDocumentMergeInfoRead);
    if (isKnown || !entries.some(showsAnswer) || !this.toldHints.mayTell(idFirstTimeDocumentMergeInfoRead)) {
      return;
    }
    const { title, text, closeButtonTitle } = TEXTS.submissionOverview.firstTimeDocumentMerge;
    this.eyecatchers.addEyecatcherFromText(idFirstTimeDocumentMergeInfoRead, title, text, '', '', closeButtonTitle, true, false);
  }

  /**
   * Opens the first fitting entry in the order of the list. If an entry has both, the service
   * request goes before the submission; if none fits, the empty object leaves both undefined and
   * nothing opens.
   */
  async openFirstDocuments(entries: readonly TimelineViewEntry[]): Promise<void> {
    // The store gives its present value to each new subscriber. A closed hint left in it would let
    // the same press count again on the next timeline page.
    this.store.dispatch(new ClearEyecatcherClosed(idFirstTimeDocumentMergeInfoRead));
    const { serviceRequest, submission } = entries.find(showsAnswer) ?? {};
    if (serviceRequest) {
      await this.deepLinks.navigateToPageOfServiceRequest(serviceRequest.serviceRequestId);
    } else if (submission) {
      await this.deepLinks.navigateToPageOfSubmission(submission.submissionId);
    }
  }
}

/** What was sent stands together with the insurer's answer. */
function showsAnswer({ serviceRequestTimelineGuiData, submissionTimelineGuiData }: TimelineViewEntry): boolean {
  // One of the two flags is enough. An entry without such data counts as showing no answer.
  return !!serviceRequestTimelineGuiData?.serviceRequestContainsDocuments || !!submissionTimelineGuiData?.submissionContainsClaims;
}
