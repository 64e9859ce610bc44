import { Capacitor } from '@capacitor/core';
import { browserProviders } from './browser/browser.providers';
import { nativeProviders } from './native/native.providers';

/** Who serves the device services: the installed phone app has the phone, the web mailbox its browser. */
export const deviceProviders = Capacitor.isNativePlatform() ? nativeProviders : browserProviders;
