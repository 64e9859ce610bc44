/*
 * Checks when the choice between address and name leads on at once and when it first reads the
 * names anew. The services are replaced by stubs that write what they are asked into one shared
 * list, so the order of reads and navigations can be compared directly. Reads of the names stay
 * open until a test answers them, which leaves room for second taps and for leaving the page.
 */
import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { SetIsBrowser } from '../../core/session-state/session.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { ChangePartnerDataDispatcherPage } from './change-partner-data-dispatcher.page';

describe('ChangePartnerDataDispatcherPage', () => {
  async function open(isBrowser: boolean) {
    const calls: string[] = [];
    // Holds the open reads with both ways to end them, so a test can let them succeed or fail
    // later.
    const reads: { resolve: () => void; reject: (error: Error) => void }[] = [];
    const { store } = startTestApp([
      provideIonic(),
      { provide: WebtrekkService, useValue: { trackAction: () => {}, trackPage: () => {} } },
      { provide: SideMenuService, useValue: { prepare: () => {} } },
      {
        provide: RoutingHandlerService,
        useValue: { navigate: (_: string[], { state }: { state: { selectedProcess: string } }) => calls.push(state.selectedProcess) },
      },
      { provide: AccountHandlerService, useValue: { getUserData: async () => calls.push('read user') } },
      {
        provide: HealthContractHandlerService,
        useValue: {
          cacheAllInsuredPersons: () => {
            calls.push('read names');
            return new Promise<void>((resolve, reject) => void reads.push({ resolve, reject }));
          },
        },
      },
    ]);
    // Has to come before the page is created, because the page looks at this flag once, in a field
    // initializer.
    store.dispatch(new SetIsBrowser(isBrowser));
    const fixture = TestBed.createComponent(ChangePartnerDataDispatcherPage);
    const element: HTMLElement = fixture.nativeElement;
    element.classList.add('ion-page');
    await fixture.whenStable();
    // The order in the template counts: the address comes first, the name second.
    const [address, name] = element.querySelectorAll<HTMLButtonElement>('app-selection-item button');
    return {
      calls,
      element,
      tapAddress: () => address!.click(),
      tapName: async () => {
        name!.click();
        await settle();
      },
      isWaiting: () => TestBed.inject(LoadingService).isShown(),
      // Answers all open reads at once and empties the list, so none is answered twice.
      answerNames: (error?: Error) => reads.splice(0).forEach(({ resolve, reject }) => (error ? reject(error) : resolve())),
    };
  }

  it('leads a phone on at once', async () => {
    const { calls, tapAddress, tapName } = await open(false);
    tapAddress();
    await tapName();
    // Neither of the reads appears in between, so a phone goes on without asking.
    expect(calls).toEqual(['changeAddress', 'changePartnerName']);
  });

  // Success and failure share one test because they must end the same way: the user gets to the
  // next page.
  it.each([{ error: undefined }, { error: new Error('503') }])(
    'asks the insurer anew in the mailbox, once for an impatient user, and leads on after the answer $error',
    async ({ error }) => {
      const { calls, tapAddress, tapName, isWaiting, answerNames } = await open(true);
      tapAddress();
      // The address needs no names, so it leads on without a read even in the browser. splice
      // empties the list for the next comparison.
      expect(calls.splice(0)).toEqual(['changeAddress']);
      await tapName();
      // The second tap meets a read that is still running and must add nothing.
      await tapName();
      expect([isWaiting(), calls.splice(0)]).toEqual([true, ['read user', 'read names']]);
      answerNames(error);
      await vi.waitFor(() => expect(calls).toEqual(['changePartnerName']));
      // Once the answer has been dealt with, the lock is gone and a further tap reads again.
      await tapName();
      expect(calls).toContain('read user');
    },
  );

  it('leads nobody on who has left the page meanwhile, and lets who returns ask again', async () => {
    const { calls, element, tapName, answerNames } = await open(true);
    await tapName();
    element.dispatchEvent(new Event('ionViewWillLeave'));
    // The first read is still open but was given up on leaving, so this tap starts a second one.
    await tapName();
    expect(calls.splice(0)).toEqual(['read user', 'read names', 'read user', 'read names']);
    element.dispatchEvent(new Event('ionViewWillLeave'));
    // Fake timers run through any delay in no time; without that, an empty list might just mean
    // that the navigation was yet to come.
    vi.useFakeTimers();
    answerNames();
    await vi.runAllTimersAsync();
    vi.useRealTimers();
    // Both reads have been answered, yet neither leads on, as the page was left after each of
    // them.
    expect(calls).toEqual([]);
  });
});
