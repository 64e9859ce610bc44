import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { TestModalController } from '../../../testing/test-modal-controller';
import { TestScannerKit, scannedCodes } from '../../../testing/test-scanner';
import { HealthContract, Tariff } from '../../backend/contracts/contracts.model';
import { TariffHelper } from '../../contracts/tariffs/tariff.helper';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetAutomaticBarcodeHandling, SetUserIsVB, SetUserRoles } from '../../core/app-state/app.actions';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { MessageState } from '../../core/messages/message.state';
import { ToasterService } from '../../core/messages/toaster.service';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SetReceiptTypeToRecord, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { SetAuthLevel, SetHealthContractsData, SetSelectedHealthContractNumber } from '../../core/user-state/user.actions';
import { FileSelector, FileSelectorError } from '../../device/files/file-selector';
import { FileSystem } from '../../device/files/file-system';
import { ScannerKit } from '../../device/scanner/scanner-kit';
import { AddViewBean } from '../../postbox/views/submission-view-beans.actions';
import { SubmissionViewBean } from '../../postbox/views/view-beans.model';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { PdfFile } from '../../submission/unsent/unsent-submission.model';
import { AddCodeToBarcodeReceipt, AddSubmission, SetReferenceSubmissionId } from '../../submission/unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';
import { SetServiceRequestsLoadedAtStartup, SetSubmissionsLoadedAtStartup } from '../../postbox/entries/timeline-entries.actions';
import { RecordSubmissionState } from '../record-submission.state';
import { capturePages } from './capture-pages';
import { CodeCaptureService } from './codes/code-capture.service';
import { ChooseFileHandlerService } from './pdfs/choose-file-handler.service';
import { RecordSubmissionHandlerService } from './record-submission-handler.service';

/**
 * Its two pages come back as picturesCount 2 once the file has been imported.
 */
const PDF: PdfFile = { content: 'abcd', fileName: 'Rechnung.pdf', numberOfPages: 2, encrypted: false };
const EA = 'eA3123456789';
/**
 * The 7 characters at the front are filled up to 83 and followed by 6 more, 89 in all. The text
 * has to pass the check for eP codes, or the tests below would not find a pair.
 */
const EP = 'eP42123'.padEnd(83, 'x') + '456789';

/**
 * The defaults give an ordinary tariff, and `more` overrides them. `tariff({})` therefore has type
 * ZS and no flat rate.
 */
const tariff = (more: Partial<Tariff>): Tariff => ({ name: 'Tarif', type: 'ZS', ...more });
const person = (name: string, personNumber: number, tariffList: Tariff[]) => ({
  personNumber,
  insuredPerson: { name, dateOfBirth: '14.05.1984', geschlecht: '2' },
  tariffList,
});
/**
 * One insured person with one tariff per argument: `contract({}, { type: 'RKV' })` gives a ZS and
 * an RKV tariff. As there is a single person, nobody has to be asked whose document it is.
 */
const contract = (...tariffs: Partial<Tariff>[]): HealthContract => ({
  contractNumber: '412307856',
  expired: false,
  insuredParties: [person('Mara Albrecht', 0, tariffs.map(tariff))],
});
/**
 * Two people under the same contract number. This makes SelectContractNumberModalPage the first
 * question, which several tests use to have a page open before anything is recorded.
 */
const familyContract: HealthContract = { ...contract({}), insuredParties: [person('Mara', 0, []), person('Jonas', 1, [])] };

/**
 * What a test wants different from the defaults in `start`: level 2, one person with an ordinary
 * tariff, kind "foto", no adviser, codes not searched for.
 */
interface Circumstances {
  level?: string;
  contracts?: HealthContract[];
  receiptType?: string;
  isAdviser?: boolean;
  /** Without it every photograph becomes a page. */
  automaticCodes?: boolean;
}

/**
 * Browsers report a page chunk that could not be fetched with an error of this kind. The tests
 * that use it expect the message about an unstable connection, so type and wording should stay as
 * they are.
 */
const NOT_LOADED = new TypeError('Failed to fetch dynamically imported module: https://insurer.example/chunk.js');

/**
 * The scanner calls during which a logout is tried out. Each must be a method of TestScannerKit,
 * since `holdUp` replaces it on the kit by its name.
 */
type Work = 'detectBarcodesOnImage' | 'applyImageFilter' | 'createTiff';

/** The worker does not come to the end of this work before it is let go on. */
function holdUp<Worker extends object>(worker: Worker, name: keyof Worker & string) {
  // Bound to the worker, because the method is later called on its own and would otherwise lose
  // its `this`.
  const work = (worker[name] as (...inputs: unknown[]) => Promise<unknown>).bind(worker);
  let goOn = () => {};
  // A promise runs its executor at once, so `goOn` is already the real resolver when it is
  // returned below.
  const mayGoOn = new Promise<void>(resolve => (goOn = resolve));
  const heldUp = vi.fn(async (...inputs: unknown[]) => {
    await mayGoOn;
    return work(...inputs);
  });
  // Replaces the method on the object itself, so a spy has to be set before this call to be
  // wrapped by it. Nothing puts the old method back. On an object that outlives the test, such as
  // `capturePages`, the wrapper stays, and once `goOn` was called it passes calls straight
  // through.
  Object.assign(worker, { [name]: heldUp });
  return { heldUp, goOn };
}

describe('RecordSubmissionHandlerService', () => {
  async function start({
    level = '2',
    contracts = [contract({})],
    receiptType = 'foto',
    isAdviser,
    automaticCodes = false,
  }: Circumstances = {}) {
    // Serves as ScannerKit, and its `files` as the file system. Pages and files that the code
    // under test creates can therefore be looked up on this one object.
    const kit = new TestScannerKit();
    const modals = new TestModalController();
    const navigate = vi.fn(async () => true);
    const trackAction = vi.fn();
    // Gives a sound PDF unless a test puts another outcome in its place.
    const choosePdf = vi.fn(async (): Promise<PdfFile | undefined> => PDF);
    const { store, storage } = startTestApp([
      { provide: ScannerKit, useValue: kit },
      { provide: FileSystem, useValue: kit.files },
      { provide: ModalController, useValue: modals },
      { provide: FileSelector, useValue: {} },
      { provide: ChooseFileHandlerService, useValue: { selectFile: choosePdf } },
      { provide: DeviceInfoWrapperService, useValue: { isBrowser: async () => false } },
      { provide: RoutingHandlerService, useValue: { navigate, executeLogoutUserSteps: async () => {} } },
      { provide: WebtrekkService, useValue: { trackAction, trackPage: () => {} } },
    ]);
    // The state has to be complete before `initialize` and `startProcess` run. With an empty list
    // of contracts the selected number is an empty text, which is the case of a customer without
    // contracts.
    store.dispatch([
      new UserLoggedIn(),
      new SetAuthLevel(level),
      new SetHealthContractsData(contracts),
      new SetSelectedHealthContractNumber(contracts[0]?.contractNumber ?? ''),
      new SetReceiptTypeToRecord(receiptType),
      new SetUserIsVB(!!isAdviser),
      new SetAutomaticBarcodeHandling(automaticCodes),
    ]);
    const handler = TestBed.inject(RecordSubmissionHandlerService);
    await handler.initialize();
    // Functions and not values, because a snapshot shows the state at one moment and the tests ask
    // again after each step.
    const submission = () => store.selectSnapshot(UnsentSubmissionsState.currentSubmission);
    const step = () => store.selectSnapshot(RecordSubmissionState.currentProcessStep);
    const isBusy = () => store.selectSnapshot(RecordSubmissionState.isInPictureProcess);
    /** Pages load on first use. */
    const expectOpen = (...pages: string[]) => vi.waitFor(() => expect(modals.open).toEqual(pages), 4000);
    // Waits for the page first, since an answer given before it is open would not reach it. The
    // comparison is with the full list, so a second page left open fails the test too.
    const answer = async (page: string, role: string, data?: unknown) => {
      await expectOpen(page);
      modals.answer(role, data);
    };
    const toast = () => store.selectSnapshot(MessageState.messageData)?.messageText;
    return { store, storage, kit, modals, navigate, trackAction, choosePdf, handler, submission, step, isBusy, expectOpen, answer, toast };
  }

  describe('asks before the first document', () => {
    // Each row differs from the defaults in one respect and names the page that has to come first.
    // The last row is the counterpart: nothing about the person calls for a question, so the
    // choice of the kind of document opens at once.
    it.each<{ who: string; circumstances: Circumstances; page: string }>([
      { who: 'a family member', circumstances: { contracts: [familyContract] }, page: 'SelectContractNumberModalPage' },
      { who: 'an adviser', circumstances: { isAdviser: true }, page: 'SelectContractNumberModalPage' },
      {
        who: 'a person with a flat rate',
        circumstances: { contracts: [contract({ hasFlatrateBenefit: true })] },
        page: 'SelectFlatrateBenefitOrNotModalPage',
      },
      {
        who: 'a person covered abroad',
        circumstances: { contracts: [contract({}, { type: 'RKV' })] },
        page: 'SelectTravelOrNotModalPage',
      },
      {
        who: 'a person covered only abroad',
        circumstances: { contracts: [contract({ type: 'RS' })] },
        page: 'RequestTravelInformationModalPage',
      },
      { who: 'a person whose account is not activated', circumstances: { level: '1' }, page: 'SelectTravelOrNotModalPage' },
      { who: 'nobody else', circumstances: { receiptType: 'selection' }, page: 'AddReceiptModalPage' },
    ])('$who: $page', async ({ circumstances, page }) => {
      const { handler, modals } = await start(circumstances);
      // True means that the recording has begun. The first question is still unanswered at this
      // point.
      expect(await handler.startProcess()).toBe(true);
      expect(modals.open).toEqual([page]);
    });

    // Each row marks one of two lists as loaded, and both are empty. Only the loaded submissions
    // show that nothing was sent before, so the first row leads to the question for the bank
    // account. With just the service requests loaded this is still unknown, and the recording goes
    // on to the photograph.
    it.each([
      { read: [new SetSubmissionsLoadedAtStartup()], page: 'BankAccountModalPage' },
      { read: [new SetServiceRequestsLoadedAtStartup()], page: 'AddPageModalPage' },
    ])('a customer of a company scheme for the bank account, once it is known that nothing was sent: $page', async ({ read, page }) => {
      const { handler, store, expectOpen } = await start();
      store.dispatch([new SetUserRoles(['BKV']), ...read]);
      // Not awaited: the test waits for the page itself, whatever the process still has to do by
      // then.
      void handler.startProcess();
      await expectOpen(page);
    });

    it('nothing when documents are there already', async () => {
      const { handler, modals, submission } = await start();
      await handler.startProcess();
      await vi.waitFor(() => expect(modals.open).toEqual(['AddPageModalPage']), 4000);
      // Closes the page and keeps the document, so the second start finds a submission with one
      // receipt.
      modals.answer('onReceiptReadyClicked');
      const before = submission();
      expect(await handler.startProcess()).toBe(true);
      expect(modals.open).toEqual([]);
      expect(submission()).toEqual(before);
    });

    it('nothing, but removes what an ended app has left unfinished', async () => {
      const { handler, store, submission } = await start({ receiptType: 'selection' });
      await store.dispatch([new AddSubmission('BARCODE', '412307856', []), new SetReferenceSubmissionId('sent')]);
      // The receipt gets its eA code but no eP code, which makes it the unfinished document that
      // the start has to remove. The reference to the submission to be corrected must go with it.
      store.dispatch(new AddCodeToBarcodeReceipt(EA, submission()!.unsentReceipts[0]!));
      expect(await handler.startProcess()).toBe(true);
      expect(submission()).toBeUndefined();
      expect(store.selectSnapshot(UnsentSubmissionsState.referenceSubmissionId)).toBeUndefined();
    });

    it('and cannot begin without the contracts', async () => {
      const { handler, toast } = await start({ contracts: [] });
      // False, because there is no contract to record for. The user learns the reason from the
      // toast.
      expect(await handler.startProcess()).toBe(false);
      expect(toast()).toContain('bereits seit mehr als einem Jahr abgelaufen');
    });
  });

  it('lets nobody leave documents that the device cannot store before they have read so, not even with two quick taps', async () => {
    const { handler, modals, expectOpen, storage, navigate, toast } = await start();
    await handler.startProcess();
    await expectOpen('AddPageModalPage');
    modals.answer('onReceiptReadyClicked');
    // Set after the first page is there, so that the failure strikes when the user wants to leave.
    vi.spyOn(storage, 'set').mockRejectedValue(new Error('The storage is full'));
    // Both taps come before the message can have been read, so neither may navigate. A second tap
    // that counted as consent would lose the documents unseen. The third call, after the toast, is
    // allowed to leave.
    await Promise.all([handler.closeButtonClicked(true), handler.closeButtonClicked(true)]);
    expect(toast()).toContain('Ihr Gerät konnte die Dokumente nicht speichern.');
    expect(navigate).not.toHaveBeenCalled();
    await handler.closeButtonClicked(true);
    expect(navigate).toHaveBeenCalledOnce();
  });

  it('takes an invoice from abroad with a sheet that says what the insurer has to know', async () => {
    // A tariff of type RS covers journeys only, and the flat rate adds its own question in front.
    // The order of the answers below is thus part of what is tested.
    const contracts = [contract({ type: 'RS', hasFlatrateBenefit: true })];
    const { handler, answer, submission, store } = await start({ contracts, receiptType: 'selection' });
    await handler.startProcess();
    // `userSelectedHide` is what later puts the entry into ignoreFlatrateBenefitHint.
    await answer('SelectFlatrateBenefitOrNotModalPage', 'onStartProcessClicked', { selection: true, userSelectedHide: true });
    await answer('RequestTravelInformationModalPage', 'onStartProcessClicked', {});
    await answer('AddReceiptModalPage', 'onNextReceiptClicked');
    await answer('AddPageModalPage', 'onReceiptReadyClicked');
    // The sheet about the journey comes first, as a PDF receipt of its own marked
    // TravelSupplement, and the photographed invoice follows as the second receipt.
    expect(submission()).toMatchObject({
      contractNumber: '412307856',
      tags: [
        { key: 'insuredPersonName', value: 'Mara Albrecht' },
        { key: 'receiptType', value: 'travelReceipt' },
        { key: 'contractNumber', value: '412307856' },
      ],
      unsentReceipts: [
        { type: 'PDF', additionalPageInfo: ['TravelSupplement'] },
        { type: 'IMAGE', pages: [{ pageId: 'page1' }] },
      ],
    });
    // The entry joins year, contract number and name, so it belongs to one person in one year. The
    // year is computed because the test would otherwise fail after the turn of the year.
    expect(store.snapshot().app.ignoreFlatrateBenefitHint).toEqual([`${new Date().getFullYear()};412307856;Mara Albrecht`]);
  });

  it('photographs page after page into one document, until the limit is reached', async () => {
    const { handler, answer, submission, step, modals, trackAction } = await start();
    await handler.startProcess();
    // The start has already taken page 1, so the loop runs 29 times and ends with 30 pictures:
    // with `page` 1 it waits for 2, with `page` 29 for 30.
    for (let page = 1; page < 30; page++) {
      await answer('AddPageModalPage', 'onNextPageClicked');
      // Waiting for the count makes sure that the picture has arrived before the next page is
      // answered. Otherwise the still open page of the round before could be taken for the new
      // one.
      await vi.waitFor(() => expect(submission()!.picturesCount).toBe(page + 1));
    }
    await vi.waitFor(() => expect(step()).toBe('done'));
    expect(modals.open).toEqual([]);
    // A list with the single number 30 shows that all pictures went into one receipt and none
    // opened a second.
    expect(submission()!.unsentReceipts.map(({ pages }) => pages.length)).toEqual([30]);
    expect(trackAction).toHaveBeenCalledWith('RecordSubmission.AddPageModalPage.MaxPictureCount.Reached');
  });

  it('opens one camera, however often it is asked', async () => {
    const { handler, kit, answer, submission, expectOpen } = await start();
    await handler.startProcess();
    await answer('AddPageModalPage', 'onReceiptReadyClicked');
    // Set after the first photograph, so it counts the calls from here on.
    const camera = vi.spyOn(kit, 'startDocumentScanner');
    // Both calls are made before either can finish. One of them has to give way: the camera opens
    // once, and one picture is added to the first, which makes 2.
    await Promise.all([handler.addPageToCurrentReceipt(), handler.addPageToCurrentReceipt()]);
    await expectOpen('AddPageModalPage');
    expect(camera).toHaveBeenCalledOnce();
    expect(submission()!.picturesCount).toBe(2);
  });

  describe('takes the codes of an invoice', () => {
    it('from a photograph, when the user prefers them', async () => {
      const { handler, kit, answer, submission, modals, expectOpen, step } = await start({ automaticCodes: true });
      // Three texts are found but just two are codes of invoices, which is why the page below is
      // told 2 and "both". The eP code comes first here and still lands in its own field.
      vi.spyOn(kit, 'detectBarcodesOnImage').mockResolvedValue(scannedCodes(EP, 'something else', EA));
      await handler.startProcess();
      await expectOpen('UseBarcodeModalPage');
      expect(modals.inputs).toEqual({ numberOfDetectedBarcodes: 2, detectedBarcode: 'both', barcodeError: false });
      await answer('UseBarcodeModalPage', 'onUseBarcodeClicked');
      await vi.waitFor(() => expect(step()).toBe('done'));
      expect(submission()!.unsentReceipts).toMatchObject([{ type: 'BARCODE', eACode: EA, ePCode: EP }]);
    });

    it('one after the other, also when the scanner sees the first one again', async () => {
      const { handler, kit, answer, submission, step } = await start({ receiptType: 'barcode' });
      // The first scan gives the eA code and the second gives both. The repeated eA code must not
      // count as a duplicate, and the eP code has to complete the same receipt.
      vi.spyOn(kit, 'startBarcodeScanner').mockResolvedValueOnce(scannedCodes(EA)).mockResolvedValueOnce(scannedCodes(EA, EP));
      await handler.startProcess();
      await answer('AddBarcodeModalPage', 'onNextBarcodeClicked');
      await vi.waitFor(() => expect(step()).toBe('done'));
      expect(submission()!.unsentReceipts).toMatchObject([{ eACode: EA, ePCode: EP }]);
    });

    it('not twice: it says so, and the page is free again', async () => {
      const { handler, kit, submission, step, isBusy } = await start({ receiptType: 'barcode' });
      // The same pair for each scan: the first time it becomes a receipt, the second time it is a
      // duplicate.
      vi.spyOn(kit, 'startBarcodeScanner').mockResolvedValue(scannedCodes(EA, EP));
      await handler.startProcess();
      await vi.waitFor(() => expect(step()).toBe('done'));
      const toaster = TestBed.inject(ToasterService);
      const notice = vi.spyOn(toaster, 'presentToastWithAcceptButton');
      await handler.addReceipt();
      // The page opened by `addReceipt` is put away, so that the scan below is started directly
      // and not by an answer.
      TestBed.inject(ModalHandlerService).closeAllModals();
      await TestBed.inject(CodeCaptureService).takeBarcodeOrExit();
      expect(notice.mock.lastCall?.[0]).toBe('Dokument bereits erfasst');
      // The notice goes away without its button being pressed. The recording must be free again
      // all the same, with step "done" and no picture process running.
      toaster.closeActiveToastWithYesNoButtons(); // as the phone's back button does
      expect(submission()!.unsentReceipts.length).toBe(1);
      expect([step(), isBusy()]).toEqual(['done', false]);
    });

    it('never from a photograph that cannot be searched: that becomes a page', async () => {
      const { handler, kit, submission, expectOpen } = await start({ automaticCodes: true });
      // A failed search counts as no codes found, so the same photograph goes on to be cropped and
      // becomes the one page.
      vi.spyOn(kit, 'detectBarcodesOnImage').mockRejectedValue(new Error('no memory'));
      await handler.startProcess();
      await expectOpen('AddPageModalPage');
      expect(submission()!.picturesCount).toBe(1);
    });

    it('or the photograph after all, when the second code is not to be had', async () => {
      const { handler, kit, answer, submission, expectOpen } = await start({ automaticCodes: true });
      // With the eA code alone, accepting it leads to AddBarcodeModalPage, which asks for the
      // missing one.
      vi.spyOn(kit, 'detectBarcodesOnImage').mockResolvedValue(scannedCodes(EA));
      await handler.startProcess();
      await answer('UseBarcodeModalPage', 'onUseBarcodeClicked');
      // Giving up the second code drops the barcode receipt. The photograph taken at the start
      // becomes page1 of an image receipt in its place.
      await answer('AddBarcodeModalPage', 'onAbortClicked');
      await expectOpen('AddPageModalPage');
      expect(submission()!.unsentReceipts).toMatchObject([{ type: 'IMAGE', pages: [{ pageId: 'page1' }] }]);
    });
  });

  describe('imports a PDF', () => {
    // The rows go through the ways a choice of file can end: a locked file, one that cannot be
    // read, one over the size limit, no file at all, and success. A cancelled choice is aborted
    // without a message, because the user knows the reason.
    it.each([
      { file: { encrypted: true }, text: 'mit einem Passwort geschützt', step: 'importPdfAborted' },
      { file: 'damaged', text: 'Es ist ein Fehler aufgetreten', step: 'importPdfAborted' },
      { failure: 'file_too_large', text: 'maximal zulässige Größe', step: 'importPdfAborted' },
      { failure: 'cancelled', text: undefined, step: 'importPdfAborted' },
      { file: {}, text: undefined, step: 'done' },
    ] as const)('or says why not: %j', async ({ text, step: end, ...outcome }) => {
      const { handler, answer, choosePdf, submission, step, toast } = await start({ receiptType: 'pdf' });
      // `failure` is thrown as the file selector would do it, "damaged" gives no file, and other
      // rows change fields of the sound PDF.
      choosePdf.mockImplementation(async () => {
        if (outcome.failure) throw new FileSelectorError(outcome.failure);
        return outcome.file === 'damaged' ? undefined : { ...PDF, ...outcome.file };
      });
      await handler.startProcess();
      await answer('AddPdfModalPage', 'onStartPdfSelectionClicked');
      await vi.waitFor(() => expect(step()).toBe(end));
      // An imported file counts its 2 pages as pictures. After an aborted import there is no
      // submission, so the count is undefined.
      expect(submission()?.picturesCount).toBe(end === 'done' ? 2 : undefined);
      expect(toast() ?? '').toContain(text ?? '');
      // Needed beside the line above, which compares with an empty text and passes for any toast
      // when none is expected.
      expect(toast() === undefined).toBe(text === undefined);
    });

    it.each([
      { hasScanner: true, next: 'AddPageModalPage' },
      { hasScanner: false, next: 'AddReceiptModalPage' },
    ])('or, by "Abbrechen", something else: $next', async ({ hasScanner, next }) => {
      const { handler, kit, answer, expectOpen } = await start({ receiptType: 'pdf' });
      // Decides where the other way leads: with a scanner the camera takes a picture and the
      // question for more pages follows, without one the user chooses the kind of document.
      vi.spyOn(kit, 'isAvailable').mockReturnValue(hasScanner);
      await handler.startProcess();
      await answer('AddPdfModalPage', 'onStartPictureProcessClicked');
      await expectOpen(next);
    });
  });

  describe('ends', () => {
    it('on the timeline when nothing was recorded, and forgets which submission was to be corrected', async () => {
      const { handler, kit, store, navigate, submission } = await start();
      store.dispatch(new SetReferenceSubmissionId('sent'));
      // The user leaves the camera at once. With nothing recorded, the process closes itself
      // without a further tap.
      vi.spyOn(kit, 'startDocumentScanner').mockResolvedValue({ status: 'CANCELED', pages: [] });
      await handler.startProcess();
      expect(submission()).toBeUndefined();
      expect(store.selectSnapshot(UnsentSubmissionsState.referenceSubmissionId)).toBeUndefined();
      expect(navigate).toHaveBeenCalledExactlyOnceWith(['/tabs/timeline'], { replaceUrl: true }, true);
    });

    it('on the questions that have led the user here, also after a second tap', async () => {
      const { handler, store, navigate, expectOpen } = await start({ contracts: [familyContract] });
      // The reference points to a submission that is known to the app, so the user has come to
      // correct it.
      store.dispatch([
        new AddViewBean({ id: 'sent', receipts: [] as unknown } as SubmissionViewBean),
        new SetReferenceSubmissionId('sent'),
      ]);
      // Called before the process starts, while the reference is still set, because closing
      // forgets it.
      handler.arrive();
      await handler.startProcess();
      await expectOpen('SelectContractNumberModalPage');
      await handler.closeButtonClicked(true);
      await handler.closeButtonClicked(true);
      // The first close has already cleared the reference, and yet the second one leads to the
      // same place. The way back must therefore not be worked out from the reference at the time
      // of closing.
      expect(store.selectSnapshot(UnsentSubmissionsState.referenceSubmissionId)).toBeUndefined();
      const back = [['/submission-error-information'], { replaceUrl: true }, true];
      expect(navigate.mock.calls).toEqual([back, back]);
      // Whoever comes with a new paper now is not led there.
      store.dispatch(new SetReceiptTypeToRecord('selection'));
      // A new arrival without a reference replaces the remembered way back, so closing leads to
      // the timeline again.
      handler.arrive();
      await handler.closeButtonClicked(true);
      expect(navigate).toHaveBeenLastCalledWith(['/tabs/timeline'], { replaceUrl: true }, true);
    });

    // Both rows drop the submission left without documents. The reference survives with "foto",
    // the kind used for a correction, and is removed with "selection", where a new document is
    // begun.
    it.each([
      { kind: 'foto', kept: 'sent' },
      { kind: 'selection', kept: undefined },
    ])('a correction only when the user comes to photograph it: $kind', async ({ kind, kept }) => {
      const { handler, store, submission, expectOpen } = await start({ receiptType: kind, contracts: [familyContract] });
      // An app that ended right after the last document was deleted leaves this, for another person.
      await store.dispatch([new AddSubmission('IMAGE', 'B', []), new SetReferenceSubmissionId('sent')]);
      await handler.startProcess();
      await expectOpen('SelectContractNumberModalPage');
      expect(submission()).toBeUndefined();
      expect(store.selectSnapshot(UnsentSubmissionsState.referenceSubmissionId)).toBe(kept);
    });

    it('quietly when a logout closes its pages', async () => {
      const { handler, store, expectOpen, navigate, step } = await start({ contracts: [familyContract] });
      await handler.startProcess();
      await expectOpen('SelectContractNumberModalPage');
      // The logout comes before the pages close, so that the recording can tell this from a user
      // who closes a question. Navigating here would interfere with the logout.
      store.dispatch(new UserLoggedOut());
      TestBed.inject(ModalHandlerService).closeAllModals();
      await vi.waitFor(() => expect(step()).toBe('done'));
      expect(navigate).not.toHaveBeenCalled();
      expect(store.selectSnapshot(SessionState.receiptTypeToRecord)).toBeUndefined();
    });

    // Each row stops the process at another place between two steps: while the code of a page is
    // loaded, while the page is created, and after an answer while the travel sheet is made.
    it.each<{ what: string; holdUpIn: (modals: TestModalController) => ReturnType<typeof holdUp> }>([
      { what: 'a question is loaded', holdUpIn: () => holdUp(capturePages, 'RequestTravelInformationModalPage') },
      { what: 'a question is made', holdUpIn: modals => holdUp(modals, 'create') },
      { what: 'the sheet about a journey is made', holdUpIn: () => holdUp(TestBed.inject(TariffHelper), 'createTravelSupplement') },
    ])('for good when it is closed while $what', async ({ holdUpIn }) => {
      const { handler, modals, submission, navigate } = await start({ contracts: [contract({ type: 'RS' })], receiptType: 'selection' });
      // Held up before the start, since the first two rows reach this work without any answer.
      const { heldUp, goOn } = holdUpIn(modals);
      const started = handler.startProcess();
      // The sum is 1 in all three rows: in the first two the held work has been called and no page
      // is open, in the third the page is open and the work not yet called. The answer below then
      // matters for the third row alone.
      await vi.waitFor(() => expect(heldUp.mock.calls.length + modals.open.length).toBe(1), 4000);
      modals.answer('onStartProcessClicked', {});
      await vi.waitFor(() => expect(heldUp).toHaveBeenCalled());
      await handler.closeButtonClicked(true);
      // The work finishes after the recording was closed. Its late result must neither open a page
      // nor create a submission, and must not navigate a second time.
      goOn();
      await started;
      await settle();
      expect([modals.open, submission()]).toEqual([[], undefined]);
      expect(navigate).toHaveBeenCalledOnce();
    });

    // Says what remains after a logout at each stage. During the search for codes nothing has been
    // stored, so there is no submission. Once the picture is being made into a page or measured,
    // that page is kept.
    it.each<{ what: string; work: Work; circumstances?: Circumstances; pages?: number }>([
      { what: 'looks for codes', work: 'detectBarcodesOnImage', circumstances: { automaticCodes: true } },
      { what: 'makes a page', work: 'applyImageFilter', pages: 1 },
      { what: 'measures the pages', work: 'createTiff', pages: 1 },
    ])('with the session, also while the scanner $what', async ({ work, circumstances, pages }) => {
      const { handler, kit, store, modals, step, submission } = await start(circumstances);
      // Must stand before `holdUp`, which wraps the method it finds: in the first row the held
      // search then ends with an eA code. The other rows do not search for codes.
      vi.spyOn(kit, 'detectBarcodesOnImage').mockResolvedValue(scannedCodes(EA));
      const { heldUp, goOn } = holdUp(kit, work);
      const started = handler.startProcess();
      await vi.waitFor(() => expect(heldUp).toHaveBeenCalled());
      store.dispatch(new UserLoggedOut());
      goOn();
      await started;
      await vi.waitFor(() => expect(step()).toBe('done'));
      // No question may open for a user who is logged out, even though the held work has ended
      // well.
      expect(modals.open).toEqual([]);
      expect(submission()?.picturesCount).toBe(pages);
    });

    it('with a reason when a question cannot be loaded', async () => {
      const { handler, toast, navigate } = await start({ receiptType: 'selection' });
      const load = vi.spyOn(capturePages, 'AddReceiptModalPage').mockRejectedValue(NOT_LOADED);
      await handler.startProcess();
      // Closing is what the recording does when its page cannot be shown. Without it the user
      // would be left with no page to answer.
      await vi.waitFor(() => expect(navigate).toHaveBeenCalled());
      expect(toast()).toContain('Ihre Internetverbindung ist gerade nicht stabil');
      // `capturePages` is shared by the tests in this file, so later ones need the real loader
      // back.
      load.mockRestore();
    });

    it('with a reason when the sheet about a journey cannot be made', async () => {
      const { handler, answer, toast, navigate } = await start({ contracts: [contract({ type: 'RS' })] });
      // The failure comes after the question was answered, in contrast to the test above, where
      // the question itself does not open.
      vi.spyOn(TestBed.inject(TariffHelper), 'createTravelSupplement').mockRejectedValue(NOT_LOADED);
      await handler.startProcess();
      await answer('RequestTravelInformationModalPage', 'onStartProcessClicked', {});
      await vi.waitFor(() => expect(navigate).toHaveBeenCalled());
      expect(toast()).toContain('Ihre Internetverbindung ist gerade nicht stabil');
    });
  });

  describe('sends', () => {
    it('once, however often it is asked, keeps the pages for the upload, and minds no temporary file that stays', async () => {
      const { handler, kit, submission, store, expectOpen } = await start();
      await handler.startProcess();
      await expectOpen('AddPageModalPage');
      // The temporary files cannot be deleted, which must not turn a finished submission into a
      // failed one.
      vi.spyOn(kit.files, 'deleteFile').mockRejectedValue(new Error('in use'));
      // The first call sends and the second is refused while the first is running, so the queue
      // holds one submission and not two.
      expect(await Promise.all([handler.sendSubmission(), handler.sendSubmission()])).toEqual([true, false]);
      expect(submission()).toBeUndefined();
      expect(store.snapshot().toBeSentSubmissions.submissions).toMatchObject([
        { submission: { contractNumber: '412307856', receipts: [{ type: 'IMAGE', numberOfPages: 1, additionalInfo: '\n' }] } },
      ]);
      // The picture itself has to remain, because the upload takes place later from the queue.
      expect([...kit.pages]).toEqual(['page1']);
    });

    it('nothing when a page cannot be converted: all stays, and the user is told', async () => {
      const { handler, kit, submission, store, expectOpen, toast } = await start();
      await handler.startProcess();
      await expectOpen('AddPageModalPage');
      // Set once the page is there, because the conversion is also used to measure pages while
      // recording.
      vi.spyOn(kit, 'createTiff').mockRejectedValue(new Error('no memory'));
      const before = submission();
      expect(await handler.sendSubmission()).toBe(false);
      expect(submission()).toEqual(before);
      expect(store.snapshot().toBeSentSubmissions.submissions).toEqual([]);
      expect(toast()).toBe('Ihre Dokumente konnten nicht gesendet werden');
      // The flag has to be released after a failure, or the user could not try again.
      expect(store.selectSnapshot(RecordSubmissionState.sendInProgress)).toBe(false);
    });
  });

  it('opens the camera at once when there is nothing else to choose', async () => {
    const { handler, submission, expectOpen } = await start({ automaticCodes: true });
    // Reports each feature as switched off, so the photograph is the single way left to record
    // something.
    vi.spyOn(TestBed.inject(FeatureToggleService), 'featureDisabled').mockReturnValue(true);
    // Called without `startProcess`, and goes past AddReceiptModalPage straight to the camera. The
    // next page to open is already the question for more pages.
    await handler.addReceipt();
    await expectOpen('AddPageModalPage');
    expect(submission()!.unsentReceipts.length).toBe(1);
  });
});
