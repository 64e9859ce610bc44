import { CroppingResult } from '../../../device/scanner/scanner-kit';

/** A page as it goes into a receipt. */
export interface ScanDocumentResult {
  croppingResult: CroppingResult;
  additionalInfo: string;
}
