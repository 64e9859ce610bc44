/*
 * Offers the scanner's functions by passing them on: page work goes to `ScannedPages`, anything
 * the user sees to the screens, if there are some. The kit itself only turns pages into files. For
 * this it collects the packed pages in the order asked for, joins them into a TIFF or PDF and
 * writes the result under a random name into its own folder. `initialize` has to complete before
 * that, because it hands over the settings and empties this folder.
 */
import type { ScannerKitConfig } from '../../core/config/scanner-kit-config';
import { toBase64 } from '../files/base64';
import { FileSystem } from '../files/file-system';
import { writeTiff } from './formats/tiff';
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

/** Below the data directory, where the deletion at login does not look for PDFs. */
const FOLDER = 'scanner';

/** The scanner of the phone preview: the same operations as a phone's, done by a desktop browser. */
export class OwnScannerKit extends ScannerKit {
  constructor(
    private readonly pages: ScannedPages,
    private readonly files: FileSystem,
    private readonly screens?: ScannerScreens,
  ) {
    super();
  }

  isAvailable(): boolean {
    return true;
  }

  async initialize(settings: ScannerKitConfig): Promise<void> {
    this.pages.configure(settings);
    // Deletes whatever the folder holds, so a further call would also remove files created since
    // the last one.
    await this.removeFormerFiles();
  }

  /**
   * Being `async`, this turns the error thrown for missing screens into a rejected promise, as
   * callers of a promise expect; the next two methods do the same.
   */
  async startDocumentScanner(settings: DocumentScannerSettings): Promise<DocumentScannerResult> {
    return this.screen().startDocumentScanner(settings);
  }

  async startBarcodeScanner(settings: BarcodeScannerSettings): Promise<BarcodeScanResult> {
    return this.screen().startBarcodeScanner(settings);
  }

  async startCroppingScreen(page: ScannerPage, settings: CroppingSettings): Promise<CroppingResult> {
    return this.screen().startCroppingScreen(page, settings);
  }

  closeScreens(): void {
    // Without screens there is nothing to close, so unlike the starting methods this does not
    // fail.
    this.screens?.closeScreens();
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

  removeUnusedPages(findUsed: () => Promise<Set<string>>): Promise<void> {
    return this.pages.removeUnused(findUsed);
  }

  async refreshPages(pages: ScannerPage[]): Promise<{ pages: ScannerPage[] }> {
    // Keeps the order of the pages given; if one refresh fails, the whole call fails.
    return { pages: await Promise.all(pages.map(page => this.pages.refresh(page))) };
  }

  async createTiff(imageFileUris: string[]): Promise<TiffResult> {
    const file = writeTiff(await this.packed(imageFileUris));
    return { tiffFileUri: await this.write('tif', file) };
  }

  async createPdf(imageFileUris: string[]): Promise<PdfResult> {
    const file = await this.pages.writePdf(await this.packed(imageFileUris));
    return { pdfFileUri: await this.write('pdf', file) };
  }

  /** One after the other: pages that still have to be packed take much memory. */
  private async packed(imageFileUris: string[]) {
    // Checked before any packing, so an empty list leaves no file behind.
    if (!imageFileUris.length) throw new Error('A file needs at least one page');
    const packed = [];
    for (const uri of imageFileUris) packed.push(await this.pages.packed(uri));
    return packed;
  }

  private async write(extension: string, content: Uint8Array): Promise<string> {
    const path = `${FOLDER}/${crypto.randomUUID()}.${extension}`;
    // The file system takes its data as text, hence base64. The cast only satisfies the type
    // checker.
    const data = await toBase64(new Blob([content as Uint8Array<ArrayBuffer>]));
    return (await this.files.writeFile({ path, directory: 'DATA', data })).uri;
  }

  /** The app does not remove the PDFs that it shows. What cannot be removed now is tried again at the next start. */
  private async removeFormerFiles(): Promise<void> {
    const { files: all } = await this.files.readdir({ path: '', directory: 'DATA' });
    // Before the first file is written there may be no folder to list, so its parent is asked
    // first.
    if (!all.some(({ name }) => name === FOLDER)) return;
    const { files } = await this.files.readdir({ path: FOLDER, directory: 'DATA' });
    // `allSettled` keeps one file that cannot be deleted from making `initialize` fail or stopping
    // the other deletions.
    await Promise.allSettled(files.map(({ name }) => this.files.deleteFile({ path: `${FOLDER}/${name}`, directory: 'DATA' })));
  }

  private screen(): ScannerScreens {
    if (!this.screens) throw new Error('The scanner has no screens here');
    return this.screens;
  }
}
