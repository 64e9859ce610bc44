/*
 * Checks how the adapter starts the kit, what it passes to it, and how it treats failures. A kit
 * of mocks stands behind the real adapter and wrapper, and the real store supplies the login, the
 * settings and the toast that a user would see. Two tables split the operations by their contract:
 * those in the first turn a failure into a toast and a harmless answer, those in the second reject
 * with the original error. The last test swaps in the kit for browsers.
 */
import { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { SetAutoSnapping } from '../../core/app-state/app.actions';
import { MessageState } from '../../core/messages/message.state';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { UserLoggedIn } from '../../core/session-state/session.actions';
import { noScannerKit } from '../../device/scanner/no-scanner-kit';
import { CroppingResult, ScannerKit, ScannerPage } from '../../device/scanner/scanner-kit';
import { ScanbotAdapterService } from './scanbot-adapter.service';

const page: ScannerPage = {
  pageId: '1',
  originalImageFileUri: 'original',
  documentImageFileUri: 'document',
  documentPreviewImageFileUri: 'preview',
  detectionResult: 'OK',
};
/**
 * Differs from the page in one URI, which shows whether a result comes from the filter or is the
 * page that was passed in.
 */
const filteredPage = { ...page, documentImageFileUri: 'black-and-white' };
const cropped: CroppingResult = { status: 'OK', page };

/**
 * Builds a fresh app for each test. By default it is a device with a working kit; a test that
 * needs a failure overrides a single call of a mock.
 */
function start({ isBrowser = false, kitProvider }: { isBrowser?: boolean; kitProvider?: Provider } = {}) {
  const kit = {
    isAvailable: vi.fn(),
    initialize: vi.fn(async () => undefined),
    startDocumentScanner: vi.fn(async () => ({ status: 'OK', pages: [page] })),
    startBarcodeScanner: vi.fn(async () => ({ status: 'OK', barcodes: [] })),
    startCroppingScreen: vi.fn(async () => cropped),
    closeScreens: vi.fn(),
    applyImageFilter: vi.fn(async () => filteredPage),
    detectBarcodesOnImage: vi.fn(async () => ({ status: 'OK', barcodes: [] })),
    removePage: vi.fn(async () => ({ status: 'OK' })),
    removeUnusedPages: vi.fn(async () => undefined),
    refreshPages: vi.fn(async () => ({ pages: [filteredPage] })),
    createTiff: vi.fn(async () => ({ tiffFileUri: 'file.tif' })),
    createPdf: vi.fn(async () => ({ pdfFileUri: 'file.pdf' })),
  };
  const { store } = startTestApp([
    kitProvider ?? { provide: ScannerKit, useValue: kit },
    { provide: DeviceInfoWrapperService, useValue: { isBrowser: async () => isBrowser } },
  ]);
  // Without a login the adapter answers the three screens with a cancellation and never reaches
  // the kit.
  store.dispatch(new UserLoggedIn());
  const toast = () => store.selectSnapshot(MessageState.messageData)?.messageText;
  return { store, kit, toast, adapter: TestBed.inject(ScanbotAdapterService) };
}

describe('ScanbotAdapterService', () => {
  // Counts the starts: the first use fails (1), two simultaneous uses share the next attempt (2),
  // and the last use finds the kit ready, so the total stays at 2.
  it('initialises the kit at the first use only, and anew after a failure', async () => {
    const { adapter, kit } = start();
    kit.initialize.mockRejectedValueOnce('broken');
    expect(kit.initialize).not.toHaveBeenCalled();
    await expect(adapter.createPdf(['a'])).rejects.toBe('broken');
    await Promise.all([adapter.createPdf(['a']), adapter.createPdf(['b'])]);
    await adapter.createPdf(['c']);
    expect(kit.initialize).toHaveBeenCalledTimes(2);
  });

  it('opens the document scanner with the auto-snapping that the user has chosen', async () => {
    const { adapter, kit, store } = start();
    await adapter.startDocumentScanner();
    // Changed between two calls on the same adapter, so the setting has to be read at each opening
    // and not once at construction.
    store.dispatch(new SetAutoSnapping(true));
    await adapter.startDocumentScanner();
    const settings = { multiPageEnabled: false, cancelButtonTitle: 'Abbrechen' };
    expect(kit.startDocumentScanner).toHaveBeenNthCalledWith(1, expect.objectContaining({ ...settings, autoSnappingEnabled: false }));
    expect(kit.startDocumentScanner).toHaveBeenNthCalledWith(2, expect.objectContaining({ ...settings, autoSnappingEnabled: true }));
  });

  it('asks the kit for pictures as each use needs them', async () => {
    const { adapter, kit } = start();
    // The status of the cropping result is kept, and only its page is replaced.
    expect(await adapter.applyImageFilter(cropped)).toEqual({ status: 'OK', page: filteredPage });
    await adapter.startDetectBarcodesOnImage(page);
    // Barcodes are searched on the original photo, whereas the TIFF below is made from the
    // processed document images, in the order of the pages.
    expect(kit.detectBarcodesOnImage).toHaveBeenCalledWith('original', ['DATA_MATRIX']);
    await adapter.createTiff([filteredPage, page]);
    expect(kit.createTiff).toHaveBeenCalledWith(['black-and-white', 'document']);
  });

  // Each row holds the kit's operation, the mark at the end of the toast, the answer expected in
  // place of an error, and the adapter call that leads there. The marks let support tell the
  // operations apart although the sentence is the same.
  it.each<[keyof ScannerKit, string, unknown, (adapter: ScanbotAdapterService) => Promise<unknown>]>([
    ['startDocumentScanner', '(101)', { status: 'CANCELED', pages: [] }, adapter => adapter.startDocumentScanner()],
    ['startBarcodeScanner', '(103)', { status: 'CANCELED', barcodes: [] }, adapter => adapter.startBarcodeScanner()],
    ['startCroppingScreen', '(104)', { status: 'CANCELED' }, adapter => adapter.startCroppingScreen(page)],
    ['applyImageFilter', '(105)', { status: 'CANCELED' }, adapter => adapter.applyImageFilter(cropped)],
    ['removePage', '(106)', false, adapter => adapter.deletePage(page)],
  ])('shows the failure of %s with the mark %s and answers like a cancellation', async (operation, mark, answer, use) => {
    const { adapter, kit, toast } = start();
    kit[operation].mockRejectedValueOnce('errorScanningDocument');
    expect(await use(adapter)).toEqual(answer);
    await settle();
    expect(toast()).toBe(`Beim Fotografieren ist ein Fehler aufgetreten. Bitte versuchen Sie es nochmal. ${mark}`);
  });

  // The kit's operation and the adapter's method often differ in name, so each row gives both.
  it.each<[keyof ScannerKit, (adapter: ScanbotAdapterService) => Promise<unknown>]>([
    ['applyImageFilter', adapter => adapter.applyImageFilterOnPage(page)],
    ['detectBarcodesOnImage', adapter => adapter.startDetectBarcodesOnImage(page)],
    ['createTiff', adapter => adapter.createTiff([page])],
    ['createPdf', adapter => adapter.createPdf(['a'])],
    ['removeUnusedPages', adapter => adapter.deleteUnusedPages(async () => new Set())],
    ['refreshPages', adapter => adapter.refreshPages([page])],
  ])('leaves a failure of %s to the caller', async (operation, use) => {
    const { adapter, kit, toast } = start();
    const failure = new Error('disk full');
    kit[operation].mockRejectedValueOnce(failure);
    // Compares by identity: the caller must get the very error of the kit, not a wrapped one.
    await expect(use(adapter)).rejects.toBe(failure);
    expect(toast()).toBeUndefined();
  });

  // A kit that answers with another status than OK has not thrown, so the caller learns of it
  // through false alone and no toast appears.
  it('says that a page was not removed without calling it a failure', async () => {
    const { adapter, kit, toast } = start();
    kit.removePage.mockResolvedValueOnce({ status: 'CANCELED' });
    expect(await adapter.deletePage(page)).toBe(false);
    expect(toast()).toBeUndefined();
  });

  it('renews page references, and leaves the kit alone where there is nothing to renew', async () => {
    const { adapter, kit } = start();
    expect(await adapter.refreshPages([])).toEqual([]);
    expect(await adapter.refreshPages(undefined)).toBeUndefined();
    // Has to stand before the next call, which does start the kit.
    expect(kit.initialize).not.toHaveBeenCalled();
    expect(await adapter.refreshPages([page])).toEqual([filteredPage]);
  });

  // Tidying up succeeds in the browser without the kit and without a toast. Opening the scanner
  // does reach the kit made for browsers, whose failure becomes the hint to use the app.
  it('tells users of the web mailbox where they can take photos, and has nothing to tidy up there', async () => {
    const { adapter, toast } = start({ isBrowser: true, kitProvider: noScannerKit });
    expect(await adapter.deletePage(page)).toBe(true);
    expect(await adapter.refreshPages([page])).toEqual([page]);
    await adapter.deleteUnusedPages(async () => new Set());
    expect(toast()).toBeUndefined();
    expect(await adapter.startDocumentScanner()).toEqual({ status: 'CANCELED', pages: [] });
    expect(toast()).toContain('Bitte nutzen Sie dafür die App auf Ihrem Smartphone');
  });
});
