// The component library for the eyes of those who build with it: the phone app, opening on a list of samples.
// An address such as "/catalogue/fields" opens one of them at once.
import { inject, mergeApplicationConfig, provideAppInitializer } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { Router, Routes } from '@angular/router';
import { AppComponent } from '../app/app.component';
import { appConfig } from '../app/app.config';
import { CataloguePage } from './catalogue.page';
import { samples } from './samples';

const opened = location.pathname;

const catalogueRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: opened.startsWith('/catalogue') ? opened : 'catalogue' },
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
