/*
 * Walks a small app with a real Ionic outlet and router onto a page whose template throws, then
 * checks that the user is told once, that the rest of the app is still drawn and that navigation
 * keeps working. The two signals below carry state from the test into the templates. What counts
 * as being told is a call of the mocked `showInTurn`.
 */
import { ChangeDetectionStrategy, Component, ErrorHandler, provideZonelessChangeDetection, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { provideStore } from '@ngxs/store';
import { AlertController } from '../overlay/overlay-controllers';
import { provideIonic } from '../overlay/provide-ionic';
import { GlobalErrorHandler } from '../start-up/global-error-handler';
import { PageOutletDirective } from './pages-in-sight';

/**
 * Lives at module level, so resetting the test bed does not restore it. The first run leaves it
 * undefined, which is why the test sets it before it opens the page.
 */
const contract = signal<{ name: string } | undefined>({ name: 'Komfort' });
const toast = signal('');

@Component({ template: '<h1>Verträge</h1>', changeDetection: ChangeDetectionStrategy.OnPush })
class ContractsPage {}

/**
 * With no contract, `contract()!.name` throws while the page is drawn, as `!` only silences the
 * type check. The heading is static and created beforehand, so the title can be found even on a
 * page that failed.
 */
@Component({
  selector: 'app-contract',
  template: '<h1>Vertrag</h1>{{ contract()!.name }}',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ContractPage {
  protected readonly contract = contract;
}

@Component({
  selector: 'app-any',
  imports: [IonRouterOutlet, PageOutletDirective],
  template: '<ion-router-outlet /><output>{{ toast() }}</output>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class AnyApp {
  /**
   * Stands after the outlet in the template. Its text changes only if drawing gets past the page
   * that fails.
   */
  protected readonly toast = toast;
}

describe('A page that cannot be drawn', () => {
  async function start() {
    const showInTurn = vi.fn(async () => {});
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // Without `rethrowApplicationErrors: false` the test bed would throw the error into the test
    // instead of leaving it with the handler under test.
    TestBed.configureTestingModule({
      rethrowApplicationErrors: false,
      providers: [
        provideZonelessChangeDetection(),
        provideIonic({ animated: false }),
        provideRouter([
          { path: 'contracts', component: ContractsPage },
          { path: 'contract', component: ContractPage },
        ]),
        provideStore(),
        { provide: ErrorHandler, useClass: GlobalErrorHandler },
        { provide: AlertController, useValue: { showInTurn } },
      ],
    });
    const app: HTMLElement = TestBed.createComponent(AnyApp).nativeElement;
    const goTo = (page: string) => TestBed.inject(Router).navigateByUrl(page);
    const expectPage = (title: string) =>
      vi.waitFor(() => {
        // Ionic keeps former pages in the DOM and hides them by class. Comparing with a list of
        // one title also fails when two pages are visible at once, as after a transition that
        // stopped halfway.
        const pages = Array.from(app.querySelectorAll('.ion-page:not(.ion-page-hidden, .ion-page-invisible)'));
        expect(pages.map(page => page.querySelector('h1')?.textContent)).toEqual([title]);
      });
    await goTo('contracts');
    await expectPage('Verträge');
    return { app, goTo, expectPage, showInTurn };
  }

  afterEach(() => vi.restoreAllMocks());

  it.each(['from the start', 'after a change'])('%s tells so once, and all ways lead away from it', async when => {
    const { app, goTo, expectPage, showInTurn } = await start();
    // From the start, the very first drawing fails and setting undefined again further down
    // changes nothing. After a change, the page is first drawn with "Komfort" and fails only on
    // the redraw.
    contract.set(when === 'from the start' ? undefined : { name: 'Komfort' });
    await goTo('contract');
    await expectPage('Vertrag');
    contract.set(undefined);
    await vi.waitFor(() => expect(showInTurn).toHaveBeenCalledOnce());
    // Each new text makes the app draw again. A page still taking part would fail again and raise
    // the count above one.
    for (const text of ['Erster Hinweis', 'Zweiter Hinweis']) {
      toast.set(text);
      await vi.waitFor(() => expect(app.querySelector('output')?.textContent).toBe(text));
    }
    expect(showInTurn).toHaveBeenCalledOnce();
    await goTo('contracts');
    await expectPage('Verträge');
    await goTo('contract');
    // The contract is still undefined, so the second visit fails anew: one call before, two in
    // all. Reporting once applies to a visit, not to the whole run of the app.
    await vi.waitFor(() => expect(showInTurn).toHaveBeenCalledTimes(2));
  });
});
