/*
 * Checks how stored papers are split into intact ones, which stay usable, and damaged ones, which
 * are put aside unchanged. One damaged entry must not cost the others, be it in the queue, within
 * a recording or among the recordings of several people.
 */
import { barcodeReceipt, pdfReceipt, photoReceipt } from '../../testing/unsent-receipts';
import { sortQueue, sortRecordings } from './stored-papers';

const photo = photoReceipt('photo', 2);
const pdf = pdfReceipt('pdf', 'Rechnung.pdf', 3);
/**
 * Counts 5 pictures, the 2 pages of the photo and the 3 of the PDF, and has the photo as its
 * current receipt.
 */
const recording = (unsentReceipts: unknown[], more = {}): any => ({
  id: 'S:1',
  unsentReceipts,
  currentReceiptId: 'photo',
  picturesCount: 5,
  size: 0,
  tags: [],
  ...more,
});

describe('papers in the storage', () => {
  it.each([
    { fault: 'is null', paper: null },
    { fault: 'lacks its request', paper: { id: 'b', unsentSubmission: recording([photo]) } },
    { fault: 'lacks what it was made of', paper: { id: 'b', submission: {} } },
    { fault: 'lacks its tags', paper: { id: 'b', submission: {}, unsentSubmission: recording([photo], { tags: undefined }) } },
    { fault: 'lacks pages', paper: { id: 'b', submission: {}, unsentSubmission: recording([{ ...photo, pages: undefined }]) } },
  ])('leave the queue when one $fault, and the others stay', ({ paper }) => {
    const whole: any = { id: 'a', submission: {}, unsentSubmission: recording([photo]) };
    expect(sortQueue({ submissions: [paper as any, whole] })).toEqual({ intact: { submissions: [whole] }, damaged: [paper] });
  });

  it('are all put aside when there is no list of them', () => {
    // The missing list itself is reported, hence a single undefined.
    expect(sortQueue({} as any)).toEqual({ intact: { submissions: [] }, damaged: [undefined] });
  });

  it('stay in the recording when another one of it is damaged', () => {
    const damaged = [null, { ...barcodeReceipt('code', '1'), additionalPageInfo: undefined }, { ...photo, pages: [null] }];
    const { intact, damaged: aside } = sortRecordings({ dataOwner: 'mara', unsentSubmission: recording([...damaged, pdf]) });
    // Only the PDF is left, so the count drops from 5 to its 3 pages, and the current receipt
    // moves to it because the photo is gone.
    expect(intact).toEqual({ dataOwner: 'mara', unsentSubmission: recording([pdf], { currentReceiptId: 'pdf', picturesCount: 3 }) });
    expect(aside).toEqual(damaged);
  });

  it('of one person stay when those of another are damaged', () => {
    const ofJonas = { unsentSubmission: recording([photo]) };
    const record = {
      unsentSubmission: null,
      referenceSubmissionId: 'sent',
      recordingsOfOthers: { jonas: ofJonas, tarik: { unsentSubmission: {} } },
    };
    // The person whose recording is damaged keeps an entry, only without the recording.
    expect(sortRecordings(record as any)).toEqual({
      intact: { referenceSubmissionId: 'sent', recordingsOfOthers: { jonas: ofJonas, tarik: {} } },
      damaged: [null, {}],
    });
  });
});
