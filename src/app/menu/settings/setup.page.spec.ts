/*
 * Drives the settings page through its drawn switches and checks what reaches the store, the
 * tracking and the notices. `open` builds the page with a fake sensor, a fake card for the code
 * and a fake check by the insurer, and returns helpers that find a switch by its label, tap it and
 * wait until the page is drawn again. Stored preferences are dispatched as actions beforehand. The
 * tests for advisers use the real `AdviserMode`, and hold back or refuse the insurer's answer to
 * bring about late, wrong and missing ones.
 */
import { FormControl } from '@angular/forms';
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { openModalPage } from '../../../testing/modal-page';
import { settle } from '../../../testing/test-app';
import { UserRegistrationHandlerService } from '../../account/registration/user-registration-handler.service';
import * as App from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { sleep } from '../../core/common/helpers';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { MessageState } from '../../core/messages/message.state';
import { ToastList } from '../../core/messages/toast-list';
import { CardModal, CardModalService } from '../../core/overlay/card-modal.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { BiometricHandlerService } from '../../core/secrets/biometric-handler.service';
import {
  SetIsBrowser,
  SetNetworkIsAvailableError,
  SetReceiptTypeToRecord,
  UserLoggedIn,
  UserLoggedOut,
} from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { SetPassword } from '../../core/user-state/user.actions';
import { BiometricSecretStore } from '../../device/biometric-secret-store';
import { notAvailable } from '../../device/browser/missing-services';
import { KeyValueStore } from '../../device/key-value-store';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { SetupPage } from './setup.page';
import { SetupState } from './setup.state';

/**
 * The labels as the page draws them. Switches are looked up by the exact text, so a changed
 * wording has to be changed here, too.
 */
const E_MAIL = 'E-Mail für Anmeldung speichern';
const FINGER = 'Anmeldung mit Fingerabdruck';
const BARCODE = 'Automatische Barcodeerkennung';
const SNAPPING = 'Automatisches Auslösen';
const ADVISER = 'Fremdeinreichung';

/**
 * The special characters and the space at the end show that the code is neither trimmed nor
 * altered on its way to the insurer and the store.
 */
const CODE = 'VB+2026/0815 ';
/**
 * The mode as it stands in the store after a code was accepted earlier.
 */
const ADVISER_MODE = [new App.SetUserIsVB(true), new App.SetVBAccessKey(CODE)];

interface Circumstances {
  hasSensor?: boolean;
  features?: Partial<typeof levelConfig.featureToggles>;
  before?: object[];
  /** With which the adviser closes the card for the code. */
  role?: string;
}

describe('SetupPage', () => {
  async function open({ hasSensor = true, features = {}, before = [], role }: Circumstances = {}) {
    const setPassword = vi.fn(async () => true);
    const checkKey = vi.fn(async (_key: string) => true);
    // Takes the place of the card: it fills the field that was handed in and closes at once with
    // the role of the case.
    const typeCode = async ({ inputs }: CardModal) => {
      (inputs!['code'] as FormControl<string>).setValue(CODE);
      return role;
    };
    const page = await openModalPage(SetupPage, {
      providers: [
        withNgxsFormPlugin(),
        { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, featureToggles: { ...levelConfig.featureToggles, ...features } } },
        { provide: BiometricSecretStore, useValue: { getAvailableKind: () => (hasSensor ? Promise.resolve('finger') : notAvailable()) } },
        { provide: UrlOpenerService, useValue: {} },
        { provide: SideMenuService, useValue: { prepare: () => {} } },
        { provide: MenuHelper, useValue: {} },
        { provide: CardModalService, useValue: { open: typeCode } },
        { provide: UserRegistrationHandlerService, useValue: { checkInvestmentAdvisorKey: checkKey } },
      ],
      before: async store => {
        const handler = TestBed.inject(BiometricHandlerService);
        // The spy has to be there before a test taps the switch, since the real method would turn
        // to the secret store of the device.
        vi.spyOn(handler, 'setPassword').mockImplementation(setPassword);
        await handler.determineBiometric();
        // What a test brings along comes last, so that it can overwrite the sign-in and the
        // password.
        store.dispatch([new UserLoggedIn(), new SetPassword('Sommer2026'), ...before]);
        await settle();
      },
    });
    const { store, fixture, element } = page;
    // First lets pending promises run, then waits for Angular to draw what they changed.
    const drawn = () => settle().then(() => fixture.whenStable());
    const labels = () => [...element.querySelectorAll('label')];
    // The browser itself leads from a label to its field. A name that is not on the page makes
    // this throw, so `isOn` cannot report a missing switch as off.
    const switchOf = (name: string) => labels().find(({ textContent }) => textContent === name)!.control as HTMLInputElement;
    const headline = element.querySelector('app-new-headline')!;
    return {
      ...page,
      setPassword,
      checkKey,
      drawn,
      names: () => labels().map(({ textContent }) => textContent),
      isOn: (name: string) => switchOf(name).checked,
      tap: async (name: string) => {
        switchOf(name).click();
        await drawn();
      },
      tapHeadline: async (times: number) => {
        // The taps follow one another without a pause and without drawing in between.
        Array.from({ length: times }, () => headline.dispatchEvent(new Event('pointerup')));
        await drawn();
      },
      // Answers through the emitters to which the buttons of a question lead, so no toast has to
      // be drawn. `icon` closes the question without a choice.
      answer: async (how: 'yes' | 'no' | 'icon') => {
        const { yesNoToastOk, yesNoToastCancel, yesNoToastAbort } = TestBed.inject(EventEmitterService);
        ({ yes: yesNoToastOk, no: yesNoToastCancel, icon: yesNoToastAbort })[how].next({});
        await drawn();
      },
      // Looks at the toast first and then at the message in the store, as errors may come either
      // way. Undefined means that neither is there.
      notice: () => TestBed.inject(ToastList).current()?.message ?? store.selectSnapshot(MessageState.messageData)?.messageText,
      // Both together, because the mode and its code have to change as one: on with a code, or off
      // without.
      adviser: () => [store.selectSnapshot(AppState.userIsVB), store.selectSnapshot(AppState.getVBAccessKey)],
      // The copy in the page's form, which is to be empty again after the card, unlike the
      // accepted code in `adviser`.
      codeInStore: () => store.selectSnapshot(SetupState.presetsFormModel).vBCode,
    };
  }

  afterEach(() => vi.useRealTimers());

  it('shows what is stored, and neither asks nor stores anything by itself', async () => {
    const stored = {
      eMailPreset: false,
      biometricLoginPreset: true,
      automaticBarcodeHandling: false,
      reenableAutomaticBarcodeHandling: true,
      autoSnapping: true,
      userIsVB: true,
      vBAccessKey: CODE,
    };
    const { store, isOn, notice, tracked, setPassword, checkKey } = await open({
      before: [
        new App.SetEMailPreset(stored.eMailPreset),
        new App.SetBiometricLoginPreset(stored.biometricLoginPreset),
        new App.SetAutomaticBarcodeHandling(stored.automaticBarcodeHandling),
        new App.SetAutoSnapping(stored.autoSnapping),
        new SetReceiptTypeToRecord('foto'),
        ...ADVISER_MODE,
      ],
    });
    // Set up only after the page is open, so that writes made while preparing the store do not
    // count.
    const write = vi.spyOn(TestBed.inject(KeyValueStore), 'set');
    await sleep(200); // until the store has taken the form over
    expect([E_MAIL, FINGER, BARCODE, SNAPPING, ADVISER].map(isOn)).toEqual([false, true, false, true, true]);
    expect(store.snapshot().app).toMatchObject(stored);
    // A tap that switches the barcode detection off clears this type. It has to survive here,
    // because filling in the form is not a tap.
    expect(store.selectSnapshot(SessionState.receiptTypeToRecord)).toBe('foto');
    // No notice, no tracking, no write, no password kept and no code checked.
    expect([notice(), tracked, write.mock.calls, setPassword.mock.calls, checkKey.mock.calls]).toEqual([undefined, [], [], [], []]);
  });

  // In the browser the switches for e-mail and fingerprint are gone, and without documents to send
  // the other two as well. The last case has the mode stored, yet it stays hidden, since
  // `AdviserMode` counts it as on only where it is offered.
  it.each<Circumstances & { where: string; names: string[] }>([
    { where: 'on a phone', names: [E_MAIL, FINGER, BARCODE, SNAPPING] },
    { where: 'on a phone without sensor', hasSensor: false, names: [E_MAIL, BARCODE, SNAPPING] },
    { where: 'in the web mailbox', before: [new SetIsBrowser(true)], names: [BARCODE, SNAPPING] },
    {
      where: 'in a web mailbox without documents to send',
      before: [new SetIsBrowser(true)],
      features: { submissionEnabled: false },
      names: [],
    },
    {
      where: 'while the mode for advisers is not offered',
      before: ADVISER_MODE,
      features: { vBSubmission: false },
      names: [E_MAIL, FINGER, BARCODE, SNAPPING],
    },
  ])('has the switches $names $where', async ({ names, ...circumstances }) => {
    expect((await open(circumstances)).names()).toEqual(names);
  });

  it('shows the switch for advisers from the fifth tap on the headline, where it is offered', async () => {
    const { names, tapHeadline } = await open();
    await tapHeadline(4);
    expect(names()).not.toContain(ADVISER);
    // The taps add up: four before and one now make five.
    await tapHeadline(1);
    expect(names()).toContain(ADVISER);
    // A TestBed that has been used takes no new providers, so it is reset before the page is
    // opened with another feature set.
    TestBed.resetTestingModule();
    const other = await open({ features: { vBSubmission: false } });
    await other.tapHeadline(5);
    expect(other.names()).not.toContain(ADVISER);
  });

  it('stores what is switched at once, and reports it', async () => {
    const { store, tap, tracked } = await open();
    await tap(E_MAIL);
    await tap(SNAPPING);
    // The two start out differently, e-mail on and snapping off, so one tap each covers both
    // directions.
    expect([store.selectSnapshot(AppState.isEMailPreset), store.selectSnapshot(AppState.isAutoSnapping)]).toEqual([false, true]);
    expect(tracked).toEqual(['SetupPage.ShowEmail.Off', 'SetupPage.AutoSnapping.On']);
  });

  // Keeping the password takes time, and the cases differ in what happens meanwhile. The switch
  // may stay on only if the phone has kept it, the same user is signed in and the switch has not
  // been moved back.
  it.each([
    { what: 'is on once the phone keeps the password', isKept: true, isOn: true },
    { what: 'goes back when the phone does not', isKept: false, isOn: false },
    { what: 'stays off for the next person', isKept: true, signsOut: true, isOn: false },
    { what: 'stays off when it was switched off again meanwhile', isKept: true, changesMind: true, isOn: false },
  ])('biometric login $what', async ({ isKept, signsOut, changesMind, isOn }) => {
    const page = await open();
    // Runs in the middle of the page's own call, so signing out or tapping again happens while the
    // page still waits for the result.
    page.setPassword.mockImplementation(async () => {
      if (signsOut) {
        page.store.dispatch(new UserLoggedOut());
      }
      await settle();
      if (changesMind) {
        await page.tap(FINGER);
      }
      return isKept;
    });
    await page.tap(FINGER);
    await settle();
    // Once even where the switch was tapped twice: switching off does not ask for the finger
    // again.
    expect(page.setPassword).toHaveBeenCalledExactlyOnceWith('Sommer2026', TEXTS.biometric.authenticateFinger);
    expect([page.isOn(FINGER), page.store.selectSnapshot(AppState.isBiometricLoginPreset)]).toEqual([isOn, isOn]);
    // The e-mail switch shares the form and must not move along.
    expect(page.isOn(E_MAIL)).toBe(true);
  });

  it.each([
    { answer: 'yes', isOn: false },
    { answer: 'no', isOn: true },
    { answer: 'icon', isOn: true },
  ] as const)('switches the barcode detection off, and leaves it $isOn after "$answer"', async ({ answer: how, isOn }) => {
    const { store, tap, answer, isOn: isSwitchedOn } = await open({ before: [new SetReceiptTypeToRecord('foto')] });
    const isStored = () => store.selectSnapshot(AppState.isAutomaticBarcodeHandling);
    await tap(BARCODE);
    // Off at once, before the question is answered, and the chosen type of receipt is cleared with
    // it.
    expect([isStored(), store.selectSnapshot(SessionState.receiptTypeToRecord)]).toEqual([false, undefined]);
    await answer(how);
    // Only "yes" leaves it off. "No" and the icon both bring it back, in the store as on the page.
    expect([isStored(), isSwitchedOn(BARCODE)]).toEqual([isOn, isOn]);
    // The same after all three answers, so the question leaves no wish to switch on again later.
    expect(store.selectSnapshot(AppState.isReenableAutomaticBarcodeHandling)).toBe(false);
  });

  describe('the mode for advisers', () => {
    async function enterCode(circumstances: Circumstances, isValid = true) {
      const page = await open(circumstances);
      // Has to be set before the tap, because the fake card closes at once and the check follows
      // directly.
      page.checkKey.mockResolvedValue(isValid);
      // The mode is not stored in these cases, so the switch has to be brought out first.
      await page.tapHeadline(5);
      await page.tap(ADVISER);
      return page;
    }

    it('is on with the code as it was typed', async () => {
      const { checkKey, adviser, isOn, codeInStore, tracked } = await enterCode({ role: 'onStartProcessClicked' });
      // The insurer's answer is taken over after several asynchronous steps, so the test polls
      // until both values are there.
      await vi.waitFor(() => expect(adviser()).toEqual([true, CODE]));
      expect([isOn(ADVISER), codeInStore()]).toEqual([true, '']);
      expect(checkKey).toHaveBeenCalledExactlyOnceWith(CODE);
      expect(tracked).toEqual(['SetupPage.VBSubmission.On', 'SetupPage.VBSubmission.CodeEntered']);
    });

    // `calls` tells whether the insurer was asked. Without network `AdviserMode` gives up before
    // that, and closing the card never gets so far. The back button has a role that it does not
    // know, so the mode goes off without a notice.
    it.each<Circumstances & { after: string; notice?: string; calls: number }>([
      { after: 'a wrong code', role: 'onStartProcessClicked', notice: 'Die Fremdeinreichung wurde deaktiviert.', calls: 1 },
      {
        after: 'a code without network',
        role: 'onStartProcessClicked',
        before: [new SetNetworkIsAvailableError(true)],
        notice: 'Es besteht keine Verbindung zum Internet',
        calls: 0,
      },
      { after: 'a tap on the icon', role: 'close', notice: 'Die Fremdeinreichung wurde deaktiviert.', calls: 0 },
      { after: "the phone's back button", role: 'backToMenu', calls: 0 },
    ])('stays off after $after, and forgets what was typed', async ({ notice, calls, ...circumstances }) => {
      const page = await enterCode(circumstances, false);
      await vi.waitFor(() => expect(page.isOn(ADVISER)).toBe(false));
      expect([page.adviser(), page.codeInStore(), page.notice()]).toEqual([[false, undefined], '', notice]);
      expect(page.checkKey).toHaveBeenCalledTimes(calls);
    });

    const wrongCode = 'Die Fremdeinreichung wurde deaktiviert.';
    // Leaving the page does not end the wish, so the answer still counts and a refusal is still
    // reported. Signing out does end it, until the same user is signed in again.
    it.each([
      { meanwhile: 'left the page', isValid: true, adviser: [true, CODE], notice: undefined },
      { meanwhile: 'left the page', isValid: false, adviser: [false, undefined], notice: wrongCode },
      { meanwhile: 'signed out', isValid: true, adviser: [false, undefined], notice: undefined },
      { meanwhile: 'signed out and in again', isValid: true, adviser: [true, CODE], notice: undefined },
    ])('is $adviser.0 for whoever has $meanwhile before the insurer answers: $isValid', async ({ meanwhile, isValid, adviser, notice }) => {
      const page = await open({ role: 'onStartProcessClicked' });
      let answer = (_isValid: boolean) => {};
      // The promise is created right here, so `answer` is its resolver before the first tap.
      page.checkKey.mockReturnValue(new Promise(resolve => (answer = resolve)));
      await page.tapHeadline(5);
      await page.tap(ADVISER);
      if (meanwhile.startsWith('signed out')) {
        // Both actions go in one dispatch, before the insurer has answered.
        page.store.dispatch([new UserLoggedOut(), ...(meanwhile.endsWith('in again') ? [new UserLoggedIn()] : [])]);
      } else {
        // Destroying the page is how these cases leave it while the check is still running.
        page.fixture.destroy();
      }
      // Only from here on: the steps before ran on the real clock. The second that follows passes
      // at once and gives the overlay time to end.
      vi.useFakeTimers();
      answer(isValid);
      await vi.advanceTimersByTimeAsync(1000);
      expect([page.adviser(), page.notice(), page.codeInStore()]).toEqual([adviser, notice, '']);
    });

    it('believes the answer to the last code alone, however late the others come', async () => {
      const page = await open({ role: 'onStartProcessClicked' });
      const answers: { accept: (isValid: boolean) => void; lose: (error: Error) => void }[] = [];
      // One promise for each call, in the order of the calls, so that the test can answer the
      // later one first.
      page.checkKey.mockImplementation(() => new Promise((accept, lose) => answers.push({ accept, lose })));
      await page.tapHeadline(5);
      await page.tap(ADVISER);
      // The mode is not on yet, so `AdviserMode` has nothing to end and asks no question. The
      // first check goes on running.
      await page.tap(ADVISER); // off again
      // Starts a second wish under the same title, which makes the first one out of date.
      await page.tap(ADVISER);
      answers[1]!.accept(true);
      await vi.waitFor(() => expect(page.adviser()).toEqual([true, CODE]));
      // The refusal of the first code arrives last. Were it believed, it would switch the mode off
      // and show a notice.
      answers[0]!.accept(false);
      await page.drawn();
      expect([page.adviser(), page.notice()]).toEqual([[true, CODE], undefined]);
    });

    it('says no more that a code was wrong once another one is accepted', async () => {
      const page = await enterCode({ role: 'onStartProcessClicked' }, false);
      await vi.waitFor(() => expect(page.notice()).toBe(wrongCode));
      page.checkKey.mockResolvedValue(true);
      // The refusal has moved the switch back to off, so one tap opens the card again.
      await page.tap(ADVISER);
      await vi.waitFor(() => expect(page.isOn(ADVISER)).toBe(true));
      // The notice was shown under the title of the mode, and by that title it is withdrawn when
      // the next code is accepted.
      expect([page.adviser(), page.notice()]).toEqual([[true, CODE], undefined]);
    });

    it('stays off without an answer, which says nothing about the code', async () => {
      const page = await open({ role: 'onStartProcessClicked' });
      // A rejected call is not a refusal: the mode goes off all the same, but the notice tells of
      // the failed connection and not of a wrong code.
      page.checkKey.mockRejectedValue(new Error('TIMEOUT'));
      await page.tapHeadline(5);
      await page.tap(ADVISER);
      await vi.waitFor(() => expect(page.notice()).toContain('Server antwortet nicht'));
      expect(page.adviser()).toEqual([false, undefined]);
    });

    it.each([
      // Nobody else is to know of the switch.
      { answer: 'yes', adviser: [false, undefined], action: 'Off' },
      { answer: 'no', adviser: [true, CODE], action: 'Kept' },
      { answer: 'icon', adviser: [true, CODE], action: undefined },
    ] as const)('asks before it ends: "$answer"', async ({ answer: how, adviser, action }) => {
      const page = await open({ before: ADVISER_MODE });
      await page.tap(ADVISER);
      // While the question is open nothing has changed in the store yet.
      expect(page.adviser()).toEqual([true, CODE]);
      await page.answer(how);
      // Once the mode is off the switch itself is gone, as it was shown for the stored mode and
      // not after five taps. Asking for its name first keeps `isOn` from throwing.
      expect([page.adviser(), page.names().includes(ADVISER) && page.isOn(ADVISER)]).toEqual([adviser, adviser[0]]);
      const question = 'YesNoToast.SetupPage.RedrawVBSubmission';
      // The question is tracked in each case, but closing it by the icon counts as no decision and
      // adds nothing.
      expect(page.tracked).toEqual(action ? [question, `SetupPage.VBSubmission.${action}`] : [question]);
    });
  });
});
