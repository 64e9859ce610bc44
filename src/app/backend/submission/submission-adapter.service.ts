/*
 * Carries submissions, and the user's decisions on them, to the backend and reads back what became
 * of them. Each method hands a callback to the inherited call or callWithRetries, which supplies
 * the tenant; the callback then picks the operation of SubmissionClient. Creating and updating go
 * through callWithRetries, the reads and the image type detection through call. Only creating
 * needs a step before the request, as the adviser's key has to be put back first.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, defer, switchMap } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { AdvisorKeyVaultService } from './advisor-key-vault.service';
import { SubmissionClient } from './submission.client';
import {
  ImageTypeDetectionRequest,
  ImageTypeDetectionResult,
  NewSubmission,
  Receipt,
  Submission,
  SubmissionError,
  SubmissionEvent,
} from './submission.model';

@Injectable({ providedIn: 'root' })
export class SubmissionAdapterService extends RestAdapter<SubmissionClient> {
  static readonly COMPONENT_NAME = 'SubmissionAdapterService';

  private readonly advisorKeys = inject(AdvisorKeyVaultService);

  constructor() {
    super(SubmissionAdapterService.COMPONENT_NAME, SubmissionClient, 'protected');
  }

  /** Takes an item of the send queue, which waits without the adviser's key. */
  createSubmissionForTenant({ submission }: { submission: NewSubmission }): Observable<unknown> {
    // The defer runs putBack anew at each subscription, so an attempt that subscribes again asks
    // for the key again instead of reusing an earlier body. What is posted is the result of
    // putBack, not the queued submission itself.
    const post = (tenant: string) =>
      defer(() => this.advisorKeys.putBack(submission)).pipe(switchMap(body => this.client.createSubmission(body, tenant)));
    return this.callWithRetries('createSubmission', post, [400]);
  }

  /** Sends the whole record as it was read, with the user's decision in it. */
  updateSubmissionForTenant({ submissionId, userIntervention, received }: Submission): Observable<unknown> {
    // The decision stands after the spread so that it wins over the one in the received record. An
    // undefined decision replaces the received one too.
    const body = { ...received, userIntervention };
    return this.callWithRetries('updateSubmission', tenant => this.client.updateSubmission(body, tenant, submissionId));
  }

  readSubmissionForTenant(): Observable<Submission[]> {
    return this.call('readSubmissions', tenant => this.client.readSubmissions(tenant));
  }

  readReceiptsOfSubmissionForTenant({ submissionId }: Submission): Observable<Receipt[]> {
    return this.call('readReceiptsOfSubmission', tenant => this.client.readReceiptsOfSubmission(tenant, submissionId));
  }

  readErrorsOfSubmissionForTenant({ submissionId }: Submission): Observable<SubmissionError[] | null> {
    return this.call('readErrorsOfSubmission', tenant => this.client.readErrorsOfSubmission(tenant, submissionId));
  }

  /**
   * Null is passed on as it comes, so callers have to handle it besides the list.
   */
  readEventsOfSubmissionForTenant({ submissionId }: Submission): Observable<SubmissionEvent[] | null> {
    return this.call('readEventsOfSubmission', tenant => this.client.readEventsOfSubmission(tenant, submissionId));
  }

  readImagesOfReceiptOfSubmission(receiptId: string, submissionId: string): Observable<string[]> {
    // The client takes the submission id before the receipt id, the reverse of this method. Both
    // are strings, so the compiler would not notice a mix-up.
    return this.call('readImagesOfReceipt', tenant => this.client.readImagesOfReceipt(tenant, submissionId, receiptId));
  }

  readImagesOfErrorForTenant(errorId: string, submissionId: string): Observable<string[]> {
    return this.call('readImagesOfError', tenant => this.client.readImagesOfError(tenant, submissionId, errorId));
  }

  detectImageTypeForTenant(request: ImageTypeDetectionRequest): Observable<ImageTypeDetectionResult> {
    return this.call('detectImageType', tenant => this.client.detectImageType(request, tenant));
  }
}
