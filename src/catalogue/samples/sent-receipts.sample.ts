/*
 * Draws sent submissions with photos, PDFs and barcode receipts, in different stages of
 * completeness. The submissions are built as fields, added to the store in the constructor and
 * then passed to the components piece by piece. When a component reports that one of its receipts
 * is used, the submission it belongs to becomes the current one in the store.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { SentSubmissionComponent } from '../../app/postbox/receipts/sent-submission.component';
import { AddViewBean, SetCurrentSubmissionViewBean } from '../../app/postbox/views/submission-view-beans.actions';
import { ReceiptViewBean, SubmissionViewBean } from '../../app/postbox/views/view-beans.model';
import { sentBarcode, sentPdf, sentPhotos } from '../../testing/sent-receipts';

/**
 * Given to 'R2' alone; 'R7' is created without it and shows a barcode receipt lacking these
 * details.
 */
const barcode = { invoiceNumber: '2026-00418', invoiceDate: '20.02.2026-00:00:00', invoiceAmount: 1248.6 };

/** The pages of all of them lie on the device, so that the sample needs no insurer. */
function submission(id: string, receipts: ReceiptViewBean[]): SubmissionViewBean {
  // The submissions differ in id and receipts; date and claim ids are the same for all.
  // isUnsentSubmission is true even for those not in the queue, since the component does not get
  // its flag from here.
  return {
    id,
    receipts,
    currentReceiptViewBeanId: '',
    submissionDate: '11.03.2026-10:15:30',
    isUnsentSubmission: true,
    isRead: true,
    isReady: false,
    labels: [],
    claimIds: ['12345', '67890'],
  };
}

@Component({
  selector: 'app-sent-receipts-sample',
  imports: [IonContent, SentSubmissionComponent],
  template: `
    <ion-content>
      <h1 class="globalFontMedium_26">Sent documents</h1>
      @for (sample of samples; track sample.title) {
        <h2 class="globalFontMedium_20">{{ sample.title }}</h2>
        <app-sent-submission-component
          [currentReceiptViewBeans]="sample.submission.receipts"
          [submissionDate]="sample.submission.submissionDate"
          [submissionId]="sample.submission.id"
          [claimIds]="sample.submission.claimIds"
          [isUnsentSubmission]="sample.isQueued ?? false"
          (useReceiptEvent)="makeCurrent(sample.submission)"
        />
      }
    </ion-content>
  `,
  styles: `
    h1,
    h2 {
      margin: 32px 16px 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SentReceiptsSample {
  private readonly store = inject(Store);

  /**
   * isQueued feeds the component's isUnsentSubmission input and counts as false when absent, so
   * just the last sample appears as waiting. There the spread takes a finished PDF receipt and
   * then empties it: hasPages and pages have to change together to stay consistent. The titles are
   * track keys and must differ.
   */
  protected readonly samples = [
    { title: 'Up to two pages', submission: submission('S1', [sentPhotos('R1', 2), sentBarcode('R2', barcode)]) },
    {
      title: 'More pages, and what is not there yet',
      submission: submission('S2', [
        sentPhotos('R3', 3),
        sentPdf('R4', 'Rechnung_Praxis_am_Huegellicht_Physiotherapie_Maerz_2026.pdf', 1),
        sentPdf('R5', 'RKV-Beiblatt-MaraAlbrecht-02.03.2026-09.03.2026.pdf', 2, 1),
        sentPhotos('R6', 1, 1),
        sentBarcode('R7'),
      ]),
    },
    {
      title: 'In the send queue',
      submission: submission('S3', [sentPhotos('R8', 1), { ...sentPdf('R9', 'Rechnung.pdf', 1), hasPages: false, pages: [] }]),
      isQueued: true,
    },
  ];

  constructor() {
    // One action per sample in a single dispatch, sent before the components are drawn. The
    // submissions keep separate ids, S1 to S3, so that they can lie in the store side by side.
    this.store.dispatch(this.samples.map(sample => new AddViewBean(sample.submission)));
  }

  protected makeCurrent(chosen: SubmissionViewBean): void {
    // The event's own value is not used; the template passes the submission of the loop, which is
    // the object added at the start.
    this.store.dispatch(new SetCurrentSubmissionViewBean(chosen));
  }
}
