/*
 * Maps the addresses below password-reset to the pages for a forgotten password, and loads the
 * code of a page only when its route is opened.
 */
import { Routes } from '@angular/router';

/**
 * The bare address leads to the request page. Without pathMatch 'full' the redirect would match as
 * a prefix and also catch password-reset/unlock-code-redeem and the other children.
 */
export const passwordResetRoutes: Routes = [
  { path: 'password-reset', pathMatch: 'full', redirectTo: 'password-reset/confirm-reset-password-request' },
  {
    path: 'password-reset',
    children: [
      {
        path: 'confirm-reset-password-request',
        loadComponent: async () => (await import('./request/confirm-reset-password-request.page')).ConfirmResetPasswordRequestPage,
      },
      {
        path: 'reset-password-new-device',
        loadComponent: async () => (await import('./request/reset-password-new-device.page')).ResetPasswordNewDevicePage,
      },
      {
        path: 'unlock-code-redeem',
        loadComponent: async () => (await import('./new-password/unlock-code-redeem.page')).UnlockCodeRedeemPage,
      },
      {
        path: 'set-new-password',
        loadComponent: async () => (await import('./new-password/set-new-password.page')).SetNewPasswordPage,
      },
      {
        path: 'reset-password-not-possible',
        loadComponent: async () => (await import('./support/reset-password-not-possible.page')).ResetPasswordNotPossiblePage,
      },
    ],
  },
];
