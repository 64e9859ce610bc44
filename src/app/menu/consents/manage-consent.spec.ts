/*
 * Drives both consent pages through their real switch and question, with fakes for the calls to
 * the insurer, the menu and the loading overlay. `open` fills the store, opens the page and only
 * then begins to collect toasts and contract loads. A test clicks the switch, which opens a
 * question, and ends it with `answer`. The expectations then compare the switch, the calls made,
 * the toasts and whether the menu was closed. Since the fakes are built anew for each `open`, a
 * test may change their answers without touching the next one.
 */
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { Actions, ofActionDispatched } from '@ngxs/store';
import { openModalPage } from '../../../testing/modal-page';
import { settle } from '../../../testing/test-app';
import { AddHiddenHint } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToastList } from '../../core/messages/toast-list';
import { LoadingService } from '../../core/overlay/loading.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { LoadContracts, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SetDseConsentGiven, SetDseConsentNeeded, SetPostboxActivated } from '../../core/user-state/user.actions';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { AgreementHandlerService } from './agreement-handler.service';
import { ManageDigitalConsentPage } from './manage-digital-consent.page';
import { ManageDseConsentPage } from './manage-dse-consent.page';

type Page = typeof ManageDigitalConsentPage | typeof ManageDseConsentPage;
type Call = 'setPostboxAgreement' | 'deletePostboxAgreement' | 'setDseAgreement' | 'deleteDseAgreement';

/** The one that was told last is read first. */
const ACCEPTED = [
  'Ab sofort können Sie Dokumente für Ihre BKV-Verträge einreichen',
  expect.stringMatching(/^Ihre Einwilligung wurde übermittelt/),
];

describe('The switch of a consent', () => {
  // With `isGiven` undefined neither consent is put into the store, so the page opens in the state
  // where nothing is known yet.
  async function open(page: Page, isGiven: boolean | undefined) {
    const closeMenu = vi.fn(async () => {});
    // The two `set` calls resolve to whether the consent was accepted, the two `delete` calls to
    // nothing: a revocation can only succeed or reject. Tests override single entries after the
    // page has opened.
    const agreements = {
      setPostboxAgreement: vi.fn(async () => true),
      deletePostboxAgreement: vi.fn(async () => {}),
      setDseAgreement: vi.fn(async () => true),
      deleteDseAgreement: vi.fn(async () => {}),
      checkDseAgreement: vi.fn(async () => {}),
      updateEvkAndPostboxAgreement: vi.fn(async () => {}),
      isPostboxUnclear: () => false,
    };
    const { store, element, fixture, tracked } = await openModalPage(page, {
      providers: [
        withNgxsFormPlugin(),
        { provide: AgreementHandlerService, useValue: agreements },
        { provide: UrlOpenerService, useValue: {} },
        { provide: MenuHelper, useValue: { onCloseButtonClickedEvent: closeMenu } },
        { provide: LoadingService, useValue: { presentLoading: async () => {}, dismissLoading: async () => {} } },
      ],
      // The store knows the data-protection consent by its opposite, so `isGiven` false becomes
      // `SetDseConsentNeeded(true)`. The hidden hint is there so that a test can tell which change
      // brings it back: it is gone after a change of the postbox consent, and stays after one of
      // the other.
      before: store =>
        store.dispatch([
          new UserLoggedIn(),
          ...(isGiven === undefined ? [] : [new SetPostboxActivated(isGiven), new SetDseConsentNeeded(!isGiven)]),
          new AddHiddenHint('documents'),
        ]),
    });
    // Subscribed only after the page is open, so whatever was dispatched during the set-up is not
    // counted.
    const toasts: string[] = [];
    const loads: unknown[] = [];
    const actions = TestBed.inject(Actions);
    actions.pipe(ofActionDispatched(ShowMessageAsToast)).subscribe(({ message }) => toasts.push(message));
    actions.pipe(ofActionDispatched(LoadContracts)).subscribe(action => loads.push(action));
    // A function, because the switch is missing from the template until the consent is known and
    // has to be looked up again afterwards. For the same reason `toggle` is null, despite its
    // type, when `isGiven` was undefined.
    const findToggle = () => element.querySelector<HTMLInputElement>('[role=switch]');
    const toggle = findToggle()!;
    const question = TestBed.inject(ToastList).current;
    const answers = TestBed.inject(EventEmitterService);
    // Waits twice: first for the promises that continue after the answer, then for the view, so
    // that `toggle.checked` shows the final state.
    const answer = async (way: 'Ok' | 'Cancel' | 'Abort') => {
      answers[`emitYesNoToast${way}`]();
      await settle();
      await fixture.whenStable();
    };
    return { store, fixture, tracked, agreements, closeMenu, toasts, loads, toggle, findToggle, question, answer };
  }

  // The texts in `says` are compared in order and in full, so an additional toast fails the row.
  // Only giving the data-protection consent loads the contracts again; the other rows fall back to
  // 0 loads.
  it.each<{ page: Page; isGiven: boolean; call: Call; action: string; says: unknown[]; hiddenHints: string[]; loads?: number }>([
    {
      page: ManageDigitalConsentPage,
      isGiven: false,
      call: 'setPostboxAgreement',
      action: 'ManageDigitalConsentPage.Activate',
      says: ['Ab sofort erhalten Sie Ihre Dokumente in das App-Postfach'],
      hiddenHints: [],
    },
    {
      page: ManageDigitalConsentPage,
      isGiven: true,
      call: 'deletePostboxAgreement',
      action: 'ManageDigitalConsentPage.RemoveActivation',
      says: ['Ab sofort erhalten Sie Ihre Dokumente wieder per Post'],
      hiddenHints: [],
    },
    {
      page: ManageDseConsentPage,
      isGiven: false,
      call: 'setDseAgreement',
      action: 'ManageDseConsentPage.ActivateDse',
      says: ACCEPTED,
      hiddenHints: ['documents'],
      loads: 1,
    },
    {
      page: ManageDseConsentPage,
      isGiven: true,
      call: 'deleteDseAgreement',
      action: 'ManageDseConsentPage.RemoveDseActivation',
      says: ['Ab sofort dürfen wir Ihre Daten nicht mehr verarbeiten'],
      hiddenHints: ['documents'],
    },
  ])(
    'asks before $call, which it tells of and closes the menu',
    async ({ page, isGiven, call, action, says, hiddenHints, loads: expectedLoads = 0 }) => {
      const { store, tracked, agreements, closeMenu, toasts, loads, toggle, answer } = await open(page, isGiven);
      expect(toggle.checked).toBe(isGiven);
      toggle.click();
      // The click has already moved the switch, but nothing may reach the insurer before the
      // answer.
      expect(agreements[call]).not.toHaveBeenCalled();
      await answer('Ok');
      expect(agreements[call]).toHaveBeenCalledOnce();
      // `[[true]]` stands for exactly one closing of the menu, with `true` as its argument.
      expect([toasts, store.selectSnapshot(AppState.hiddenHints), closeMenu.mock.calls]).toEqual([says, hiddenHints, [[true]]]);
      // The question is tracked first and the change second. A further entry would make the
      // comparison fail.
      expect([tracked, loads.length]).toEqual([[expect.stringMatching(/^YesNoToast\.Manage/), action], expectedLoads]);
    },
  );

  it.each([ManageDigitalConsentPage, ManageDseConsentPage])('returns to what holds when nothing has changed: %o', async page => {
    const { agreements, closeMenu, toasts, toggle, question, answer } = await open(page, true);
    // Both ways of not saying yes must end alike. `way` is part of the compared array so that a
    // failure names the round it happened in.
    for (const way of ['Cancel', 'Abort'] as const) {
      toggle.click();
      await answer(way);
      expect([way, toggle.checked]).toEqual([way, true]);
    }
    // The first click opens the question, the second closes it again. That counts as the answer,
    // so no new question opens and the switch is back at true.
    toggle.click();
    toggle.click();
    await settle();
    expect([toggle.checked, question()]).toEqual([true, undefined]);

    // Both calls are made to fail because the test runs for either page, and each page uses just
    // one of them.
    agreements.deletePostboxAgreement.mockRejectedValue('150');
    agreements.deleteDseAgreement.mockRejectedValue('150');
    toggle.click();
    await answer('Ok');
    // The toast ends with a number in brackets that tells which step failed: 14 for revoking the
    // data-protection consent, 4 for the postbox.
    const mark = page === ManageDseConsentPage ? / \(14\)$/ : / \(4\)$/;
    expect([toggle.checked, closeMenu.mock.calls, toasts]).toEqual([true, [], [expect.stringMatching(mark)]]);
  });

  it('shows what the insurer tells only after the page has opened, and believes what the user has just accepted', async () => {
    const { store, fixture, agreements, toggle, question } = await open(ManageDseConsentPage, true);
    const learn = async (news: object) => {
      store.dispatch(news);
      await fixture.whenStable();
    };
    // The consent is given, so this click asks whether to revoke it. The news that follows says it
    // is not given, which makes the open question pointless: it closes without an answer, and no
    // revocation is sent.
    toggle.click();
    expect(question()).toBeDefined();
    await learn(new SetDseConsentNeeded(true));
    expect([toggle.checked, question(), agreements.deleteDseAgreement.mock.calls]).toEqual([false, undefined, []]);
    await learn(new SetDseConsentGiven(true));
    expect(toggle.checked).toBe(true);
  });

  it('is not there before it is known, which the page asks for once more', async () => {
    const { store, fixture, agreements, toasts, findToggle } = await open(ManageDigitalConsentPage, undefined);
    // Calls the Ionic hook by hand, since it is what makes the page read the consent.
    const enter = async () => {
      (fixture.componentInstance as ManageDigitalConsentPage).ionViewWillEnter();
      await settle();
      await fixture.whenStable();
    };
    // The first reading fails, so the consent stays unknown: a toast appears, but no switch.
    agreements.updateEvkAndPostboxAgreement.mockRejectedValueOnce('150');
    await enter();
    expect([findToggle(), toasts]).toEqual([null, [expect.stringMatching(/ \(1\)$/)]]);
    // The answer arrives through the store and not as the result of the call, so the fake has to
    // dispatch it. The third `enter` then finds the consent known, and the count stays at 2.
    agreements.updateEvkAndPostboxAgreement.mockImplementationOnce(async () => void store.dispatch(new SetPostboxActivated(true)));
    await enter();
    expect(findToggle()?.checked).toBe(true);
    await enter();
    expect(agreements.updateEvkAndPostboxAgreement).toHaveBeenCalledTimes(2);
  });

  it('adds nothing to a refusal, which the user has been told', async () => {
    const { agreements, closeMenu, toasts, toggle, answer } = await open(ManageDigitalConsentPage, false);
    // False means refused, not failed. The page adds no toast and still closes the menu, while the
    // switch returns to false because the store has not changed.
    agreements.setPostboxAgreement.mockResolvedValue(false);
    toggle.click();
    await answer('Ok');
    expect([toasts, closeMenu.mock.calls.length, toggle.checked]).toEqual([[], 1, false]);
  });

  it.each([
    { meanwhile: 'gone back', says: 1 },
    { meanwhile: 'signed out', says: 0 },
  ])('closes nothing for somebody who has $meanwhile', async ({ meanwhile, says }) => {
    const { store, fixture, agreements, closeMenu, toasts, toggle, answer } = await open(ManageDigitalConsentPage, false);
    // The promise hands over its resolver at once, so `finish` is the real one before it is
    // called. Until then the consent stays on its way, which leaves time to go away.
    let finish = (_: boolean): void => {};
    agreements.setPostboxAgreement.mockReturnValue(new Promise(resolve => (finish = resolve)));
    toggle.click();
    await answer('Ok');
    // Signing out silences the toast as well. Destroying the page ends only its own step: the
    // consent was given all the same, so the user is still told, but the menu stays as it is.
    if (meanwhile === 'signed out') {
      store.dispatch(new UserLoggedOut());
    } else {
      fixture.destroy();
    }
    finish(true);
    await settle();
    expect([toasts.length, closeMenu.mock.calls.length]).toEqual([says, 0]);
  });
});
