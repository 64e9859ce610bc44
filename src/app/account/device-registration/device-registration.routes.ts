/*
 * Maps the paths of the device registration to pages whose code is loaded only when they are
 * opened. One list serves at the top level and again below register-device.
 */
import { Routes } from '@angular/router';

const loadAccountUserDataPage = async () => (await import('./account-data/account-user-data.page')).AccountUserDataPage;

/** The pages answer at the top level, too, where the app opens the two for the code. */
export const deviceRegistrationRoutes: Routes = [
  { path: 'account-user-data', loadComponent: loadAccountUserDataPage },
  {
    path: 'account-user-data2',
    loadComponent: async () => (await import('./account-data/account-user-data-base.page')).AccountUserDataBasePage,
  },
  { path: 'tan-redeem', loadComponent: async () => (await import('./code/tan-redeem.page')).TanRedeemPage },
  { path: 'tan-expired', loadComponent: async () => (await import('./code/tan-expired.page')).TanExpiredPage },
];

/**
 * The empty child shows the account data page at register-device itself; the others follow from
 * the shared list.
 */
export const registerDeviceRoute = {
  path: 'register-device',
  children: [{ path: '', pathMatch: 'full', loadComponent: loadAccountUserDataPage }, ...deviceRegistrationRoutes],
} satisfies Routes[number];
