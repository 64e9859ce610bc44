import { HttpBackend } from '@angular/common/http';
import { Provider } from '@angular/core';
import { AppActivity } from '../app-activity';
import { DeviceInformation } from '../device-information';
import { Display } from '../display';
import { FileSelector } from '../files/file-selector';
import { KeyValueStore } from '../key-value-store';
import { NetworkStatus } from '../network-status';
import { WebBrowser } from '../other-apps/web-browser';
import { BrowserAppActivity, BrowserDeviceInformation, BrowserDisplay, BrowserNetworkStatus } from './browser-device';
import { BrowserFileSelector } from './browser-file-selector';
import { BrowserHttpBackend } from './browser-http-backend';
import { BrowserKeyValueStore } from './browser-key-value-store';
import { BrowserWebBrowser } from './browser-web-browser';
import { missingServices } from './missing-services';

/** What a desktop browser has of a phone's services. */
export const browserProviders: Provider[] = [
  { provide: AppActivity, useClass: BrowserAppActivity },
  { provide: DeviceInformation, useClass: BrowserDeviceInformation },
  { provide: Display, useClass: BrowserDisplay },
  { provide: FileSelector, useClass: BrowserFileSelector },
  { provide: HttpBackend, useExisting: BrowserHttpBackend },
  { provide: KeyValueStore, useClass: BrowserKeyValueStore },
  { provide: NetworkStatus, useClass: BrowserNetworkStatus },
  { provide: WebBrowser, useClass: BrowserWebBrowser },
  ...missingServices,
];
