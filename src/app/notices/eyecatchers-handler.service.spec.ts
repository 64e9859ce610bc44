/*
 * Drives EyecatchersHandlerService together with the real popover service and store, and replaces
 * what lies around them: popovers, content service, device, feature toggles and the menu. Each
 * test calls start(), dispatches actions or asks for a notice, lets the fake clock run with
 * quiet(), and then looks at the ids of the presented popovers or at the state. The clock has to
 * be moved by hand, because the service waits half a second before it reacts. The tests cover when
 * a notice is shown, which one is read from the content service, and the yearly reminder.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import type { PopoverOptions } from '@ionic/angular';
import { of, throwError } from 'rxjs';
import { startTestApp } from '../../testing/test-app';
import { CmsReaderAdapterService } from '../backend/content/cms-reader-adapter.service';
import { CmsContentNode } from '../backend/content/content.model';
import { InsuredParty } from '../backend/contracts/contracts.model';
import { SetShowHowTo } from '../core/app-state/app.actions';
import { FeatureToggleService } from '../core/config/feature-toggle.service';
import { ToasterService } from '../core/messages/toaster.service';
import { ModalHandlerService } from '../core/overlay/modal-handler.service';
import { PopoverController } from '../core/overlay/overlay-controllers';
import { DeviceInfoWrapperService } from '../core/platform/device-info-wrapper.service';
import { SetMenuIsOpen, UserLoggedIn, UserLoggedOut } from '../core/session-state/session.actions';
import { SetDistributionChannel, SetHealthContractsData } from '../core/user-state/user.actions';
import { MenuPageTopicHandlerService } from '../menu/topics/menu-page-topic-handler.service';
import { EYECATCHER_CLOSED_ROLE, EyecatcherResult } from '../ui/eyecatcher/eyecatcher-modal.page';
import { EyecatchersHandlerService } from './eyecatchers-handler.service';
import { AddEyecatcher, DeleteEyecatcher } from './eyecatchers.actions';
import { EyecatchersState } from './eyecatchers.state';

/**
 * The id serves as title, too, and the other texts stay empty. The last two arguments let the user
 * hide the notice and, with hideAllways, hide it as soon as it is shown.
 */
const notice = (id: string, { hideAllways = false } = {}) => new AddEyecatcher(id, id, '', '', '', 'OK', true, hideAllways);

/** The popovers that were opened, closed by the test as a user would. */
class FakePopovers {
  /**
   * Filled by present, not by create, so a popover that was made but removed before it was shown
   * leaves no trace here.
   */
  readonly ids: string[] = [];
  /**
   * Does nothing until create puts the resolver of the newest popover here. Only that popover can
   * therefore be closed, and closing it a second time has no effect, as a promise settles once.
   */
  private close = (_?: { role: string; data?: EyecatcherResult }) => undefined as void;

  create = async ({ componentProps }: PopoverOptions) => {
    const dismissed = new Promise<{ role: string } | undefined>(resolve => (this.close = resolve));
    return {
      present: async () => void this.ids.push(componentProps!['eyecatcherId']),
      // Any role other than EYECATCHER_CLOSED_ROLE will do: the service then dispatches no
      // EyecatcherClosed, as nobody has made a choice.
      dismiss: async () => this.close({ role: 'signedOut' }),
      onDidDismiss: () => dismissed,
      remove: () => {},
    };
  };

  /**
   * Closes as a user would, with neither hiding nor the button chosen unless the test says so.
   * Needs a popover that was presented before.
   */
  async closeLast(choice: Partial<EyecatcherResult> = {}) {
    const eyecatcherId = this.ids.at(-1)!;
    const data = { eyecatcherId, hideEyecatcher: false, buttonClicked: false, ...choice };
    this.close({ role: EYECATCHER_CLOSED_ROLE, data });
    // Moves no time, but lets the pending promises run, so that the service has dealt with the
    // closing before the test goes on.
    await vi.advanceTimersByTimeAsync(0);
  }
}

interface Circumstances {
  /** Paths of the content service that can be read. */
  contents?: Record<string, CmsContentNode>;
  /**
   * 'NOT_AVAILABLE' makes the device a browser; any other version makes it an Android device.
   */
  version?: string;
  ktHint?: boolean;
}

describe('EyecatchersHandlerService', () => {
  // Months count from 0, so this is noon on 15 January 2026. The date matters as much as the
  // timers, for the reminder is due in January and carries the year in its id.
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 0, 15, 12) }));
  afterEach(() => vi.useRealTimers());

  async function start({ contents = {}, version = '1.2.0', ktHint = true }: Circumstances = {}) {
    const popovers = new FakePopovers();
    const openDistributionPartnerPage = vi.fn();
    // Gives the answer in the shape of the content service, with the node under the field named by
    // kind. An unknown path gives null there, and a node of type 'BROKEN' makes the request fail.
    const read = (kind: string) => (path: string) => {
      const node = contents[path];
      return node?.type === 'BROKEN' ? throwError(() => new Error('offline')) : of({ data: { content: { [kind]: node ?? null } } });
    };
    // The route '**' accepts every address, so tests can navigate anywhere without real pages.
    const { store } = startTestApp([
      provideRouter([{ path: '**', children: [] }]),
      { provide: PopoverController, useValue: popovers },
      { provide: MenuPageTopicHandlerService, useValue: { openDistributionPartnerPage } },
      { provide: FeatureToggleService, useValue: { featureEnabled: () => ktHint } },
      {
        provide: DeviceInfoWrapperService,
        useValue: {
          getAppVersion: async () => version,
          isAndroid: async () => version !== 'NOT_AVAILABLE',
          isIos: async () => false,
        },
      },
      {
        provide: CmsReaderAdapterService,
        useValue: { getContent: read('inetArticleByPath'), getCollectionContent: read('inetCollectionByPath') },
      },
    ]);
    const handler = TestBed.inject(EyecatchersHandlerService);
    await handler.initialize();
    // The second call must change nothing. If it subscribed again, each change would ask for two
    // notices, and the tests that expect a single one would find the next one behind it.
    await handler.initialize();
    // The order matters: first the quiet period passes and the service starts to act, then the
    // popover's page, which it imports on demand, gets loaded, and at last the remaining promises
    // run up to present.
    const quiet = async (milliseconds = 500) => {
      await vi.advanceTimersByTimeAsync(milliseconds);
      await vi.dynamicImportSettled();
      await vi.advanceTimersByTimeAsync(0);
    };
    const state = () => store.snapshot().eyecatchers;
    return { store, handler, popovers, openDistributionPartnerPage, quiet, state };
  }

  describe('shows a notice', () => {
    it('half a second after the login, once the guided tour is done', async () => {
      const { store, popovers, quiet } = await start();
      store.dispatch([notice('a'), notice('b'), new UserLoggedIn()]);
      await quiet();
      // While the value was unset nothing was shown either, as mayShowNext asks for exactly false.
      // Now it is true, and the tour still comes first.
      store.dispatch(new SetShowHowTo(true));
      await quiet();
      expect(popovers.ids).toEqual([]);
      store.dispatch(new SetShowHowTo(false));
      // 499 and then 1 millisecond make up the 500 of the quiet period, so the test fails if the
      // wait becomes shorter or longer.
      await quiet(499);
      expect(popovers.ids).toEqual([]);
      await quiet(1);
      expect(popovers.ids).toEqual(['a']);
    });

    it('and not the next one behind it, until something has changed', async () => {
      const { store, popovers, quiet } = await start();
      store.dispatch([new SetShowHowTo(false), notice('a'), notice('b'), new UserLoggedIn()]);
      await quiet();
      // With 'a' gone, 'b' is the first that waits. Nothing the service listens to has changed by
      // that, since notices still wait, so closing 'a' brings up no other.
      store.dispatch(new DeleteEyecatcher('a'));
      await popovers.closeLast();
      await quiet();
      expect(popovers.ids).toEqual(['a']);
      // Signing in again delivers a new set of values that are due, and this starts the quiet
      // period for 'b'.
      store.dispatch([new UserLoggedOut(), new UserLoggedIn()]);
      await quiet();
      expect(popovers.ids).toEqual(['a', 'b']);
    });

    it('alone, and what became due meanwhile after it', async () => {
      const { store, handler, popovers, quiet } = await start();
      store.dispatch([new SetShowHowTo(false), notice('a'), new UserLoggedIn()]);
      await quiet();
      handler.addEyecatcherFromText('b', 'b', '', '', '', '', true, false);
      await quiet();
      expect(popovers.ids).toEqual(['a']);
      store.dispatch(new DeleteEyecatcher('a'));
      // No quiet period is needed after this. The page has asked for 'b' already, and its request
      // stands in the dialog queue until 'a' has closed.
      await popovers.closeLast();
      expect(popovers.ids).toEqual(['a', 'b']);
    });

    it('only when no error stands above it', async () => {
      const { handler, store, popovers, quiet } = await start();
      const toaster = TestBed.inject(ToasterService);
      store.dispatch([new SetShowHowTo(false), notice('a'), new UserLoggedIn()]);
      await quiet();
      toaster.presentToast('', 'Nicht gelesen', 'Error', 0);
      // The error is shown by now, so this request waits for the toast to close before it even
      // enters the dialog queue.
      handler.addEyecatcherFromText('b', 'b', '', '', '', '', true, false);
      store.dispatch(new DeleteEyecatcher('a'));
      await popovers.closeLast();
      await quiet();
      expect(popovers.ids).toEqual(['a']);
      toaster.closeActiveToast();
      await quiet();
      expect(popovers.ids).toEqual(['a', 'b']);
    });

    it('that a page asks for also before the guided tour, but on no other page', async () => {
      const { store, handler, popovers, quiet, state } = await start();
      store.dispatch([new SetShowHowTo(true), notice('a'), new UserLoggedIn()]);
      handler.addEyecatcherFromText('tips', 'Tipps', '', '', '', 'OK', true, false);
      await quiet();
      expect(popovers.ids).toEqual(['tips']);
      // Asked for while 'tips' is still open, so 'merge' has to wait in the queue with the address
      // of the present page.
      handler.addEyecatcherFromText('merge', 'Neu', '', '', '', 'OK', true, false);
      // The navigation dismisses 'tips'. When the turn of 'merge' comes, its address no longer
      // fits, so it is deleted and its popover removed without having been presented. Only 'a',
      // which no page asked for, remains in the list.
      await TestBed.inject(Router).navigateByUrl('/elsewhere');
      await quiet();
      expect(popovers.ids).toEqual(['tips']);
      expect(state().eyecatchers).toEqual([expect.objectContaining({ id: 'a' })]);
    });

    it('that a page asks for, though others wait', async () => {
      const { store, handler, popovers, quiet } = await start();
      store.dispatch([new SetShowHowTo(false), notice('a'), notice('b'), new UserLoggedIn()]);
      await quiet();
      store.dispatch(new DeleteEyecatcher('a'));
      await popovers.closeLast();
      // Although 'b' has waited longer, 'tips' is shown, because a page's request picks its notice
      // by id and not the first in the list.
      handler.addEyecatcherFromText('tips', 'Tipps', '', '', '', 'OK', true, false);
      await quiet();
      expect(popovers.ids).toEqual(['a', 'tips']);
    });

    it('only when a page asks for it while documents are being recorded', async () => {
      const { store, handler, popovers, quiet } = await start();
      const router = TestBed.inject(Router);
      await router.navigateByUrl('/record-submission');
      store.dispatch([new SetShowHowTo(false), new UserLoggedIn(), notice('a')]);
      await quiet();
      // While recording, mayShowNext holds back 'a'. A page's own request does not ask
      // mayShowNext, so 'tips' comes through.
      handler.addEyecatcherFromText('tips', 'Tipps', '', '', '', 'OK', true, false);
      await quiet();
      await popovers.closeLast();
      await quiet();
      expect(popovers.ids).toEqual(['tips']);
      // The menu opens before the recording page is left, so that there is no moment in which
      // neither of them holds 'a' back.
      store.dispatch(new SetMenuIsOpen(true));
      await router.navigateByUrl('/elsewhere');
      await quiet();
      expect(popovers.ids).toEqual(['tips']);
      store.dispatch(new SetMenuIsOpen(false));
      await quiet();
      expect(popovers.ids).toEqual(['tips', 'a']);
    });

    it('that a page asks for no longer than the page is there', async () => {
      const { store, handler, popovers, quiet, state } = await start();
      store.dispatch([new SetShowHowTo(false), new UserLoggedIn()]);
      handler.addEyecatcherFromText('tips', 'Tipps', '', '', '', 'OK', true, false);
      await quiet();
      // Reaches the popover because the service has registered it with pushModal. It closes
      // without a choice of the user, so nothing gets hidden, and the list is empty because a
      // page's notice is deleted before it is presented.
      expect(TestBed.inject(ModalHandlerService).closeAllModals()).toBe(true);
      await quiet();
      expect(state()).toEqual({ eyecatchers: [], hiddenEyecatchers: [] });
      store.dispatch([new UserLoggedOut(), new UserLoggedIn()]);
      await quiet();
      expect(popovers.ids).toEqual(['tips']);
      // The last argument is true now: the notice is hidden just before it is presented, so the
      // logout that takes it away cannot prevent this.
      handler.addEyecatcherFromText('tips', 'Tipps', '', '', '', 'OK', false, true);
      await quiet();
      store.dispatch(new UserLoggedOut());
      await quiet();
      expect(state().hiddenEyecatchers).toEqual(['tips']);
    });

    it('unless its page closes while it is being made', async () => {
      const { store, popovers, quiet } = await start();
      // This works without the object because create is an arrow function kept in a field, which
      // holds on to its `this`.
      const { create } = popovers;
      popovers.create = async options => {
        // The notice disappears from the list while its popover is being made. The service looks
        // at the list again after creation and removes the popover unseen.
        store.dispatch(new DeleteEyecatcher('a'));
        return create(options);
      };
      store.dispatch([new SetShowHowTo(false), notice('a'), new UserLoggedIn()]);
      await quiet();
      expect(popovers.ids).toEqual([]);
    });

    it('to nobody who has signed out, and takes an open one away', async () => {
      const { store, popovers, quiet, state } = await start();
      // Signing in starts the quiet period, and signing out ends the visit within it, so nothing
      // is shown when the 500 milliseconds are over.
      store.dispatch([new SetShowHowTo(false), notice('a'), new UserLoggedIn(), new UserLoggedOut()]);
      await quiet();
      expect(popovers.ids).toEqual([]);
      store.dispatch(new UserLoggedIn());
      await quiet();
      // Dismisses the open popover without a choice. The notice keeps waiting and comes again at
      // the next login, hence 'a' twice at the end.
      store.dispatch(new UserLoggedOut());
      await quiet();
      expect(state()).toEqual({ eyecatchers: [expect.objectContaining({ id: 'a' })], hiddenEyecatchers: [] });
      store.dispatch(new UserLoggedIn());
      await quiet();
      expect(popovers.ids).toEqual(['a', 'a']);
    });

    // Three ways to the same list: the user hides the notice, the notice hides itself on being
    // shown, or neither happens and the list of hidden ones stays empty.
    it.each([
      { choice: { hideEyecatcher: true }, hideAllways: false, hidden: ['a'] },
      { choice: { buttonClicked: true }, hideAllways: true, hidden: ['a'] },
      { choice: {}, hideAllways: false, hidden: [] },
    ])('and remembers what the user chose: $choice', async ({ choice, hideAllways, hidden }) => {
      const { store, popovers, quiet, state } = await start();
      store.dispatch([new SetShowHowTo(false), notice('a', { hideAllways }), new UserLoggedIn()]);
      await quiet();
      await popovers.closeLast(choice);
      const eyecatcherClosed = { id: 'a', buttonClicked: choice.buttonClicked ?? false };
      expect(state()).toMatchObject({ hiddenEyecatchers: hidden, eyecatcherClosed });
    });
  });

  describe('reads the notice of the insurer', () => {
    const node = (id: string, type = 'CMArticle'): CmsContentNode => ({ id, type, title: id, detailText: `<p>${id}</p>` });
    const forVersion = { 'stoerer/stoerer-android-1.2.0': node('v') };
    const forAll = { 'stoerer/stoerer-android-all': node('all'), 'stoerer/stoerer-browser-all': node('browser') };
    // Only the first item counts: its name 'tipp' leads to the article at 'stoerer/tipp', whose id
    // 7 becomes that of the notice. Item 8 is never read.
    const collection = { ...node('c', 'CMCollection'), teasableItems: [{ ...node('7'), name: 'tipp' }, node('8')] };
    const closable = { 'stoerer/android-schliessbare-stoerer': collection, 'stoerer/tipp': node('7') };

    // The rows follow the order of preference: the edition for version 1.2.0 wins over the one for
    // all versions, and both win over the closable notice. A failed read of the first edition
    // leads on to the next, whereas a broken collection ends the search with no notice.
    it.each<[string, Circumstances, object[]]>([
      ['for this version', { contents: { ...closable, ...forAll, ...forVersion } }, [{ id: 'id_1.2.0', title: 'v', canHide: false }]],
      ['for all versions', { contents: { ...closable, ...forAll } }, [{ id: 'id_all', text: '<p>all</p>', closeButtonTitle: 'Schließen' }]],
      ['in the browser', { contents: forAll, version: 'NOT_AVAILABLE' }, [{ id: 'id_all', title: 'browser' }]],
      ['that can be hidden', { contents: closable }, [{ id: '7', canHide: true, hideAllways: false }]],
      ['after a failed read', { contents: { 'stoerer/stoerer-android-1.2.0': node('', 'BROKEN'), ...forAll } }, [{ id: 'id_all' }]],
      ['from an empty collection', { contents: { 'stoerer/android-schliessbare-stoerer': node('c', 'CMCollection') } }, []],
      ['from a broken collection', { contents: { 'stoerer/android-schliessbare-stoerer': node('c', 'BROKEN') } }, []],
    ])('%s', async (_, circumstances, expected) => {
      const { handler, state } = await start(circumstances);
      await handler.checkCMSEyecatchers();
      expect(state().eyecatchers).toMatchObject(expected);
    });

    // Only a notice that waited before and is gone now counts as closed and stays away. One that
    // still waits is replaced, so its id appears once. When 'other' is closed, this says nothing
    // about 'id_1.2.0', which is added.
    it.each([
      { id: 'id_1.2.0', isClosed: true, expected: [] },
      { id: 'id_1.2.0', isClosed: false, expected: ['id_1.2.0'] },
      { id: 'other', isClosed: true, expected: ['id_1.2.0'] },
    ])('late: $expected when $id was waiting before and is closed now: $isClosed', async ({ id, isClosed, expected }) => {
      const { store, handler, state } = await start({ contents: forVersion });
      store.dispatch(notice(id));
      // Not awaited on purpose: the call notes the waiting ids before its first pause, so the
      // deletion in the next line falls into the time of reading.
      const check = handler.checkCMSEyecatchers();
      if (isClosed) store.dispatch(new DeleteEyecatcher(id));
      await check;
      expect(state().eyecatchers.map((waiting: { id: string }) => waiting.id)).toEqual(expected);
    });

    it('for nobody who has signed out meanwhile', async () => {
      const { store, handler, state } = await start({ contents: forVersion });
      const check = handler.checkCMSEyecatchers();
      // Ends the visit that the check has started, so the notice it finds is not added.
      store.dispatch(new UserLoggedOut());
      await check;
      expect(state().eyecatchers).toEqual([]);
    });
  });

  describe('reminds of the daily sickness allowance', () => {
    const party = (...types: ('VV' | 'KT')[]) => ({ tariffList: types.map(type => ({ name: type, type })) }) as InsuredParty;
    // The second party has both tariffs, and that is what makes the reminder due. The row without
    // such tariffs spreads them over two parties, which is not enough.
    const contracts = [{ contractNumber: '1', insuredParties: [party('VV'), party('VV', 'KT')] }];

    // The end of the interval is included to the minute: midnight at the start of 1 February is
    // still due, 00:01 is not. Of the two channels only 'E' leads to the reminder.
    it.each([
      { when: 'in January', expected: ['ktHint_2026'] },
      { when: 'on the last day', now: new Date(2026, 1, 1), expected: ['ktHint_2026'] },
      { when: 'later', now: new Date(2026, 1, 1, 0, 1), expected: [] },
      { when: 'with the feature off', ktHint: false, expected: [] },
      { when: 'without such an adviser', channel: 'D', expected: [] },
      { when: 'without such tariffs', insured: [{ contractNumber: '1', insuredParties: [party('VV'), party('KT')] }], expected: [] },
    ])('$when: $expected', async ({ now, ktHint = true, channel = 'E', insured = contracts, expected }) => {
      const { store, state, quiet } = await start({ ktHint });
      // The check runs 500 milliseconds after the login, so the clock starts that much earlier and
      // stands exactly at `now` when the dates are compared.
      if (now) vi.setSystemTime(now.getTime() - 500);
      store.dispatch([new SetDistributionChannel(channel), new SetHealthContractsData(insured), new UserLoggedIn()]);
      await quiet();
      expect(state().eyecatchers.map(({ id }: { id: string }) => id)).toEqual(expected);
    });

    it('with a button that leads to the adviser', async () => {
      const { store, popovers, quiet, state, openDistributionPartnerPage } = await start();
      store.dispatch([new SetShowHowTo(false), new SetDistributionChannel('E'), new SetHealthContractsData(contracts), new UserLoggedIn()]);
      await quiet();
      expect(state().eyecatchers).toMatchObject([{ closeButtonTitle: 'Mein Vermögensberater', timestamp: '15.01.2026', canHide: true }]);
      // A second quiet period: the first one led to the reminder being added, and this addition is
      // itself a change that has to come to rest before the popover opens.
      await quiet();
      await popovers.closeLast({ buttonClicked: true });
      await quiet();
      expect(openDistributionPartnerPage).toHaveBeenCalledOnce();
      // The closing has been cleared once it was answered, so it cannot open the adviser's page
      // again at the next login.
      expect(store.selectSnapshot(EyecatchersState.getEyecatcherClosed)?.buttonClicked).toBeUndefined();
    });
  });
});
