/*
 * Fills the store with a prepared unsent submission and shows the real recording page on top of
 * it. The constructor loads the first recording before the template creates the page, and each
 * button later replaces the submission in the same store. The page itself gets no inputs, so the
 * store is the only way this class passes it data.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { RecordSubmissionPage } from '../../app/recording/page/record-submission.page';
import { SetCurrentProcessStep } from '../../app/recording/record-submission.actions';
import { UnsentReceipt, UnsentSubmission } from '../../app/submission/unsent/unsent-submission.model';
import { photoReceipt, sampleReceipts } from '../../testing/unsent-receipts';

interface Recording {
  receipts: UnsentReceipt[];
  pages: number;
  size: number;
}

/** The page as it is after its questions. The buttons below it fill it anew. */
@Component({
  selector: 'app-recording-page-sample',
  imports: [RecordSubmissionPage],
  template: `
    <app-record-submission class="ion-page" />
    <nav>
      @for (recording of recordings; track recording[0]) {
        <button type="button" (click)="show(recording[1])">{{ recording[0] }}</button>
      }
    </nav>
  `,
  styleUrl: './page-with-choices.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecordingPageSample {
  private readonly store = inject(Store);

  /**
   * Object.entries yields pairs of name and recording in the written order. Pages and size are
   * stated by hand and not counted from the receipts, so they need adjusting together with them:
   * 'Overfull' has 30 + 5 = 35 pages.
   */
  protected readonly recordings = Object.entries<Recording>({
    Documents: { receipts: sampleReceipts, pages: 5, size: 480_000 },
    Full: { receipts: [photoReceipt('R:many', 30)], pages: 30, size: 5_100_000 },
    Overfull: { receipts: [photoReceipt('R:many', 30), ...sampleReceipts], pages: 35, size: 6_200_000 },
    Nothing: { receipts: [], pages: 0, size: 0 },
  });

  constructor() {
    this.show(this.recordings[0]![1]);
  }

  protected show({ receipts, pages, size }: Recording): void {
    // The last receipt is the current one. For 'Nothing' at(-1) gives undefined, and the fallback
    // keeps the field a string.
    const unsentSubmission: UnsentSubmission = {
      id: 'S:sample',
      unsentReceipts: receipts,
      currentReceiptId: receipts.at(-1)?.id ?? '',
      picturesCount: pages,
      size,
      contractNumber: '412307856',
      tags: [
        { key: 'contractType', value: 'Vollversicherung' },
        { key: 'insuredPersonName', value: 'Mara Albrecht' },
      ],
    };
    // reset replaces the whole state of the store, so the snapshot is spread in first; without it
    // all other slices would be lost. The step is dispatched afterwards and works on the new
    // state.
    this.store.reset({ ...this.store.snapshot(), unsentSubmissions: { unsentSubmission } });
    this.store.dispatch(new SetCurrentProcessStep('done'));
  }
}
