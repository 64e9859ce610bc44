import { Type } from '@angular/core';

async function toCome(): Promise<Type<unknown>> {
  throw new Error('The page is still to come');
}

/** The pages that ask something while documents are being recorded. */
export const capturePages = {
  BankAccountModalPage: toCome,
  BkvDseModalPage: toCome,
  SelectContractNumberModalPage: toCome,
  RequestCustomerSubmissionInputModalPage: toCome,
  SelectFlatrateBenefitOrNotModalPage: toCome,
  SelectTravelOrNotModalPage: toCome,
  RequestTravelInformationModalPage: toCome,
  AddReceiptModalPage: toCome,
  AddPdfModalPage: toCome,
  AddPageModalPage: toCome,
  UseBarcodeModalPage: toCome,
  AddBarcodeModalPage: toCome,
} satisfies Record<string, () => Promise<Type<unknown>>>;

export type CapturePageName = keyof typeof capturePages;
