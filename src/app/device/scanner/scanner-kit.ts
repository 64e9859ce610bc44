import type { ScannerKitConfig } from '../../core/config/scanner-kit-config';
import type { DetectionResult } from './border/grade';

/** A photographed page. The kit keeps its pictures; their references can change between runs of the app. */
export interface ScannerPage {
  pageId: string;
  /** The photo before cropping. */
  originalImageFileUri: string;
  /** The page alone: cropped, straightened and, once it was filtered, black and white. */
  documentImageFileUri: string;
  documentPreviewImageFileUri: string;
  detectionResult: DetectionResult;
}

export type ScannerStatus = 'OK' | 'CANCELED';

export interface DocumentScannerResult {
  status: ScannerStatus;
  pages: ScannerPage[];
}

export interface CroppingResult {
  status: ScannerStatus;
  page?: ScannerPage;
}

export interface ScannedCode {
  type: string;
  text: string;
  textWithExtension: string;
  rawBytes: number[];
}

export interface BarcodeScanResult {
  status: ScannerStatus;
  barcodes: ScannedCode[];
}

export interface TiffResult {
  tiffFileUri: string;
}

export interface PdfResult {
  pdfFileUri: string;
}

export type DocumentScannerSettings = ScannerKitConfig['documentScannerConfiguration'];
export type BarcodeScannerSettings = ScannerKitConfig['barcodeScannerConfiguration'];
export type CroppingSettings = ScannerKitConfig['croppingScreenConfiguration'];

/** The kit's screens. A user who leaves one gives the status "CANCELED". */
export abstract class ScannerScreens {
  abstract startDocumentScanner(settings: DocumentScannerSettings): Promise<DocumentScannerResult>;
  abstract startBarcodeScanner(settings: BarcodeScannerSettings): Promise<BarcodeScanResult>;
  abstract startCroppingScreen(page: ScannerPage, settings: CroppingSettings): Promise<CroppingResult>;
  /** Takes away the screen that is open, as if its user had left it. */
  abstract closeScreens(): void;
}

/**
 * The document scanner: photographs pages, cleans them, reads codes and writes files. The web mailbox has none.
 * Everything that works on pages does so only after `initialize`.
 */
export abstract class ScannerKit extends ScannerScreens {
  abstract isAvailable(): boolean;
  abstract initialize(settings: ScannerKitConfig): Promise<void>;
  /** Answers the page with its document picture in clean black and white. */
  abstract applyImageFilter(page: ScannerPage, filter: 'LOW_LIGHT_BINARIZATION_2'): Promise<ScannerPage>;
  abstract detectBarcodesOnImage(imageFileUri: string, formats: 'DATA_MATRIX'[]): Promise<BarcodeScanResult>;
  /** Removes the page with all its pictures. */
  abstract removePage(page: ScannerPage): Promise<{ status: ScannerStatus }>;
  /** Removes all pages but those that `findUsed` names. It is asked last, so that a page which was taken meanwhile stays. */
  abstract removeUnusedPages(findUsed: () => Promise<Set<string>>): Promise<void>;
  abstract refreshPages(pages: ScannerPage[]): Promise<{ pages: ScannerPage[] }>;
  /** Writes one file with an image for each page, one bit for each dot. */
  abstract createTiff(imageFileUris: string[]): Promise<TiffResult>;
  abstract createPdf(imageFileUris: string[], pageSize: 'FIXED_A4'): Promise<PdfResult>;
}
