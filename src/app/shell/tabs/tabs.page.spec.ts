/*
 * Renders the tab bar with a real store and router and checks what it shows and what a press sets
 * off. Services with effects outside the page are stubs that write into one list, `steps`, and
 * dispatched actions are added to it, so a test compares a single sequence. `open` prepares the
 * app and returns the helpers to read the bar and press buttons. The tests of the guided tour also
 * take over the timers, and have to do so before the page is made.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { Actions, Store } from '@ngxs/store';
import { settle, startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetInsurance1x1MarkerState, SetShowHowTo } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { nextPaint } from '../../core/common/helpers';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG, Tenant, levelConfig } from '../../core/config/level-config';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { DialogQueueService } from '../../core/overlay/dialog-queue.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { SetIsBrowser, SetMenuIsOpen, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { GuidedTourService } from '../../ui/tour/guided-tour.service';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { MaintenanceHandlerService } from '../status-pages/maintenance-handler.service';
import { TabsPage } from './tabs.page';

/**
 * The router needs a component for its routes, but the tests only look at the address.
 */
@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class EmptyPage {}

/**
 * Without any of these, the bar is that of VALDORIA with all features on, opened on the home page
 * of a signed-in user.
 */
interface Circumstances {
  tenant?: Tenant;
  off?: string[];
  actions?: object[];
  url?: string;
  /** Outcome of the maintenance check behind "+": opened its page, or failed. */
  maintenance?: boolean | Error;
}

describe('TabsPage', () => {
  async function open({ tenant = 'VALDORIA', off = [], actions = [], url = '/tabs/home', maintenance = false }: Circumstances = {}) {
    const steps: string[] = [];
    const { store } = startTestApp([
      provideIonic(),
      provideRouter(['tabs/:tab', 'tabs/:tab/:page', 'record-submission'].map(path => ({ path, component: EmptyPage }))),
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } },
      { provide: FeatureToggleService, useValue: { featureEnabled: (name: string) => !off.includes(name) } },
      { provide: WebtrekkService, useValue: { trackAction: (name: string) => steps.push(name) } },
      { provide: ErrorMessageMapperService, useValue: { getErrorMessageFor: ({ message }: Error) => message } },
      { provide: SideMenuService, useValue: { open: async () => steps.push('open menu') } },
      { provide: GuidedTourService, useValue: { start: async () => steps.push('tour'), addAnchor: () => () => {} } },
      {
        provide: MaintenanceHandlerService,
        useValue: {
          // An `Error` is thrown rather than returned, so the path of a failed check is taken as
          // in a lost connection.
          checkSubmissionMaintenanceError: async () => {
            if (maintenance instanceof Error) {
              throw maintenance;
            }
            return maintenance;
          },
        },
      },
      {
        provide: RoutingHandlerService,
        useValue: {
          // Records the target but leaves the address as it is. After a press the old tab is
          // therefore still in sight, as if the new page had been refused.
          navigate: async ([route]: string[], _: object, back = false) => steps.push(back ? `back to ${route}` : route!),
          setMenuPageCalledFromRoute: async () => steps.push('remember route'),
        },
      },
    ]);
    // Has to come before the component is created, which reads the browser flag only once. The
    // extra actions follow the login, so `UserLoggedOut` among them wins.
    store.dispatch([new UserLoggedIn(), ...actions]);
    await TestBed.inject(Router).navigateByUrl(url);
    const fixture = TestBed.createComponent(TabsPage);
    await fixture.whenStable();
    const buttons = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
    // Subscribed only now, so that actions of the setup and of the page's constructor, such as
    // `SetShowHowTo(false)`, stay out of `steps`.
    TestBed.inject(Actions).subscribe(({ action, status }) => {
      if (status === 'DISPATCHED') {
        // Keeps the part of the type after ": " and joins the values with commas. A value that is
        // undefined leaves nothing behind its comma, which explains an expectation that ends in
        // one.
        steps.push(`${action.constructor.type.split(': ')[1]} ${Object.values(action)}`);
      }
    });
    const tap = (name: string) =>
      buttons()
        .find(button => [button.textContent!.trim(), button.ariaLabel].includes(name))!
        .click();
    return {
      store,
      steps,
      tap,
      // The label for screen readers goes before the visible text, so a button that has both
      // appears under its label.
      bar: () => buttons().map(button => (button.ariaLabel ?? button.textContent!.trim()) + (button.ariaCurrent ? ' (selected)' : '')),
      // Opening another tab waits for a paint before it navigates, so the steps are complete only
      // after that. `splice` hands them over and clears the list for the next press.
      press: async (name: string) => {
        tap(name);
        await nextPaint();
        await fixture.whenStable();
        return steps.splice(0);
      },
    };
  }

  // The last two cases both set the marker for the contract tab, but it is expected only outside
  // the browser.
  it.each<{ bar: string; circumstances: Circumstances }>([
    { bar: 'Startseite (selected), Postfach, Senden, Vertrag, Gesundheit', circumstances: {} },
    { bar: 'Startseite, Postfach, Senden, Vertrag, Mehr', circumstances: { tenant: 'OSTRELA', url: '/record-submission' } },
    {
      bar: 'Startseite, Postfach, !Vertrag (selected)',
      circumstances: {
        off: ['submissionEnabled', 'healthAreaEnabled'],
        url: '/tabs/contract/abroad',
        actions: [new SetInsurance1x1MarkerState(true)],
      },
    },
    {
      bar: 'Startseite, Postfach, Senden, Vertrag, Gesundheit (selected)',
      circumstances: { url: '/tabs/health', actions: [new SetInsurance1x1MarkerState(true), new SetIsBrowser(true)] },
    },
  ])('shows $bar', async ({ bar, circumstances }) => {
    expect((await open(circumstances)).bar().join(', ')).toBe(bar);
  });

  it('marks "+" while a submission waits to be sent, for a screen reader too', async () => {
    const { store, bar } = await open();
    // Writes the state directly, which saves recording a submission. The bar follows once the
    // signal has been rendered, hence the waiting below.
    store.reset({ ...store.snapshot(), unsentSubmissions: { unsentSubmission: {} } });
    await vi.waitFor(() => expect(bar()).toContain('Hinweis Senden'));
  });

  // Tracking and the selected address come first on each press. What follows depends on the tab in
  // sight: "/tabs/contract/abroad" counts as 'contract', so pressing "Vertrag" goes back to its
  // first page. From "/tabs/contract" to "Gesundheit" a tab worth a rating is left, so the request
  // for one comes before the navigation.
  it.each<{ url: string; press: string; steps: string[]; actions?: object[] }>([
    { url: '/tabs/home', press: 'Startseite', steps: ['tabbar.HomePage', 'SetSelectedTabPageUrl /tabs/home'] },
    {
      url: '/tabs/home',
      press: 'Postfach',
      steps: ['tabbar.TimelinePage', 'SetSelectedTabPageUrl /tabs/timeline', 'SetPostboxInfoActionAtStartup general', '/tabs/timeline'],
    },
    {
      url: '/tabs/timeline',
      press: 'Postfach',
      steps: ['tabbar.TimelinePage', 'SetSelectedTabPageUrl /tabs/timeline', 'ScrollPageToTop timeline', 'SetScrollPosition 0'],
    },
    {
      url: '/tabs/contract',
      press: 'Gesundheit',
      steps: ['tabbar.HealthPage', 'SetSelectedTabPageUrl /tabs/health', 'RequestAppRatingDialog true', '/tabs/health'],
    },
    {
      url: '/tabs/contract/abroad',
      press: 'Vertrag',
      steps: ['tabbar.MainContractPage', 'SetSelectedTabPageUrl /tabs/contract', 'back to /tabs/contract'],
    },
    { url: '/tabs/health/ignore-loginstate', press: 'Gesundheit', steps: ['tabbar.HealthPage', 'SetSelectedTabPageUrl /tabs/health'] },
    {
      url: '/tabs/health/ignore-loginstate',
      press: 'Gesundheit',
      steps: ['tabbar.HealthPage', 'SetSelectedTabPageUrl /tabs/health', 'back to /login'],
      actions: [new UserLoggedOut()],
    },
  ])('answers a press on $press while on $url', async ({ press, steps, ...circumstances }) => {
    expect(await (await open(circumstances)).press(press)).toEqual(steps);
  });

  it('marks the tapped tab before its page is made, and takes the mark back when there is none', async () => {
    const { steps, bar, tap } = await open();
    tap('Postfach');
    // Renders without giving way to the paint that the page waits for, so the mark is visible
    // while nothing has been opened yet.
    TestBed.tick();
    expect(bar()[1]).toBe('Postfach (selected)');
    expect(steps).not.toContain('/tabs/timeline');
    await vi.waitFor(() => expect(steps).toContain('/tabs/timeline'));
    // The stub never changes the address. Once the navigation is over the mark is dropped, and the
    // tab in sight, still the home page, is selected again.
    await vi.waitFor(() => expect(bar()[0]).toBe('Startseite (selected)'));
  });

  it('opens the last of several tabs that are tapped in a row', async () => {
    const { steps, tap } = await open();
    // Each tap replaces the mark, and after the paint only the one that still holds it navigates.
    // The second "Vertrag" is ignored because that tab is marked already.
    ['Postfach', 'Vertrag', 'Vertrag', 'Gesundheit'].forEach(tap);
    await vi.waitFor(() => expect(steps).toContain('/tabs/health'));
    tap('Postfach');
    // The home tab is in sight, so this tap clears the mark at once and the opening of "Postfach"
    // is given up.
    tap('Startseite');
    await nextPaint();
    expect(steps.filter(step => step.startsWith('/'))).toEqual(['/tabs/health']);
  });

  it('does not pull a user back who has been led elsewhere since the tap', async () => {
    const { steps, bar, tap } = await open();
    tap('Postfach');
    await TestBed.inject(Router).navigateByUrl('/tabs/contract/abroad');
    await vi.waitFor(() => expect(bar()[3]).toBe('Vertrag (selected)'));
    // The address has changed between tap and paint, so the page drops the navigation that the tap
    // had asked for.
    expect(steps.filter(step => step.startsWith('/'))).toEqual([]);
  });

  it.each<{ maintenance: boolean | Error; steps: string[] }>([
    { maintenance: false, steps: ['SetReceiptTypeToRecord selection', '/record-submission'] },
    { maintenance: true, steps: [] },
    { maintenance: new Error('Keine Verbindung'), steps: ['ShowMessageAsToast Keine Verbindung,Error,5000,'] },
  ])('begins a recording unless sending is under maintenance: $maintenance', async ({ maintenance, steps }) => {
    expect(await (await open({ maintenance })).press('Senden')).toEqual(['tabbar.RecordSubmission', ...steps]);
  });

  it('opens the menu for the sister brand, and remembers where', async () => {
    expect(await (await open({ tenant: 'OSTRELA' })).press('Mehr')).toEqual(['remember route', 'open menu']);
  });

  // `flag` is what the store holds in the end. It stays true after the start because the page
  // itself does not reset it, and the tour is a stub here. Without any earlier request the page
  // turns undefined into false.
  it.each<{ shown: string[]; flag?: boolean; circumstances: Circumstances }>([
    { shown: ['tour'], flag: true, circumstances: { actions: [new SetShowHowTo(true)] } },
    { shown: [], flag: false, circumstances: { actions: [new SetShowHowTo(false)] } },
    { shown: [], flag: false, circumstances: {} },
    { shown: [], flag: false, circumstances: { actions: [new SetShowHowTo(true), new SetIsBrowser(true)] } },
    { shown: [], flag: false, circumstances: { actions: [new SetShowHowTo(true)], tenant: 'OSTRELA' } },
  ])('explains the app to new users of the phone: $shown', async ({ shown, flag, circumstances }) => {
    // Only `setTimeout` is replaced, and before `open`, since the delay of the tour begins while
    // the page is being made.
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    try {
      const { store, steps } = await open(circumstances);
      vi.advanceTimersByTime(999);
      expect(steps).toEqual([]);
      vi.advanceTimersByTime(1);
      expect([steps, store.selectSnapshot(AppState.isShowHowTo)]).toEqual([shown, flag]);
    } finally {
      vi.useRealTimers();
    }
  });

  // The functions are wrapped because the table is built before the constants at the end of this
  // block have their values. They are looked up only when a test runs.
  it.each<[string, () => unknown, () => unknown]>([
    ['another page', () => goTo('/record-submission'), () => goTo('/tabs/home')],
    ['the menu', () => openMenu(true), () => openMenu(false)],
    [
      'a dialog',
      () => void TestBed.inject(DialogQueueService).showAtOnce(() => new Promise<void>(end => (closeDialog = end))),
      () => closeDialog(),
    ],
  ])('lets the guided tour wait until %s is gone', async (_, cover, uncover) => {
    // Clearing is faked along with setting, as the real `clearTimeout` would not stop a fake timer
    // and the tour would start in spite of the cover.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    try {
      const { steps } = await open({ actions: [new SetShowHowTo(true)] });
      // Counts all tours since the page was opened, not just those after the change. Rendering
      // comes before the clock moves, so that the effect can cancel or set its timer first.
      const toursAfter = async (change: () => unknown) => {
        await change();
        await settle();
        TestBed.tick();
        vi.advanceTimersByTime(1000);
        return steps.filter(step => step === 'tour').length;
      };
      // One millisecond short of the delay. If covering the page did not cancel the timer, the
      // next 1000 ms would start the tour and the count would be 1 instead of 0.
      vi.advanceTimersByTime(999);
      expect(await toursAfter(cover)).toBe(0);
      expect(await toursAfter(uncover)).toBe(1);
    } finally {
      vi.useRealTimers();
    }
  });

  const goTo = (url: string) => TestBed.inject(Router).navigateByUrl(url);
  const openMenu = (isOpen: boolean) => TestBed.inject(Store).dispatch(new SetMenuIsOpen(isOpen));
  // Replaced by the function that ends the dialog's promise as soon as the dialog is shown, so it
  // has an effect only after the cover of that case.
  let closeDialog = () => {};
});
