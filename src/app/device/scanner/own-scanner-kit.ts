import type { ScannerKitConfig } from '../../core/config/scanner-kit-config';
import { writeTiff } from './image/tiff';
import { ScannedPages } from './scanned-pages';
import {
  BarcodeScannerSettings,
  BarcodeScanResult,
  CroppingResult,
  CroppingSettings,
  DocumentScannerResult,
  DocumentScannerSettings,
  PdfResult,
  ScannerKit,
  ScannerPage,
  ScannerScreens,
  TiffResult,
} from './scanner-kit';

/** Where finished files go; the app reads and deletes them by the reference it is given. */
export abstract class ScannerFiles {
  /** Removes what an earlier run has left behind. */
  abstract clear(): Promise<void>;
  /** Answers the file's reference. */
  abstract write(fileName: string, content: Uint8Array): Promise<string>;
}

/** The scanner of the phone preview: the same operations as a phone's, done by a desktop browser. */
export class OwnScannerKit extends ScannerKit {
  constructor(
    private readonly pages: ScannedPages,
    private readonly files: ScannerFiles,
    private readonly screens?: ScannerScreens,
  ) {
    super();
  }

  async initialize(settings: ScannerKitConfig): Promise<void> {
    this.pages.configure(settings);
    await this.files.clear();
  }

  async startDocumentScanner(settings: DocumentScannerSettings): Promise<DocumentScannerResult> {
    return this.screen().startDocumentScanner(settings);
  }

  async startBarcodeScanner(settings: BarcodeScannerSettings): Promise<BarcodeScanResult> {
    return this.screen().startBarcodeScanner(settings);
  }

  async startCroppingScreen(page: ScannerPage, settings: CroppingSettings): Promise<CroppingResult> {
    return this.screen().startCroppingScreen(page, settings);
  }

  applyImageFilter(page: ScannerPage): Promise<ScannerPage> {
    return this.pages.toBlackAndWhite(page);
  }

  async detectBarcodesOnImage(imageFileUri: string): Promise<BarcodeScanResult> {
    return { status: 'OK', barcodes: await this.pages.readCodes(await this.pages.picture(imageFileUri)) };
  }

  async removePage(page: ScannerPage): Promise<{ status: 'OK' }> {
    await this.pages.remove(page);
    return { status: 'OK' };
  }

  async refreshPages(pages: ScannerPage[]): Promise<{ pages: ScannerPage[] }> {
    return { pages: await Promise.all(pages.map(page => this.pages.refresh(page))) };
  }

  async createTiff(imageFileUris: string[]): Promise<TiffResult> {
    const file = writeTiff(await this.packed(imageFileUris));
    return { tiffFileUri: await this.files.write(`${crypto.randomUUID()}.tif`, file) };
  }

  async createPdf(imageFileUris: string[]): Promise<PdfResult> {
    const packed = await this.packed(imageFileUris);
    const { writePdf } = await import('./image/pdf');
    return { pdfFileUri: await this.files.write(`${crypto.randomUUID()}.pdf`, await writePdf(packed)) };
  }

  /** One after the other: pages that still have to be packed take much memory. */
  private async packed(imageFileUris: string[]) {
    if (!imageFileUris.length) throw new Error('A file needs at least one page');
    const packed = [];
    for (const uri of imageFileUris) packed.push(await this.pages.packed(uri));
    return packed;
  }

  private screen(): ScannerScreens {
    if (!this.screens) throw new Error('The scanner has no screens here');
    return this.screens;
  }
}
