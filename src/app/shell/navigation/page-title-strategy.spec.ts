/*
 * Navigates through an empty copy of the app's route tree and reads the document title that is
 * left behind. The copy keeps paths and nesting, on which the title depends, and puts one blank
 * component in place of the pages. The same tree yields the list of addresses, so a route without
 * a title fails in a case of its own.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, Routes, TitleStrategy, provideRouter } from '@angular/router';
import { startTestApp } from '../../../testing/test-app';
import { routes } from '../../app.routes';
import { tabPages } from '../../app.tab-pages';
import { PageTitleStrategy } from './page-title-strategy';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class EmptyPage {}

/**
 * Redirects are dropped, as they show no page of their own; the tabs are rebuilt from the keys of
 * tabPages.
 */
const appRoutes = [
  ...routes.filter(({ path, redirectTo }) => path !== 'tabs' && redirectTo === undefined),
  { path: 'tabs', children: Object.keys(tabPages).map(path => ({ path })) },
];

/** All addresses and groups of the app, without what stands there and whom it lets in. */
const withEmptyPages = (routes: Routes): Routes =>
  routes.map(({ path, pathMatch, children }) =>
    children ? { path, children: withEmptyPages(children) } : { path, pathMatch, component: EmptyPage },
  );

/**
 * An empty child path adds only a slash, which is cut off again: 'a' with the child '' gives 'a/'
 * and then 'a'.
 */
const addressesOf = (routes: Routes): string[] =>
  routes.flatMap(({ path = '', children }) =>
    children ? addressesOf(children).map(address => `${path}/${address}`.replace(/\/$/, '')) : path,
  );

describe('PageTitleStrategy', () => {
  async function titleAt(address: string) {
    await TestBed.inject(Router).navigateByUrl(address);
    return document.title;
  }

  beforeEach(() => {
    startTestApp([provideRouter(withEmptyPages(appRoutes)), { provide: TitleStrategy, useClass: PageTitleStrategy }]);
  });

  it('names the page and the app', async () => {
    expect(await titleAt('/tabs/timeline')).toBe('Postfach – Heltrava');
    expect(await titleAt('/register-device')).toBe('Anmelden – Heltrava');
    expect(await titleAt('/register-device/tan-redeem')).toBe('Neue Anmeldung – Heltrava');
  });

  // The bare app name, to which a path without an entry falls back, does not match: text must
  // stand before the dash.
  it.each(addressesOf(appRoutes))('has a title for %s', async address => {
    expect(await titleAt(address)).toMatch(/^\S.* – Heltrava$/);
  });
});
