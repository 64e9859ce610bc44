// The component library for the eyes of those who build with it: the phone app with samples. "/catalogue" lists them,
// "/catalogue/fields" opens one at once. From any other address the app starts as usual, and samples stand in for the
// tabs that it does not have yet.
import { inject, mergeApplicationConfig, provideAppInitializer } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { Router, Routes } from '@angular/router';
import { AppComponent } from '../app/app.component';
import { appConfig } from '../app/app.config';
import { tabPages } from '../app/app.tab-pages';
import { TAB_PAGES, TabPages } from '../app/shell/tabs/tab-pages';
import { CataloguePage } from './catalogue.page';
import { samples } from './samples';

const opened = location.pathname;
const tabSample = async () => (await import('./tabs/tab.sample')).TabSample;

const catalogueRoutes: Routes = [
  ...(opened.startsWith('/catalogue') ? [{ path: '', pathMatch: 'full' as const, redirectTo: opened }] : []),
  { path: 'catalogue', component: CataloguePage },
  ...Object.entries(samples).map(([name, { page }]) => ({ path: `catalogue/${name}`, loadComponent: page })),
];

const sampleTabs: TabPages = {
  contract: tabSample,
  health: tabSample,
  'health/consultation': tabSample,
};

const catalogueConfig = mergeApplicationConfig(appConfig, {
  providers: [
    { provide: TAB_PAGES, useValue: { ...sampleTabs, ...tabPages } },
    provideAppInitializer(() => {
      const router = inject(Router);
      router.resetConfig([...catalogueRoutes, ...router.config]);
    }),
  ],
});

bootstrapApplication(AppComponent, catalogueConfig).catch(error => console.error(error));
