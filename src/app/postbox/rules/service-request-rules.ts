/*
 * Derives what a card shows of a service request: text, colour class, mark and icon, and whether
 * it is completed or unread. State text and class follow from the status, with the permission id
 * choosing the wording for changes. Received documents add to this through the reference number,
 * affecting the mark and the unread state.
 */
import { DocumentMetaData } from '../../backend/documents/document.model';
import { RequestTypeIds, ServiceRequest, ServiceRequestStatusEnum, isChangeRequest } from '../../backend/submission/service-request.model';
import { TEXTS } from '../../core/texts/text-table';
import { documentsOfServiceRequest } from './connections';
import { StateClass, StateIconClass, needsSecondLine } from './state-display';

type Status = ServiceRequestStatusEnum;

/**
 * The full record makes the compiler demand a class for every status that is added to the enum.
 */
const STATE_CLASSES: Record<Status, StateClass> = {
  RECEIVED: 'stateTextReceived',
  BACKOFFICE: 'stateTextBackoffice',
  FINISHED: 'stateTextSuccessful',
};

/**
 * Partial, because a permission id is a plain string and may have no entry;
 * `getServiceRequestIconClass` fills that gap.
 */
const ICON_CLASSES: Partial<Record<string, string>> = {
  [RequestTypeIds.INSURANCE_POLICY]: 'insurancePolicyIcon',
  [RequestTypeIds.TAX_OFFICE_FULL_COVERAGE]: 'taxOfficeIcon',
  [RequestTypeIds.TAX_OFFICE]: 'taxOfficeIcon',
  [RequestTypeIds.ABROAD]: 'abroadIcon',
  [RequestTypeIds.EMPLOYER_SUBSIDY]: 'employerIcon',
  [RequestTypeIds.EMPLOYER_PAID_CONTRIBUTIONS]: 'employerIcon',
  [RequestTypeIds.EMPLOYER_PROVISIONAL]: 'employerIcon',
  [RequestTypeIds.UNIVERSITY]: 'universityIcon',
  [RequestTypeIds.VALDORIA_CARD]: 'valdoriaCardIcon',
  [RequestTypeIds.ADDRESS_CHANGE]: 'addressIcon',
  [RequestTypeIds.NAME_CHANGE]: 'nameIcon',
};

export function isServiceRequestCompleted({ status }: ServiceRequest): boolean {
  // For the user the matter is completed as soon as it is with the back office, not just when it
  // is finished.
  return status === 'BACKOFFICE' || status === 'FINISHED';
}

export function hasServiceRequestDocuments(request: ServiceRequest, documents: readonly DocumentMetaData[] | undefined): boolean {
  return documentsOfServiceRequest(request, documents).length > 0;
}

/** Without `read` it counts as read. */
export function isServiceRequestUnread(
  request: ServiceRequest,
  containsDocuments: boolean,
  documents: readonly DocumentMetaData[] | undefined,
): boolean {
  // An unread answer makes a read request unread again. The documents are looked up only if
  // `containsDocuments` is true, and one without `gelesen` counts as read.
  return (
    request.read === false || (containsDocuments && documentsOfServiceRequest(request, documents).some(({ gelesen }) => gelesen === false))
  );
}

export function getServiceRequestStateText(permissionId: string, status: Status): string {
  const { state } = TEXTS.timeline;
  switch (status) {
    case 'RECEIVED':
      return state.SERVICEREQUEST_RECEIVED;
    case 'BACKOFFICE':
      // Changes, as told by `isChangeRequest`, have their own wording from this status on; the
      // text for received requests is shared.
      return isChangeRequest(permissionId) ? state.CHANGEREQUEST_BACKOFFICE : state.SERVICEREQUEST_BACKOFFICE;
    case 'FINISHED':
      return isChangeRequest(permissionId) ? state.CHANGEREQUEST_FINISHED : state.SERVICEREQUEST_FINISHED;
    default:
      // A status outside the enum can still arrive at run time. It is named in the text instead of
      // leaving the line empty.
      return `Ungemappter Status der Bestätigung ${status}`;
  }
}

export function getServiceRequestStateClass(status: Status): StateClass {
  // The fallback serves a status that the type does not know, matching the text for unmapped ones.
  return STATE_CLASSES[status] ?? 'stateTextFailed';
}

export function getServiceRequestStateIconClass(status: Status, containsDocuments: boolean): StateIconClass {
  // Documents go before the status, so even a request that is still 'RECEIVED' shows the PDF mark
  // once an answer is there.
  if (containsDocuments) {
    return 'Pdf';
  }
  return status === 'BACKOFFICE' || status === 'FINISHED' ? 'Success' : '';
}

export function isServiceRequestStateDoubleLine(permissionId: string, status: Status, lineLengthState: number): boolean {
  return needsSecondLine(getServiceRequestStateText(permissionId, status), lineLengthState);
}

export function getServiceRequestIconClass(permissionId: string): string {
  // Letters that answer a request use this icon, too, so a new entry in the table changes both
  // cards.
  return ICON_CLASSES[permissionId] ?? 'pagesIcon';
}
