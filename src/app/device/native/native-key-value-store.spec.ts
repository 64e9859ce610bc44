/*
 * Tests the key-value store on a simulated file system whose content lies in a MemoryPreviewStore.
 * Each start() stands for a start of the app: it builds new services over the same disk, so only
 * what was written there is found again. Failing file operations play an app that ends in the
 * middle of set().
 */
import { TestBed } from '@angular/core/testing';
import { MemoryPreviewStore } from '../../../testing/memory-preview-store';
import { FileSystem } from '../files/file-system';
import { PreviewFileSystem } from '../preview/preview-files';
import { PreviewPhone } from '../preview/preview-phone';
import { PreviewStore } from '../preview/preview-store';
import { NativeKeyValueStore } from './native-key-value-store';

describe('NativeKeyValueStore', () => {
  let disk: MemoryPreviewStore;

  function start() {
    // The reset drops the former instances, so a new store cannot answer from the memory of the
    // old one.
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        NativeKeyValueStore,
        PreviewPhone,
        { provide: FileSystem, useClass: PreviewFileSystem },
        { provide: PreviewStore, useValue: disk },
      ],
    });
    return { values: TestBed.inject(NativeKeyValueStore), files: TestBed.inject(FileSystem) };
  }

  beforeEach(() => (disk = new MemoryPreviewStore()));

  it('keeps the last text of each key over a restart', async () => {
    const { values } = start();
    await values.ready();
    expect(await values.get('app')).toBeUndefined();
    await values.set('app', 'first');
    await values.set('app', 'second');
    await values.set('logs', 'other');
    expect(await start().values.get('app')).toBe('second');
    await values.remove('app');
    expect(await start().values.get('app')).toBeUndefined();
    expect(await start().values.get('logs')).toBe('other');
  });

  // A stop at writing or deleting must leave "former", one at renaming "latest". In no case may
  // the key be empty or its text incomplete.
  it.each([
    { operation: 'writeFile', kept: 'former' },
    { operation: 'deleteFile', kept: 'former' },
    { operation: 'rename', kept: 'latest' },
  ] as const)('has a whole text when the app ends before $operation', async ({ operation, kept }) => {
    const { values, files } = start();
    await values.set('app', 'former');
    // Only this start's file system fails; the one after the restart works normally.
    vi.spyOn(files, operation).mockRejectedValue(new Error('ended'));
    await expect(values.set('app', 'latest')).rejects.toThrow('ended');
    const restarted = start().values;
    expect(await restarted.get('app')).toBe(kept);
    // Whatever the interrupted set() left on the disk must not hinder the next one.
    await restarted.set('app', 'next');
    expect(await start().values.get('app')).toBe('next');
  });

  it('does not take a text that cannot be read for a missing one', async () => {
    await start().values.set('app', 'text');
    const { values, files } = start();
    // If get() gave undefined here, the caller would take the key for one never set and might
    // overwrite its text.
    vi.spyOn(files, 'readFile').mockRejectedValue(new Error('busy'));
    await expect(values.get('app')).rejects.toThrow('busy');
  });
});
