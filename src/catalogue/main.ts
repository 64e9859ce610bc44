// The component library for the eyes of those who build with it: the phone app with samples. "/catalogue" lists them,
// "/catalogue/fields" opens one at once. From any other address the app starts as usual.
import { inject, mergeApplicationConfig, provideAppInitializer } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { Router, Routes } from '@angular/router';
import { AppComponent } from '../app/app.component';
import { appConfig } from '../app/app.config';
import { CataloguePage } from './catalogue.page';
import { samples } from './samples';

const opened = location.pathname;

const catalogueRoutes: Routes = [
  ...(opened.startsWith('/catalogue') ? [{ path: '', pathMatch: 'full' as const, redirectTo: opened }] : []),
  { path: 'catalogue', component: CataloguePage },
  ...Object.entries(samples).map(([name, { page }]) => ({ path: `catalogue/${name}`, loadComponent: page })),
];

const catalogueConfig = mergeApplicationConfig(appConfig, {
  providers: [
    provideAppInitializer(() => {
      const router = inject(Router);
      router.resetConfig([...catalogueRoutes, ...router.config]);
    }),
  ],
});

bootstrapApplication(AppComponent, catalogueConfig).catch(error => console.error(error));
