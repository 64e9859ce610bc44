/*
 * Stands in for the device's storage and scanner with plain collections in memory. The kit keeps
 * page ids in a set and hands out references whose URIs carry its run number; createTiff checks
 * those references and writes its result into the file system. A restart is played by building a
 * second kit from the first one's files and pages: the ids still count, but older URIs are refused
 * until refreshPages issues new ones.
 */
import { FileLocation, FileReadOptions, FileStatus, FileSystem, FileWriteOptions } from '../app/device/files/file-system';
import {
  BarcodeScanResult,
  CroppingResult,
  DocumentScannerResult,
  PdfResult,
  ScannerKit,
  ScannerPage,
  TiffResult,
} from '../app/device/scanner/scanner-kit';

export const scannedCodes = (...texts: string[]): BarcodeScanResult => ({
  status: 'OK',
  barcodes: texts.map(text => ({ type: 'DATA_MATRIX', text, textWithExtension: text, rawBytes: [] })),
});

/** The app's files in memory, under their paths. */
export class MemoryFileSystem extends FileSystem {
  readonly entries = new Map<string, string>();

  isAvailable(): boolean {
    return true;
  }
  async readFile({ path }: FileReadOptions) {
    const data = this.entries.get(path);
    if (data === undefined) throw new Error(`There is no file ${path}`);
    return { data };
  }
  async writeFile({ path, data }: FileWriteOptions) {
    this.entries.set(path, data);
    return { uri: path };
  }
  /**
   * A path without an entry is passed over silently, unlike in readFile, which rejects.
   */
  async deleteFile({ path }: FileLocation) {
    this.entries.delete(path);
  }
  async rename(from: FileLocation, to: FileLocation) {
    // The read completes before anything is written, so a missing source rejects and leaves the
    // map as it was. An entry already at the target is overwritten.
    await this.writeFile({ ...to, data: (await this.readFile(from)).data });
    await this.deleteFile(from);
  }
  async getUri({ path }: FileLocation) {
    return { uri: path };
  }
  async stat({ path }: FileLocation): Promise<FileStatus> {
    // The size counts UTF-16 units of the stored string, not encoded bytes. A missing file rejects
    // through readFile.
    return { type: 'file', size: (await this.readFile({ path })).data.length, uri: path };
  }
  /**
   * Takes no directory: every entry is listed, under its full path.
   */
  async readdir() {
    return { files: [...this.entries.keys()].map(name => ({ name })) };
  }
  async getDiskSpace() {
    return { free: Number.MAX_SAFE_INTEGER };
  }
  toLoadableUrl(uri: string): string {
    return uri;
  }
}

/**
 * A scanner whose user photographs page after page and accepts each. A test that wants something else spies on the
 * operation. Its pages outlast a restart of the app when the next kit gets them; references to them do not.
 */
export class TestScannerKit extends ScannerKit {
  private static runs = 0;
  /**
   * The counter is static, so two kits in one test run never share a number, even when they share
   * pages.
   */
  private readonly run = ++TestScannerKit.runs;

  constructor(
    readonly files = new MemoryFileSystem(),
    readonly pages = new Set<string>(),
  ) {
    super();
  }

  /** A TIFF is as long as the references to its pages, times this. */
  bytesPerCharacter = 1;

  isAvailable(): boolean {
    return true;
  }
  async initialize(): Promise<void> {}
  async startDocumentScanner(): Promise<DocumentScannerResult> {
    const pageId = `page${this.pages.size + 1}`;
    this.pages.add(pageId);
    return { status: 'OK', pages: [this.refer(pageId)] };
  }
  async startCroppingScreen(page: ScannerPage): Promise<CroppingResult> {
    return { status: 'OK', page };
  }
  closeScreens(): void {}
  async startBarcodeScanner(): Promise<BarcodeScanResult> {
    return scannedCodes();
  }
  async applyImageFilter(page: ScannerPage): Promise<ScannerPage> {
    return page;
  }
  async detectBarcodesOnImage(): Promise<BarcodeScanResult> {
    return scannedCodes();
  }
  async removePage({ pageId }: ScannerPage): Promise<{ status: 'OK' }> {
    this.pages.delete(pageId);
    return { status: 'OK' };
  }
  async removeUnusedPages(findUsed: () => Promise<Set<string>>): Promise<void> {
    // The ids are copied before the wait, so a page scanned while findUsed runs survives. With
    // page1 and page2 present, page3 added meanwhile and only page1 reported as used, just page2
    // goes. If findUsed rejects, nothing is deleted.
    const kept = [...this.pages];
    const used = await findUsed();
    kept.forEach(pageId => used.has(pageId) || this.pages.delete(pageId));
  }
  async refreshPages(pages: ScannerPage[]): Promise<{ pages: ScannerPage[] }> {
    // Only the id is taken over; whether the page still exists is checked later, in createTiff.
    return { pages: pages.map(({ pageId }) => this.refer(pageId)) };
  }
  async createTiff(imageFileUris: string[]): Promise<TiffResult> {
    // For run2/page1/document the second segment, page1, must still be in the set. The slash after
    // the run number keeps run 1 from accepting URIs of run 10.
    const stale = imageFileUris.find(uri => !uri.startsWith(`run${this.run}/`) || !this.pages.has(uri.split('/')[1]!));
    if (stale) throw new Error(`There is no picture ${stale}`);
    const tiffFileUri = `${crypto.randomUUID()}.tif`;
    // One URI such as run1/page1/document has 19 characters, so a factor of 1000 gives a file of
    // 19,000. This lets a test reach a size limit with few pages.
    await this.files.writeFile({ path: tiffFileUri, data: imageFileUris.join('\n').repeat(this.bytesPerCharacter) });
    return { tiffFileUri };
  }
  async createPdf(): Promise<PdfResult> {
    return { pdfFileUri: 'pages.pdf' };
  }

  private refer(pageId: string): ScannerPage {
    const uri = (name: string) => `run${this.run}/${pageId}/${name}`;
    return {
      pageId,
      originalImageFileUri: uri('original'),
      documentImageFileUri: uri('document'),
      documentPreviewImageFileUri: uri('preview'),
      detectionResult: 'OK',
    };
  }
}
