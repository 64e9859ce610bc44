/*
 * Splits stored state into the part the app can work with and the part it cannot, and returns
 * both. An item of the queue is kept or rejected as a whole, while a recording gives up only its
 * broken receipts and stays usable. The guards at the end check little more than that the expected
 * arrays are there.
 */
import { isSet } from '../core/common/helpers';
import { SortedRecord } from '../core/storage/persistence.service';
import { ToBeSentSubmission, ToBeSentSubmissionsStateModel } from './queue/to-be-sent-submission.model';
import {
  Recording,
  UnsentReceipt,
  UnsentSubmission,
  UnsentSubmissionsStateModel,
  countPages,
  withReceipts,
} from './unsent/unsent-submission.model';

/*
 * What the device has stored may be of another version, or damaged. One such paper would keep its owner from signing
 * in, recording and sending, at every start. So it is told from the others before anything works with it.
 */

type Unchecked<Type> = { [Key in keyof Type]?: unknown } | null | undefined;

export function sortQueue({ submissions }: ToBeSentSubmissionsStateModel): SortedRecord<ToBeSentSubmissionsStateModel> {
  if (!Array.isArray(submissions)) {
    return { intact: { submissions: [] }, damaged: [submissions] };
  }
  return { intact: { submissions: submissions.filter(isItem) }, damaged: submissions.filter(item => !isItem(item)) };
}

export function sortRecordings({ recordingsOfOthers, ...own }: UnsentSubmissionsStateModel): SortedRecord<UnsentSubmissionsStateModel> {
  const damaged: unknown[] = [];
  // `damaged` is shared: `sortRecording` appends to it for the own recording and then for those of
  // others. `dataOwner` passes through untouched in `own`.
  const intact: UnsentSubmissionsStateModel = sortRecording(own, damaged);
  if (recordingsOfOthers) {
    const others = Object.entries(recordingsOfOthers).map(([owner, recording]) => [owner, sortRecording(recording, damaged)]);
    intact.recordingsOfOthers = Object.fromEntries(others);
  }
  return { intact, damaged };
}

/** The documents that are whole stay in the recording. */
function sortRecording({ unsentSubmission, ...rest }: Recording, damaged: unknown[]): Recording {
  if (unsentSubmission === undefined) {
    return rest;
  }
  if (!isSubmission(unsentSubmission)) {
    damaged.push(unsentSubmission);
    return rest;
  }
  const unsentReceipts = unsentSubmission.unsentReceipts.filter(isReceipt);
  if (unsentReceipts.length === unsentSubmission.unsentReceipts.length) {
    return { ...rest, unsentSubmission };
  }
  damaged.push(...unsentSubmission.unsentReceipts.filter(receipt => !isReceipt(receipt)));
  // Counted anew from what is left: when a photo of two pages is damaged beside a PDF of four, 6
  // becomes 4. `withReceipts` moves the current id to the first remaining receipt if its own has
  // gone.
  const picturesCount = unsentReceipts.reduce((sum, receipt) => sum + countPages(receipt), 0);
  return { ...rest, unsentSubmission: { ...unsentSubmission, ...withReceipts(unsentSubmission, unsentReceipts), picturesCount } };
}

function isItem(item: Unchecked<ToBeSentSubmission>): boolean {
  const recorded = item?.unsentSubmission as Unchecked<UnsentSubmission>;
  return !!item?.submission && isSubmission(recorded) && recorded.unsentReceipts.every(isReceipt);
}
function isSubmission(submission: Unchecked<UnsentSubmission>): submission is UnsentSubmission {
  return Array.isArray(submission?.unsentReceipts) && Array.isArray(submission.tags);
}
/**
 * `every` holds for an empty list, so a receipt without pages, such as a BARCODE, counts as whole.
 */
function isReceipt(receipt: Unchecked<UnsentReceipt>): boolean {
  return Array.isArray(receipt?.pages) && receipt.pages.every(isSet) && Array.isArray(receipt.additionalPageInfo);
}
