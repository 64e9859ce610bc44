/*
 * Builds view beans from the backend's answers and the letters in the store, and keeps them in a
 * cache of which one entry is current. Opening a paper uses a known view bean if it can, and
 * otherwise reads receipts, questions and events together and stores the result. Pages that show a
 * submission already can read or refresh it without making another one current. Thumbnails are
 * kept through PageFilesService and are checked apart from the rest, because their files may
 * vanish while the view bean stays. Each backend call is bound to the present user and to a time
 * limit.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { Observable } from 'rxjs';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { ServiceRequest } from '../../backend/submission/service-request.model';
import { SubmissionAdapterService } from '../../backend/submission/submission-adapter.service';
import { Receipt, Submission } from '../../backend/submission/submission.model';
import { answerDuring } from '../../core/data-owner/answer-during';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { HidePageValidationMessage } from '../../core/messages/message.actions';
import { LONGEST_TIME, LoadingStepService, StepOptions } from '../../core/overlay/loading-step.service';
import { UnsentSubmission } from '../../submission/unsent/unsent-submission.model';
import { TimelineViewModelState } from '../entries/timeline-view-model.state';
import { SentSubmissionsState } from '../lists/sent-submissions.state';
import * as create from './create-view-beans';
import { PageFilesService } from './page-files.service';
import * as ServiceRequestViewBeans from './service-request-view-beans.actions';
import { ServiceRequestViewBeanState } from './service-request-view-beans.state';
import * as SubmissionViewBeans from './submission-view-beans.actions';
import { SubmissionViewBeanState } from './submission-view-beans.state';
import {
  DocumentViewBean,
  PageViewBean,
  ReceiptViewBean,
  ServiceRequestViewBean,
  SubmissionErrorViewBean,
  SubmissionEventViewBean,
  SubmissionViewBean,
} from './view-beans.model';

/** The backend has found nothing to ask. */
const WITHOUT_QUESTIONS: readonly string[] = ['IM_SUCCESSFUL', 'INBOUND_SUCCESSFUL'];

/** Puts together what the detail pages show of a submission or service request, and makes it their current one. */
@Injectable({ providedIn: 'root' })
export class PaperViewsService {
  static readonly COMPONENT_NAME = 'PaperViewsService';

  private readonly store = inject(Store);
  private readonly adapter = inject(SubmissionAdapterService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly step = inject(LoadingStepService);
  private readonly pageFiles = inject(PageFilesService);

  // What a detail page is to show

  /**
   * True when the submission is the current one of the detail pages. Otherwise the user has been told why not, or has
   * opened something else meanwhile, which ends the `signal`.
   */
  getSubmissionViewbeanWithThumbnails(submission: Submission, signal?: AbortSignal): Promise<boolean> {
    // The visit has to begin before the loading does. Whether it is still current is asked after
    // the answers have come, and a logout or an ended signal in between keeps the result out of
    // the store.
    const visit = this.dataOwner.startVisit();
    return this.withOverlay(' (5)', () => this.makeSubmissionCurrent(submission, () => visit.isCurrent() && !signal?.aborted), signal);
  }

  getServiceRequestViewbeanWithThumbnails(request: ServiceRequest, signal?: AbortSignal): Promise<boolean> {
    return this.withOverlay(' (15)', async () => this.makeServiceRequestCurrent(request), signal);
  }

  private withOverlay(errorSuffix: string, makeCurrent: () => Promise<void>, signal?: AbortSignal): Promise<boolean> {
    // A message from an earlier attempt would otherwise still stand there while the new one runs.
    this.store.dispatch(new HidePageValidationMessage());
    // There is no separate step for showing, because `makeCurrent` puts its result into the store
    // itself. replaceViewBean passes such a step instead.
    return this.step.loadAndShow(errorSuffix, makeCurrent, undefined, { signal });
  }

  private async makeSubmissionCurrent(submission: Submission, isWanted: () => boolean): Promise<void> {
    // The stale cache is emptied before the search, so that no old view bean is found and
    // everything is read anew.
    if (this.store.selectSnapshot(SubmissionViewBeanState.isSubmissionViewBeanCacheDirty)) {
      this.store.dispatch(new SubmissionViewBeans.ClearSubmissionViewBeanCache());
    }
    const known = this.store.selectSnapshot(SubmissionViewBeanState.submissionViewBeanWithId(submission.submissionId));
    // Of papers that have only just arrived there is soon more to show.
    if (known && known.status !== 'RECEIVED') {
      // This has to come before the thumbnails are checked: reloadThumbnailsIfNecessary looks at
      // the current view bean and merges into it.
      this.store.dispatch(new SubmissionViewBeans.SetCurrentSubmissionViewBean(known));
      return this.reloadThumbnailsIfNecessary(submission);
    }
    const viewBean = await this.createViewBeanForSubmissionWithThumbnails(submission);
    if (isWanted()) {
      // The removal comes first. Papers in reception may be in the cache already, and adding alone
      // would leave two view beans with one id. The one that is added becomes the current one.
      this.store.dispatch([
        new SubmissionViewBeans.RemoveSubmissionViewBeanFromCache(viewBean.id),
        new SubmissionViewBeans.AddViewBean(viewBean),
      ]);
    }
  }

  /**
   * Nothing is awaited here, since a service request is put together from the store. So the user
   * cannot leave in the middle, and no check like `isWanted` is needed.
   */
  private makeServiceRequestCurrent(request: ServiceRequest): void {
    if (this.store.selectSnapshot(ServiceRequestViewBeanState.isServiceRequestViewBeanCacheDirty)) {
      this.store.dispatch(new ServiceRequestViewBeans.ClearServiceRequestViewBeanCache());
    }
    const known = this.store.selectSnapshot(ServiceRequestViewBeanState.serviceRequestViewBeanWithId(request.serviceRequestId));
    if (known && known.status !== 'RECEIVED') {
      this.store.dispatch(new ServiceRequestViewBeans.SetCurrentServiceRequestViewBean(known));
      return;
    }
    const viewBean = this.createViewBeanForServiceRequest(request);
    this.store.dispatch([
      new ServiceRequestViewBeans.RemoveServiceRequestViewBeanFromCache(viewBean.id),
      new ServiceRequestViewBeans.AddServiceRequestViewBean(viewBean),
    ]);
  }

  // What a detail page shows already

  /**
   * For a page that shows several submissions: gives what there is to show of one, and leaves the current one alone.
   * Nothing when it could not be read, which the user is told.
   */
  async readSubmissionViewBean(submission: Submission, signal: AbortSignal): Promise<SubmissionViewBean | undefined> {
    // A function and not a value, because the store is searched twice: before the reading and
    // again after the view bean has been replaced.
    const find = () => this.store.selectSnapshot(SubmissionViewBeanState.submissionViewBeanWithId(submission.submissionId));
    // A stale cache is passed over here and not emptied, unlike in makeSubmissionCurrent, because
    // this method is to leave the current submission alone.
    const isUpToDate = !this.store.selectSnapshot(SubmissionViewBeanState.isSubmissionViewBeanCacheDirty);
    const known = isUpToDate ? find() : undefined;
    // If a thumbnail is missing the whole submission is read again. reloadThumbnailsIfNecessary is
    // no help here, as it works on the current view bean, which may be another one.
    if (known && known.status !== 'RECEIVED' && (await this.areThumbnailsComplete(known))) {
      return known;
    }
    return (await this.replaceViewBean(submission, { signal, withOverlay: false })) ? find() : undefined;
  }

  /**
   * Reads anew what a page shows of a submission. What it shows now stays until then, and for good when something fails,
   * which the user is told. Nothing changes when the page was left meanwhile.
   */
  async refreshSubmissionViewBean({ id }: SubmissionViewBean, options: StepOptions): Promise<void> {
    // The view bean has the status of the time when it was made, while the list of sent
    // submissions may hold a newer one. For an id that is not in the list nothing happens.
    const submission = this.store.selectSnapshot(SentSubmissionsState.submissions).find(({ submissionId }) => submissionId === id);
    if (submission) {
      await this.replaceViewBean(submission, options);
    }
  }

  /**
   * Loading and showing are separate steps: the store is not touched until all parts are there, so
   * a failure leaves the old view bean as it was. The result tells whether it was replaced.
   */
  private replaceViewBean(submission: Submission, options: StepOptions): Promise<boolean> {
    return this.step.loadAndShow(
      ' (5)',
      () => this.createViewBeanForSubmissionWithThumbnails(submission),
      viewBean => this.store.dispatch(new SubmissionViewBeans.ReplaceViewBean(viewBean)),
      options,
    );
  }

  /** For a page that shows several submissions, before it uses one of them. Since it was read it may have been forgotten. */
  makeCurrentAgain(viewBean: SubmissionViewBean): void {
    // The view bean in the store goes first, since it may have been refreshed after the page got
    // its own. The page's copy is added when the store has none with this id.
    const known = this.store.selectSnapshot(SubmissionViewBeanState.submissionViewBeanWithId(viewBean.id));
    this.store.dispatch(
      known ? new SubmissionViewBeans.SetCurrentSubmissionViewBean(known) : new SubmissionViewBeans.AddViewBean(viewBean),
    );
  }

  // View beans, made and not kept

  async createViewBeanForSubmissionWithThumbnails(submission: Submission): Promise<SubmissionViewBean> {
    // The three calls run side by side, and the first that fails makes the whole fail. A
    // submission without its questions or events is thus not shown as if it had none.
    const [receipts, submissionErrors, submissionEvents] = await Promise.all([
      this.createReceiptViewBeans(submission),
      this.createErrorViewBeans(submission),
      this.createEventViewBeans(submission),
    ]);
    // Read after the waiting, so that letters which reached the store in the meantime are
    // included.
    const documents = this.createDocumentViewBeans(submission);
    return create.createSubmissionViewBean(submission, { receipts, documents, submissionErrors, submissionEvents });
  }

  createViewBeanForServiceRequest(request: ServiceRequest): ServiceRequestViewBean {
    return create.createServiceRequestViewBean(request, this.createDocumentViewBeansForServiceRequest(request));
  }

  /** Of a submission in the send queue: `submissionDate` and `id` are those of its place there. */
  createViewBeanForUnsentSubmissionWithThumbnails(submission: UnsentSubmission, submissionDate: string, id: string): SubmissionViewBean {
    return create.createViewBeanForUnsentSubmission(submission, submissionDate, id);
  }

  async createReceiptViewBeans(submission: Submission): Promise<ReceiptViewBean[]> {
    const viewBeans: ReceiptViewBean[] = [];
    for (const receipt of await this.answerTo(this.adapter.readReceiptsOfSubmissionForTenant(submission))) {
      // One receipt after the other, which keeps the backend's order and limits how many files are
      // written at the same time to the pages of one receipt.
      viewBeans.push(await this.createReceiptViewBeanWithThumbnails(receipt, submission));
    }
    return viewBeans;
  }

  async createReceiptViewBeanWithThumbnails(receipt: Receipt, submission: Submission): Promise<ReceiptViewBean> {
    const thumbnails = await this.keepThumbnails(receipt, submission);
    // Thumbnail and page belong together by their place in the list. The full-size address starts
    // out empty; PageImageHandlerService fills it in when somebody looks at the page.
    const pages = (receipt.pages ?? []).map(({ pageId }, place): PageViewBean => {
      return { id: pageId, thumbnailImageFileUri: thumbnails[place] ?? '', documentImageFileUri: '' };
    });
    return create.createReceiptViewBean(receipt, pages);
  }

  /**
   * The letters come from the timeline in the store. They are matched by the claims of the
   * submission, and in the method below by the id of the service request.
   */
  createDocumentViewBeans({ claimIds }: Submission): DocumentViewBean[] {
    return create.createDocumentViewBeans(this.store.selectSnapshot(TimelineViewModelState.documentEntries), claimIds);
  }

  createDocumentViewBeansForServiceRequest({ serviceRequestId }: ServiceRequest): DocumentViewBean[] {
    return create.createDocumentViewBeans(this.store.selectSnapshot(TimelineViewModelState.documentEntries), [serviceRequestId]);
  }

  async createErrorViewBeans(submission: Submission): Promise<SubmissionErrorViewBean[]> {
    // For these statuses the call is saved and the empty list is the complete answer. For any
    // other status a failing call makes the whole view bean fail.
    if (WITHOUT_QUESTIONS.includes(submission.status)) {
      return [];
    }
    const errors = await this.answerTo(this.adapter.readErrorsOfSubmissionForTenant(submission));
    return (errors ?? []).map(create.createErrorViewBean);
  }

  async createEventViewBeans(submission: Submission): Promise<SubmissionEventViewBean[]> {
    return create.createHistory((await this.answerTo(this.adapter.readEventsOfSubmissionForTenant(submission))) ?? []);
  }

  // Thumbnails

  /** Every login deletes the files of the former one, while the view beans may still be there. */
  async reloadThumbnailsIfNecessary(submission: Submission): Promise<void> {
    const viewBean = this.store.selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean);
    // A phone looks for each file, a browser for texts that are not empty. When nothing is
    // missing, opening a known submission costs no backend call.
    if (!viewBean || (await this.areThumbnailsComplete(viewBean))) {
      return;
    }
    const receipts = await this.answerTo(this.adapter.readReceiptsOfSubmissionForTenant(submission));
    // Receipts without pages, such as bar codes, have no thumbnails to merge. For the others all
    // thumbnails are written again, even if one file was missing: the names are made of the same
    // ids, so the addresses stay the same.
    for (const receipt of receipts.filter(({ pages }) => pages?.length)) {
      const thumbnails = await this.keepThumbnails(receipt, submission);
      this.store.dispatch(
        new SubmissionViewBeans.MergeThumbnailFileURIsIntoPagesOfReceiptOfCurrentSubmissionViewBean(receipt.receiptId, thumbnails),
      );
    }
  }

  private async areThumbnailsComplete({ receipts }: SubmissionViewBean): Promise<boolean> {
    // Ends at the first receipt that lacks a thumbnail. A submission without receipts counts as
    // complete.
    for (const receipt of receipts) {
      if (!(await this.areAllThumbnailsBuffered(receipt))) {
        return false;
      }
    }
    return true;
  }

  async areAllThumbnailsBuffered({ hasPages, pages = [] }: ReceiptViewBean): Promise<boolean> {
    // A page that the insurer has not drawn yet has an empty address and makes the receipt
    // incomplete. That is how its thumbnail is asked for again at the next opening.
    return !hasPages || this.pageFiles.areAllKept(pages.map(({ thumbnailImageFileUri }) => thumbnailImageFileUri));
  }

  private keepThumbnails({ receiptId, pages = [] }: Receipt, { submissionId }: Submission): Promise<string[]> {
    const keep = (page: { pageId: string; thumbnail: string }) =>
      this.pageFiles.keep(page.thumbnail, { submissionId, ownerId: receiptId, pageId: page.pageId, kind: 'Thumb' });
    // The files are written at the same time, but the addresses come in the order of the pages
    // whichever is finished first. The callers rely on that when they match them by place.
    return Promise.all(pages.map(keep));
  }

  /**
   * Both guards are needed: one for a user who logs out while the call runs, the other for a call
   * that neither answers nor fails. Without the limit one such call would hold up the whole
   * submission.
   */
  private answerTo<T>(call: Observable<T>): Promise<T> {
    return answerDuring(this.dataOwner.startVisit(), answerInTime(call, LONGEST_TIME));
  }
}
