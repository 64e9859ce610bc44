/*
 * Adds HTTP to the test app: requests pass the real interceptors and then stop at Angular's
 * testing controller, where the test answers them. The controller is returned beside the store and
 * the storages.
 */
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { EnvironmentProviders, Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DeviceInfoWrapperService, NOT_AVAILABLE } from '../app/core/platform/device-info-wrapper.service';
import { requestInterceptors } from '../app/core/requests/request-interceptors';
import { startTestApp } from './test-app';

/**
 * Only these methods exist. Code that calls another one needs a fuller service among the given
 * providers.
 */
const webMailbox: Partial<DeviceInfoWrapperService> = {
  isAndroid: async () => false,
  isIos: async () => false,
  isBrowser: async () => true,
  getAppId: async () => NOT_AVAILABLE,
  getAppVersion: async () => NOT_AVAILABLE,
  getDeviceModel: () => NOT_AVAILABLE,
};

/** The test app as web mailbox with its real request interceptors, in front of a backend that the test answers for. */
export function startTestAppWithBackend(providers: (Provider | EnvironmentProviders)[] = []) {
  // The order counts: the testing backend must come after `provideHttpClient` to take over its
  // transport, and the caller's providers come last so that they can replace even the web mailbox.
  const app = startTestApp([
    provideHttpClient(withInterceptors(requestInterceptors)),
    provideHttpClientTesting(),
    { provide: DeviceInfoWrapperService, useValue: webMailbox },
    ...providers,
  ]);
  return { ...app, backend: TestBed.inject(HttpTestingController) };
}
