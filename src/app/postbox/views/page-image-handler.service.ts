/*
 * Fetches the full-size pictures of a receipt or of an insurer's question and puts them into the
 * view bean of the current submission. A request first looks at what the store and the device
 * already hold; when that is complete, no call is made. Otherwise the backend is asked, each
 * picture goes through PageFilesService, and the results are merged into the store and returned.
 * Pictures and pages belong together by their position, so each list keeps one entry per page, an
 * empty text included.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { Observable } from 'rxjs';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { SubmissionAdapterService } from '../../backend/submission/submission-adapter.service';
import { answerDuring } from '../../core/data-owner/answer-during';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { LONGEST_DOWNLOAD } from '../documents/longest-download';
import { PageFilesService } from './page-files.service';
import {
  MergeImageFileURIsIntoPagesOfCurrentReceiptOfCurrentSubmissionViewBean,
  MergeImageFileURIsIntoPagesOfErrorOfCurrentSubmissionViewBean,
} from './submission-view-beans.actions';
import { SubmissionViewBeanState } from './submission-view-beans.state';
import { PageViewBean, ReceiptViewBean, SubmissionErrorViewBean, SubmissionViewBean } from './view-beans.model';

/**
 * The pages of sent receipts in full size, loaded when somebody looks at them. A phone answers with the addresses of
 * their files, a browser with the pictures themselves as Base64.
 */
@Injectable({ providedIn: 'root' })
export class PageImageHandlerService {
  static readonly COMPONENT_NAME = 'PageImageHandlerService';

  private readonly store = inject(Store);
  private readonly adapter = inject(SubmissionAdapterService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly files = inject(FilesystemWrapperService);
  private readonly pageFiles = inject(PageFilesService);

  async getFileUrlsForCurrentReceiptOfCurrentSubmission(): Promise<string[]> {
    const submission = this.currentSubmission();
    const receipt = this.currentReceipt();
    if (!submission || !receipt) {
      return [];
    }
    // The pages of an unsent submission already carry the addresses of the scans on the device,
    // and the backend is not asked for them. This check has to come first, before files are looked
    // for.
    if (submission.isUnsentSubmission || (await this.areAllFilesBuffered(receipt))) {
      return imagesOf(receipt.pages);
    }
    const images = await this.getImagesForReceiptOfSubmission(receipt, submission.id);
    // The images go to whichever receipt is current, and the user may have opened another one by now.
    if (this.currentSubmission()?.id === submission.id && this.currentReceipt()?.id === receipt.id) {
      this.store.dispatch(new MergeImageFileURIsIntoPagesOfCurrentReceiptOfCurrentSubmissionViewBean(images));
    }
    // The caller gets its images even when another receipt is current by now; just the merge into
    // the store is left out.
    return images;
  }

  async getFileUrlsForErrorOfCurrentSubmission(errorId: string): Promise<string[]> {
    const submission = this.currentSubmission();
    const error = submission?.submissionErrors?.find(each => each.errorId === errorId);
    if (!submission || !error) {
      return [];
    }
    // Unlike receipts, questions are checked for existing files on every platform. One missing
    // file is enough to load all pages of the question again.
    if (await this.areAllErrorImagesBuffered(error)) {
      return imagesOf(error.pages);
    }
    const images = await this.getImagesForErrorOfSubmission(error, submission.id);
    this.store.dispatch(new MergeImageFileURIsIntoPagesOfErrorOfCurrentSubmissionViewBean(errorId, images));
    return images;
  }

  /** Of a phone's files those addresses under which the screen shows them. */
  async getSafeUrlsForCurrentReceiptOfCurrentSubmission(): Promise<string[]> {
    return this.toSafeUrls(await this.getFileUrlsForCurrentReceiptOfCurrentSubmission());
  }

  async getSafeUrlsForErrorOfCurrentSubmission(errorId: string): Promise<string[]> {
    return this.toSafeUrls(await this.getFileUrlsForErrorOfCurrentSubmission(errorId));
  }

  getImagesForReceiptOfSubmission({ id, pages }: ReceiptViewBean, submissionId: string): Promise<string[]> {
    // The receipt's id becomes part of the file name, as the question's id does below. Page P2
    // thus lies in S1_R1_P2Img.png for the receipt R1 and in S1_E1_P2Img.png for the question E1,
    // and neither overwrites the other.
    return this.keepImages(this.adapter.readImagesOfReceiptOfSubmission(id, submissionId), pages, submissionId, id);
  }

  getImagesForErrorOfSubmission({ errorId, pages }: SubmissionErrorViewBean, submissionId: string): Promise<string[]> {
    return this.keepImages(this.adapter.readImagesOfErrorForTenant(errorId, submissionId), pages, submissionId, errorId);
  }

  async areAllFilesBuffered({ hasPages, pages }: ReceiptViewBean): Promise<boolean> {
    // A receipt without pages, such as a bar code, has nothing to load and counts as complete. A
    // page with an empty address makes the receipt incomplete, so it is asked for again next time.
    return !hasPages || this.pageFiles.areAllKept(imagesOf(pages));
  }

  /** In a browser never: there the pages of a question are read each time. */
  areAllErrorImagesBuffered({ pages }: SubmissionErrorViewBean): Promise<boolean> {
    return this.pageFiles.doAllExist(imagesOf(pages));
  }

  private currentSubmission(): SubmissionViewBean | undefined {
    return this.store.selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean);
  }

  private currentReceipt(): ReceiptViewBean | undefined {
    return this.store.selectSnapshot(SubmissionViewBeanState.currentReceiptViewBeanOfCurrentSubmission);
  }

  /** The backend answers in the order of the pages. For a page that it has no image of there is an empty text. */
  private async keepImages(
    call: Observable<string[]>,
    pages: PageViewBean[] | undefined,
    submissionId: string,
    ownerId: string,
  ): Promise<string[]> {
    const images: string[] | null = await answerDuring(this.dataOwner.startVisit(), answerInTime(call, LONGEST_DOWNLOAD));
    const kept: string[] = [];
    // The loop runs over the pages and not over the answer, which may be null or shorter. With the
    // pages P1 and P2 and one image the result is the first picture and an empty text, still two
    // entries.
    for (const [place, { id: pageId }] of (pages ?? []).entries()) {
      kept.push(await this.pageFiles.keep(images?.[place], { submissionId, ownerId, pageId, kind: 'Img' }));
    }
    return kept;
  }

  private toSafeUrls(uris: string[]): string[] {
    // An empty address stays empty, because there is no file to convert. It is not dropped, as the
    // later pages would then move up by one place.
    return uris.map(uri => uri && this.files.toLoadableUrl(uri));
  }
}

function imagesOf(pages: PageViewBean[] | undefined): string[] {
  return (pages ?? []).map(({ documentImageFileUri }) => documentImageFileUri);
}
