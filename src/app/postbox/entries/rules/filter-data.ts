import { DocumentMetaData } from '../../../backend/documents/document.model';
import { ServiceRequestData } from '../../../backend/submission/service-request.model';
import { SubmissionLabel } from '../../../backend/submission/submission.model';
import { Submission } from '../../../backend/submission/submission.model';
import { submissionsOfDocument } from '../../rules/connections';
import { DOCUMENT_CATEGORIES, isSettlement } from '../../rules/document-rules';

/** By what an entry of the timeline can be found. */
export interface FilterData {
  /** Without leading zeros; empty when there is none. */
  contractNumber: string;
  /** The tariff that the entry names, or nothing. */
  contractType: string;
  /** Of an adviser's submission also the labels that tell so. */
  personNames: string[];
}

/** Labels are free texts; these lists tell what one of them says. All others are names of persons. */
export const tariffLabels: readonly string[] = [
  'Vollversicherung',
  'Zusatzversicherung',
  'Reisekrankenvers.',
  'Reisekrankenversicherung',
  'Beitragsreduzierung',
  'Krankenhaustagegeld',
  'Krankentagegeld',
  'Pflegezusatzvers.',
  'Pflegeversicherung',
  'Reiseschutz',
  'Zahnschutz',
  'Krankenhausschutz',
  'Assistancetarif',
  'Pflege-Assistance',
  'Pflegetarif',
  'Beendeter Vertrag',
];
export const receiptTypes: readonly string[] = ['Foto', 'Barcode', 'Pdf'];
export const submissionTypes: readonly string[] = ['travelReceipt'];
export const documentTypes: readonly string[] = DOCUMENT_CATEGORIES;

const NAMES_NOBODY = new Set([...tariffLabels, ...receiptTypes, ...submissionTypes, ...documentTypes]);

/** With it begin the labels by which an adviser names the customer. */
export const ADVISER_LABEL = 'VBEinreichung';

export const isContractNumber = (text: string) => /^\d+$/.test(text);

/** An adviser has sent it for a customer. */
export function isFromAdviser({ personNames }: FilterData): boolean {
  return personNames.some(name => name.startsWith(ADVISER_LABEL));
}

export function getFilterDataFromLabels(labels: readonly SubmissionLabel[] | undefined): FilterData {
  const texts = (labels ?? []).flatMap(({ labelText }) => labelText || []);
  return {
    contractNumber: wholeNumber(texts.find(isContractNumber)),
    contractType: texts.find(text => tariffLabels.includes(text)) ?? '',
    personNames: texts.filter(text => !isContractNumber(text) && !NAMES_NOBODY.has(text)),
  };
}

/** A sent submission, or the request of one that waits in the send queue. */
export function getFilterDataFromSubmission(submission: { labels?: readonly SubmissionLabel[] } | undefined): FilterData {
  return getFilterDataFromLabels(submission?.labels);
}

export function getFilterDataFromRequestData(requestData: ServiceRequestData | undefined): FilterData {
  const name = requestData?.name;
  return { contractNumber: wholeNumber(requestData?.contractId), contractType: '', personNames: name ? [name] : [] };
}

/** A settlement is also found by what its submissions name. */
export function getFilterDataFromSubmissionsForDocument(submissions: readonly Submission[], document: DocumentMetaData): FilterData {
  const settled = isSettlement(document) ? submissionsOfDocument(document, submissions) : [];
  const texts = new Set(settled.flatMap(({ labels }) => labels ?? []).map(({ labelText }) => labelText));
  const filterData = getFilterDataFromLabels([...texts].map(labelText => ({ labelText })));
  return { ...filterData, contractNumber: wholeNumber(document.vnr) };
}

/** Written without leading zeros; digits that no number can hold stay. */
export function wholeNumber(text: string | undefined): string {
  return /^\s*0*(\d+)/.exec(text ?? '')?.[1] ?? '';
}
