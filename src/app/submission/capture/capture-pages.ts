/*
 * Maps the name of each question page to a function that loads its component, so that a page's
 * code is fetched only when CaptureModalsService opens it.
 */
import { Type } from '@angular/core';

/**
 * Being async, it rejects instead of returning a component. CaptureModalsService.open() catches
 * that, records the error and calls the modal's otherwise(), so the process goes on.
 */
async function toCome(): Promise<Type<unknown>> {
  throw new Error('The page is still to come');
}

/** The pages that ask something while documents are being recorded. */
export const capturePages = {
  BankAccountModalPage: async () => (await import('../bank-account/bank-account-modal.page')).BankAccountModalPage,
  BkvDseModalPage: async () => (await import('../../recording/modals/bkv-dse-modal.page')).BkvDseModalPage,
  SelectContractNumberModalPage: toCome,
  RequestCustomerSubmissionInputModalPage: toCome,
  SelectFlatrateBenefitOrNotModalPage: toCome,
  SelectTravelOrNotModalPage: toCome,
  RequestTravelInformationModalPage: toCome,
  AddReceiptModalPage: toCome,
  AddPdfModalPage: async () => (await import('../../recording/modals/add-pdf-modal.page')).AddPdfModalPage,
  AddPageModalPage: toCome,
  UseBarcodeModalPage: async () => (await import('../../recording/modals/use-barcode-modal.page')).UseBarcodeModalPage,
  AddBarcodeModalPage: async () => (await import('../../recording/modals/add-barcode-modal.page')).AddBarcodeModalPage,
} satisfies Record<string, () => Promise<Type<unknown>>>;

/**
 * Derived from the keys above, which "satisfies" keeps as literals; a new entry there is enough to
 * extend it.
 */
export type CapturePageName = keyof typeof capturePages;
