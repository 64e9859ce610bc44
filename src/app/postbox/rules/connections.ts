/*
 * Joins documents with the submissions and service requests they refer to by comparing reference
 * numbers without their leading zeros. Lookups go through finders made by `searchBy`, which index
 * a list when it is first searched and reuse that index as long as the same array is passed. The
 * exported functions differ in which side supplies the reference and which list is searched.
 */
import { DocumentMetaData } from '../../backend/documents/document.model';
import { ServiceRequest } from '../../backend/submission/service-request.model';
import { Submission } from '../../backend/submission/submission.model';
import { withoutLeadingZeros } from './references';

type List<Entry> = readonly Entry[] | undefined;

/**
 * Finds the entries of a list that bear a reference number. Lists of the store are replaced, never changed, so each is
 * gone through once and not once for every card: the timeline of a family holds thousands.
 */
function searchBy<Entry extends object>(referencesOf: (entry: Entry) => readonly string[]) {
  // Keyed by the array itself and held weakly, so an index can go with its list. An entry pushed
  // into a list that was already searched would not be found.
  const indexes = new WeakMap<readonly Entry[], Map<string, Entry[]>>();
  return (list: List<Entry>, reference: string): Entry[] => {
    const wanted = withoutLeadingZeros(reference);
    // '000' becomes empty and stops here too, because the index may well hold entries under the
    // empty key.
    if (!list || !wanted) {
      return [];
    }
    const index = indexes.get(list) ?? indexOf(list, referencesOf);
    indexes.set(list, index);
    return index.get(wanted) ?? [];
  };
}

function indexOf<Entry>(list: readonly Entry[], referencesOf: (entry: Entry) => readonly string[]): Map<string, Entry[]> {
  const index = new Map<string, Entry[]>();
  for (const entry of list) {
    for (const reference of referencesOf(entry).map(withoutLeadingZeros)) {
      // Claim ids '0123' and '123' of one entry share a key, so that entry is then listed twice.
      const entries = index.get(reference) ?? [];
      entries.push(entry);
      index.set(reference, entries);
    }
  }
  return index;
}

const findDocuments = searchBy<DocumentMetaData>(({ ordnungsbegriff }) => [ordnungsbegriff]);
const findSubmissions = searchBy<Submission>(({ claimIds }) => claimIds ?? []);
const findServiceRequests = searchBy<ServiceRequest>(({ serviceRequestId }) => [serviceRequestId]);

/** Settlements and letters made from the submission. */
export function documentsOfSubmission({ claimIds }: Submission, documents: List<DocumentMetaData>): DocumentMetaData[] {
  return (claimIds ?? []).flatMap(claimId => findDocuments(documents, claimId));
}

export function documentsOfServiceRequest({ serviceRequestId }: ServiceRequest, documents: List<DocumentMetaData>): DocumentMetaData[] {
  return findDocuments(documents, serviceRequestId);
}

export function submissionsOfDocument({ ordnungsbegriff }: DocumentMetaData, submissions: List<Submission>): Submission[] {
  return findSubmissions(submissions, ordnungsbegriff);
}

export function serviceRequestOfDocument(
  { ordnungsbegriff }: DocumentMetaData,
  serviceRequests: List<ServiceRequest>,
): ServiceRequest | undefined {
  // If several requests bear the number, the first in list order wins.
  return findServiceRequests(serviceRequests, ordnungsbegriff)[0];
}
