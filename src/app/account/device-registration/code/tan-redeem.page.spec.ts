/*
 * Tests the page for entering the code with a real store and stubbed services. The function start
 * creates the page and returns helpers that submit a code, bring the user back to the app after
 * some minutes and read the messages. Overlay, routes and remaining minutes are plain variables
 * that the stubs read or change, so each test gets its own set. The cases cover the running time,
 * a check in progress, the ways a code or the login after it can be refused, and the biometric
 * toggle.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../../testing/test-app';
import { AppState } from '../../../core/app-state/app.state';
import { LoadingService } from '../../../core/overlay/loading.service';
import { BiometricHandlerService } from '../../../core/secrets/biometric-handler.service';
import { ChangeAppActiveState, UserLoggedIn } from '../../../core/session-state/session.actions';
import { TEXTS } from '../../../core/texts/text-table';
import { WebBrowser } from '../../../device/other-apps/web-browser';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { AfterLoginHandlerService } from '../../login/after-login-handler.service';
import { SetBiometricLoginPresetForTanRedeem } from '../device-registration.actions';
import { DeviceRegistrationHandlerService } from '../device-registration-handler.service';
import { DeviceRegistrationState } from '../device-registration.state';
import { TanRedeemPage } from './tan-redeem.page';

/**
 * The parameter has a capital letter because its name becomes the key in the body of the error.
 */
const refusal = (ErrorCode: string) => new HttpErrorResponse({ status: 401, error: { ErrorCode } });
/**
 * Status 0 is what Angular's HttpClient reports when no response has arrived at all.
 */
const noNetwork = new HttpErrorResponse({ status: 0, statusText: 'Unknown Error' });

describe('TanRedeemPage', () => {
  // Without arguments the code is accepted, the login works and the finger is recognized. The
  // entries of answers are spread last into the stub, so a test overrides only the calls it is
  // about.
  async function start(answers: Partial<DeviceRegistrationHandlerService> = {}, acceptsFinger = true) {
    const routes: string[] = [];
    let isOverlayOpen = false;
    // Read anew at each call of getPeriodOfValidityOfTan, so a later change takes effect without
    // building the page again.
    let minutes = 30;
    const { store } = startTestApp([
      withNgxsFormPlugin(),
      { provide: RoutingHandlerService, useValue: { navigate: async ([route]: string[]) => routes.push(route!) } },
      {
        provide: LoadingService,
        useValue: {
          isShown: () => isOverlayOpen,
          presentLoading: async () => (isOverlayOpen = true),
          dismissLoading: async () => (isOverlayOpen = false),
        },
      },
      { provide: WebBrowser, useValue: {} },
      { provide: AfterLoginHandlerService, useValue: { execute: async () => store.dispatch(new UserLoggedIn()) } },
      {
        provide: DeviceRegistrationHandlerService,
        useValue: { getPeriodOfValidityOfTan: () => minutes, provideTan: async () => true, loginUser: async () => {}, ...answers },
      },
      {
        provide: BiometricHandlerService,
        useValue: {
          getBiometricFeature: () => 'FINGER',
          getLabelsForBiometricDialog: () => TEXTS.biometric.authenticateFinger,
          setPassword: async () => acceptsFinger,
          // Does to the store what matters here, so the page sees the preset switched off.
          switchOffBiometric: async () => store.dispatch(new SetBiometricLoginPresetForTanRedeem(false)),
        },
      },
    ]);
    const fixture = TestBed.createComponent(TanRedeemPage);
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    const field = page.querySelector<HTMLInputElement>('#tanId')!;
    const stable = async () => {
      await settle();
      await fixture.whenStable();
    };
    return {
      store,
      routes,
      page,
      // A function, because the value of the variable would be frozen at the moment start returns.
      isOverlayOpen: () => isOverlayOpen,
      message: () => page.querySelector('app-page-validation-message')!.textContent.trim(),
      submit: async () => {
        field.value = '123456';
        field.dispatchEvent(new Event('input'));
        page.querySelector('form')!.dispatchEvent(new Event('submit'));
        await stable();
      },
      /** Some minutes later the user returns to the app. */
      returnWith: async (minutesLeft: number) => {
        minutes = minutesLeft;
        // Both actions are needed: the app has to become inactive first for the second one to be a
        // return.
        store.dispatch([new ChangeAppActiveState(false), new ChangeAppActiveState(true)]);
        await stable();
      },
      stable,
    };
  }

  // Goes from 30 minutes to 2, which only changes the text, and then to 0, which leads on.
  it('counts the minutes whenever the user returns, and leads on when none is left', async () => {
    const { page, routes, returnWith } = await start();
    expect(page.textContent).toContain('innerhalb von 30\u00a0Minuten');
    await returnWith(2);
    expect([page.textContent.includes('innerhalb von 2\u00a0Minuten'), routes]).toEqual([true, []]);
    await returnWith(0);
    // Returning a second time with nothing left must not navigate again, so the list still holds a
    // single route.
    await returnWith(0);
    expect(routes).toEqual(['/tan-expired']);
  });

  // The time runs out twice here, once while the answer is outstanding and once after it was
  // positive. Neither may lead to the expired page.
  it('does not send away somebody whose code is being checked or was accepted', async () => {
    // Filled by the promise below, which stays open until the test calls accept. The exclamation
    // mark tells TypeScript that the assignment happens before the first use.
    let accept!: (isAccepted: boolean) => void;
    const { routes, submit, returnWith, stable } = await start({ provideTan: () => new Promise(resolve => (accept = resolve)) });
    await submit();
    await returnWith(0);
    expect(routes).toEqual([]);
    accept(true);
    await stable();
    await returnWith(0);
    // Only the route after the login is there, which shows that the return with 0 minutes added
    // none.
    expect(routes).toEqual(['/tabs/home']);
  });

  // A wrong code (318) keeps the user on the page, and so does a missing network. A void one (320)
  // is replaced at once, with a hint at the field; if that fails too, the way leads to the expired
  // page. A wrong password (302) leads back to the account form. Refusals of the login (105, 107)
  // come after the code was accepted and have routes of their own.
  it.each([
    { name: 'wrong', answers: { provideTan: () => Promise.reject(refusal('318')) }, atField: 'Bestätigungscode ist falsch', routes: [] },
    {
      name: 'void, and replaced',
      answers: { provideTan: () => Promise.reject(refusal('320')), requestTan: async () => {} },
      atField: 'einen neuen Bestätigungscode an Ihre E-Mail-Adresse verschickt',
      routes: [],
    },
    {
      name: 'void, but not replaced',
      answers: { provideTan: () => Promise.reject(refusal('320')), requestTan: () => Promise.reject(noNetwork) },
      message: 'Fehlercode 998',
      routes: ['/tan-expired'],
    },
    { name: 'expired for the gateway', answers: { provideTan: () => Promise.reject(refusal('321')) }, routes: ['/tan-expired'] },
    {
      name: 'sent with a wrong password',
      answers: { provideTan: () => Promise.reject(refusal('302')) },
      message: 'Ihr Passwort sind falsch',
      routes: ['/register-device'],
    },
    { name: 'not sent', answers: { provideTan: () => Promise.reject(noNetwork) }, message: 'Fehlercode 998', routes: [] },
    {
      name: 'accepted, but not the login after it',
      answers: { loginUser: () => Promise.reject(refusal('105')) },
      message: 'Ihr Benutzerkonto ist gesperrt.',
      routes: ['/login'],
    },
    {
      name: 'accepted, but not the login without the consent to changed terms',
      answers: { loginUser: () => Promise.reject(refusal('107')) },
      routes: ['/consent-app-update'],
    },
  ])('tells that a code was $name', async ({ answers, atField = '', message = '', routes }) => {
    // Every text contains '', so a case without atField or message checks nothing there and relies
    // on the routes.
    const app = await start(answers);
    await app.submit();
    expect(app.page.querySelector('app-field-validation-message')!.textContent).toContain(atField);
    expect(app.message()).toContain(message);
    // Whatever the outcome, the overlay must be closed again, or it would cover the message or the
    // next page.
    expect([app.routes, app.isOverlayOpen()]).toEqual([routes, false]);
  });

  // When the finger is refused, the toggle has to jump back although the click has already checked
  // it.
  it.each([true, false])('switches the biometric login on only when the finger is accepted: %s', async isAccepted => {
    const { store, page, stable } = await start({}, isAccepted);
    const toggle = page.querySelector<HTMLInputElement>('#biometricLoginPresetId')!;
    toggle.click();
    await stable();
    // Compares the visible toggle with the stored preset, since the two could drift apart.
    expect([toggle.checked, store.selectSnapshot(AppState.isBiometricLoginPreset)]).toEqual([isAccepted, isAccepted]);
    // The form plugin writes the model into the store with a delay, so this waits for it; a value
    // that never arrives lets the test fail by timeout.
    await vi.waitUntil(() => store.selectSnapshot(DeviceRegistrationState.tanDataFormModel).biometricLoginPreset === isAccepted);
  });
});
