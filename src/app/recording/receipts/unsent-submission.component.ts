/*
 * Lists the documents of the current submission and decides which of them is open. A single signal
 * holds the open one, so opening a document closes the other. It changes in two ways: the user
 * taps a row, or the store reports a submission whose documents have changed. In the second case a
 * flag, set by the latest page action and cleared by a tap on a row or a deletion, tells whether
 * to stay with the current document or to go to the last one.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { distinctUntilChanged, filter } from 'rxjs';
import { isDefined } from '../../core/common/helpers';
import { UnsentSubmission, describeContent } from '../../submission/unsent/unsent-submission.model';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';
import { ExpandableComponent } from '../../ui/expandable/expandable.component';
import { UnsentReceiptContentComponent } from './unsent-receipt-content.component';
import { UnsentReceiptHeaderComponent } from './unsent-receipt-header.component';

/** Instead of an id: the only document there is. */
const ONLY_ONE = 'onlyOne';

/** The documents of the submission that is being recorded, at most one of them open. */
@Component({
  selector: 'app-unsent-submission',
  imports: [ExpandableComponent, UnsentReceiptContentComponent, UnsentReceiptHeaderComponent],
  template: `
    @for (receipt of currentSubmission()?.unsentReceipts; track receipt.id) {
      @let isExpanded = expandedReceipt() === receipt.id || expandedReceipt() === '${ONLY_ONE}';
      <app-unsent-receipt-header
        [receipt]="receipt"
        [receiptIndex]="$index + 1"
        [isExpanded]="isExpanded"
        (headerClickedEvent)="toggleReceipt(receipt.id)"
        (deleteReceiptEvent)="deleteReceipt($event)"
      />
      <app-expandable withTransition transitionFast [expanded]="isExpanded">
        <app-unsent-receipt-content
          [receipt]="receipt"
          [addPagePossible]="addPagePossible()"
          (addPageEvent)="addPage($event)"
          (pictureDeletedEvent)="keepReceiptOpenAfterManipulation = true"
          (openPreviewCallbackEvent)="openPreviewCallbackEvent.emit()"
        />
      </app-expandable>
    }
  `,
  styles: `
    :host {
      display: block;
      border-top: 1px solid var(--app-border);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnsentSubmissionComponent {
  static readonly COMPONENT_NAME = 'UnsentSubmissionComponent';

  private readonly store = inject(Store);

  readonly addPagePossible = input(false, { transform: booleanAttribute });
  readonly addPageEvent = output<{ receiptId: string }>();
  /**
   * The store is not touched here; the row goes once the submission has changed.
   */
  readonly deleteReceiptEvent = output<{ receiptId: string }>();
  readonly toggleReceiptCallbackEvent = output<string>();
  readonly openPreviewCallbackEvent = output<void>();

  protected readonly currentSubmission = this.store.selectSignal(UnsentSubmissionsState.currentSubmission);
  /** Nothing is open at first. */
  protected readonly expandedReceipt = signal('');
  /** The last change came from a page that was added or deleted. */
  protected keepReceiptOpenAfterManipulation = false;
  /**
   * Keeps the submission found at the start from opening a document.
   */
  private isFirst = true;

  /**
   * The subscription has to be made here, as takeUntilDestroyed without an argument needs the
   * injection context. The store emits its present value at once, which works because the fields
   * are initialised before this body runs.
   */
  constructor() {
    this.store
      .select(UnsentSubmissionsState.currentSubmission)
      .pipe(
        filter(isDefined),
        // What the user has closed meanwhile stays closed.
        distinctUntilChanged((former, present) => describeContent(former.unsentReceipts) === describeContent(present.unsentReceipts)),
        takeUntilDestroyed(),
      )
      .subscribe(submission => {
        if (!this.isFirst) {
          this.setExpandedReceipt(submission);
        }
        // Stays false from now on; each later change of the documents may open one.
        this.isFirst = false;
      });
  }

  /**
   * With document 1 open, a tap on 2 opens 2 instead, and another tap on 2 closes it. If the only
   * document was opened through ONLY_ONE, the first tap closes it and the next one opens it by its
   * id. The parent hears of both directions.
   */
  protected toggleReceipt(receiptId: string): void {
    this.keepReceiptOpenAfterManipulation = false;
    this.toggleReceiptCallbackEvent.emit(receiptId);
    this.expandedReceipt.update(expanded => (expanded === ONLY_ONE || expanded === receiptId ? '' : receiptId));
  }

  /**
   * The flag is set before emitting, since listeners run synchronously and may change the
   * submission right away.
   */
  protected addPage(event: { receiptId: string }): void {
    this.keepReceiptOpenAfterManipulation = true;
    this.addPageEvent.emit(event);
  }

  /**
   * Clears the flag first, so that the last remaining document opens: of 1, 2 and 3 without 3,
   * that is 2.
   */
  protected deleteReceipt(event: { receiptId: string }): void {
    this.keepReceiptOpenAfterManipulation = false;
    this.deleteReceiptEvent.emit(event);
  }

  /**
   * A single document opens whatever the flag says. Of 1 and 2 with 1 as the current one, 1 opens
   * if the flag is set, otherwise 2. Without documents the signal stays as it is.
   */
  private setExpandedReceipt({ unsentReceipts, currentReceiptId }: UnsentSubmission): void {
    const ids = unsentReceipts.map(({ id }) => id);
    const lastId = ids.at(-1);
    if (ids.length === 1) {
      this.expandedReceipt.set(ONLY_ONE);
    } else if (lastId) {
      // The current document may have gone together with its last page; then none is open.
      const keptId = ids.includes(currentReceiptId) ? currentReceiptId : '';
      this.expandedReceipt.set(this.keepReceiptOpenAfterManipulation ? keptId : lastId);
    }
  }
}
