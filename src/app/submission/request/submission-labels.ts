import { ReceiptTypeEnum, SubmissionLabel } from '../../backend/submission/submission.model';
import { UnsentSubmission } from '../unsent/unsent-submission.model';

/** The contract type of what an adviser sends for a customer. */
export const CUSTOMER_SUBMISSION = 'Fremdeinreichung';

/** The insurer tells by them that the values were typed by an adviser. */
const PREFIXES_OF_ADVISER: Partial<Record<string, string>> = {
  contractNumber: 'VBEinreichung#',
  insuredPersonName: 'VBEinreichung_',
};

const LABELS_OF_TYPES: [ReceiptTypeEnum, string][] = [
  ['IMAGE', 'Foto'],
  ['PDF', 'Pdf'],
  ['BARCODE', 'Barcode'],
];

/** What the timeline later shows and filters by. */
export function createLabels({ tags, unsentReceipts }: UnsentSubmission): SubmissionLabel[] {
  const isFromAdviser = tags.some(({ key, value }) => key === 'contractType' && value === CUSTOMER_SUBMISSION);
  const prefixes = isFromAdviser ? PREFIXES_OF_ADVISER : {};
  const facts = tags.filter(({ value }) => value).map(({ key, value }) => (prefixes[key] ?? '') + value);
  const kinds = LABELS_OF_TYPES.filter(([type]) => unsentReceipts.some(receipt => receipt.type === type)).map(([, label]) => label);
  return [...facts, ...kinds].map(labelText => ({ labelText }));
}
