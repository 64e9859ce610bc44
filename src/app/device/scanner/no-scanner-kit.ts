import { Provider } from '@angular/core';
import { ScannerKit } from './scanner-kit';

/** An error key, so that the user is told in plain words. */
const noScanner = (): Promise<never> => Promise.reject(new Error('noScanner'));

const missingKit: ScannerKit = {
  isAvailable: () => false,
  initialize: noScanner,
  startDocumentScanner: noScanner,
  startBarcodeScanner: noScanner,
  startCroppingScreen: noScanner,
  closeScreens: () => {},
  applyImageFilter: noScanner,
  detectBarcodesOnImage: noScanner,
  removePage: noScanner,
  removeUnusedPages: noScanner,
  refreshPages: noScanner,
  createTiff: noScanner,
  createPdf: noScanner,
};

/** Where there is no scanner, as in the web mailbox, every use of it fails. */
export const noScannerKit: Provider = { provide: ScannerKit, useValue: missingKit };
