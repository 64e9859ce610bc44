/*
 * Maps the name of each page to a function that loads its component by dynamic import.
 * CaptureModalsService.open looks up the name and calls the function when the page is due, so a
 * failed load surfaces there as a rejected promise.
 */
import { Type } from '@angular/core';

/** The pages that ask something while documents are being recorded. */
export const capturePages = {
  // Each function returns the component class, not the module around it, since that class is what
  // the modal is created with.
  BankAccountModalPage: async () => (await import('../modals/bank-account-modal.page')).BankAccountModalPage,
  BkvDseModalPage: async () => (await import('../modals/bkv-dse-modal.page')).BkvDseModalPage,
  SelectContractNumberModalPage: async () =>
    (await import('../contract-choice/select-contract-number-modal.page')).SelectContractNumberModalPage,
  RequestCustomerSubmissionInputModalPage: async () =>
    (await import('../contract-choice/request-customer-submission-input-modal.page')).RequestCustomerSubmissionInputModalPage,
  SelectFlatrateBenefitOrNotModalPage: async () =>
    (await import('../flatrate/select-flatrate-benefit-or-not-modal.page')).SelectFlatrateBenefitOrNotModalPage,
  SelectTravelOrNotModalPage: async () => (await import('../travel/select-travel-or-not-modal.page')).SelectTravelOrNotModalPage,
  RequestTravelInformationModalPage: async () =>
    (await import('../travel/request-travel-information-modal.page')).RequestTravelInformationModalPage,
  AddReceiptModalPage: async () => (await import('../modals/add-receipt-modal.page')).AddReceiptModalPage,
  AddPdfModalPage: async () => (await import('../modals/add-pdf-modal.page')).AddPdfModalPage,
  AddPageModalPage: async () => (await import('../modals/add-page-modal.page')).AddPageModalPage,
  UseBarcodeModalPage: async () => (await import('../modals/use-barcode-modal.page')).UseBarcodeModalPage,
  AddBarcodeModalPage: async () => (await import('../modals/add-barcode-modal.page')).AddBarcodeModalPage,
} satisfies Record<string, () => Promise<Type<unknown>>>;

/**
 * `satisfies` checks the entries but keeps their literal keys, so this is a union of the page
 * names. With a plain Record<string, ...> annotation it would be string, and a misspelt page would
 * compile.
 */
export type CapturePageName = keyof typeof capturePages;
