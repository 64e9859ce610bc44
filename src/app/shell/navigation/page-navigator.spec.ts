/*
 * Sends PageNavigator through a real router with a few empty pages and a guard that refuses. Each
 * activated page is recorded with its direction and state, so the tests can compare what was shown
 * with what was logged. The second group follows a guard that leads on to another page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivationEnd, Router, provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter } from 'rxjs';
import { startTestApp } from '../../../testing/test-app';
import { SetElectronicHealthRecordStatus } from '../../core/app-state/app.actions';
import { LogsState } from '../../core/logs/logs.state';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { EgaAuthlevelPageGuard } from '../guards/tabs/ega-page.guards';
import { PageNavigator } from './page-navigator';
import { RoutingHandlerService } from './routing-handler.service';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class AnyPage {}

describe('The way from page to page', () => {
  function start() {
    /** What the guard of a closed page takes for the current one. */
    const asked: (string | undefined)[] = [];
    // Runs in the middle of a navigation and notes the route that is current at that moment, which
    // is already the target.
    const refuse = async () => {
      asked.push(await TestBed.inject(PageNavigator).getCurrentRoute());
      return false;
    };
    // RoutingHandlerService is bound to the same PageNavigator instance, so whoever injects either
    // one navigates on the same road.
    const { store } = startTestApp([
      provideIonic(),
      provideRouter([
        { path: 'news', component: AnyPage },
        { path: 'enter-activation-code', component: AnyPage },
        { path: 'closed', component: AnyPage, canActivate: [refuse] },
        { path: 'tabs/health/ega-consent', component: AnyPage, canActivate: [EgaAuthlevelPageGuard] },
        { path: 'tabs/health/wrong-auth-level', component: AnyPage },
      ]),
      { provide: RoutingHandlerService, useExisting: PageNavigator },
    ]);
    store.dispatch(new SetElectronicHealthRecordStatus({ electronicHealthPermission: true }));
    const navigator = TestBed.inject(PageNavigator);
    const navController = TestBed.inject(NavController);
    /** The pages with their direction, as the outlet asks for it, and what was handed to them. */
    const shown: unknown[] = [];
    // ActivationEnd comes while the navigation is still running, when its state can be read. A
    // refused or unknown route never gets this far.
    TestBed.inject(Router)
      .events.pipe(filter(event => event instanceof ActivationEnd))
      .subscribe(({ snapshot }) =>
        shown.push([snapshot.routeConfig?.path, navController.consumeTransition().direction, navigator.getRoutingExtrasState()]),
      );
    return { store, navigator, shown, asked };
  }

  it('is noted by the page that was reached, also after a refusal', async () => {
    const { store, navigator, shown, asked } = start();
    // Before the first navigation there is no route at all.
    expect(await navigator.getCurrentRoute()).toBeUndefined();
    await navigator.navigate(['/news'], { state: { id: 7 } });
    // True says nothing about arrival: navigate gives it after a refusal and after an error too.
    expect(await navigator.navigate(['/closed'])).toBe(true);
    expect(await navigator.navigate(['/unknown'])).toBe(true);
    expect(asked).toEqual(['/closed']);
    // One entry is for the arrival and one for the refusal, which leaves the router on the former
    // page. The unknown route throws before the log statement and adds none.
    expect(store.selectSnapshot(LogsState.getLogs).map(({ text }) => text)).toEqual(['[/news]', '[/news]']);
    expect(shown).toEqual([['news', 'forward', { id: 7 }]]);
    // The state belongs to the running navigation and is gone with its end.
    expect(navigator.getRoutingExtrasState()).toBeUndefined();
  });

  it.each([
    ['/news', 'forward'],
    ['/enter-activation-code', 'back'],
  ])('leads from %s %s to the hint in place of a page for activated accounts', async (from, direction) => {
    const { navigator, shown } = start();
    await navigator.navigate([from]);
    // Called without the back flag, so a direction of back can only come from the redirect.
    await navigator.navigate(['/tabs/health/ega-consent']);
    // The redirect may still be under way when navigate resolves. Two pages are expected, the
    // start and the hint, because the consent page itself is not activated.
    await vi.waitFor(() => expect(shown.length).toBe(2));
    expect(shown[1]).toEqual(['tabs/health/wrong-auth-level', direction, undefined]);
  });
});
