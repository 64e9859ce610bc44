/*
 * Fills the places of device services that have no counterpart in a browser, so that injecting
 * them still succeeds and the lack shows only at the call. Questions about availability answer
 * false, while the operations given here reject with an Error whose message is NOT_AVAILABLE.
 * browserProviders spreads this list after its own entries.
 */
import { AbstractType, Provider } from '@angular/core';
import { BiometricSecretStore } from '../biometric-secret-store';
import { FileOpener } from '../files/file-opener';
import { FileSystem } from '../files/file-system';
import { ShareSheet } from '../files/share-sheet';
import { Keyboard } from '../keyboard';
import { AppLauncher } from '../other-apps/app-launcher';
import { AppRating } from '../other-apps/app-rating';
import { HealthRecord } from '../other-apps/health-record';
import { PushMessages } from '../push-messages';
import { noScannerKit } from '../scanner/no-scanner-kit';
import { SecureStore } from '../secure-store';
import { ServerTrust } from '../server-trust';

/** The answer of every operation that a browser does not have. */
export const notAvailable = (): Promise<never> => Promise.reject(new Error('NOT_AVAILABLE'));

/**
 * The plain object is handed out as it is and nothing is constructed, so instanceof with the
 * service's class is false for it.
 */
const missing = <Service>(service: AbstractType<Service>, useValue: Service): Provider => ({ provide: service, useValue });

/** The services of a phone that a browser lacks as a whole. */
export const missingServices: Provider[] = [
  missing(AppLauncher, { canOpen: async () => false, open: notAvailable }),
  missing(AppRating, { isAvailable: () => false, requestReview: notAvailable }),
  missing(BiometricSecretStore, { getAvailableKind: notAvailable, register: notAvailable, load: notAvailable }),
  missing(FileOpener, { open: notAvailable }),
  missing(FileSystem, {
    // Callers can ask this first, without waiting, and so avoid the rejections of the operations
    // below.
    isAvailable: () => false,
    readFile: notAvailable,
    writeFile: notAvailable,
    deleteFile: notAvailable,
    rename: notAvailable,
    getUri: notAvailable,
    stat: notAvailable,
    readdir: notAvailable,
    getDiskSpace: notAvailable,
    // The one answer besides isAvailable that does not reject: it is synchronous and gives back
    // what it got, so "blob:x" stays "blob:x".
    toLoadableUrl: uri => uri,
  }),
  missing(HealthRecord, { isAvailable: () => false, startEga: notAvailable, setConsentToken: notAvailable, addListener: notAvailable }),
  missing(Keyboard, {
    hide: notAvailable,
    setAccessoryBarVisible: notAvailable,
    setLightStyle: notAvailable,
    setScrollingEnabled: notAvailable,
  }),
  missing(PushMessages, { isAvailable: () => false, requestPermission: notAvailable, register: notAvailable, listen: notAvailable }),
  noScannerKit,
  missing(SecureStore, { isAvailable: async () => false, get: notAvailable, set: notAvailable, remove: notAvailable }),
  missing(ServerTrust, { setMode: notAvailable }),
  missing(ShareSheet, { share: notAvailable }),
];
