/*
 * Drives the scanner screen from a taken photo to its answer, with a fake page store. The two
 * cases differ only in whether the screen is destroyed while the photo is still being added.
 */
import { TestBed } from '@angular/core/testing';
import { scannerKitConfig } from '../../../../core/config/scanner-kit-config';
import { ScannedPages } from '../../scanned-pages';
import type { ScannerPage } from '../../scanner-kit';
import { DocumentScannerComponent } from './document-scanner.component';

describe('DocumentScannerComponent', () => {
  it.each([
    { how: 'stays open until then', isClosed: false, removed: [] },
    { how: 'was closed meanwhile, as by a logout', isClosed: true, removed: [{ pageId: '1' }] },
  ])('keeps a photo that has become a page only if its screen $how', async ({ isClosed, removed }) => {
    const page = { pageId: '1' } as ScannerPage;
    const pages = { add: async () => page, remove: vi.fn(async () => undefined) };
    TestBed.configureTestingModule({ providers: [{ provide: ScannedPages, useValue: pages }] });
    TestBed.overrideComponent(DocumentScannerComponent, { set: { template: '', imports: [] } });
    const screen = TestBed.createComponent(DocumentScannerComponent);
    screen.componentRef.setInput('settings', scannerKitConfig.documentScannerConfiguration);
    const answers: unknown[] = [];
    screen.componentInstance.answered.subscribe(answer => answers.push(answer));
    // Not awaited yet: the fake `add` answers in a later microtask, so the destroy below comes
    // before `use` goes on with its page.
    const taken = screen.componentInstance['take'](new Blob());
    if (isClosed) screen.destroy();
    await taken;
    // `calls` holds one list of arguments per call, so `[[page]]` becomes `[page]`, and no call at
    // all becomes `[]`.
    expect(pages.remove.mock.calls.flat()).toEqual(removed);
    expect(answers).toEqual(isClosed ? [] : [{ status: 'OK', pages: [page] }]);
  });
});
