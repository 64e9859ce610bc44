/*
 * Turns the labels of a paper into the two lines that say whom it is about and which contract it
 * concerns. Ordinary papers take the first person name and the contract found in the labels; for
 * an adviser's papers the customer's name and number replace them where labels give these.
 */
import { SubmissionLabel } from '../../backend/submission/submission.model';
import { CUSTOMER_SUBMISSION } from '../../submission/request/submission-labels';
import { ADVISER_LABEL, getFilterDataFromLabels } from '../entries/rules/filter-data';

/** Whom papers are about, and which contract. A line that nobody knows is empty. */
export interface PaperOwner {
  personLine: string;
  contractLine: string;
}

/** `withAdviser`: of what an adviser has sent, names the customer. */
export function describeOwner(labels: readonly SubmissionLabel[] | undefined, withAdviser: boolean): PaperOwner {
  const { contractNumber, contractType, personNames } = getFilterDataFromLabels(labels);
  const personLine = personNames[0] ?? '';
  // Number and type give 'Zusatzversicherung (123)', the number alone '123'. A type without a
  // number gives an empty line.
  const contractLine = contractNumber && contractType ? `${contractType} (${contractNumber})` : contractNumber;
  if (!withAdviser || !personNames.includes(CUSTOMER_SUBMISSION)) {
    return { personLine, contractLine };
  }
  // The adviser's labels arrive among the person names, told apart by the character after the
  // prefix: '_' for the name, '#' for the number.
  const customer = lastTextAfter(`${ADVISER_LABEL}_`, personNames);
  const customerContract = lastTextAfter(`${ADVISER_LABEL}#`, personNames);
  return {
    personLine: customer ?? personLine,
    contractLine: customerContract === undefined ? contractLine : `${customerContract} ${CUSTOMER_SUBMISSION}`,
  };
}

function lastTextAfter(beginning: string, texts: readonly string[]): string | undefined {
  // The last match wins when a label was given repeatedly. No match gives undefined, which lets
  // the caller fall back to the ordinary line.
  return texts.findLast(text => text.startsWith(beginning))?.slice(beginning.length);
}
