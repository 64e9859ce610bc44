/*
 * Tests which scanner pages survive the clean-up, using a scanner double whose pages can be
 * counted. The setup leaves five pages: one recorded and one queued for each of two persons, and
 * one that belongs to nothing. The tests then run the clean-up themselves and look at what the
 * scanner still holds.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { startTestApp } from '../../../testing/test-app';
import { TestScannerKit } from '../../../testing/test-scanner';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { FileSystem } from '../../device/files/file-system';
import { ScannerKit } from '../../device/scanner/scanner-kit';
import * as Unsent from '../unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../unsent/unsent-submissions.state';
import { NewToBeSentSubmission } from './to-be-sent-submission.model';
import { AddToBeSentSubmission } from './to-be-sent-submissions.actions';
import { UnusedPagesService } from './unused-pages.service';

describe('UnusedPagesService', () => {
  /** Both persons have recorded a page and queued another; a last one was photographed and never used. */
  async function start() {
    const kit = new TestScannerKit();
    const { store, storage } = startTestApp([
      { provide: ScannerKit, useValue: kit },
      { provide: FileSystem, useValue: kit.files },
      { provide: DeviceInfoWrapperService, useValue: { isBrowser: async () => false } },
    ]);
    const recordPage = async () => {
      await firstValueFrom(store.dispatch(new Unsent.AddSubmission('IMAGE', undefined, [])));
      const receipt = store.selectSnapshot(UnsentSubmissionsState.currentReceiptOfCurrentSubmission)!;
      const { pages } = await kit.startDocumentScanner();
      await firstValueFrom(store.dispatch(new Unsent.AddPageToReceipt(pages[0]!, '', receipt)));
    };
    // The second person stays signed in, so the first one's two pages survive only if the clean-up
    // looks beyond the current owner.
    for (const person of ['jonas@example.org', 'mara@example.org']) {
      await TestBed.inject(DataOwnerService).signedIn(person);
      await recordPage();
      const unsentSubmission = store.selectSnapshot(UnsentSubmissionsState.currentSubmission);
      // The cast is enough here, as pagesInUse reads nothing but the unsentSubmission of an item.
      await firstValueFrom(store.dispatch(new AddToBeSentSubmission({ unsentSubmission } as NewToBeSentSubmission)));
      // From here on only the queue refers to this page, so it shows that queued items are
      // searched as well as recordings.
      await firstValueFrom(store.dispatch(new Unsent.DeleteSubmission()));
      await recordPage();
    }
    await kit.startDocumentScanner();
    return { kit, storage, service: TestBed.inject(UnusedPagesService) };
  }

  it('deletes what nobody needs, once in a run of the app: later a picture may be about to become a page', async () => {
    const { kit, service } = await start();
    await service.deleteOnce();
    // Of five pages only the last, page5, is in neither list.
    expect([...kit.pages]).toEqual(['page1', 'page2', 'page3', 'page4']);
    await kit.startDocumentScanner();
    await service.deleteOnce();
    // The four kept pages and the new one make five: the second call does not clean up again,
    // although the new page is unused.
    expect(kit.pages.size).toBe(5);
  });

  it('deletes nothing while an entry that cannot be read may need it', async () => {
    const { kit, storage, service } = await start();
    // The damaged entry makes findUsedPages throw before it gathers any ids. deleteOnce logs that
    // error and still resolves, so the unused fifth page stays too.
    await storage.set('toBeSentSubmissions.damaged', '{"submissions":[');
    await service.deleteOnce();
    expect(kit.pages.size).toBe(5);
  });
});
