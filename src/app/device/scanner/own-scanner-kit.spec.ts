import { PDFDocument } from '@cantoo/pdf-lib';
import { scannerKitConfig } from '../../core/config/scanner-kit-config';
import { FileLocation, FileSystem, FileWriteOptions } from '../files/file-system';
import { writePdf } from './formats/pdf';
import { Corners, WHOLE_PHOTO } from './image/picture';
import { OwnScannerKit } from './own-scanner-kit';
import { PageStore, StoredPage } from './page-store';
import { ScanOperations } from './scan-operations';
import { ScannedPages } from './scanned-pages';
import { ScannerScreens } from './scanner-kit';

class MemoryPageStore extends PageStore {
  readonly pages = new Map<string, StoredPage>();
  override get = async (pageId: string) => this.pages.get(pageId);
  override set = async (page: StoredPage) => void this.pages.set(page.pageId, page);
  override remove = async (pageId: string) => void this.pages.delete(pageId);
  override pageIds = async () => [...this.pages.keys()];
}

/** The part of the file system that the kit uses; a path without a directory is a file's address. */
class MemoryFiles {
  /**
   * Keys are full addresses and values are base64, just as the kit hands them over for writing.
   */
  readonly contents = new Map<string, string>();
  writeFile = async ({ path, data }: FileWriteOptions) => {
    this.contents.set(`file:///DATA/${path}`, data);
    return { uri: `file:///DATA/${path}` };
  };
  deleteFile = async ({ path }: FileLocation) => void this.contents.delete(`file:///DATA/${path}`);
  readdir = async ({ path }: FileLocation) => {
    const folder = `file:///DATA/${path ? `${path}/` : ''}`;
    const names = [...this.contents.keys()].filter(uri => uri.startsWith(folder)).map(uri => uri.slice(folder.length).split('/')[0]!);
    return { files: [...new Set(names)].map(name => ({ name })) };
  };
  /**
   * Gives one character for each byte, so that tests can search a binary file as text.
   */
  read = (uri: string) => atob(this.contents.get(uri)!);
}

const corners: Corners = [
  { x: 0.1, y: 0.1 },
  { x: 0.9, y: 0.1 },
  { x: 0.9, y: 0.9 },
  { x: 0.1, y: 0.9 },
];

/** A photo is a text here; its packed page is that text's bytes. */
class FakeOperations implements ScanOperations {
  /**
   * Shows whether a file was joined from stored strips or a page had to be packed again.
   */
  packedCount = 0;
  /**
   * An empty photo stands for one in which no page can be found.
   */
  look = async (picture: Blob | ImageBitmap) =>
    (picture as Blob).size ? { corners, detectionResult: 'OK' as const } : { detectionResult: 'ERROR_NOTHING_DETECTED' as const };
  straighten = async () => ({ document: new Blob(['colour']), preview: new Blob(['small']) });
  toBlackAndWhite = async (photo: Blob) => {
    this.packedCount++;
    // A photo of length 3 becomes the bytes 3, 3, 3, so its strip can be recognised in a TIFF.
    const strip = new Uint8Array(photo.size).fill(photo.size);
    return { document: new Blob(['clean']), preview: new Blob(['small']), packed: { width: 8, height: 11, strip } };
  };
  writePdf = writePdf;
  readCodes = async () => [{ type: 'DATA_MATRIX', text: 'eA1', textWithExtension: 'eA1', rawBytes: [1] }];
}

const photo = (length: number) => new Blob(['x'.repeat(length)]);

describe('OwnScannerKit', () => {
  const { createObjectURL, revokeObjectURL } = URL;
  let objectUrls: Set<string>;
  let store: MemoryPageStore;
  let files: MemoryFiles;

  beforeEach(() => {
    objectUrls = new Set();
    store = new MemoryPageStore();
    files = new MemoryFiles();
    // Addresses enter the set when created and leave it when revoked; whatever remains has not
    // been released.
    URL.createObjectURL = () => {
      const url = `blob:http://localhost/${crypto.randomUUID()}`;
      objectUrls.add(url);
      return url;
    };
    URL.revokeObjectURL = url => void objectUrls.delete(url);
  });

  // The functions belong to the global `URL`, so the real ones have to be put back for other
  // tests.
  afterEach(() => Object.assign(URL, { createObjectURL, revokeObjectURL }));

  /** As after a start of the app; what the store holds is still there. */
  async function start(screens?: ScannerScreens) {
    const operations = new FakeOperations();
    const pages = new ScannedPages(operations, store);
    const kit = new OwnScannerKit(pages, files as unknown as FileSystem, screens);
    // Must finish before a test creates files, as it clears the kit's folder.
    await kit.initialize(scannerKitConfig);
    return { kit, pages, operations };
  }

  it('joins the pages in the order asked for, without packing them again', async () => {
    const { kit, pages, operations } = await start();
    const [first, second] = [await pages.add(photo(3)), await pages.add(photo(5))];
    // Filtered in the opposite order to adding, so that the file's order can come only from the
    // list passed to `createTiff`.
    const filtered = [await kit.applyImageFilter(second), await kit.applyImageFilter(first)];
    const { tiffFileUri } = await kit.createTiff(filtered.map(page => page.documentImageFileUri));
    const text = files.read(tiffFileUri);
    expect(text.indexOf('\x05'.repeat(5))).toBeGreaterThan(0);
    // The second photo was asked for first, so its five bytes must come before the three of the
    // first.
    expect(text.indexOf('\x03'.repeat(3))).toBeGreaterThan(text.indexOf('\x05'.repeat(5)));
    // One packing for each filtered page; a third would mean that `createTiff` had packed again.
    expect(operations.packedCount).toBe(2);
  });

  it('finds its pages after a restart, by renewed references and by old ones', async () => {
    const before = await start();
    const page = await before.kit.applyImageFilter(await before.pages.add(photo(3)));
    // Object URLs do not outlive the document that made them, so the old page's references are
    // dead from here on.
    objectUrls.clear();
    const after = await start();
    const { pages } = await after.kit.refreshPages([page]);
    // Everything but the three image references must come back unchanged.
    expect(pages).toEqual([{ ...page, ...imagesOf(pages[0]!) }]);
    // The object URL is the part before `#`; it has to be one created after the restart.
    expect(Object.values(imagesOf(pages[0]!)).every(uri => objectUrls.has(uri.split('#')[0]!))).toBe(true);
    // References that are still alive are kept, so refreshing twice changes nothing.
    expect((await after.kit.refreshPages(pages)).pages).toEqual(pages);
    // Uses the reference from before the restart, whose object URL is gone: the page must still be
    // found in the store.
    expect(files.read((await after.kit.createTiff([page.documentImageFileUri])).tiffFileUri)).toContain('\x03\x03\x03');
  });

  it('leaves nothing of a removed page', async () => {
    const { kit, pages } = await start();
    const page = await kit.applyImageFilter(await pages.add(photo(3)));
    expect(await kit.removePage(page)).toEqual({ status: 'OK' });
    expect([store.pages.size, objectUrls.size]).toEqual([0, 0]);
    await expect(kit.createTiff([page.documentImageFileUri])).rejects.toMatchObject({
      message: 'errorScanningDocument',
      cause: expect.stringContaining('no longer kept'),
    });
    // A page that is no longer stored comes back as it was instead of failing the whole refresh.
    expect((await kit.refreshPages([page])).pages).toEqual([page]);
  });

  it('removes the pages that are not in use, also those of a former run', async () => {
    const before = await start();
    const [used] = [await before.pages.add(photo(3)), await before.pages.add(photo(5))];
    const { kit, pages } = await start();
    // The photo of length 7 arrives while the used pages are still being gathered. It is missing
    // from the answer but must survive; only the one of length 5 goes.
    await kit.removeUnusedPages(async () => {
      await pages.add(photo(7));
      return new Set([used.pageId]);
    });
    expect([...store.pages.values()].map(({ original }) => original.size)).toEqual([3, 7]);
  });

  it('packs a page anew after it was cropped anew', async () => {
    const { kit, pages, operations } = await start();
    const page = await kit.applyImageFilter(await pages.add(photo(3)));
    const cropped = await pages.crop(page, WHOLE_PHOTO);
    await kit.createTiff([cropped.documentImageFileUri]);
    // One packing by the filter and one after the crop, since the first strip shows the old
    // corners.
    expect(operations.packedCount).toBe(2);
    expect(await pages.cornersOf(cropped)).toEqual(WHOLE_PHOTO);
  });

  it('writes a PDF of A4 pages', async () => {
    const { kit, pages } = await start();
    const page = await pages.add(photo(3));
    // This page was not filtered beforehand, and it is listed twice: repeated references give
    // repeated sheets.
    const { pdfFileUri } = await kit.createPdf([page.documentImageFileUri, page.documentImageFileUri]);
    const document = await PDFDocument.load(files.contents.get(pdfFileUri)!);
    // A4 is 210 × 297 mm, which is about 595 × 842 points at 72 to the inch.
    expect(document.getPages().map(sheet => [Math.round(sheet.getWidth()), Math.round(sheet.getHeight())])).toEqual([
      [595, 842],
      [595, 842],
    ]);
  });

  it('removes the files that a former run has left, and no others', async () => {
    const { kit, pages } = await start();
    const page = await pages.add(photo(3));
    // Lies beside the kit's folder, not in it, and so must outlast the cleaning at the next start.
    await files.writeFile({ path: 'letter.pdf', directory: 'DATA', data: '' });
    await kit.createPdf([page.documentImageFileUri]);
    await start();
    expect([...files.contents.keys()]).toEqual(['file:///DATA/letter.pdf']);
  });

  it('keeps a photo without a visible page as a whole', async () => {
    const { pages } = await start();
    const page = await pages.add(photo(0));
    expect(page.detectionResult).toBe('ERROR_NOTHING_DETECTED');
    expect(await pages.cornersOf(page)).toEqual(WHOLE_PHOTO);
  });

  it('says so when it has no screens, and uses those it is given', async () => {
    const { kit } = await start();
    await expect(kit.startDocumentScanner(scannerKitConfig.documentScannerConfiguration)).rejects.toThrow('no screens');
    const canceled = { status: 'CANCELED', pages: [] };
    const withScreens = await start({ startDocumentScanner: async () => canceled } as unknown as ScannerScreens);
    expect(await withScreens.kit.startDocumentScanner(scannerKitConfig.documentScannerConfiguration)).toBe(canceled);
  });
});

/**
 * Picks out the references that a refresh may renew, so that the other fields can be compared
 * separately.
 */
const imagesOf = ({ originalImageFileUri, documentImageFileUri, documentPreviewImageFileUri }: Record<string, any>) => ({
  originalImageFileUri: originalImageFileUri as string,
  documentImageFileUri: documentImageFileUri as string,
  documentPreviewImageFileUri: documentPreviewImageFileUri as string,
});
