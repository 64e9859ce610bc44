/*
 * Turns submissions, receipts, events, letters and service requests into plain objects for
 * display. Sent submissions are put together from parts that the caller has converted beforehand,
 * while unsent ones are converted in one go, with their receipts and pages. Missing values are
 * mostly replaced here, so that the pages need fewer checks of their own. The functions keep no
 * state and leave their input unchanged.
 */
import { DocumentMetaData } from '../../backend/documents/document.model';
import { ServiceRequest, isChangeRequest } from '../../backend/submission/service-request.model';
import { Receipt, Submission, SubmissionError, SubmissionEvent } from '../../backend/submission/submission.model';
import { sortableTime } from '../../core/common/dates';
import { ScannerPage } from '../../device/scanner/scanner-kit';
import { UnsentReceipt, UnsentSubmission } from '../../submission/unsent/unsent-submission.model';
import { isOneOf } from '../rules/references';
import { isCompleted } from '../rules/submission-rules';
import { getFileNameForMetadata } from './file-names';
import {
  DocumentViewBean,
  PageViewBean,
  ReceiptViewBean,
  ServiceRequestEvent,
  ServiceRequestViewBean,
  SubmissionErrorViewBean,
  SubmissionEventViewBean,
  SubmissionViewBean,
} from './view-beans.model';

/* What the backend and the device know, as the detail pages show it. No function here calls anybody. */

/** Steps of the insurer that tell the user nothing. */
const HIDDEN_EVENTS: readonly string[] = ['INBOUND_SUCCESSFUL', 'INBOUND_PARTLY_SUCCESSFUL'];

/**
 * The caller builds these with the other functions here, as a submission alone doesn't supply them
 * in the form for display.
 */
type Parts = Pick<SubmissionViewBean, 'receipts' | 'documents' | 'submissionErrors' | 'submissionEvents'>;

/**
 * Only an explicit `read: false` makes a submission unread; one without the field counts as read.
 * No receipt is chosen yet, hence the empty `currentReceiptViewBeanId`.
 */
export function createSubmissionViewBean(submission: Submission, parts: Parts): SubmissionViewBean {
  const { submissionId, referenceSubmissionId, submissionDate, status, userIntervention, userInterventionDate } = submission;
  return {
    id: submissionId,
    referenceSubmissionId,
    ...parts,
    currentReceiptViewBeanId: '',
    submissionDate,
    isUnsentSubmission: false,
    status,
    userIntervention,
    userInterventionDate,
    isRead: submission.read !== false,
    isReady: isCompleted(submission),
    labels: submission.labels ?? [],
    claimIds: submission.claimIds,
  };
}

/** `pages` are there unless the receipt is a pair of codes. */
export function createReceiptViewBean(receipt: Receipt, pages: PageViewBean[]): ReceiptViewBean {
  // For a BARCODE the `pages` handed over are ignored. `pageCountPdf` is filled for a PDF only:
  // `numberOfPages` 3 gives 3 there, but 0 for any other type.
  const { receiptId: id, type, filenamePdf, numberOfPages = 0, invoiceNumber, invoiceDate, invoiceAmount } = receipt;
  return type === 'BARCODE'
    ? { id, type, hasPages: false, barcode: { invoiceNumber, invoiceDate, invoiceAmount }, pageCountPdf: 0 }
    : { id, type, hasPages: true, pages, filenamePdf, pageCountPdf: type === 'PDF' ? numberOfPages : 0 };
}

/**
 * The defaults replace `undefined` only; a `null` would be passed on as it is.
 */
export function createErrorViewBean({
  errorId,
  errorType,
  incorrectPages = [],
  errorTitle = '',
  errorDetail = '',
}: SubmissionError): SubmissionErrorViewBean {
  return { errorId, errorType, incorrectPages, errorTitle, errorDetail };
}

function createEventViewBean({ eventId, event, eventDate, eventType }: SubmissionEvent): SubmissionEventViewBean {
  return { eventId, event, eventDate, eventType };
}

/** Oldest first. */
export function createHistory(events: SubmissionEvent[]): SubmissionEventViewBean[] {
  // `filter` makes a new array, so sorting leaves the caller's events in their order. The dates go
  // through `sortableTime` because they are compared as text: written day first, 05.03.2024 would
  // come before 28.02.2024. Events of the same time keep the order they came in.
  return events
    .filter(({ event }) => !HIDDEN_EVENTS.includes(event))
    .map(createEventViewBean)
    .sort((one, other) => sortableTime(one.eventDate).localeCompare(sortableTime(other.eventDate)));
}

/** The letters that answer one of the references. */
export function createDocumentViewBeans(documents: DocumentMetaData[], references: string[] | undefined): DocumentViewBean[] {
  // The test is built once from the references and then applied to each document's
  // `ordnungsbegriff`.
  const isAnswer = isOneOf(references);
  return documents
    .filter(({ ordnungsbegriff }) => isAnswer(ordnungsbegriff))
    .map(metaData => ({ metaData, fileName: getFileNameForMetadata(metaData) }));
}

/** A submission whose sending has failed: all that is known of it lies on the device. */
export function createViewBeanForUnsentSubmission(submission: UnsentSubmission, submissionDate: string, id: string): SubmissionViewBean {
  // The id and the date come from the caller. Status, claims, documents, errors and events stay
  // undefined, so whoever shows this bean has to cope without them. It counts as read but never as
  // ready.
  return {
    id,
    referenceSubmissionId: '',
    receipts: submission.unsentReceipts.map(createUnsentReceiptViewBean),
    currentReceiptViewBeanId: '',
    submissionDate,
    isUnsentSubmission: true,
    isRead: true,
    isReady: false,
    labels: submission.tags.map(({ value }) => ({ labelText: value })),
  };
}

/**
 * Here only an IMAGE has pages to show, unlike a sent receipt, where everything but a BARCODE has.
 * A PDF of 2 pages gets `hasPages` false and `pageCountPdf` 2; an IMAGE gets an empty file name
 * and 0. The `||` also turns a missing name or page count into these empty values.
 */
function createUnsentReceiptViewBean({ id, type, pages, pdf, secureFilename }: UnsentReceipt): ReceiptViewBean {
  return {
    id,
    type,
    hasPages: type === 'IMAGE',
    pages: pages.map(createUnsentPageViewBean),
    filenamePdf: (type === 'PDF' && secureFilename) || '',
    pageCountPdf: (type === 'PDF' && pdf?.numberOfPages) || 0,
  };
}

function createUnsentPageViewBean({ pageId, documentPreviewImageFileUri, documentImageFileUri }: ScannerPage): PageViewBean {
  return {
    id: pageId,
    thumbnailImageFileUri: withoutQuery(documentPreviewImageFileUri),
    documentImageFileUri: withoutQuery(documentImageFileUri),
  };
}

/**
 * Cuts from the first question mark to the end, so page1.jpg?t=5 becomes page1.jpg. The `s` flag
 * lets the dot match line breaks as well. An address without a question mark stays as it is.
 */
function withoutQuery(uri: string): string {
  return uri.replace(/\?.*$/s, '');
}

/**
 * As with submissions, a missing `read` counts as read.
 */
export function createServiceRequestViewBean(request: ServiceRequest, documents: DocumentViewBean[]): ServiceRequestViewBean {
  const { serviceRequestId, permissionId, requestData, requestDate, status, read } = request;
  return {
    id: serviceRequestId,
    documents,
    permissionId,
    serviceRequestData: requestData,
    serviceRequestDate: requestDate,
    status,
    isRead: read !== false,
    serviceRequestEvents: createServiceRequestHistory(request),
  };
}

/** The backend keeps no history of service requests: the status tells what must have happened. */
function createServiceRequestHistory({ permissionId, requestDate, status }: ServiceRequest): SubmissionEventViewBean[] {
  // Becomes the first half of the later event names, so both words have to fit the names in
  // `ServiceRequestEvent`.
  const kind = isChangeRequest(permissionId) ? 'CHANGEREQUEST' : 'SERVICEREQUEST';
  // Every event carries the date of the request, the only one known. The dates therefore say
  // nothing about the order, which comes from the array below.
  const event = (eventId: string, name: ServiceRequestEvent): SubmissionEventViewBean => {
    return { eventId, event: name, eventDate: requestDate, eventType: 'STATUS' };
  };
  // Receipt is always listed, under the same name for change requests too. A finished change
  // request gives SERVICEREQUEST_RECEIVED and CHANGEREQUEST_FINISHED, with no BACKOFFICE step
  // between them, and the ids 1 and 3. Any status other than these two leaves the receipt alone.
  return [
    event('eventId1', 'SERVICEREQUEST_RECEIVED'),
    ...(status === 'BACKOFFICE' ? [event('eventId2', `${kind}_BACKOFFICE`)] : []),
    ...(status === 'FINISHED' ? [event('eventId3', `${kind}_FINISHED`)] : []),
  ];
}
