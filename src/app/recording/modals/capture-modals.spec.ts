/*
 * Presses the buttons of three capture pages and checks the role with which each answer dismisses
 * them, and the title, picture and question they show. openModalPage sets a page up and gives back
 * what it records: dismissals as pairs of data and role, tracked as the names that were counted.
 * The question before closing is not looked for in the page; it is read from ToastList and
 * answered through EventEmitterService.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { openModalPage } from '../../../testing/modal-page';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { ToastList } from '../../core/messages/toast-list';
import { AddCodeToBarcodeReceipt, AddSubmission } from '../../submission/unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';
import { AddBarcodeModalPage } from './add-barcode-modal.page';
import { AddPdfModalPage } from './add-pdf-modal.page';
import { UseBarcodeModalPage } from './use-barcode-modal.page';

describe('questions of a capture run', () => {
  it.each<{ page: Type<unknown> & { COMPONENT_NAME: string }; inputs?: object; answers: Record<string, string> }>([
    { page: UseBarcodeModalPage, answers: { Ja: 'onUseBarcodeClicked', Nein: 'onUsePictureClicked' } },
    { page: UseBarcodeModalPage, inputs: { barcodeError: true }, answers: { OK: 'onUsePictureClicked' } },
    { page: AddBarcodeModalPage, answers: { Scannen: 'onNextBarcodeClicked', Abbrechen: 'onAbortClicked' } },
    {
      page: AddPdfModalPage,
      answers: {
        schliessen: 'closeProcess',
        'Fertiges PDF hochladen': 'onStartPdfSelectionClicked',
        Abbrechen: 'onStartPictureProcessClicked',
      },
    },
  ])('$page.COMPONENT_NAME $inputs turns the answers into $answers', async ({ page, inputs, answers }) => {
    const modal = await openModalPage(page, { inputs: { ...inputs } });
    expect(modal.tracked).toEqual([page.COMPONENT_NAME]);
    // Compared as sets, so the order does not count, but a button that is missing from the answers
    // fails the test. Where AddPdfModalPage lists the close button among its answers too, the set
    // folds the two into one.
    expect(new Set(['schliessen', ...Object.keys(answers)])).toEqual(new Set(modal.buttons()));
    for (const answer of Object.keys(answers)) {
      await modal.press(answer);
    }
    // The page stays usable after a dismissal here, so one instance takes the answers in turn.
    // These object keys keep the order in which they were written, which lines the roles up with
    // the presses.
    expect(modal.dismissals).toEqual(Object.values(answers).map(role => [undefined, role]));
  });

  it('are closed only when the user wants to send the documents later', async () => {
    const { dismissals, press } = await openModalPage(AddBarcodeModalPage);
    const answers = TestBed.inject(EventEmitterService);
    const question = () => TestBed.inject(ToastList).current()?.title;
    await press('schliessen');
    expect(question()).toBe('Dokumente speichern und später senden?');
    // While the question is up, the close button takes it back instead of asking a second time.
    await press('schliessen');
    expect(question()).toBeUndefined();
    await press('schliessen');
    // A no ends the question without a dismissal, so the next press can ask afresh.
    answers.emitYesNoToastCancel();
    expect([question(), dismissals]).toEqual([undefined, []]);
    await press('schliessen');
    answers.emitYesNoToastOk();
    expect(dismissals).toEqual([[undefined, 'closeProcess']]);
  });
});

describe('UseBarcodeModalPage', () => {
  const clearingCentre = /^Die Barcodes dieser privatärztlichen Verrechnungsstelle können wir leider nicht/;

  // Counts of 0 and 1 give the singular title, 2 the plural one. In the last case both codes were
  // detected and there is an error: the error decides over picture and question.
  it.each([
    [{}, 'Barcode erkannt!', undefined, 'Zum Barcode scannen wechseln?'],
    [{ numberOfDetectedBarcodes: 1, detectedBarcode: 'eA' }, 'Barcode erkannt!', 'barcode-ea', 'Zum Barcode scannen wechseln?'],
    [{ numberOfDetectedBarcodes: 1, detectedBarcode: 'eP' }, 'Barcode erkannt!', 'barcode-ep', 'Zum Barcode scannen wechseln?'],
    [{ numberOfDetectedBarcodes: 2, detectedBarcode: 'both' }, 'Barcodes erkannt!', 'barcode-both', 'Barcodes statt Foto verwenden?'],
    [{ numberOfDetectedBarcodes: 1, barcodeError: true }, 'Nicht verarbeitbarer Barcode erkannt!', 'barcode-error', clearingCentre],
    [
      { numberOfDetectedBarcodes: 2, detectedBarcode: 'both', barcodeError: true },
      'Nicht verarbeitbare Barcodes erkannt!',
      'barcode-error',
      clearingCentre,
    ],
  ])('tells of %o', async (inputs, title, picture, question) => {
    const { element } = await openModalPage(UseBarcodeModalPage, { inputs });
    expect(element.querySelector('h1')!.textContent).toBe(title);
    // Cuts the bare name out of the address, so that folder and file ending do not matter; a page
    // without a picture gives undefined.
    expect(element.querySelector('img')?.src.match(/barcode-\w+/)?.[0]).toBe(picture);
    expect(element.querySelector('app-new-text')!.textContent.trim()).toMatch(question);
  });
});

describe('AddBarcodeModalPage', () => {
  it.each([
    { present: 'eA', missing: 'barcode-ep' },
    { present: 'eP', missing: 'barcode-ea' },
  ])('asks for the other code after an $present code', async ({ present, missing }) => {
    const { element } = await openModalPage(AddBarcodeModalPage, {
      // The first code is put on the current receipt of a barcode submission; the page must then
      // picture the other one, eP after eA.
      before: store => {
        store.dispatch(new AddSubmission('BARCODE', undefined, []));
        const receipt = store.selectSnapshot(UnsentSubmissionsState.currentReceiptOfCurrentSubmission)!;
        store.dispatch(new AddCodeToBarcodeReceipt(present, receipt));
      },
    });
    expect(element.querySelector('img')!.src).toContain(missing);
  });
});
