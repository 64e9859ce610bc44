/*
 * Checks the deletion of pages and receipts against the real store, and the labels that go with a
 * submission. The scanner kit and the file system come from one test double, so a test can compare
 * what the store still lists with what the kit still holds. Submissions are set up through actions
 * or by replacing the state, then changed through the handler, and read back with selectors once
 * pending work has settled.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { settle, startTestApp } from '../../../testing/test-app';
import { TestScannerKit } from '../../../testing/test-scanner';
import { barcodeReceipt, pdfReceipt, photoReceipt } from '../../../testing/unsent-receipts';
import { MessageState } from '../../core/messages/message.state';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { FileSystem } from '../../device/files/file-system';
import { ScannerKit } from '../../device/scanner/scanner-kit';
import { SubmissionTag, UnsentSubmission } from '../unsent/unsent-submission.model';
import { AddPageToReceipt, AddSubmission } from '../unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../unsent/unsent-submissions.state';
import { SubmissionHandlerService } from './submission-handler.service';
import { createLabels } from './submission-labels';

describe('SubmissionHandlerService', () => {
  function start() {
    const kit = new TestScannerKit();
    const { store } = startTestApp([
      { provide: ScannerKit, useValue: kit },
      { provide: FileSystem, useValue: kit.files },
      { provide: DeviceInfoWrapperService, useValue: { isBrowser: async () => false } },
    ]);
    return { kit, store };
  }

  it('measures a receipt anew that has lost a page', async () => {
    const { kit, store } = start();
    // A function, because actions replace the state: a receipt kept from before would not show the
    // pages added since.
    const receipt = () => store.selectSnapshot(UnsentSubmissionsState.currentReceiptOfCurrentSubmission)!;
    await firstValueFrom(store.dispatch(new AddSubmission('IMAGE', undefined, [])));
    for (const info of ['', '']) {
      const { pages } = await kit.startDocumentScanner();
      await firstValueFrom(store.dispatch(new AddPageToReceipt(pages[0]!, info, receipt())));
    }
    // Two pages are there, so the flag for deleting an empty receipt has no effect: the handler
    // deletes the receipt only if the one passed in had a single page.
    await TestBed.inject(SubmissionHandlerService).deletePageFromReceipt(receipt().pages[0]!, receipt(), true);
    await settle();
    const [page] = receipt().pages;
    expect([...kit.pages]).toEqual([page!.pageId]);
    // Only the remaining page may count, hence one length times 1.33. The product is a fraction,
    // so it is compared approximately.
    expect(store.selectSnapshot(UnsentSubmissionsState.getSizeOfCurrentSubmission)).toBeCloseTo(1.33 * page!.documentImageFileUri.length);
  });

  it('tells nobody of a limit who has just deleted a document', async () => {
    const { store } = start();
    await firstValueFrom(store.dispatch(new AddSubmission('PDF', undefined, [])));
    const big = { ...pdfReceipt('big', 'Rechnung.pdf', 1), size: 50_000_000 };
    // Puts both documents into the state directly, so that no action for adding them can raise a
    // message before the deletion.
    store.reset({
      ...store.snapshot(),
      unsentSubmissions: {
        unsentSubmission: {
          ...store.selectSnapshot(UnsentSubmissionsState.currentSubmission)!,
          unsentReceipts: [big, pdfReceipt('small', 'Rezept.pdf', 1)],
        },
      },
    });
    await TestBed.inject(SubmissionHandlerService).deleteReceipt('small');
    // The handler does not wait for the recalculation of the size that it dispatches.
    await settle();
    expect(store.selectSnapshot(UnsentSubmissionsState.getSizeOfCurrentSubmission)).toBe(50_000_000);
    expect(store.selectSnapshot(MessageState.messageData)).toBeUndefined();
  });
});

describe('createLabels', () => {
  // The empty receiptType must not lead to a label.
  const tags = (contractType: string): SubmissionTag[] => [
    { key: 'contractType', value: contractType },
    { key: 'insuredPersonName', value: 'Mara Albrecht' },
    { key: 'receiptType', value: '' },
    { key: 'contractNumber', value: '412307856' },
  ];

  it.each([
    { contractType: 'Vollversicherung', facts: ['Vollversicherung', 'Mara Albrecht', '412307856'] },
    { contractType: 'Fremdeinreichung', facts: ['Fremdeinreichung', 'VBEinreichung_Mara Albrecht', 'VBEinreichung#412307856'] },
  ])('names the facts and then the kinds of documents: $contractType', ({ contractType, facts }) => {
    // Recorded in the reverse of the expected order: the kinds follow the fixed order of the label
    // table, not that of the receipts.
    const unsentReceipts = [barcodeReceipt('1', '4711'), pdfReceipt('2', 'Rechnung.pdf', 1), photoReceipt('3', 1)];
    const labels = createLabels({ tags: tags(contractType), unsentReceipts } as UnsentSubmission);
    expect(labels).toEqual([...facts, 'Foto', 'Pdf', 'Barcode'].map(labelText => ({ labelText })));
  });
});
