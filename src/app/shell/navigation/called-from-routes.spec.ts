/*
 * Checks that a second tap, which already finds the opened page as the current route, leaves the
 * route remembered by the first tap in place.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { CalledFromRoutes, CalledPage } from './called-from-routes';
import { PageNavigator } from './page-navigator';

it.each<{ page: CalledPage; there: string }>([
  { page: 'helpPage', there: '/support/help' },
  { page: 'faqPage', there: '/support/faq' },
  { page: 'contactPage', there: '/support/contact-form' },
])('returns from $there to where the first of two taps has opened it', async ({ page, there }) => {
  // Each call of remember takes the next route: first the timeline, then the page's own.
  const routes = ['/tabs/timeline', there];
  startTestApp([{ provide: PageNavigator, useValue: { getCurrentRoute: async () => routes.shift() } }]);
  const calledFrom = TestBed.inject(CalledFromRoutes);
  await calledFrom.remember(page);
  await calledFrom.remember(page);
  // Taking the route clears it, hence undefined the second time.
  expect([calledFrom.take(page), calledFrom.take(page)]).toEqual(['/tabs/timeline', undefined]);
});
