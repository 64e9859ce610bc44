/*
 * Drives the postbox consent page through its switch and its form, with a real store and fakes for
 * the agreement, routing, loading and link services. The opener signs a user in, prepares the
 * store and returns helpers, and each case then sets what the agreement service answers. That
 * answer may be yes, a refusal or a failure, and it may come after the user has gone. Checks read
 * the calls to the fakes as well as the messages and hints in the store.
 */
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../testing/test-app';
import { AccountActivationState } from '../../account/activation/account-activation.state';
import { AddHiddenHint } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { MessageState } from '../../core/messages/message.state';
import { ShowMessageService } from '../../core/messages/show-message.service';
import { ToastList } from '../../core/messages/toast-list';
import { LoadingService } from '../../core/overlay/loading.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SetDseConsentNeeded, SetPostboxActivated } from '../../core/user-state/user.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { AgreementHandlerService } from './agreement-handler.service';
import { DigitalDocumentsConsentPage } from './digital-documents-consent.page';

describe('DigitalDocumentsConsentPage', () => {
  async function open({ isActivated }: { isActivated?: boolean } = {}) {
    // By default the agreement is accepted. A case changes this after opening, which is early
    // enough because the service is asked on submit. False means a refusal, a rejection means a
    // failure.
    const setPostboxAgreement = vi.fn<() => Promise<boolean>>(async () => true);
    const navigateBackToTabPage = vi.fn(async () => {});
    const dismissLoading = vi.fn(async () => {});
    const { store } = startTestApp([
      withNgxsFormPlugin(),
      { provide: AgreementHandlerService, useValue: { setPostboxAgreement } },
      { provide: RoutingHandlerService, useValue: { navigateBackToTabPage } },
      { provide: UrlOpenerService, useValue: {} },
      { provide: LoadingService, useValue: { presentLoading: async () => {}, dismissLoading } },
    ]);
    // The hidden hint is there to be watched: a given consent must empty the list, a refusal must
    // leave it alone.
    store.dispatch([new UserLoggedIn(), new AddHiddenHint('documents'), new SetDseConsentNeeded(false)]);
    // Compared with undefined so that an explicit false would be dispatched too, and differ from a
    // state that was never set.
    if (isActivated !== undefined) {
      store.dispatch(new SetPostboxActivated(isActivated));
    }
    const fixture = TestBed.createComponent(DigitalDocumentsConsentPage);
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    const toggle = page.querySelector<HTMLInputElement>('[role=switch]')!;
    return {
      store,
      fixture,
      page,
      toggle,
      setPostboxAgreement,
      navigateBackToTabPage,
      dismissLoading,
      switchOver: async () => {
        toggle.click();
        await fixture.whenStable();
      },
      // Sends the event straight to the form, past the button. A submit thus reaches the page even
      // while the button is disabled, and the page itself has to turn it down.
      submit: async () => {
        page.querySelector('form')!.dispatchEvent(new Event('submit'));
        await settle();
      },
      canConfirm: () => !page.querySelector<HTMLButtonElement>('#submitButtonId')!.disabled,
      toast: () => store.selectSnapshot(MessageState.messageData)?.messageText,
      hiddenHints: () => store.selectSnapshot(AppState.hiddenHints),
    };
  }

  it('opens the postbox for whoever has agreed, once for two taps', async () => {
    const { store, page, switchOver, submit, canConfirm, setPostboxAgreement, navigateBackToTabPage, toast, hiddenHints } = await open();
    expect(canConfirm()).toBe(false);
    await submit();
    expect(setPostboxAgreement).not.toHaveBeenCalled();
    await switchOver();
    // On and off again: now the page asks for the consent in words. The third switch below leaves
    // it on, so the button can be used.
    await switchOver();
    expect([canConfirm(), page.textContent]).toEqual([false, expect.stringContaining('Bitte geben Sie Ihre Einwilligung')]);
    await switchOver();
    expect(canConfirm()).toBe(true);

    // Each call dispatches its event before its first await, so both submits reach the page before
    // either has been dealt with. One request and one navigation may come of them.
    await Promise.all([submit(), submit()]);
    expect([setPostboxAgreement.mock.calls.length, navigateBackToTabPage.mock.calls.length]).toEqual([1, 1]);
    expect([toast(), hiddenHints()]).toEqual(['Ab sofort erhalten Sie Ihre Dokumente in das App-Postfach', []]);
    // The other consent of the form is none of this page's business.
    await vi.waitFor(() =>
      expect(store.selectSnapshot(AccountActivationState.consentDocumentsFormModel)).toEqual({
        consentDocumentsAccepted: true,
        consentDseAccepted: true,
      }),
    );
  });

  it('asks for nothing when the postbox is open already', async () => {
    const { toggle, canConfirm, submit, setPostboxAgreement, navigateBackToTabPage } = await open({ isActivated: true });
    expect([toggle.checked, canConfirm()]).toEqual([true, true]);
    // The switch is on from the start and the submit merely leads back: no request, one
    // navigation.
    await submit();
    expect([setPostboxAgreement.mock.calls.length, navigateBackToTabPage.mock.calls.length]).toEqual([0, 1]);
  });

  it('adds nothing to a refusal, which the user has been told', async () => {
    const { switchOver, submit, setPostboxAgreement, navigateBackToTabPage, toast, hiddenHints } = await open();
    // A refusal is an ordinary answer, not an error. The page still goes back, but shows no
    // success message and keeps the hint hidden.
    setPostboxAgreement.mockResolvedValue(false);
    await switchOver();
    await submit();
    expect([toast(), hiddenHints(), navigateBackToTabPage.mock.calls.length]).toEqual([undefined, ['documents'], 1]);
  });

  it('stays after a failure, so that the user can try again', async () => {
    const { switchOver, submit, toggle, setPostboxAgreement, navigateBackToTabPage, dismissLoading, toast } = await open();
    // Rejects the first call only. The second submit gets the default answer again and succeeds
    // without touching the switch.
    setPostboxAgreement.mockRejectedValueOnce('150');
    await switchOver();
    await submit();
    // The switch keeps its position and the loading overlay has been closed, so a second try needs
    // nothing but another submit.
    expect([toggle.checked, dismissLoading.mock.calls.length, navigateBackToTabPage.mock.calls.length]).toEqual([true, 1, 0]);
    expect(toast()).toMatch(/ \(4\)$/);
    // The error has not been read yet.
    TestBed.inject(ShowMessageService).initialize();
    await submit();
    expect(navigateBackToTabPage).toHaveBeenCalledOnce();
    // The success message has to be the current one, in place of the error that nobody has closed.
    expect(TestBed.inject(ToastList).current()?.message).toBe('Ab sofort erhalten Sie Ihre Dokumente in das App-Postfach');
  });

  it.each([
    { meanwhile: 'gone back', confirms: true },
    { meanwhile: 'signed out', confirms: false },
  ])('does not take somebody along who has $meanwhile', async ({ meanwhile, confirms }) => {
    const { store, fixture, switchOver, submit, setPostboxAgreement, navigateBackToTabPage, toast } = await open();
    let answer = (_: boolean): void => {};
    // The answer stays open until the case calls it, which leaves time to go back or sign out in
    // between.
    setPostboxAgreement.mockReturnValue(new Promise(resolve => (answer = resolve)));
    await switchOver();
    await submit();
    if (meanwhile === 'signed out') {
      store.dispatch(new UserLoggedOut());
    } else {
      // Only the page is destroyed. The store lives on, so a message sent afterwards can still be
      // read from it.
      fixture.destroy();
    }
    answer(true);
    await settle();
    // Neither of the two is navigated. Whoever has gone back still gets the confirmation, whoever
    // has signed out gets no message.
    expect([navigateBackToTabPage.mock.calls.length, !!toast()]).toEqual([0, confirms]);
  });
});
