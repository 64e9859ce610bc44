import { inject, Provider } from '@angular/core';
import { FileSystem } from '../files/file-system';
import { OwnScannerKit } from './own-scanner-kit';
import { BrowserPageStore } from './page-store';
import { ScanWorkerClient } from './scan-worker-client';
import { ScannedPages } from './scanned-pages';
import { ScannerKit, ScannerScreens } from './scanner-kit';
import { OwnScannerScreens } from './screens/own-scanner-screens';

/** Only the phone preview has this scanner; nothing of it is part of what is deployed. */
export const ownScannerKitProviders: Provider[] = [
  { provide: ScannedPages, useFactory: () => new ScannedPages(new ScanWorkerClient(), new BrowserPageStore()) },
  { provide: ScannerScreens, useClass: OwnScannerScreens },
  { provide: ScannerKit, useFactory: () => new OwnScannerKit(inject(ScannedPages), inject(FileSystem), inject(ScannerScreens)) },
];
