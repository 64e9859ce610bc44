/*
 * Checks the two pages that lead on from one photograph to the next: AddReceiptModalPage, which
 * offers the kinds of document, and AddPageModalPage, which asks for further pages. Both work on a
 * real store, which each test fills through before; the tests then press buttons and compare the
 * recorded dismissals with the state left behind. The tips for photographs are followed through
 * that store as well: notices turns a shown tip into an AddEyecatcher, and a test closes it by
 * dispatching EyecatcherClosed.
 */
import { inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngxs/store';
import { openModalPage } from '../../../testing/modal-page';
import { SetAutomaticBarcodeHandling } from '../../core/app-state/app.actions';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { MessageState } from '../../core/messages/message.state';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { EyecatchersHandlerService } from '../../notices/eyecatchers-handler.service';
import { AddEyecatcher, EyecatcherClosed, HideEyecatcher } from '../../notices/eyecatchers.actions';
import { idFirstTimeTakePictureInfoRead as TIPS } from '../../notices/eyecatchers.model';
import { EyecatchersState } from '../../notices/eyecatchers.state';
import { SubmissionHandlerService } from '../../submission/request/submission-handler.service';
import { ScanbotAdapterService } from '../../submission/scanner/scanbot-adapter.service';
import { AddReceiptToSubmission, AddSubmission, DeleteReceiptFromSubmission } from '../../submission/unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';
import { AddPageModalPage } from './add-page-modal.page';
import { AddReceiptModalPage } from './add-receipt-modal.page';

/**
 * The label of the close button in the shared header; buttons() lists it before those of the page
 * itself.
 */
const CLOSE = 'schliessen';

/** Only puts the notice up. */
const notices = {
  provide: EyecatchersHandlerService,
  // The default parameter is evaluated when the injector calls the factory, so inject has its
  // context there.
  useFactory: (store = inject(Store)) => ({
    // Passes the arguments on by position, so the order in addEyecatcherFromText must stay that of
    // the AddEyecatcher constructor.
    addEyecatcherFromText: (...notice: ConstructorParameters<typeof AddEyecatcher>) => store.dispatch(new AddEyecatcher(...notice)),
  }),
};

describe('AddReceiptModalPage', () => {
  const scanner = (isAvailable: boolean) => ({ provide: ScanbotAdapterService, useValue: { isAvailable: () => isAvailable } });
  // Without arguments: separate buttons for photograph and barcode, nothing else in the store, and
  // a scanner at hand. The actions in before are dispatched after the barcode setting.
  const start = (hasAutomaticCodes = false, before: object[] = [], hasScanner = true) =>
    openModalPage(AddReceiptModalPage, {
      providers: [notices, scanner(hasScanner)],
      before: store => store.dispatch([new SetAutomaticBarcodeHandling(hasAutomaticCodes), ...before]),
    });

  // Automatic handling of codes joins photograph and barcode in one button, and the toggle decides
  // on the PDF button. The order of the kinds counts, since arrays are compared.
  it.each([
    { hasAutomaticCodes: false, hasPdf: true, kinds: ['Barcode', 'Foto', 'PDF'] },
    { hasAutomaticCodes: true, hasPdf: false, kinds: ['Foto / Barcode'] },
  ])('offers $kinds', async ({ hasAutomaticCodes, hasPdf, kinds }) => {
    const { buttons } = await openModalPage(AddReceiptModalPage, {
      providers: [notices, scanner(true)],
      before: store => {
        store.dispatch(new SetAutomaticBarcodeHandling(hasAutomaticCodes));
        // Answers the same for whichever feature is asked about.
        vi.spyOn(TestBed.inject(FeatureToggleService), 'featureEnabled').mockReturnValue(hasPdf);
      },
    });
    expect(buttons()).toEqual([CLOSE, 'Jetzt informieren', ...kinds, 'Abbrechen']);
  });

  it('goes on at once with whoever has hidden the tips', async () => {
    // With the tips hidden, the photograph needs no accepted notice, so the first press already
    // dismisses the page.
    const { press, dismissals } = await start(false, [new HideEyecatcher(TIPS)]);
    for (const kind of ['Foto', 'Barcode', 'PDF', 'Abbrechen']) {
      await press(kind);
    }
    expect(dismissals.map(([, role]) => role)).toEqual([
      'onNextReceiptClicked',
      'onNextBarcodeReceiptClicked',
      'onNextPdfReceiptClicked',
      'onSubmissionReadyClicked',
    ]);
  });

  it.each(['Foto', 'Barcode'])('says at the first tap on "%s" where there is no scanner, and stays', async kind => {
    const { store, press, dismissals, element } = await start(false, [], false);
    await press(kind);
    expect(element.textContent).toContain('wählen Sie eine PDF-Datei aus');
    // Neither a dismissal nor a notice: the lack of a scanner has to be noticed before the tips
    // are shown, or the user would read them for a photograph that cannot be taken.
    expect([dismissals, store.selectSnapshot(EyecatchersState.getEyecatchers)]).toEqual([[], []]);
  });

  it('shows the tips before the photograph, which is taken once they are closed with their button', async () => {
    // A closing left over from earlier is already in the store when the page opens. It has to be
    // cleared without counting as consent, else the page would be dismissed before anybody pressed
    // a button.
    const { store, press, dismissals } = await start(false, [new EyecatcherClosed(TIPS, true)]);
    expect(store.selectSnapshot(EyecatchersState.getEyecatcherClosed)).toBeUndefined();
    await press('Foto');
    expect(store.selectSnapshot(EyecatchersState.getEyecatchers)).toMatchObject([
      { id: TIPS, closeButtonTitle: 'Jetzt fotografieren', canHide: true, hideAllways: false },
    ]);
    // Neither of these may start the photograph: the first closes the tips without their button,
    // the second closes another notice with its button. PhotoTipsService asks for both the id and
    // the button.
    store.dispatch([new EyecatcherClosed(TIPS, false), new EyecatcherClosed('id_all', true)]);
    expect(dismissals).toEqual([]);
    store.dispatch(new EyecatcherClosed(TIPS, true));
    expect(dismissals).toEqual([[undefined, 'onNextReceiptClicked']]);
  });
});

describe('AddPageModalPage', () => {
  // Opens the page on a PDF submission to which a second receipt was added, so that the current
  // receipt is an IMAGE behind a PDF. The parameter stands in for the check of the disk space.
  async function start(isSufficientDiskSpaceAvailable = async () => true) {
    const modal = await openModalPage(AddPageModalPage, {
      providers: [
        notices,
        { provide: SubmissionHandlerService, useValue: {} },
        { provide: FilesystemWrapperService, useValue: { isSufficientDiskSpaceAvailable } },
      ],
      before: store => store.dispatch([new AddSubmission('PDF', undefined, []), new AddReceiptToSubmission()]),
    });
    // Functions rather than values, because button and state change during a test and have to be
    // read anew each time.
    const yes = () => modal.element.querySelector<HTMLIonButtonElement>('#addPageButtonId')!;
    const receipts = () => modal.store.selectSnapshot(UnsentSubmissionsState.currentSubmission)!.unsentReceipts;
    const current = () => modal.store.selectSnapshot(UnsentSubmissionsState.currentReceiptOfCurrentSubmission)!;
    return { ...modal, yes, receipts, current };
  }

  it('asks for further pages of the document', async () => {
    const { press, dismissals, receipts } = await start();
    await press('Ja');
    await press('Nein');
    expect(dismissals.map(([, role]) => role)).toEqual(['onNextPageClicked', 'onReceiptReadyClicked']);
    // Still the two receipts from the start: a yes goes on with the current one as long as it is
    // there.
    expect(receipts().map(({ type }) => type)).toEqual(['PDF', 'IMAGE']);
  });

  it('begins a new document when the user photographs again what was deleted', async () => {
    const { store, press, current, dismissals } = await start();
    // Once the IMAGE receipt is deleted, the PDF before it becomes the current one. A yes must not
    // add a photographed page to that; it has to begin an IMAGE receipt without pages.
    store.dispatch(new DeleteReceiptFromSubmission(current().id));
    expect(current().type).toBe('PDF');
    await press('Ja');
    // The new receipt is made before the page is dismissed, and that may take more than the press
    // waits for.
    await vi.waitFor(() => expect(dismissals).toEqual([[undefined, 'onNextPageClicked']]));
    expect(current()).toMatchObject({ type: 'IMAGE', pages: [] });
  });

  // Only a clear no blocks the button and warns. A check that fails says nothing about the space,
  // so the user may go on.
  it.each([
    { space: async () => true, disabled: false, warned: false },
    { space: async () => false, disabled: true, warned: true },
    { space: () => Promise.reject(new Error('no such service')), disabled: false, warned: false },
  ])('lets no further page be taken without space (%#)', async ({ space, disabled, warned }) => {
    const { store, fixture, yes } = await start(space);
    // The answer about the space comes later than the first rendering. Where the button stays
    // enabled this holds at once, so whenStable is needed as well before the message is looked
    // for.
    await vi.waitFor(() => expect(yes().disabled).toBe(disabled));
    await fixture.whenStable();
    // Without a message the chain ends in undefined, which counts as not warned.
    expect(store.selectSnapshot(MessageState.messageData)?.messageText.startsWith('Sie können nichts mehr hinzufügen') ?? false).toBe(
      warned,
    );
  });

  it.each([true, false])('shows the tips again, which stay hidden afterwards when they were before (%s)', async wereHidden => {
    const { store, press, tracked } = await start();
    if (wereHidden) {
      store.dispatch(new HideEyecatcher(TIPS));
    }
    await press('Tipps anzeigen');
    expect(tracked).toContain('RecordSubmission.AddPageModalPage.ShowTipps');
    // The tips asked for here cannot be hidden with the notice itself. hideAllways repeats
    // wereHidden, which showOnRequest has to read before it unhides them; read afterwards, it
    // would have lost the user's choice.
    expect(store.selectSnapshot(EyecatchersState.getEyecatchers)).toMatchObject([
      { id: TIPS, closeButtonTitle: 'OK', canHide: false, hideAllways: wereHidden },
    ]);
  });
});
