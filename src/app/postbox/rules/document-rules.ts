/*
 * Classifies received documents by their subject and derives icon, connections and title layout
 * from that. A subject is compared as a whole with fixed lists to get the category, which callers
 * pass back in for the icon, together with the permission id of a connected service request. The
 * lookups by reference number are left to the connection functions. Nothing here keeps state.
 */
import { DocumentMetaData } from '../../backend/documents/document.model';
import { ServiceRequest } from '../../backend/submission/service-request.model';
import { Submission } from '../../backend/submission/submission.model';
import { escapeMarkup } from '../../core/texts/markup';
import { serviceRequestOfDocument, submissionsOfDocument } from './connections';
import { getServiceRequestIconClass } from './service-request-rules';

/** In the order in which the filter offers them. */
export const DOCUMENT_CATEGORIES = [
  'Bescheinigungen',
  'Leistungsabrechnungen',
  'Leistungs-/Vertragsdokumente',
  'Sonstige Dokumente',
] as const;
/**
 * Derived from the list, so a new category has to be added there and nowhere else for the type to
 * know it.
 */
export type DocumentCategory = (typeof DOCUMENT_CATEGORIES)[number];

const SETTLEMENT_SUBJECT = 'Ihre Leistungsabrechnung';
const CERTIFICATE_SUBJECTS = [
  'BEG Zwischenbescheinigung',
  'Bescheinigung Diagnosen',
  'Bescheinigung Englisch',
  'Bescheinigung Erstattungshöhe',
  'Bescheinigung Finanzamt',
  'Bescheinigung Leistungen',
  'Bescheinigung Spanisch',
  'Ihre BEG Bescheinigung',
  'Ihre Beitragsbescheinigung',
  'Ihre Übertragungswerte',
  'Immatrikulationsbescheinigung',
  'KVB-Bescheinigung',
  'Versicherungsbescheinigung',
];

/** Where the long words of subjects may break. Only the first that fits is used. */
const BREAK_POINTS = [
  ['bescheinigung', '&shy;beschei&shy;ni&shy;gung'],
  ['versicherung', '&shy;versi&shy;che&shy;rung'],
  ['Versicherungs', 'Versi&shy;che&shy;rungs&shy;'],
] as const;

export function isSettlement({ betreff }: DocumentMetaData): boolean {
  return betreff === SETTLEMENT_SUBJECT;
}

/** Only the whole subject counts. */
export function getDocumentCategory(subject: string | undefined): DocumentCategory {
  if (subject === SETTLEMENT_SUBJECT) {
    return 'Leistungsabrechnungen';
  }
  // An unknown or missing subject ends up with the contract documents. 'Bescheinigung Finanzamt'
  // is a certificate, while 'Ihre Arbeitgeberbescheinigung' is not in the list and therefore is
  // none.
  return CERTIFICATE_SUBJECTS.includes(subject ?? '') ? 'Bescheinigungen' : 'Leistungs-/Vertragsdokumente';
}

export function documentHasConnectedSubmission(document: DocumentMetaData, submissions: readonly Submission[] | undefined): boolean {
  // The subject is checked first, so a letter of another kind is unconnected even if its reference
  // equals a claim id.
  return isSettlement(document) && submissionsOfDocument(document, submissions).length > 0;
}

/** The kind of the service request that the document answers. */
export function getPermissionIdForDocument(
  document: DocumentMetaData,
  serviceRequests: readonly ServiceRequest[] | undefined,
): string | undefined {
  return serviceRequestOfDocument(document, serviceRequests)?.permissionId;
}

export function getDocumentIconClass(category: DocumentCategory, permissionId: string | undefined, document: DocumentMetaData): string {
  // A connected service request goes before the category: the letter then bears the same icon as
  // the request it answers.
  if (permissionId) {
    return getServiceRequestIconClass(permissionId);
  }
  if (category !== 'Bescheinigungen') {
    return category === 'Leistungsabrechnungen' ? 'settlementIcon' : 'contractIcon';
  }
  // Reached with 'Bescheinigungen' alone, which `getDocumentCategory` gives for listed subjects. A
  // caller that passes this category must have a document with a subject.
  if (document.betreff.includes('Finanzamt')) {
    return 'taxOfficeIcon';
  }
  // 'BEG Zwischenbescheinigung' does not contain this text and gets the general certificate icon.
  return document.betreff.includes('BEG Bescheinigung') ? 'employerIcon' : 'certificateIcon';
}

export function isDocumentTitleDoubleLine(document: DocumentMetaData | undefined, lineLengthTitle: number): boolean {
  // A title exactly as long as the line still fits: 20 characters on 20 give false, 21 give true.
  // A missing document or subject counts as length 0.
  return (document?.betreff ?? '').length > lineLengthTitle;
}

/** The subject as mark-up with break points for narrow cards. */
export function hyphenateSubject(subject: string | undefined): string {
  // Escaping has to come before the break points go in; afterwards it would turn the `&` of
  // `&shy;` into text.
  const markup = escapeMarkup(subject ?? '');
  // The search minds upper and lower case. 'Versicherungsschein' passes over 'versicherung' and is
  // caught by 'Versicherungs'; 'Krankenversicherung' is caught by the lower-case entry.
  const [word, broken] = BREAK_POINTS.find(([long]) => markup.includes(long)) ?? ['', ''];
  return word ? markup.replaceAll(word, broken) : markup;
}
