import { RestClient } from '../frame/rest-client';
import {
  ImageTypeDetectionRequest,
  ImageTypeDetectionResult,
  NewSubmission,
  Receipt,
  Submission,
  SubmissionError,
  SubmissionEvent,
} from './submission.model';

export class SubmissionClient extends RestClient {
  readonly createSubmission = this.operation<[body: NewSubmission, tenant: string, deviceToken?: string]>({
    name: 'createSubmission',
    method: 'POST',
    path: '{tenant}/submissions',
    parameters: ['body', 'tenant', 'deviceToken?'],
    body: 'body',
    headers: ['deviceToken'],
  });

  readonly detectImageType = this.operation<
    [body: ImageTypeDetectionRequest, tenant: string, deviceToken?: string],
    ImageTypeDetectionResult
  >({
    name: 'detectImageType',
    method: 'POST',
    path: '{tenant}/submissions-detectimagetype',
    parameters: ['body', 'tenant', 'deviceToken?'],
    body: 'body',
    headers: ['deviceToken'],
  });

  readonly readSubmissions = this.operation<[tenant: string], Submission[]>({
    name: 'readSubmissions',
    method: 'GET',
    path: '{tenant}/submissions',
    parameters: ['tenant'],
    isList: true,
  });

  readonly readSubmission = this.operation<[tenant: string, submissionId: string], Submission>({
    name: 'readSubmission',
    method: 'GET',
    path: '{tenant}/submissions/{submissionId}',
    parameters: ['tenant', 'submissionId'],
  });

  readonly readReceiptsOfSubmission = this.operation<[tenant: string, submissionId: string], Receipt[]>({
    name: 'readReceiptsOfSubmission',
    method: 'GET',
    path: '{tenant}/submissions/{submissionId}/receipts',
    parameters: ['tenant', 'submissionId'],
    isList: true,
  });

  /** Null for none, as of the events. */
  readonly readErrorsOfSubmission = this.operation<[tenant: string, submissionId: string], SubmissionError[] | null>({
    name: 'readErrorsOfSubmission',
    method: 'GET',
    path: '{tenant}/submissions/{submissionId}/errors',
    parameters: ['tenant', 'submissionId'],
  });

  readonly readEventsOfSubmission = this.operation<[tenant: string, submissionId: string], SubmissionEvent[] | null>({
    name: 'readEventsOfSubmission',
    method: 'GET',
    path: '{tenant}/submissions/{submissionId}/events',
    parameters: ['tenant', 'submissionId'],
  });

  /** Base64 images in the order of the pages. */
  readonly readImagesOfReceipt = this.operation<[tenant: string, submissionId: string, receiptId: string], string[]>({
    name: 'readImagesOfReceipt',
    method: 'GET',
    path: '{tenant}/submissions/{submissionId}/receipts/{receiptId}/pages',
    parameters: ['tenant', 'submissionId', 'receiptId'],
    isList: true,
  });

  /** Base64 images in the order of the pages. */
  readonly readImagesOfError = this.operation<[tenant: string, submissionId: string, errorId: string], string[]>({
    name: 'readImagesOfError',
    method: 'GET',
    path: '{tenant}/submissions/{submissionId}/errors/{errorId}/pages',
    parameters: ['tenant', 'submissionId', 'errorId'],
    isList: true,
  });

  readonly updateSubmission = this.operation<[body: Submission, tenant: string, submissionId: string]>({
    name: 'updateSubmission',
    method: 'PUT',
    path: '{tenant}/submissions/{submissionId}',
    parameters: ['body', 'tenant', 'submissionId'],
    body: 'body',
  });
}
