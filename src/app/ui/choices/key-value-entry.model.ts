import { plainText } from '../../core/texts/markup';

/** An item of every selection list. */
export interface KeyValueEntry {
  /** What the form holds. */
  key: string;
  /** What the user sees, as mark-up. */
  value: string;
}

/** The value of the blank row that takes a choice back. */
export const EMPTY_CHOICE = '&nbsp;';

/** What a text field shows of an entry: nothing for the blank row. */
export function textOf(entry: KeyValueEntry | undefined): string {
  return !entry || entry.value === EMPTY_CHOICE ? '' : plainText(entry.value);
}
