import { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MemoryPreviewStore } from '../../../testing/memory-preview-store';
import { startTestApp } from '../../../testing/test-app';
import { missingServices } from '../../device/browser/missing-services';
import { FileSystem } from '../../device/files/file-system';
import { PreviewFileSystem } from '../../device/preview/preview-files';
import { PreviewPhone } from '../../device/preview/preview-phone';
import { PreviewStore } from '../../device/preview/preview-store';
import { LogsState } from '../logs/logs.state';
import { UserLoggedIn, UserLoggedOut } from '../session-state/session.actions';
import { DeleteFilesHandlerService } from './delete-files-handler.service';

describe('DeleteFilesHandlerService', () => {
  async function start(files: Provider = { provide: FileSystem, useClass: PreviewFileSystem }) {
    const { store } = startTestApp([PreviewPhone, files, { provide: PreviewStore, useClass: MemoryPreviewStore }]);
    const service = TestBed.inject(DeleteFilesHandlerService);
    await service.initialize();
    await service.initialize();
    return { store, service, files: TestBed.inject(FileSystem) };
  }

  async function write(files: FileSystem, ...paths: string[]) {
    for (const path of paths) {
      await files.writeFile({ path, directory: 'DATA', data: '' });
    }
  }

  async function namesOf(files: FileSystem, path = '') {
    return (await files.readdir({ path, directory: 'DATA' })).files.map(({ name }) => name);
  }

  it('deletes cached pictures and PDFs at each login, and nothing else', async () => {
    const { store, files } = await start();
    await write(files, 'a.jpg', 'b.png', 'c.pdf', 'D.PDF', 'e.json', 'scanner/f.pdf');
    store.dispatch(new UserLoggedIn());
    await vi.waitFor(async () => expect(await namesOf(files)).toEqual(['D.PDF', 'e.json', 'scanner']));
    expect(await namesOf(files, 'scanner')).toEqual(['f.pdf']);
    store.dispatch(new UserLoggedOut());
    await write(files, 'g.pdf');
    store.dispatch(new UserLoggedIn());
    await vi.waitFor(async () => expect(await namesOf(files)).not.toContain('g.pdf'));
  });

  it('records a file that cannot be deleted and goes on with the others', async () => {
    const { store, service, files } = await start();
    await write(files, 'a.jpg', 'b.jpg', 'c.pdf');
    vi.spyOn(files, 'deleteFile').mockRejectedValueOnce(new Error('in use'));
    await service.triggerDeleteFiles();
    expect(await namesOf(files)).toEqual(['a.jpg']);
    expect(store.selectSnapshot(LogsState.getLogs)).toMatchObject([{ type: 'EXCEPTION', text: expect.stringContaining('in use') }]);
  });

  it('is content without a file system', async () => {
    const { store, service } = await start(missingServices);
    await service.triggerDeleteFiles();
    expect(store.selectSnapshot(LogsState.getLogs)).toEqual([]);
  });
});
