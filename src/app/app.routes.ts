/*
 * Maps the top-level addresses of the app to pages, guards and nested route lists. Pages are named
 * by dynamic imports that run when their address is opened, except for two status pages that are
 * imported together with this table. The tab pages come from the injector through loadTabs, and
 * the feature lists are spread into the same array. Their position counts: a plain path in a list
 * further down is not reached if an entry above it has the same path.
 */
import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { deviceRegistrationRoutes, registerDeviceRoute } from './account/device-registration/device-registration.routes';
import { registerUserRoute, registrationRoutes } from './account/registration/registration.routes';
import { passwordResetRoutes } from './account/password-reset/password-reset.routes';
import { supportRoutes } from './menu/support/support.routes';
import { DocumentConsentPageGuard } from './shell/guards/document-consent-page.guard';
import { StartupPageGuard } from './shell/guards/startup-page.guard';
import { SubmissionMaintenancePageGuard } from './shell/guards/submission-maintenance-page.guard';
import { LoggedInPageGuard } from './shell/guards/tabs/logged-in-page.guard';
import { UserDecisionPageGuard } from './shell/guards/user-decision-page.guard';
import { MaintenancePage } from './shell/status-pages/maintenance.page';
import { StartupErrorPage } from './shell/status-pages/startup-error.page';
import { TAB_PAGES } from './shell/tabs/tab-pages';

/**
 * Runs when an address below 'tabs' is first opened. The page table is handed to tabRoutes as an
 * argument, so the tab routes need not import it.
 */
async function loadTabs(): Promise<Routes> {
  // Must stay above the await: inject works only while the router's injection context is active,
  // and that context ends at the first await.
  const pages = inject(TAB_PAGES);
  return (await import('./shell/tabs/tabs.routes')).tabRoutes(pages);
}

/** The first route that matches wins. There is no catch-all: an unknown address leaves the user where they are. */
export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'login' },
  { path: 'tabs', loadChildren: loadTabs },
  {
    path: 'login',
    canActivate: [StartupPageGuard],
    // The empty address is redirected here, so StartupPageGuard also decides when the app is
    // opened without a path.
    loadComponent: async () => (await import('./account/login/app-login/login.page')).LoginPage,
  },
  {
    path: 'loginWebpostfach',
    // This route and the next three name no guard, so the router opens them whether or not
    // somebody is signed in.
    loadComponent: async () => (await import('./account/web-login/login-webpostfach.page')).LoginWebpostfachPage,
  },
  {
    path: 'loginWebpostfachTanRedeem',
    loadComponent: async () => (await import('./account/web-login/login-webpostfach-tan-redeem.page')).LoginWebpostfachTanRedeemPage,
  },
  {
    path: 'consent-app-update',
    loadComponent: async () => (await import('./account/terms-update/consent-app-update.page')).ConsentAppUpdatePage,
  },
  {
    path: 'consent-app-update-webpostfach',
    loadComponent: async () => (await import('./account/terms-update/consent-app-update-webpostfach.page')).ConsentAppUpdateWebpostfachPage,
  },
  {
    path: 'record-submission',
    canActivate: [LoggedInPageGuard, SubmissionMaintenancePageGuard, UserDecisionPageGuard],
    // All three guards must let the user pass. If more than one refuses, the router follows the
    // one that stands first in the list, so LoggedInPageGuard takes precedence over the other two.
    loadComponent: async () => (await import('./recording/page/record-submission.page')).RecordSubmissionPage,
  },
  {
    path: 'submission-error-information',
    canActivate: [LoggedInPageGuard],
    loadComponent: async () =>
      (await import('./postbox/questions/submission-error-information-modal.page')).SubmissionErrorInformationModalPage,
  },
  { path: 'news', canActivate: [LoggedInPageGuard], loadComponent: async () => (await import('./home/news/news.page')).NewsPage },
  {
    path: 'enter-activation-code',
    canActivate: [LoggedInPageGuard],
    loadComponent: async () => (await import('./account/activation/enter-activation-code.page')).EnterActivationCodePage,
  },
  {
    path: 'consent-evk',
    canActivate: [LoggedInPageGuard],
    loadComponent: async () => (await import('./menu/consents/consent-evk.page')).ConsentEvkPage,
  },
  {
    path: 'digital-document-consent',
    canActivate: [DocumentConsentPageGuard],
    loadComponent: async () => (await import('./menu/consents/digital-documents-consent.page')).DigitalDocumentsConsentPage,
  },
  {
    path: 'processingForecast',
    canActivate: [LoggedInPageGuard],
    loadComponent: async () => (await import('./timeline/forecast/processing-forecast.page')).ProcessingForecastPage,
  },
  ...supportRoutes,
  registerDeviceRoute,
  registerUserRoute,
  ...passwordResetRoutes,
  // Not loaded on first use: they are needed when nothing more can be loaded.
  { path: 'startup-error', component: StartupErrorPage },
  { path: 'maintenance', component: MaintenancePage },
  {
    path: 'deviceNotSecured',
    loadComponent: async () => (await import('./shell/status-pages/device-not-secured.page')).DeviceNotSecuredPage,
  },
  ...deviceRegistrationRoutes,
  ...registrationRoutes,
];
