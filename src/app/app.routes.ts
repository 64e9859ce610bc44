import { Routes } from '@angular/router';
import { StartupPageGuard } from './shell/guards/startup-page.guard';
import { FirstPage } from './shell/status-pages/first.page';

/** The first route that matches wins. There is no catch-all: an unknown address leaves the user where they are. */
export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'login' },
  { path: 'login', component: FirstPage, canActivate: [StartupPageGuard] },
  { path: 'loginWebpostfach', component: FirstPage },
  { path: 'register-device', component: FirstPage },
  {
    path: 'startup-error',
    loadComponent: () => import('./shell/status-pages/startup-error.page').then(({ StartupErrorPage }) => StartupErrorPage),
  },
  {
    path: 'maintenance',
    loadComponent: () => import('./shell/status-pages/maintenance.page').then(({ MaintenancePage }) => MaintenancePage),
  },
];
