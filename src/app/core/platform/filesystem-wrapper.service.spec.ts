import { TestBed } from '@angular/core/testing';
import { MemoryPreviewStore } from '../../../testing/memory-preview-store';
import { startTestApp } from '../../../testing/test-app';
import { FileSystem } from '../../device/files/file-system';
import { PreviewFileSystem } from '../../device/preview/preview-files';
import { PreviewPhone } from '../../device/preview/preview-phone';
import { PreviewStore } from '../../device/preview/preview-store';
import { FilesystemWrapperService } from './filesystem-wrapper.service';

describe('FilesystemWrapperService', () => {
  function start() {
    startTestApp([
      PreviewPhone,
      { provide: FileSystem, useClass: PreviewFileSystem },
      { provide: PreviewStore, useClass: MemoryPreviewStore },
    ]);
    return TestBed.inject(FilesystemWrapperService);
  }

  it('writes a file into the data directory and names its address', async () => {
    const files = start();
    const uri = await files.writeBase64EncodedFileToFilesystem({ fileName: 'page.jpg', content: btoa('abc') });
    const location = { path: 'page.jpg', directory: 'DATA' } as const;
    expect([await files.getUri(location), await files.readFile(location), await files.size(location)]).toEqual([uri, btoa('abc'), 3]);
  });

  it.each([
    ['../../app', '.._.._app'],
    ['Rechnung 3\\4.pdf', 'Rechnung 3_4.pdf'],
    ['a\u0000b\n.pdf', 'a_b_.pdf'],
    ['..', '_'],
    ['', '_'],
  ])('keeps a file named %j in the data directory, as %j', async (fileName, kept) => {
    const files = start();
    await files.writeBase64EncodedFileToFilesystem({ fileName, content: '' });
    expect((await files.readdir({ path: '', directory: 'DATA' })).files).toEqual([{ name: kept }]);
  });

  it.each([
    { free: 100_000_000, isSufficient: false },
    { free: 100_000_001, isSufficient: true },
  ])('finds $free free bytes sufficient: $isSufficient', async ({ free, isSufficient }) => {
    const files = start();
    const getDiskSpace = vi.spyOn(TestBed.inject(FileSystem), 'getDiskSpace').mockResolvedValue({ free });
    expect(await files.isSufficientDiskSpaceAvailable()).toBe(isSufficient);
    expect(getDiskSpace).toHaveBeenCalledExactlyOnceWith(1);
  });
});
