import { Routes } from '@angular/router';
import { RECORD_SUBMISSION_ROUTE_URL } from '../../core/navigation/route-paths';
import { TAB_GUARDS, TabPath } from './tab-guards';
import { TabPages } from './tab-pages';
import { TabsPage } from './tabs.page';

/** Everything that is shown with the tab bar. */
export function tabRoutes(tabPages: TabPages): Routes {
  const pages = Object.entries(tabPages).map(([path, loadComponent]) => ({
    path,
    canActivate: TAB_GUARDS[path as TabPath],
    loadComponent,
  }));
  return [
    {
      path: '',
      component: TabsPage,
      // The recording page needs the whole screen.
      children: [...pages, { path: 'record/submission', redirectTo: RECORD_SUBMISSION_ROUTE_URL }],
    },
  ];
}
