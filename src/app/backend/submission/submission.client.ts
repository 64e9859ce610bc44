/*
 * Describes the HTTP calls for submissions and the shapes that turn their answers into the types
 * of the model. In each record the first group holds the fields that the type requires, the second
 * the optional ones. A submission gets special treatment: beside its typed fields it keeps the
 * whole answer, which an update later sends back. Receipts, errors, events and page images hang
 * below a submission in the paths, so reading them needs its id.
 */
import { Shape, listOf, number, record, text } from '../frame/answer-shape';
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

/**
 * Leaves out the received field, which is no field of the answer but is added by the shape below.
 */
const submissionFields = record<Omit<Submission, 'received'>>(
  { submissionId: text, submissionDate: text, status: text },
  {
    referenceSubmissionId: text,
    userIntervention: text,
    userInterventionDate: text,
    labels: listOf(record({ labelText: text })),
    claimIds: listOf(text),
    numberOfReceipts: number,
    numberOfPages: number,
  },
);
/**
 * Object() gives back an object unchanged, so received is the very record that was sent, including
 * fields that the shape does not name. For null or undefined it gives an empty object, so received
 * can be read without a check.
 */
const submission: Shape<Submission> = sent => ({ ...submissionFields(sent), received: Object(sent) });

const receipt = record<Receipt>(
  { receiptId: text, type: text, status: text },
  {
    pages: listOf(record({ pageId: text, thumbnail: text })),
    filenamePdf: text,
    numberOfPages: number,
    invoiceNumber: text,
    invoiceDate: text,
    invoiceAmount: number,
  },
);

const question = record<SubmissionError>({
  errorId: text,
  errorType: text,
  incorrectPages: listOf(text),
  errorTitle: text,
  errorDetail: text,
});

const event = record<SubmissionEvent>({ eventId: text, event: text, eventDate: text, eventType: text });

export class SubmissionClient extends RestClient {
  /**
   * The parameters stand in the same order as in the tuple type, and the question mark marks the
   * same one as optional. Keep both in step when adding one. The device token is a header and not
   * part of the body.
   */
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
    answer: record<ImageTypeDetectionResult>({ detectedType: text }),
  });

  readonly readSubmissions = this.operation<[tenant: string], Submission[]>({
    name: 'readSubmissions',
    method: 'GET',
    path: '{tenant}/submissions',
    parameters: ['tenant'],
    isList: true,
    answer: listOf(submission, 'submissionId'),
  });

  /**
   * Uses the same shape as the items of the list, so a submission that is read alone carries its
   * received record too and can be updated in the same way.
   */
  readonly readSubmission = this.operation<[tenant: string, submissionId: string], Submission>({
    name: 'readSubmission',
    method: 'GET',
    path: '{tenant}/submissions/{submissionId}',
    parameters: ['tenant', 'submissionId'],
    answer: submission,
  });

  readonly readReceiptsOfSubmission = this.operation<[tenant: string, submissionId: string], Receipt[]>({
    name: 'readReceiptsOfSubmission',
    method: 'GET',
    path: '{tenant}/submissions/{submissionId}/receipts',
    parameters: ['tenant', 'submissionId'],
    isList: true,
    answer: listOf(receipt, 'receiptId'),
  });

  /** Null for none, as of the events. */
  readonly readErrorsOfSubmission = this.operation<[tenant: string, submissionId: string], SubmissionError[] | null>({
    name: 'readErrorsOfSubmission',
    method: 'GET',
    path: '{tenant}/submissions/{submissionId}/errors',
    parameters: ['tenant', 'submissionId'],
    answer: listOf(question, 'errorId'),
  });

  /**
   * Unlike the shapes of receipts and errors, this list is given no id field.
   */
  readonly readEventsOfSubmission = this.operation<[tenant: string, submissionId: string], SubmissionEvent[] | null>({
    name: 'readEventsOfSubmission',
    method: 'GET',
    path: '{tenant}/submissions/{submissionId}/events',
    parameters: ['tenant', 'submissionId'],
    answer: listOf(event),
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

  /**
   * The body is typed as a plain object because it is the received record with a decision in it,
   * not a Submission. A Submission itself would nest that record under received instead of sending
   * its fields at the top level.
   */
  readonly updateSubmission = this.operation<[body: object, tenant: string, submissionId: string]>({
    name: 'updateSubmission',
    method: 'PUT',
    path: '{tenant}/submissions/{submissionId}',
    parameters: ['body', 'tenant', 'submissionId'],
    body: 'body',
  });
}
