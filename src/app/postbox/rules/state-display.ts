/** How the line with an entry's state looks. */
export type StateClass =
  | 'stateTextReceived'
  | 'stateTextBackoffice'
  | 'stateTextSuccessful'
  | 'stateTextPartlySuccessful'
  | 'stateTextFailed'
  | 'stateTextSettlementSuccessful';

/** The mark at the entry's icon; empty for none. */
export type StateIconClass = '' | 'Error' | 'PartlySuccess' | 'Success' | 'Pdf';

/** A few characters more than counted still fit: most are narrower than the one that the length was measured with. */
const TOLERANCE = 3;

export function needsSecondLine(stateText: string, lineLengthState: number): boolean {
  return stateText.length > lineLengthState + TOLERANCE;
}
