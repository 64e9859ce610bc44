/*
 * Runs the state of the unsent submission in a test app, with a test scanner and storage in
 * memory, and checks it through its selectors, the stored JSON and the message shown. Most tests
 * dispatch actions one after another and then read a snapshot; two let an action run on while
 * others change the state, to see that a late result does no harm. The later tests replace the
 * signed-in person or the whole app, so that a recording has to be found again by its owner or
 * survive another loading.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { settle, startTestApp } from '../../../testing/test-app';
import { MemoryFileSystem, TestScannerKit } from '../../../testing/test-scanner';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { MessageState } from '../../core/messages/message.state';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { FileSystem } from '../../device/files/file-system';
import { ScannerKit, ScannerPage } from '../../device/scanner/scanner-kit';
import { RecordSubmissionState } from '../../recording/record-submission.state';
import { UnsentReceipt } from './unsent-submission.model';
import * as Unsent from './unsent-submissions.actions';
import { UnsentSubmissionsState } from './unsent-submissions.state';

const MARA = 'mara@example.org';
const JONAS = 'jonas@example.org';
const page = (pageId: string) => ({ pageId, documentImageFileUri: `run/${pageId}` }) as ScannerPage;
/**
 * The default content has four characters, which is the size of 4 that the test of PDF names
 * expects.
 */
const pdf = (numberOfPages: number, fileName = 'Rechnung.pdf', content = 'abcd') => ({ content, fileName, numberOfPages });

describe('UnsentSubmissionsState', () => {
  function start() {
    const kit = new TestScannerKit();
    const app = startTestApp([
      { provide: ScannerKit, useValue: kit },
      { provide: FileSystem, useValue: kit.files },
      { provide: DeviceInfoWrapperService, useValue: { isBrowser: async () => false } },
    ]);
    const { store } = app;
    // Each action is finished before the next begins, and a failing one rejects and keeps the rest
    // from running. The default value is needed because `firstValueFrom` rejects when an
    // observable completes without a value. All arguments of one call are evaluated before its
    // first action runs, so a `receipt()` among them shows the state before the call.
    const dispatch = async (...actions: object[]) => {
      for (const action of actions) await firstValueFrom(store.dispatch(action), { defaultValue: undefined });
    };
    // The `!` is for convenience only: without a recording this gives undefined, which the tests
    // of owners rely on.
    const submission = () => store.selectSnapshot(UnsentSubmissionsState.currentSubmission)!;
    const receipt = () => store.selectSnapshot(UnsentSubmissionsState.currentReceiptOfCurrentSubmission)!;
    // Waits first, so that writes still under way have reached the storage before it is read.
    const stored = async () => {
      await settle();
      return JSON.parse(app.storage.entries.get('unsentSubmissions')!);
    };
    const toast = () => store.selectSnapshot(MessageState.messageData)?.messageText;
    return { ...app, kit, dispatch, submission, receipt, stored, toast };
  }

  /** A photo of two pages, an invoice by its first code, a PDF of four pages. */
  async function startWithReceipts() {
    const app = start();
    const { dispatch, receipt } = app;
    await dispatch(new Unsent.AddSubmission('IMAGE', '412307856', [{ key: 'insuredPersonName', value: 'Mara' }]));
    // Both actions carry the receipt as it was without pages. That is enough, since the payload
    // only says which receipt is meant.
    await dispatch(new Unsent.AddPageToReceipt(page('1'), '', receipt()), new Unsent.AddPageToReceipt(page('2'), 'Rezept', receipt()));
    await dispatch(new Unsent.AddBarcodeReceiptToSubmission());
    // Needs a call of its own: in the same call as the action before, `receipt()` would still be
    // the photo, not the new barcode receipt.
    await dispatch(new Unsent.AddCodeToBarcodeReceipt('eA3...123456', receipt()));
    await dispatch(new Unsent.AddPdfReceiptToSubmission());
    await dispatch(new Unsent.AddPdfToPdfReceipt(pdf(4, 'Arzt<b>rechnung.PDF'), receipt()));
    // In the order in which they were added. These are snapshots and do not follow later changes;
    // the PDF, added last, is the current receipt.
    const [photo, barcode, file] = app.submission().unsentReceipts as [UnsentReceipt, UnsentReceipt, UnsentReceipt];
    return { ...app, photo, barcode, file };
  }

  it('begins a submission with its first receipt, once', async () => {
    const { submission, dispatch, stored } = await startWithReceipts();
    // The 6 pictures are two photographed pages and four pages of the PDF; the barcode adds none.
    // The contract number has become a tag behind the given ones.
    expect(submission()).toMatchObject({
      id: expect.stringMatching(/^S:[0-9a-f]{64}$/),
      picturesCount: 6,
      tags: [
        { key: 'insuredPersonName', value: 'Mara' },
        { key: 'contractNumber', value: '412307856' },
      ],
    });
    // Nobody has signed in, so the submission is the only key: there is no owner and there are no
    // recordings of others.
    expect(await stored()).toEqual({ unsentSubmission: submission() });
    await expect(dispatch(new Unsent.AddSubmission('IMAGE', undefined, []))).rejects.toThrow('submission already in use');
    await dispatch(new Unsent.DeleteSubmission());
    await expect(dispatch(new Unsent.AddSubmission('FAX' as 'PDF', undefined, []))).rejects.toThrow('unknown receipt type');
    expect(await stored()).toEqual({});
  });

  it('is another submission to the insurer with every paper more, and only then', async () => {
    const { submission, dispatch, photo, barcode, file } = await startWithReceipts();
    // The cases build on each other. The code of the second completes the barcode receipt, so the
    // clean-up in the fourth removes only the empty PDF receipt. In the fifth the same code is a
    // duplicate and a PNG is no PDF, so nothing is added. The last adds a page to the photo that
    // the case before has deleted, which is ignored.
    const cases: [isAnother: boolean, ...actions: object[]][] = [
      [true, new Unsent.AddPageToReceipt(page('3'), '', photo)],
      [true, new Unsent.AddCodeToBarcodeReceipt('eP3...123456', barcode)],
      [true, new Unsent.AddPdfToPdfReceipt(pdf(1), file)],
      [false, new Unsent.AddPdfReceiptToSubmission(), new Unsent.DeleteEmptyReceiptsFromSubmission()],
      [false, new Unsent.AddCodeToBarcodeReceipt('eP3...123456', barcode), new Unsent.AddPdfToPdfReceipt(pdf(1, 'Bild.png'), file)],
      [false, new Unsent.UpdatePageOfReceipt(page('1'), photo, 'Rechnung'), new Unsent.SetSizeOfReceipt(7, photo)],
      [false, new Unsent.DeletePageFromReceipt(page('3'), photo), new Unsent.DeleteReceiptFromSubmission(photo.id)],
      [false, new Unsent.AddPageToReceipt(page('4'), '', photo)],
    ];
    for (const [isAnother, ...actions] of cases) {
      const former = submission().id;
      await dispatch(...actions);
      expect(submission().id !== former, JSON.stringify(actions)).toBe(isAnother);
    }
  });

  it('keeps what is known of a page beside it', async () => {
    const { dispatch, photo, submission } = await startWithReceipts();
    await dispatch(new Unsent.UpdatePageOfReceipt(page('1'), photo, 'Rechnung'));
    expect(submission().unsentReceipts[0]!.additionalPageInfo).toEqual(['Rechnung', 'Rezept']);
    // The second deletion finds no such page and must not count: 6 pictures become 5, not 4. The
    // note "Rezept" has to move up together with page 2.
    await dispatch(new Unsent.DeletePageFromReceipt(page('1'), photo), new Unsent.DeletePageFromReceipt(page('1'), photo));
    expect(submission()).toMatchObject({
      picturesCount: 5,
      unsentReceipts: [{ pages: [page('2')], additionalPageInfo: ['Rezept'] }, {}, {}],
    });
  });

  it('removes receipts with their pages, and the first of the rest becomes the current one', async () => {
    const { dispatch, photo, barcode, file, submission, store } = await startWithReceipts();
    // The barcode receipt has its eA code but no eP code, and one incomplete receipt is enough to
    // prevent sending.
    expect(store.selectSnapshot(UnsentSubmissionsState.canSendSubmissions)).toBe(false);
    await dispatch(new Unsent.DeleteEmptyReceiptsFromSubmission());
    expect(submission().unsentReceipts.map(({ id }) => id)).toEqual([photo.id, file.id]);
    expect(store.selectSnapshot(UnsentSubmissionsState.canSendSubmissions)).toBe(true);
    // This deletes the current receipt, so the photo takes its place, and 6 pictures less the four
    // of the PDF leave 2.
    await dispatch(new Unsent.DeleteReceiptFromSubmission(file.id));
    expect(submission()).toMatchObject({ currentReceiptId: photo.id, picturesCount: 2 });
    // The barcode receipt went with the empty ones, so the page meant for it must neither bring it
    // back nor be counted.
    await dispatch(new Unsent.DeleteReceiptFromSubmission(photo.id), new Unsent.AddPageToReceipt(page('3'), '', barcode));
    expect(submission()).toMatchObject({ currentReceiptId: '', picturesCount: 0, unsentReceipts: [] });
    expect(store.selectSnapshot(UnsentSubmissionsState.canSendSubmissions)).toBe(false);
  });

  // The size of a barcode receipt is the length of its codes: 12 characters for the first, and 6
  // more for "eP4..." make 18. A second eA code is refused although its version differs, and
  // "EA2..." because capitals matter. Refused codes leave the size at 12.
  it.each([
    { code: 'eP4...', notice: undefined, held: { ePCode: 'eP4...', size: 18 } },
    { code: 'eA2...', notice: 'doppelter eA Code', held: { eACode: 'eA3...123456', size: 12 } },
    { code: 'EA2...', notice: 'falscher Code', held: { eACode: 'eA3...123456', size: 12 } },
  ])('files the code $code by its kind', async ({ code, notice, held }) => {
    const { dispatch, barcode, submission, toast } = await startWithReceipts();
    await dispatch(new Unsent.AddCodeToBarcodeReceipt(code, barcode));
    expect(toast()).toBe(notice);
    expect(submission().unsentReceipts[1]).toMatchObject(held);
  });

  it('takes PDFs only, and shows their names without mark-up', async () => {
    const { dispatch, submission, receipt, toast, file } = await startWithReceipts();
    expect(file).toMatchObject({ secureFilename: 'Arztrechnung.PDF', size: 4 });
    await dispatch(new Unsent.AddPdfReceiptToSubmission());
    // The ending decides, not a ".pdf" somewhere in the name. Capitals are accepted, as
    // "Arztrechnung.PDF" shows.
    await dispatch(new Unsent.AddPdfToPdfReceipt(pdf(3, 'Rechnung.pdf.exe'), receipt()));
    expect(toast()).toBe('falscher Dateityp');
    expect(receipt().pdf).toBeUndefined();
    expect(submission().picturesCount).toBe(6);
  });

  // The rows lie on both sides of each limit. With 31 pages and 5,500,000 bytes two limits are
  // passed, and the one on pages comes first. With 30 pages and 6,000,000 bytes the exceeded size
  // wins, and as that notice does not end the capture, the step stays "undefined" although the
  // number of pages is reached too.
  it.each([
    { pages: 24, size: 1, notice: undefined, step: 'undefined' },
    { pages: 25, size: 1, notice: 'Sie können noch 5 Seiten aufnehmen.', step: 'undefined' },
    { pages: 29, size: 3_999_999, notice: undefined, step: 'undefined' },
    { pages: 29, size: 4_000_000, notice: 'Senden Sie Ihre Dokumente also bald ab.', step: 'undefined' },
    { pages: 30, size: 1, notice: 'Diese Anzahl ist jetzt erreicht.', step: 'done' },
    { pages: 31, size: 5_500_000, notice: 'Diese Anzahl ist jetzt überschritten.', step: 'done' },
    { pages: 1, size: 5_999_999, notice: 'maximal 4,3 MB auf einmal senden. Diese Größe ist fast erreicht.', step: 'done' },
    { pages: 30, size: 6_000_000, notice: 'Diese Größe ist jetzt überschritten.', step: 'undefined' },
  ])('tells of the limit that matters most: $pages pages, $size bytes', async ({ pages, size, notice, step }) => {
    const { dispatch, submission, receipt, toast, store } = start();
    await dispatch(new Unsent.AddSubmission('PDF', undefined, []));
    // A PDF lets pages and size be chosen freely: the number of pages is taken as given, and each
    // character of the content counts as one byte, without the factor for Base64.
    await dispatch(new Unsent.AddPdfToPdfReceipt(pdf(pages, 'a.pdf', 'x'.repeat(size)), receipt()));
    await dispatch(new Unsent.RecalcSizeOfCurrentSubmission(submission()));
    expect(submission().size).toBe(size);
    expect(toast() ?? '').toContain(notice ?? '');
    // Decides the rows without a notice, because every text contains the empty string that the
    // line before looks for.
    expect(toast() === undefined).toBe(notice === undefined);
    expect(store.selectSnapshot(RecordSubmissionState.currentProcessStep)).toBe(step);
  });

  describe('measures photographed pages', () => {
    async function startWithPages() {
      const app = start();
      await app.dispatch(new Unsent.AddSubmission('IMAGE', undefined, []));
      const addPage = async () => {
        const { pages } = await app.kit.startDocumentScanner();
        await app.dispatch(new Unsent.AddPageToReceipt(pages[0]!, '', app.receipt()));
      };
      await addPage();
      await addPage();
      return { ...app, addPage };
    }

    it('as they will be sent, and leaves no file behind', async () => {
      const { dispatch, submission, kit } = await startWithPages();
      // The test scanner's TIFF is expected to be as long as the references to its pages joined by
      // line breaks. The factor 1.33 then stands for Base64.
      const length = submission()
        .unsentReceipts[0]!.pages.map(({ documentImageFileUri }) => documentImageFileUri)
        .join('\n').length;
      await dispatch(new Unsent.RecalcSizeOfCurrentSubmission(submission()));
      expect(submission().size).toBeCloseTo(length * 1.33);
      expect(kit.files.entries.size).toBe(0);
    });

    it('anew after a deletion, without a word', async () => {
      const { dispatch, submission, receipt, kit, toast } = await startWithPages();
      // Makes the few characters of the references weigh enough for the limits: at 200,000 bytes
      // each, times 1.33, 15 of them give 3,990,000 bytes and 16 already 4,256,000, which is past
      // the first warning.
      kit.bytesPerCharacter = 200_000;
      await dispatch(new Unsent.RecalcSizeOfCurrentSubmission(submission()));
      const before = submission().size;
      await dispatch(new Unsent.DeletePageFromReceipt(receipt().pages[0]!, receipt()));
      // Read after the deletion, so that the comparison below concerns the new measurement alone.
      // A notice from the first measurement may still be showing.
      const shown = toast();
      await dispatch(new Unsent.RecalcSizeAfterDeletion(receipt().id));
      // One page of two leaves about half; 0.6 gives room for references of different length.
      expect(submission().size).toBeLessThan(before * 0.6);
      expect(toast()).toBe(shown);
    });

    it('and drops a result that comes too late', async () => {
      const { dispatch, submission, receipt, addPage, kit } = await startWithPages();
      await dispatch(new Unsent.RecalcSizeOfCurrentSubmission(submission()));
      let goOn = () => {};
      const slow = new Promise<void>(resolve => (goOn = resolve));
      // Taken before the spy replaces it, and bound because a detached method would lose its
      // `this`.
      const createTiff = kit.createTiff.bind(kit);
      vi.spyOn(kit, 'createTiff').mockImplementationOnce(async uris => {
        await slow;
        return createTiff(uris);
      });
      // Not awaited, since it cannot finish before `goOn` is called. It measures two pages, while
      // the next measurement, which the spy lets through, already sees three.
      const late = dispatch(new Unsent.RecalcSizeOfCurrentSubmission(submission()));
      await addPage();
      await dispatch(new Unsent.RecalcSizeOfCurrentSubmission(submission()));
      const { size } = submission();
      goOn();
      await late;
      // The result for two pages arrives last and must not replace that for three. With a single
      // receipt, its size and that of the submission are the same.
      expect(submission().size).toBe(size);
      expect(receipt().size).toBe(size);
    });

    it('but changes nothing when the scanner fails', async () => {
      const { dispatch, submission, kit } = await startWithPages();
      vi.spyOn(kit, 'createTiff').mockRejectedValue(new Error('no memory'));
      // The failure is logged and gives no size, so the action completes without an error and the
      // 7 set just before remains.
      await dispatch(new Unsent.SetSizeOfCurrentSubmission(7), new Unsent.RecalcSizeOfCurrentSubmission(submission()));
      expect(submission().size).toBe(7);
    });
  });

  it('shows a recording only to its owner, who finds it again', async () => {
    const { dispatch, submission, stored } = start();
    const dataOwner = TestBed.inject(DataOwnerService);
    await dataOwner.signedIn(MARA);
    await dispatch(new Unsent.AddSubmission('IMAGE', undefined, []), new Unsent.SetReferenceSubmissionId('sent'));
    const ofMara = submission();
    await dataOwner.signedIn(JONAS);
    expect(submission()).toBeUndefined();
    await dispatch(new Unsent.AddSubmission('PDF', undefined, []));
    const ofJonas = submission();
    // The recording has to follow its owner to the new address, which is why the last sign-in
    // below uses that one.
    await dataOwner.eMailChanged('jonas.neu@example.org');

    // Taken before the reset. The new app starts with a storage of its own, so the state is put
    // there by hand before it is loaded, and services have to be injected again.
    const state = await stored();
    TestBed.resetTestingModule();
    const restarted = start();
    restarted.storage.entries.set('unsentSubmissions', JSON.stringify(state));
    await restarted.dispatch(new Unsent.LoadUnsentSubmissionState());
    await TestBed.inject(DataOwnerService).signedIn(MARA);
    expect(restarted.submission()).toEqual(ofMara);
    expect(restarted.store.selectSnapshot(UnsentSubmissionsState.referenceSubmissionId)).toBe('sent');
    await TestBed.inject(DataOwnerService).signedIn('jonas.neu@example.org');
    expect(restarted.submission()).toEqual(ofJonas);
  });

  it('gives a recording back to who has taken another address elsewhere, and to nobody else', async () => {
    const { dispatch, submission } = start();
    const dataOwner = TestBed.inject(DataOwnerService);
    // The second argument of `identify` is the same for everyone here and the surname is shared,
    // so only the first name keeps the two people apart.
    const signIn = async (eMail: string, name: string) => {
      await dataOwner.signedIn(eMail);
      await dataOwner.identify(name, '14.05.1984');
    };
    await signIn(MARA, 'Mara Albrecht');
    await dispatch(new Unsent.AddSubmission('IMAGE', undefined, []));
    const ofMara = submission();
    await signIn(JONAS, 'Jonas Albrecht');
    expect(submission()).toBeUndefined();
    await signIn('mara.neu@example.org', 'Mara Albrecht');
    expect(submission()).toEqual(ofMara);
  });

  it('keeps at a second start-up what could not be stored', async () => {
    const { dispatch, submission, storage } = start();
    await dispatch(new Unsent.LoadUnsentSubmissionState(), new Unsent.AddSubmission('IMAGE', undefined, []));
    // Lets the recording with one receipt reach the storage before writing begins to fail. The
    // second receipt then exists in memory only, and loading again must not put the older stored
    // recording in its place.
    await settle();
    vi.spyOn(storage, 'set').mockRejectedValue(new Error('The storage is full'));
    await dispatch(new Unsent.AddReceiptToSubmission(), new Unsent.LoadUnsentSubmissionState());
    expect(submission().unsentReceipts.length).toBe(2);
  });

  it('renews the references to its pages in a new run, also when receipts have gone meanwhile', async () => {
    const files = new MemoryFileSystem();
    const { dispatch, submission, kit } = start();
    await dispatch(new Unsent.AddSubmission('IMAGE', undefined, []), new Unsent.AddReceiptToSubmission());
    const [first, second] = submission().unsentReceipts as [UnsentReceipt, UnsentReceipt];
    await dispatch(new Unsent.AddPageToReceipt(page('1'), '', first), new Unsent.AddPageToReceipt(page('2'), '', second));
    // Plays the scanner of a new run that still has both pages; the spy passes requests for
    // references on to it.
    const renewed = new TestScannerKit(files, new Set(['1', '2']));
    vi.spyOn(kit, 'refreshPages').mockImplementation(pages => renewed.refreshPages(pages));
    // Left running while the first receipt is deleted. The renewed references must be applied to
    // the receipts present at the end, or the deleted one would come back.
    const refresh = dispatch(new Unsent.RefreshPagesUrisOfCurrentSubmission(submission()));
    await dispatch(new Unsent.DeleteReceiptFromSubmission(first.id));
    await refresh;
    expect(submission().unsentReceipts.flatMap(({ pages }) => pages)).toEqual((await renewed.refreshPages([page('2')])).pages);
  });
});
