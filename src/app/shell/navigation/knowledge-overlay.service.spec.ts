/*
 * Opens the knowledge pages in modals over a fixed route and follows the remembered route until
 * the last page has closed. The helper start sets up the app with a loader that each test can
 * replace, and its open resolves once the new modal is on top. Every way of closing must end in
 * the same state: the route emptied and no modal left.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngxs/store';
import { startTestApp } from '../../../testing/test-app';
import { MessageState } from '../../core/messages/message.state';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { SessionState } from '../../core/session-state/session.state';
import { TAB_PAGES, TabPages } from '../tabs/tab-pages';
import { KnowledgeOverlayService } from './knowledge-overlay.service';
import { PageNavigator } from './page-navigator';

@Component({ template: '{{ calledFrom }}', changeDetection: ChangeDetectionStrategy.OnPush })
class KnowledgePage {
  /**
   * Read once, at creation, so the text of the page proves that the route was stored before the
   * page was built.
   */
  protected readonly calledFrom = inject(Store).selectSnapshot(SessionState.page1x1CalledFrom);
}

describe('KnowledgeOverlayService', () => {
  function start(load: () => Promise<typeof KnowledgePage> = async () => KnowledgePage) {
    const pages: Partial<TabPages> = { 'contract/overview-1x1': load, 'contract/detail-1x1': load };
    const { store } = startTestApp([
      provideIonic({ animated: false, useSetInputAPI: true }),
      { provide: PageNavigator, useValue: { getCurrentRoute: async () => '/record-submission' } },
      { provide: TAB_PAGES, useValue: pages },
    ]);
    const overlay = TestBed.inject(KnowledgeOverlayService);
    const controller = TestBed.inject(ModalController);
    // Stands for the page underneath; its abort closes whatever was opened with this signal.
    const pageBelow = new AbortController();
    return {
      store,
      overlay,
      controller,
      pageBelow,
      calledFrom: () => store.selectSnapshot(SessionState.page1x1CalledFrom),
      open: async (page: 'contract/overview-1x1' | 'contract/detail-1x1', title?: string) => {
        const former = await controller.getTop();
        // Not awaited here, because open resolves only when the modal has closed again.
        const closed = overlay.open(page, pageBelow.signal, title);
        // As long as nothing is on top, the fallback to the former modal keeps the comparison
        // failing, and so the waiting goes on.
        await vi.waitFor(async () => expect((await controller.getTop()) ?? former).not.toBe(former));
        return { closed, modal: (await controller.getTop())! };
      },
    };
  }

  it('remembers where its pages were opened until the last of them has closed', async () => {
    const { overlay, open, calledFrom } = start();
    const list = await open('contract/overview-1x1');
    // Mark-up and the soft hyphen must not reach the accessible name, which is compared below as
    // plain text.
    const article = await open('contract/detail-1x1', '<b>Arzt&shy;rechnungen</b>');
    expect(article.modal.textContent).toBe('/record-submission');
    const nameOf = ({ modal }: typeof list) => modal.shadowRoot?.querySelector('[role=dialog]')?.getAttribute('aria-label');
    expect([list, article].map(nameOf)).toEqual(['Das 1x1 Ihrer Versicherung', 'Arztrechnungen']);
    await article.modal.dismiss();
    await article.closed;
    // The list is still open, so closing the article must not clear the route.
    expect(calledFrom()).toBe('/record-submission');
    await list.modal.dismiss();
    await list.closed;
    // Clearing stores an empty string. closeTopmost gives false because both modals were dismissed
    // directly, which starts no leaving time.
    expect([calledFrom(), overlay.closeTopmost()]).toEqual(['', false]);
  });

  type Started = ReturnType<typeof start>;
  it.each<{ way: string; close: (started: Started) => unknown }>([
    { way: "the phone's back button", close: ({ overlay }) => overlay.closeTopmost() },
    { way: 'a logout', close: () => TestBed.inject(ModalHandlerService).closeAllModals() },
    { way: 'the end of the page below', close: ({ pageBelow }) => pageBelow.abort() },
  ])('forgets it after $way', async ({ close }) => {
    const started = start();
    const { closed } = await started.open('contract/detail-1x1');
    // What this returns is not awaited; the promise of open tells when the page has really gone.
    close(started);
    await closed;
    expect([started.calledFrom(), await started.controller.getTop()]).toEqual(['', undefined]);
  });

  it('closes one page for an impatient double press, and the next for a later one', async () => {
    const { overlay, controller, open } = start();
    const list = await open('contract/overview-1x1');
    const article = await open('contract/detail-1x1');
    // Only setTimeout stands still, so the leaving time of 300 ms cannot run out while promises go
    // on.
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    // The first press aborts the article; the second is answered with true but touches nothing.
    expect([overlay.closeTopmost(), overlay.closeTopmost()]).toEqual([true, true]);
    await article.closed;
    // The article has gone, yet the leaving time still runs: the press counts as handled and the
    // list stays.
    expect([overlay.closeTopmost(), await controller.getTop()]).toEqual([true, list.modal]);
    vi.advanceTimersByTime(300);
    vi.useRealTimers();
    // After 300 ms the same call reaches the list.
    expect(overlay.closeTopmost()).toBe(true);
    await list.closed;
  });

  it('opens nothing when the page below has gone meanwhile', async () => {
    let arrive = (_: typeof KnowledgePage) => {};
    // The loader hands out its resolve function, so the test decides when the component arrives.
    const { overlay, controller, pageBelow, calledFrom } = start(() => new Promise(resolve => (arrive = resolve)));
    const closed = overlay.open('contract/overview-1x1', pageBelow.signal);
    // Once the route is stored, open has come as far as loading the page, and the abort falls into
    // that gap.
    await vi.waitFor(() => expect(calledFrom()).toBe('/record-submission'));
    pageBelow.abort();
    arrive(KnowledgePage);
    await closed;
    expect([calledFrom(), await controller.getTop()]).toEqual(['', undefined]);
  });

  it('says so when its page cannot be loaded', async () => {
    // The rejection ends in the catch of open, so the call below resolves and the error appears as
    // an alert instead.
    const { store, overlay, pageBelow, calledFrom } = start(() => Promise.reject(new Error('error loading dynamically imported module')));
    await overlay.open('contract/overview-1x1', pageBelow.signal);
    expect([calledFrom(), store.selectSnapshot(MessageState.messageData)?.showAsAlert]).toEqual(['', true]);
  });
});
