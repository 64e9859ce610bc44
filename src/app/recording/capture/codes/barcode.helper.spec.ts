/*
 * Checks the rules for an invoice's two codes with a fake toaster and an empty scanner. Shared
 * sample codes are built to length first, and `start` then sets up an app and hands out its store,
 * the helper and the spy for the clearing centre notice. The functions that read a code are tested
 * without an app; messages and recorded receipts are looked up in the store.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../../testing/test-app';
import { MessageState } from '../../../core/messages/message.state';
import { ToasterService } from '../../../core/messages/toaster.service';
import { BarcodeScanResult, ScannerKit } from '../../../device/scanner/scanner-kit';
import { getEAInvoiceNumber, getEPClearingCenterId, getEPInvoiceNumber } from '../../../submission/unsent/invoice-codes';
import { AddCodeToBarcodeReceipt, AddSubmission } from '../../../submission/unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../../../submission/unsent/unsent-submissions.state';
import { BarcodeHelper } from './barcode.helper';

/** A code with the given beginning, filled up to its length, and the given end. */
const code = (beginning: string, length: number, end = '') => beginning.padEnd(length - end.length, 'x') + end;
const codes = (...texts: string[]) => texts.map(text => ({ type: 'DATA_MATRIX', text, textWithExtension: text, rawBytes: [] }));
const scanned = (...texts: string[]): BarcodeScanResult => ({ status: 'OK', barcodes: codes(...texts) });

/**
 * Positions matter: the eP3 sample has invoice number 1234 before clearing centre 0815, while eP4
 * has 0815 right after the version and 123456 as its last six characters.
 */
const eA3 = code('eA3...123456', 40);
const eP2 = code('eP20815', 83);
const eP3 = code('eP3123408159', 97);
const eP4 = code('eP40815', 89, '123456');

/**
 * Builds a new app per call, so messages and receipts of one case do not reach the next. The fakes
 * are handed over here, before the helper is injected.
 */
function start() {
  const presentToastWithAcceptButton = vi.fn();
  const { store } = startTestApp([
    { provide: ToasterService, useValue: { presentToastWithAcceptButton } },
    { provide: ScannerKit, useValue: {} },
  ]);
  return { store, helper: TestBed.inject(BarcodeHelper), clearingCentreNotice: presentToastWithAcceptButton };
}

describe('BarcodeHelper', () => {
  // The version decides what is read: the same digits give 1234 for eA2, 123456 for eA3 and
  // nothing for eA1.
  it.each([
    { kind: 'eA', text: 'eA', eA: '', eP: '', clearingCentre: '' },
    { kind: 'eA1', text: code('eA1...123456', 40), eA: '', eP: '', clearingCentre: '' },
    { kind: 'eA2', text: code('eA2...123456', 40), eA: '1234', eP: '', clearingCentre: '' },
    { kind: 'eA3', text: eA3, eA: '123456', eP: '', clearingCentre: '' },
    { kind: 'eP2', text: eP2, eA: '', eP: '', clearingCentre: '0815' },
    { kind: 'eP3', text: eP3, eA: '', eP: '1234', clearingCentre: '0815' },
    { kind: 'eP4', text: eP4, eA: '', eP: '123456', clearingCentre: '0815' },
    { kind: 'eP5', text: code('eP50815', 89), eA: '', eP: '', clearingCentre: '' },
    { kind: 'missing', text: undefined, eA: '', eP: '', clearingCentre: '' },
  ])('reads invoice number and clearing centre of a code: $kind', ({ text, eA, eP, clearingCentre }) => {
    expect([getEAInvoiceNumber(text), getEPInvoiceNumber(text), getEPClearingCenterId(text)]).toEqual([eA, eP, clearingCentre]);
  });

  const incomplete = 'Der von Ihnen gescannte eP-Barcode ist ungültig. Bitte nutzen Sie die Foto-Funktion der App.';
  const neither = 'Der von Ihnen gescannte Barcode ist weder ein eA- noch ein eP-Barcode.';

  // An eA code passes before its length matters, so a bare `eA` is valid. For eP codes the length
  // comes first: 82 characters instead of 83, or 90 instead of 89, give the text for an incomplete
  // code. The samples with clearing centre 8101 therefore have their full length; they raise the
  // notice and leave no message in the store.
  it.each([
    { kind: 'a short eA code', text: 'eA', isValid: true },
    { kind: 'an eP2 code', text: eP2, isValid: true },
    { kind: 'an eP3 code', text: eP3, isValid: true },
    { kind: 'an eP4 code', text: eP4, isValid: true },
    { kind: 'an eP2 code that is too short', text: eP2.slice(0, -1), message: incomplete },
    { kind: 'an eP4 code that is too long', text: `${eP4}x`, message: incomplete },
    { kind: 'an unknown version', text: code('eP5', 89), message: neither },
    { kind: 'small letters', text: 'ea1', message: neither },
    { kind: 'the wrong clearing centre in an eP4 code', text: code('eP48101', 89), notices: 1 },
    { kind: 'the wrong clearing centre in an eP3 code', text: code('eP312348101', 97), notices: 1 },
  ])('judges $kind', ({ text, isValid = false, message, notices = 0 }) => {
    const { store, helper, clearingCentreNotice } = start();
    expect(helper.checkBarcodeValidity(text)).toBe(isValid);
    expect(store.selectSnapshot(MessageState.messageData)?.messageText).toBe(message);
    expect(clearingCentreNotice).toHaveBeenCalledTimes(notices);
  });

  it('finds codes that the insurer cannot process', () => {
    const { helper } = start();
    // One refused code is enough for the whole list. 8101 counts in an eP code but not at the same
    // place in an eA code.
    const isRefused = (...texts: string[]) => helper.checkClearingCenter(codes(...texts));
    expect([isRefused(eA3, 'eP28101...'), isRefused(eA3, eP4), isRefused('eA28101'), helper.checkClearingCenter(undefined)]).toEqual([
      true,
      false,
      false,
      true,
    ]);
  });

  it('knows which two codes belong to one invoice', () => {
    const { helper } = start();
    // Readings are compared as they are: `eA1` and eP2 both carry no invoice number and so match,
    // whereas 123456 matches neither 1234 nor a code without a number.
    const pairs: [string, string][] = [
      [eA3, eP4],
      [code('eA2...1234', 40), eP3],
      ['eA1', eP2],
      [eA3, eP3],
      [eA3, eP2],
    ];
    expect(pairs.map(pair => helper.barcodesHaveSameInvoiceNumber(...pair))).toEqual([true, true, true, false, false]);
  });

  it('knows the codes of complete receipts again', () => {
    const { store, helper } = start();
    expect(helper.isBarcodeAlreadyScanned(scanned(eA3))).toBe(false);
    store.dispatch(new AddSubmission('BARCODE', undefined, []));
    // Reads the current receipt anew, so the second code is sent with the receipt as the first one
    // has left it.
    const add = (text: string) =>
      store.dispatch(new AddCodeToBarcodeReceipt(text, store.selectSnapshot(UnsentSubmissionsState.currentReceiptOfCurrentSubmission)!));
    add(eA3);
    expect(helper.isBarcodeAlreadyScanned(scanned(eA3))).toBe(false);
    add(eP4);

    // Keeps 79 of the 89 characters and replaces the last ten, the invoice number among them; it
    // must still be recognised as the same code.
    const otherPrint = `${eP4.slice(0, 79)}${'y'.repeat(10)}`;
    // In a pair eP4 is found behind a foreign eA code, but of three codes just the first counts,
    // here `other`. A changed fourth character or version makes it a different code.
    const found = [
      scanned(eA3),
      scanned('eA1', eP4),
      scanned(otherPrint),
      scanned(`eP4y${otherPrint.slice(4)}`),
      scanned(`eP2${eP4.slice(3)}`),
      scanned('other', 'eA1', eP4),
      { ...scanned(eA3), status: 'CANCELED' as const },
      scanned(),
    ].map(result => helper.isBarcodeAlreadyScanned(result));
    expect(found).toEqual([true, true, true, false, false, false, false, false]);
  });

  it.each([
    { kind: 'a pair and a foreign code', found: ['other', eP4, eA3], left: scanned(eA3, eP4) },
    { kind: 'one code', found: [eP4], left: scanned(eP4) },
    { kind: 'a foreign code', found: ['other'], left: scanned() },
    { kind: 'codes of two invoices', found: [eP4, eA3, eP3], left: { ...scanned(eP4, eA3, eP3), status: 'CANCELED' } },
  ])('cleans up what was found on a page: $kind', ({ found, left }) => {
    const result = scanned(...found);
    // The scanner's result is changed in place, hence `toBe`. A pair comes out with the eA code
    // first, and two eP codes cancel the result but leave its list as it was.
    expect(start().helper.cleanupBarcodeResults(result)).toBe(result);
    expect(result).toEqual(left);
  });
});
