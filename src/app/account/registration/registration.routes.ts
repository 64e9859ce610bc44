/*
 * Loads the code of each registration step when its path is first opened. The guard stands on the
 * parent route and so applies to the children below register-user.
 */
import { Routes } from '@angular/router';
import { RegisterUserPageGuard } from '../../shell/guards/register-user-page.guard';

/**
 * Shared by two paths: register-user itself and user-data.
 */
const loadUserDataPage = async () => (await import('./steps/user-data.page')).UserDataPage;

/** The steps answer at the top level, too, where the app opens all but the first. */
export const registrationRoutes: Routes = [
  { path: 'user-data', loadComponent: loadUserDataPage },
  { path: 'account-data', loadComponent: async () => (await import('./steps/account-data.page')).AccountDataPage },
  { path: 'consent-app', loadComponent: async () => (await import('./steps/consent-app.page')).ConsentAppPage },
  { path: 'consent-nps', loadComponent: async () => (await import('./steps/consent-nps.page')).ConsentNpsPage },
  { path: 'welcome', loadComponent: async () => (await import('./welcome.page')).WelcomePage },
];

/**
 * With pathMatch 'full' the empty path answers when nothing follows register-user; longer paths go
 * to the steps.
 */
export const registerUserRoute = {
  path: 'register-user',
  canActivate: [RegisterUserPageGuard],
  children: [{ path: '', pathMatch: 'full', loadComponent: loadUserDataPage }, ...registrationRoutes],
} satisfies Routes[number];
