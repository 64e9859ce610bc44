import { inject, Provider } from '@angular/core';
import { FileSystem } from '../files/file-system';
import { OwnScannerKit } from './own-scanner-kit';
import { BrowserPageStore } from './page-store';
import { ScanWorkerClient } from './scan-worker-client';
import { ScannedPages } from './scanned-pages';
import { ScannerKit, ScannerScreens } from './scanner-kit';

/** Only the phone preview has this scanner; nothing of it is part of what is deployed. */
export const ownScannerKitProviders: Provider[] = [
  { provide: ScannedPages, useFactory: () => new ScannedPages(new ScanWorkerClient(), new BrowserPageStore()) },
  {
    provide: ScannerKit,
    useFactory: () => new OwnScannerKit(inject(ScannedPages), inject(FileSystem), inject(ScannerScreens, { optional: true }) ?? undefined),
  },
];
