/*
 * Finds the completed submissions that a letter answers, reads their view beans one after the
 * other and offers them to the template. The submissions are looked up once at construction; a
 * counter remembers how far the reading has come, so that a page that was left goes on from there
 * when it is entered again. What is shown combines the beans collected here with their newer state
 * in the store. Once all are read, an unread one makes the page ask for the list of submissions
 * again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Submission } from '../../backend/submission/submission.model';
import { followSteps } from '../../core/navigation/page-steps';
import { LoadSubmissions } from '../../core/session-state/session.actions';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { AppStarterCardComponent } from '../../shell/starter-card/app-starter-card.component';
import { SubmissionInfoComponent } from '../../recording/receipts/submission-info.component';
import { TimelineViewModelState } from '../entries/timeline-view-model.state';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { provideShownLetters } from '../documents/shown-letters.service';
import { DocumentTitleComponent } from '../parts/document-title.component';
import { SentSubmissionComponent } from '../receipts/sent-submission.component';
import { submissionsOfDocument } from '../rules/connections';
import { countMostPages } from '../rules/page-count';
import { describeOwner } from '../rules/paper-owner';
import { DocumentsComponent } from '../settlement/documents.component';
import { PaperViewsService } from '../views/paper-views.service';
import { SubmissionViewBeanState } from '../views/submission-view-beans.state';
import { SubmissionViewBean } from '../views/view-beans.model';
import { LetterPage } from './letter-page';

/** A letter above the submissions that it answers. The timeline says which letter. */
@Component({
  selector: 'app-submission-document-overview',
  imports: [
    AppStarterCardComponent,
    DocumentTitleComponent,
    DocumentsComponent,
    IonContent,
    PageValidationMessageComponent,
    SentSubmissionComponent,
    SubmissionInfoComponent,
    TextHeaderComponent,
    TranslatePipe,
  ],
  templateUrl: './submission-document-overview.page.html',
  styleUrl: './submission-document-overview.page.css',
  providers: [provideShownLetters('SubmissionDocumentOverviewPage')],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubmissionDocumentOverviewPage extends LetterPage {
  static readonly COMPONENT_NAME = 'SubmissionDocumentOverviewPage';

  protected readonly pageName = SubmissionDocumentOverviewPage.COMPONENT_NAME;
  protected readonly titles = TEXTS.submissionOverview;

  private readonly paperViews = inject(PaperViewsService);
  /**
   * Each call hands out the signal for one run of readSubmissions, which gives up when it is
   * aborted, as happens when the page is left.
   */
  private readonly startReading = followSteps();
  private readonly startRefresh = followSteps();

  /** What the letter answers, newest first. */
  private readonly found = this.getSubmissionsForDocument();
  /** So many of them were read, or could not be. */
  private readonly readCount = signal(0);
  /**
   * Leaves out what could not be read and so may be shorter than readCount: with two submissions
   * found and one unreadable, the count is 2 and this holds one bean.
   */
  private readonly viewBeans = signal<SubmissionViewBean[]>([]);
  private readonly viewBeansOfStore = this.store.selectSignal(SubmissionViewBeanState.allSubmissionViewBeans);
  /** In their latest state. The store may have forgotten one that is still shown here. */
  protected readonly submissionsForDocument = computed(() =>
    this.viewBeans().map(shown => this.viewBeansOfStore().find(({ id }) => id === shown.id) ?? shown),
  );
  /**
   * Compares with the count and not with the beans, or an unreadable submission would keep the
   * page waiting for good. With nothing found it is false from the start.
   */
  protected readonly isReading = computed(() => this.readCount() < this.found.length);
  /**
   * Carries the result of the run from ionViewWillEnter over to ionViewDidEnter.
   */
  private reading = Promise.resolve(false);

  /** Says the same whichever submission is the current one, or cannot be read. */
  protected readonly owner = describeOwner(this.found.at(-1)?.labels, false);
  /**
   * Unlike the owner, this depends on the beans: it follows the last one that could be read, and
   * counts over an empty list until there is one.
   */
  protected readonly maxPages = computed(() => countMostPages(this.submissionsForDocument().at(-1)?.receipts ?? []));

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.reading = this.readSubmissions(this.startReading());
  }

  override async ionViewDidEnter(): Promise<void> {
    void super.ionViewDidEnter();
    if (await this.reading) {
      this.refreshIfSubmissionIsUnread();
    }
  }

  /**
   * Runs while the fields are initialised, so entries that reach the timeline later do not change
   * what this page shows.
   */
  private getSubmissionsForDocument(): Submission[] {
    const entries = this.store.selectSnapshot(TimelineViewModelState.entries);
    // Entries of another type, or without a submission, become an empty array and vanish in the
    // flattening.
    const completed = entries.flatMap(({ type, submission }) => (type === 'SentSubmissionCompleted' && submission) || []);
    const document = this.document();
    return document ? submissionsOfDocument(document.metaData, completed) : [];
  }

  /** Goes on where it was when the page was left. True when all of them are there. */
  private async readSubmissions(signal: AbortSignal): Promise<boolean> {
    // The slice is taken once, at the start of the run, so raising the count inside the loop does
    // not shift it. With a count of 1 out of 2 it holds only the second submission.
    for (const submission of this.found.slice(this.readCount())) {
      const viewBean = await this.paperViews.readSubmissionViewBean(submission, signal);
      // Has to come before the updates: an answer that arrives after leaving would otherwise be
      // counted, and the next entry would skip it or add it twice.
      if (signal.aborted) {
        return false;
      }
      this.readCount.update(count => count + 1);
      this.viewBeans.update(viewBeans => (viewBean ? [...viewBeans, viewBean] : viewBeans));
    }
    // Also reached when nothing was left to read, so the check for unread submissions takes place
    // on such an entry too.
    return true;
  }

  private refreshIfSubmissionIsUnread(): void {
    if (this.submissionsForDocument().some(({ isRead }) => !isRead)) {
      this.store.dispatch(new LoadSubmissions());
    }
  }

  /** One of its documents is about to be saved, shared or looked at. */
  protected makeCurrent(submission: SubmissionViewBean): void {
    this.paperViews.makeCurrentAgain(submission);
  }

  protected async refreshSubmission(submission: SubmissionViewBean): Promise<void> {
    this.makeCurrent(submission);
    await this.paperViews.refreshSubmissionViewBean(submission, { signal: this.startRefresh() });
    // Copies the refreshed state out of the store, so that it stays on the page when the store
    // drops the bean. It is computed after the wait and therefore includes beans that were read
    // meanwhile.
    this.viewBeans.set(this.submissionsForDocument());
  }
}
