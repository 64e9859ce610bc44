/*
 * Runs the choice of a PDF with generated documents, a fake file selector and a stubbed `fetch`.
 * `start` decides what the address delivers, and `released` collects the blob addresses given
 * back, so each case can check both the outcome and the release of memory.
 */
import { TestBed } from '@angular/core/testing';
import { PDFDocument } from '@cantoo/pdf-lib';
import { startTestApp } from '../../../../testing/test-app';
import { FileSelector, FileSelectorError } from '../../../device/files/file-selector';
import { ChooseFileHandlerService } from './choose-file-handler.service';

async function pdfWith(pages: number, change: (document: PDFDocument) => void = () => undefined) {
  const document = await PDFDocument.create();
  for (let page = 0; page < pages; page++) document.addPage();
  change(document);
  return document.save({ useObjectStreams: false });
}

describe('ChooseFileHandlerService', () => {
  const { revokeObjectURL } = URL;
  let released: string[];

  beforeEach(() => {
    released = [];
    // Assigned by hand, so `vi.unstubAllGlobals` would not undo it; `afterEach` puts the saved
    // function back.
    URL.revokeObjectURL = url => void released.push(url);
  });
  afterEach(() => {
    URL.revokeObjectURL = revokeObjectURL;
    vi.unstubAllGlobals();
  });

  function start(content?: Uint8Array, url = 'blob:http://localhost/1') {
    const choose = vi.fn(async () => ({ name: 'Rechnung.pdf', url }));
    // Without content it rejects as a browser's `fetch` does when nothing can be loaded.
    const read = async () =>
      content ? new Response(content as Uint8Array<ArrayBuffer>) : Promise.reject(new TypeError('Failed to fetch'));
    vi.stubGlobal('fetch', read);
    startTestApp([{ provide: FileSelector, useValue: { choose } }]);
    return { choose, service: TestBed.inject(ChooseFileHandlerService) };
  }

  it.each([
    { kind: 'a PDF', make: () => pdfWith(2), pages: { numberOfPages: 2, encrypted: false } },
    {
      kind: 'a PDF with a password',
      // The pages of a locked file are still counted, because the service opens it with
      // `ignoreEncryption`.
      make: () => pdfWith(3, document => document.encrypt({ userPassword: 'secret' })),
      pages: { numberOfPages: 3, encrypted: true },
    },
  ])('reads the file that the user chooses: $kind', async ({ make, pages }) => {
    const file = await make();
    const { choose, service } = start(file);
    const content = btoa(String.fromCharCode(...file));
    expect(await service.selectFile()).toEqual({ content, fileName: 'Rechnung.pdf', ...pages });
    expect(choose).toHaveBeenCalledWith(4_000_000);
    expect(released).toEqual(['blob:http://localhost/1']);
  });

  it('gives nothing for a file that is no PDF', async () => {
    // Opening these bytes fails inside the service, which turns that into undefined; the address
    // is released all the same.
    const { service } = start(new TextEncoder().encode('Hallo'));
    expect(await service.selectFile()).toBeUndefined();
    expect(released).toHaveLength(1);
  });

  it('tells why there is no file', async () => {
    const { choose, service } = start();
    await expect(service.selectFile()).rejects.toThrow('file_not_found_in_directory');
    choose.mockRejectedValueOnce(new FileSelectorError('file_too_large'));
    await expect(service.selectFile()).rejects.toThrow('file_too_large');
    // Still one after two failures: the first came while reading and released its address, the
    // second came from the choice itself, before there was an address.
    expect(released).toHaveLength(1);
  });

  it('leaves the addresses of files on a phone alone', async () => {
    const { service } = start(await pdfWith(1), 'http://localhost/_capacitor_file_/Rechnung.pdf');
    await service.selectFile();
    expect(released).toEqual([]);
  });
});
