import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { AdvisorKeyVaultService } from '../../backend/submission/advisor-key-vault.service';
import { NewReceipt, NewSubmission } from '../../backend/submission/submission.model';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { SetReceiptTypeToRecord } from '../../core/session-state/session.actions';
import { PersistenceService } from '../../core/storage/persistence.service';
import { ScannerPage } from '../../device/scanner/scanner-kit';
import { NewToBeSentSubmission } from '../queue/to-be-sent-submission.model';
import { AddToBeSentSubmission } from '../queue/to-be-sent-submissions.actions';
import { UnusedPagesService } from '../queue/unused-pages.service';
import { ScanbotAdapterService } from '../scanner/scanbot-adapter.service';
import { UnsentReceipt, UnsentSubmission } from '../unsent/unsent-submission.model';
import * as Unsent from '../unsent/unsent-submissions.actions';
import { UNSENT_SUBMISSIONS_KEY, UnsentSubmissionsState } from '../unsent/unsent-submissions.state';
import { ReceiptConverterService } from './receipt-converter.service';
import { createLabels } from './submission-labels';

/** Marks the PDF with the facts of a journey. */
export const TRAVEL_SUPPLEMENT = 'TravelSupplement';

/** Sends what was recorded, or removes it, together with the pictures that the scanner keeps. */
@Injectable({ providedIn: 'root' })
export class SubmissionHandlerService {
  static readonly COMPONENT_NAME = 'SubmissionHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly scanner = inject(ScanbotAdapterService);
  private readonly converter = inject(ReceiptConverterService);
  private readonly advisorKeys = inject(AdvisorKeyVaultService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly unusedPages = inject(UnusedPagesService);
  private readonly persistence = inject(PersistenceService);

  // Sending

  /** Completes when the send queue holds the documents safely. Until then nothing of the recording changes. */
  async sendSubmission(): Promise<NewToBeSentSubmission> {
    const unsentSubmission = this.currentSubmission();
    if (!unsentSubmission) {
      throw new Error('There is nothing to send');
    }
    const visit = this.dataOwner.startVisit();
    const request = await this.createRequest(unsentSubmission);
    // Many pages take a while. Queued now, they would go to the insurer as documents of whoever signs in next.
    if (!visit.isCurrent()) {
      throw new Error('The login has ended before the documents were ready');
    }
    const item: NewToBeSentSubmission = {
      submission: await this.advisorKeys.takeOut(request),
      transmissionFailedCount: 0,
      transmissionFailedReason: '',
      unsentSubmission,
    };
    try {
      await firstValueFrom(this.store.dispatch(new AddToBeSentSubmission(item)));
    } catch (error) {
      await this.advisorKeys.forget(request);
      throw new Error('errorStoringSubmission', { cause: error });
    }
    return item;
  }

  private async createRequest(submission: UnsentSubmission): Promise<NewSubmission> {
    const receipts: NewReceipt[] = [];
    // One after the other: pictures take much memory.
    for (const receipt of submission.unsentReceipts) {
      receipts.push(await this.converter.createReceipt(receipt));
    }
    return {
      clientRequestId: submission.id,
      contractNumber: submission.contractNumber,
      labels: createLabels(submission),
      receipts,
      referenceSubmissionId: this.store.selectSnapshot(UnsentSubmissionsState.referenceSubmissionId),
      investmentAdvisorKey: this.store.selectSnapshot(AppState.getVBAccessKey),
    };
  }

  // Deleting

  async deletePageFromReceipt(page: ScannerPage, receipt: UnsentReceipt, deleteEmptyReceipt: boolean): Promise<void> {
    try {
      await this.scanner.deletePage(page);
      await firstValueFrom(this.store.dispatch(new Unsent.DeletePageFromReceipt(page, receipt)));
      if (deleteEmptyReceipt && receipt.pages.length === 1) {
        await this.deleteReceipt(receipt.id);
      } else {
        this.store.dispatch(new Unsent.RecalcSizeAfterDeletion(receipt.id));
      }
    } catch (error) {
      this.logger.error(SubmissionHandlerService.COMPONENT_NAME, 'Error while deleting picture', error);
    }
  }

  async deleteReceipt(receiptId: string): Promise<void> {
    const pages = UnsentSubmissionsState.receiptOfSubmission(this.currentSubmission(), receiptId)?.pages ?? [];
    await firstValueFrom(this.store.dispatch(new Unsent.DeleteReceiptFromSubmission(receiptId)));
    this.store.dispatch(new Unsent.RecalcSizeAfterDeletion(receiptId));
    await this.deleteScanbotPages(pages);
  }

  /** After sending the pages stay: the queue shows them until the upload has succeeded. */
  async deleteUnsentSubmission(deletePageFiles = true): Promise<void> {
    const submission = this.currentSubmission();
    await firstValueFrom(this.store.dispatch([new SetReceiptTypeToRecord(), new Unsent.DeleteSubmission()]));
    if (deletePageFiles && submission) {
      void this.deleteScanbotPagesForUnsentSubmission(submission);
    }
  }

  async deleteSubmissionIfEmpty(): Promise<void> {
    if (this.currentSubmission()?.unsentReceipts.length === 0) {
      await this.deleteUnsentSubmission();
    }
  }

  /**
   * To be called when the submission is gone. Pages that another submission holds as well stay, and so do all while the storage
   * has not forgotten the recording: the next start would show it without its pictures. That one removes those without use.
   */
  async deleteScanbotPagesForUnsentSubmission({ unsentReceipts }: UnsentSubmission): Promise<void> {
    if (!(await this.persistence.isWritten(UNSENT_SUBMISSIONS_KEY))) {
      return;
    }
    const inUse = this.unusedPages.pagesInUse();
    const pages = unsentReceipts.filter(({ type }) => type === 'IMAGE').flatMap(receipt => receipt.pages);
    await this.deleteScanbotPages(pages.filter(({ pageId }) => !inUse.has(pageId)));
  }

  /** A page that the scanner cannot remove has been reported; the others go all the same. */
  async deleteScanbotPages(pages: ScannerPage[]): Promise<true> {
    for (const page of pages) {
      await this.scanner.deletePage(page);
    }
    return true;
  }

  unsentReceiptIsTravelSupplement({ additionalPageInfo }: UnsentReceipt): boolean {
    return this.featureToggles.featureEnabled('travelSubmission') && additionalPageInfo[0] === TRAVEL_SUPPLEMENT;
  }

  private currentSubmission(): UnsentSubmission | undefined {
    return this.store.selectSnapshot(UnsentSubmissionsState.currentSubmission);
  }
}
