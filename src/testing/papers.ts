/*
 * Builds complete submissions, letters and service requests from defaults, with the given fields
 * laid over them last. Each call makes a new object, so a change in one test doesn't reach
 * another.
 */
import { DocumentMetaData } from '../app/backend/documents/document.model';
import { ServiceRequest } from '../app/backend/submission/service-request.model';
import { Submission } from '../app/backend/submission/submission.model';

/* Papers in the postbox of a test. A test names what matters to it. */

export function submission(more: Partial<Submission> = {}): Submission {
  return {
    submissionId: 'S1',
    submissionDate: '05.03.2024-10:15:30',
    status: 'RECEIVED',
    read: true,
    labels: [],
    claimIds: [],
    numberOfReceipts: 1,
    numberOfPages: 2,
    received: {},
    ...more,
  };
}

/**
 * The time stands both in `versanddatum` and in `versandzeit`; a test that changes one has to
 * change the other to keep them in step.
 */
export function letter(more: Partial<DocumentMetaData> = {}): DocumentMetaData {
  return {
    documentid: 'D1',
    betreff: 'Ihre Leistungsabrechnung',
    versanddatum: '05.03.2024-10:15',
    versandzeit: '10:15',
    ordnungsbegriff: '000123',
    gelesen: true,
    vnr: '12345678',
    ...more,
  };
}

/**
 * Fields are replaced whole: giving `requestData` with only a `name` would lose `contractId` and
 * `personNumber`.
 */
export function serviceRequest(more: Partial<ServiceRequest> = {}): ServiceRequest {
  return {
    serviceRequestId: 'R1',
    permissionId: '14',
    requestDate: '05.03.2024-10:15:30',
    status: 'RECEIVED',
    read: true,
    requestData: { contractId: '12345678', personNumber: '0', name: 'Mara Berg' },
    ...more,
  };
}
