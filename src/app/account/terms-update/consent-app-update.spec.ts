/*
 * Runs the consent page of the web mailbox through three submits: without consent, with a login
 * that is refused, and with one that succeeds. The page and the store are real, while navigation,
 * overlay and login are stubs. The steps build on each other, so their order matters.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../testing/test-app';
import { LoadingService } from '../../core/overlay/loading.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { UserRegistrationState } from '../registration/user-registration.state';
import { WebpostfachLoginHandlerService } from '../web-login/webpostfach-login-handler.service';
import { ConsentAppUpdateWebpostfachPage } from './consent-app-update-webpostfach.page';

it('keeps the consent until the login has succeeded with it, and not for the next person', async () => {
  const navigate = vi.fn(async () => true);
  const refusal = new HttpErrorResponse({ status: 401, error: { ErrorCode: '107' } });
  // Only the first call rejects, later ones fall back to the function that resolves. That makes
  // the second submit fail and the third succeed.
  const loginUserWithAcceptedConsent = vi.fn(async () => {}).mockRejectedValueOnce(refusal);
  const { store } = startTestApp([
    withNgxsFormPlugin(),
    { provide: RoutingHandlerService, useValue: { navigate } },
    { provide: LoadingService, useValue: { presentLoading: async () => {}, dismissLoading: async () => {}, isShown: () => false } },
    { provide: UrlOpenerService, useValue: {} },
    { provide: WebpostfachLoginHandlerService, useValue: { loginUserWithAcceptedConsent } },
  ]);
  const fixture = TestBed.createComponent(ConsentAppUpdateWebpostfachPage);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  // Submits through the form's own event, as the button would, and waits until the handler has run
  // and the view is up to date.
  const submit = async () => {
    page.querySelector('form')!.dispatchEvent(new Event('submit'));
    await settle();
    await fixture.whenStable();
  };
  // Reads the store and not the control, because the consent has to be gone from there too.
  const isAccepted = () => store.selectSnapshot(UserRegistrationState.consentAppFormModel).consentAppAccepted;

  // The switch is still off, so the form is invalid and the login must not be tried.
  await submit();
  expect(loginUserWithAcceptedConsent).not.toHaveBeenCalled();

  page.querySelector<HTMLInputElement>('[role=switch]')!.click();
  await submit();
  expect(page.textContent).toContain('Bitte stimmen Sie den Nutzungsbedingungen zu.');
  // The third submit does not touch the switch again, so it works only because the refusal has
  // left it on.
  expect(page.querySelector<HTMLInputElement>('[role=switch]')!.checked).toBe(true);
  expect(navigate).not.toHaveBeenCalled();

  await submit();
  // Compares the complete list of calls, which also proves that there was exactly one navigation
  // in the whole test.
  expect(navigate.mock.calls).toEqual([[['/loginWebpostfachTanRedeem'], { replaceUrl: true }]]);
  expect(isAccepted()).toBe(false);
});
