/*
 * Turns what the timeline shows into entries of one common shape: submissions still to be sent,
 * sent submissions, service requests and documents. Each kind has its own function, which asks the
 * rules for texts, icons and flags, collects the data to filter by, and lets `withHeight` finish
 * the entry. The functions keep no state and leave their arguments unchanged; `lines` is handed
 * through because both the double-line flags and the height depend on it. Only
 * `createToBeSentEntries` takes a whole list and puts it in order, the others make a single entry.
 */
import { DocumentMetaData } from '../../../backend/documents/document.model';
import { ServiceRequest } from '../../../backend/submission/service-request.model';
import { Submission } from '../../../backend/submission/submission.model';
import * as documentRules from '../../rules/document-rules';
import { withoutLeadingZeros } from '../../rules/references';
import * as requestRules from '../../rules/service-request-rules';
import * as submissionRules from '../../rules/submission-rules';
import { ToBeSentSubmission } from '../../../submission/queue/to-be-sent-submission.model';
import { LineLengths, TimelineEntryType, TimelineViewEntry } from '../timeline-view.model';
import { getEntryHeight } from './entry-rules';
import * as filter from './filter-data';

type List<Entry> = readonly Entry[];

/**
 * For entries that are past the sending queue. Only those still to be sent bring a count and a
 * reason of their own.
 */
const NEVER_FAILED = { transmissionFailedCount: 0, transmissionFailedReason: '' };

/**
 * Comes last, since the height is worked out from the otherwise complete entry. The `Omit` lets
 * the compiler refuse an entry that brings its own height.
 */
const withHeight = (entry: Omit<TimelineViewEntry, 'height'>, lines: LineLengths): TimelineViewEntry => ({
  ...entry,
  height: getEntryHeight(entry, lines),
});

export function getSentSubmissionState(submission: Submission): TimelineEntryType {
  return submissionRules.isCompleted(submission) ? 'SentSubmissionCompleted' : 'SentSubmissionOpen';
}

/** What the user has marked as done looks finished, whatever the insurer still does. */
export function getModifiedSubmissionState(submission: Submission): Submission['status'] {
  return submissionRules.isMarkedAsDone(submission) ? 'FINISHED_SETTLEMENT_SUCCESSFUL' : submission.status;
}

export function getSentServiceRequestState(request: ServiceRequest): TimelineEntryType {
  return requestRules.isServiceRequestCompleted(request) ? 'SentServiceRequestCompleted' : 'SentServiceRequestOpen';
}

/** Those that failed come first, the latest of them on top. */
export function createToBeSentEntries(items: List<ToBeSentSubmission>, lines: LineLengths): TimelineViewEntry[] {
  const entries = items.map(item => createToBeSentEntry(item, lines));
  // Works on the finished entry, whose `state` is the `sentState` of the item.
  const hasFailed = ({ state }: TimelineViewEntry) => state === 'TRANSMISSION_FAILED';
  // `filter` keeps the order, and `reverse` turns only the new array it has made, not the list of
  // the caller. With A failed, B waiting, C failed and D waiting, the result is C, A, B, D. For
  // the latest to be on top, the items must come in with the oldest first.
  return [...entries.filter(hasFailed).reverse(), ...entries.filter(entry => !hasFailed(entry))];
}

function createToBeSentEntry(item: ToBeSentSubmission, lines: LineLengths): TimelineViewEntry {
  // Both submissions are needed: `submission` supplies the data to filter by, while the entry
  // itself carries `unsentSubmission`.
  const { id, sentDate, sentState, transmissionFailedCount, transmissionFailedReason, submission, unsentSubmission } = item;
  return withHeight(
    {
      entryId: id,
      entryDate: sentDate,
      state: sentState,
      type: 'ToBeSentSubmission',
      transmissionFailedCount,
      transmissionFailedReason,
      unsentSubmission,
      filterData: filter.getFilterDataFromSubmission(submission),
      isVBSubmission: false,
    },
    lines,
  );
}

export function createSentSubmissionEntry(
  submission: Submission,
  documents: List<DocumentMetaData>,
  lines: LineLengths,
): TimelineViewEntry {
  // First, because whether the submission comes from an adviser is read from this data; the icon
  // and the flag of the entry then use the same answer.
  const filterData = filter.getFilterDataFromSubmission(submission);
  const isVBSubmission = filter.isFromAdviser(filterData);
  // Asked once and used for the unread mark, the state icon and the flag in the entry, so that the
  // three cannot contradict each other.
  const submissionContainsClaims = submissionRules.hasClaimDocuments(submission, documents);
  // The rules for text, class and icon of the state get the submission itself, not the `state` of
  // the entry. Where the user has marked it as done, that `state` differs from
  // `submission.status`, so changing one does not change the other.
  return withHeight(
    {
      entryId: submission.submissionId,
      entryDate: submission.submissionDate,
      state: getModifiedSubmissionState(submission),
      type: getSentSubmissionState(submission),
      receiptCount: submission.numberOfReceipts,
      pageCount: submission.numberOfPages,
      ...NEVER_FAILED,
      submission,
      submissionTimelineGuiData: {
        isStateDoubleLine: submissionRules.isSubmissionStateDoubleLine(submission, lines.lineLengthState),
        isUnread: submissionRules.isSubmissionUnread(submission, submissionContainsClaims, documents),
        hasUnhandledError: submissionRules.submissionHasUnhandledError(submission),
        submissionContainsClaims,
        iconClass: submissionRules.getIconClassForSubmission(isVBSubmission),
        stateIconClass: submissionRules.getSubmissionStateIconClass(submission, submissionContainsClaims),
        stateClass: submissionRules.getSubmissionStateClass(submission),
        stateText: submissionRules.getSubmissionStateText(submission),
      },
      filterData,
      isVBSubmission,
    },
    lines,
  );
}

export function createServiceRequestEntry(
  request: ServiceRequest,
  documents: List<DocumentMetaData>,
  lines: LineLengths,
): TimelineViewEntry {
  // The permission id chooses the icon, and together with the status also the text and whether it
  // needs two lines.
  const { permissionId, status } = request;
  const serviceRequestContainsDocuments = requestRules.hasServiceRequestDocuments(request, documents);
  // `state` is the plain status here: there is no marking as done as with submissions. Receipts
  // and pages are fixed at 0, and an unhandled error is never reported.
  return withHeight(
    {
      entryId: request.serviceRequestId,
      entryDate: request.requestDate,
      state: status,
      type: getSentServiceRequestState(request),
      receiptCount: 0,
      pageCount: 0,
      ...NEVER_FAILED,
      serviceRequest: request,
      serviceRequestTimelineGuiData: {
        isStateDoubleLine: requestRules.isServiceRequestStateDoubleLine(permissionId, status, lines.lineLengthState),
        isUnread: requestRules.isServiceRequestUnread(request, serviceRequestContainsDocuments, documents),
        hasUnhandledError: false,
        serviceRequestContainsDocuments,
        iconClass: requestRules.getServiceRequestIconClass(permissionId),
        stateIconClass: requestRules.getServiceRequestStateIconClass(status, serviceRequestContainsDocuments),
        stateClass: requestRules.getServiceRequestStateClass(status),
        stateText: requestRules.getServiceRequestStateText(permissionId, status),
      },
      filterData: filter.getFilterDataFromRequestData(request.requestData),
      isVBSubmission: false,
    },
    lines,
  );
}

/**
 * Needs both other lists, since a document may belong to a submission or a service request: the
 * submissions give the connection and the data to filter by, the requests the permission id.
 */
export function createDocumentEntry(
  document: DocumentMetaData,
  submissions: List<Submission>,
  serviceRequests: List<ServiceRequest>,
  lines: LineLengths,
): TimelineViewEntry {
  // Worked out beforehand, as category and permission id decide on the icon together and are also
  // part of the entry.
  const documentCategory = documentRules.getDocumentCategory(document.betreff);
  const serviceRequestPermissionId = documentRules.getPermissionIdForDocument(document, serviceRequests);
  // A missing `gelesen` counts as unread, like false. The entry gets a copy of the document with
  // its `ordnungsbegriff` changed for display; the rules are asked with the original, whose
  // `ordnungsbegriff` still has the form in which it came. Passing them the copy could break a
  // comparison with submissions or requests.
  return withHeight(
    {
      entryId: document.documentid,
      entryDate: document.versanddatum,
      state: document.gelesen ? 'GELESEN' : 'UNGELESEN',
      type: 'Document',
      ...NEVER_FAILED,
      document: { ...document, ordnungsbegriff: withoutLeadingZeros(document.ordnungsbegriff) },
      documentTimelineGuiData: {
        isTitleDoubleLine: documentRules.isDocumentTitleDoubleLine(document, lines.lineLengthTitle),
        iconClass: documentRules.getDocumentIconClass(documentCategory, serviceRequestPermissionId, document),
        stateClass: '',
        stateText: '',
        documentCategory,
        hasConnectedSubmission: documentRules.documentHasConnectedSubmission(document, submissions),
        serviceRequestPermissionId,
        guiBetreff: documentRules.hyphenateSubject(document.betreff),
      },
      filterData: filter.getFilterDataFromSubmissionsForDocument(submissions, document),
      isVBSubmission: false,
    },
    lines,
  );
}
