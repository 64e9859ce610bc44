/*
 * Shows the page with questions about a submission and lets buttons swap the submission and the
 * tenant behind it. A chosen paper is turned into a view bean and put into the store, then a new
 * injector with the matching configuration is set. The template outlet reacts to that new injector
 * by building the page again, so the page reads both from the start. The store therefore has to be
 * filled before the injector changes.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, Injector, inject, signal } from '@angular/core';
import { Store } from '@ngxs/store';
import { HELTRAVA_CONFIG, Tenant, levelConfig } from '../../app/core/config/level-config';
import { SubmissionErrorInformationModalPage } from '../../app/postbox/questions/submission-error-information-modal.page';
import { AddViewBean, ClearSubmissionViewBeanCache } from '../../app/postbox/views/submission-view-beans.actions';
import { SubmissionErrorViewBean, SubmissionViewBean } from '../../app/postbox/views/view-beans.model';
import { samplePicture } from '../../testing/unsent-receipts';

/**
 * Holds a page count in place of finished pages; the pages are generated when the paper is shown.
 */
type Question = Partial<SubmissionErrorViewBean> & { pageCount: number };

const UNREADABLE: Question = {
  errorTitle: 'Seite nicht lesbar',
  errorDetail: 'Das Foto ist unscharf. Bitte fotografieren Sie die Seite bei gutem Licht noch einmal.',
  pageCount: 1,
};
const BARCODE: Question = {
  errorType: 'BARCODE_FAILED',
  errorTitle: 'Barcode nicht lesbar',
  errorDetail: 'Wir konnten die Barcodes dieser Rechnung nicht auswerten.',
  pageCount: 0,
};
const INCOMPLETE: Question = {
  errorType: 'PAGES_INCOMPLETE',
  errorTitle: 'Seiten unvollständig',
  errorDetail: 'Auf diesen Seiten <b>fehlt der Rand</b>.<br>Bitte fotografieren Sie jede Seite vollständig.',
  pageCount: 5,
};
/**
 * Keeps the detail text of the entry above and replaces the title, the type and the page count.
 */
const WITHOUT_PAGES: Question = { ...INCOMPLETE, errorTitle: 'Seiten fehlen', errorType: 'PAGES_MISSING', pageCount: 0 };

/**
 * Used directly as a map callback, so the second argument is the position in the paper. It makes
 * the ids unique within one submission.
 */
function question({ pageCount, ...error }: Question, index: number): SubmissionErrorViewBean {
  // For position 0 and a pageCount of 5 this gives the ids P0.0 to P0.4 with pictures named
  // 'Rechnung 1' to 'Rechnung 5'. A count of 0 gives an empty list.
  const pages = Array.from({ length: pageCount }, (_, page) => {
    const picture = samplePicture(`Rechnung ${page + 1}`);
    return { id: `P${index}.${page}`, thumbnailImageFileUri: picture, documentImageFileUri: picture };
  });
  // Defaults first, then the given fields, then the pages. UNREADABLE names no errorType and so
  // stays 'PAGES_NOT_READABLE', while BARCODE replaces it. pageCount was taken out in the
  // signature and does not get into the bean.
  return { errorId: `E${index}`, errorType: 'PAGES_NOT_READABLE', incorrectPages: [], errorTitle: '', errorDetail: '', ...error, pages };
}

interface Paper extends Pick<SubmissionViewBean, 'userIntervention'> {
  name: string;
  questions: Question[];
  tenant?: Tenant;
}

/** The buttons below the page open it anew. */
@Component({
  selector: 'app-questions-sample',
  imports: [NgTemplateOutlet, SubmissionErrorInformationModalPage],
  template: `
    <ng-container *ngTemplateOutlet="page; injector: injector()" />
    <ng-template #page><app-submission-error-information-modal class="ion-page" /></ng-template>
    <nav>
      @for (paper of papers; track paper.name) {
        <button type="button" (click)="show(paper)">{{ paper.name }}</button>
      }
    </nav>
  `,
  styleUrl: './page-with-choices.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QuestionsSample {
  private readonly store = inject(Store);
  private readonly parent = inject(Injector);

  /**
   * The parent is just a starting value; the constructor replaces it before the template is drawn.
   */
  protected readonly injector = signal(this.parent);
  protected readonly papers: Paper[] = [
    { name: 'Open', questions: [UNREADABLE, BARCODE] },
    { name: 'Many pages', questions: [INCOMPLETE, WITHOUT_PAGES] },
    { name: 'Answered', questions: [UNREADABLE, BARCODE], userIntervention: 'RESUBMITTED_IM_FAILED' },
    { name: 'Sister brand', questions: [UNREADABLE], tenant: 'OSTRELA' },
    { name: 'Sister brand, answered', questions: [UNREADABLE], tenant: 'OSTRELA', userIntervention: 'ACCEPTED' },
  ];

  constructor() {
    this.show(this.papers[0]!);
  }

  /**
   * The default tenant applies to papers that name none, so going from a sister brand paper back
   * to 'Open' also changes the tenant back.
   */
  protected show({ questions, userIntervention, tenant = 'VALDORIA' }: Paper): void {
    const viewBean: SubmissionViewBean = {
      id: 'S1',
      receipts: [],
      currentReceiptViewBeanId: '',
      submissionDate: '09.03.2026-10:15:30',
      isUnsentSubmission: false,
      status: 'IM_FAILED',
      userIntervention,
      submissionErrors: questions.map(question),
      isRead: true,
      isReady: false,
      labels: [],
    };
    // Each paper uses the id 'S1', so the cache is cleared before the new bean is added and
    // nothing of the previous paper is left under that id.
    this.store.dispatch([new ClearSubmissionViewBeanCache(), new AddViewBean(viewBean)]);
    const providers = [{ provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } }];
    // A fresh object on every call, even for the same paper: the changed reference is what makes
    // the outlet discard the old page. Anything but the configuration is still resolved through
    // the parent.
    this.injector.set(Injector.create({ providers, parent: this.parent }));
  }
}
