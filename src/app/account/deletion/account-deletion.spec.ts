/*
 * Runs the four pages of the deletion and its withdrawal against a real store, with the services
 * around them replaced by fakes. The function open signs a person in, and the fakes write what is
 * called into one list, so the tests can compare the order of events as well as the events.
 * Further cases hold the backend's answer back while the person leaves the page or signs out, and
 * check who hears of the result afterwards.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { Subject, firstValueFrom } from 'rxjs';
import { openModalPage } from '../../../testing/modal-page';
import { settle } from '../../../testing/test-app';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { AddHiddenHint } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { LogsState } from '../../core/logs/logs.state';
import { MessageState } from '../../core/messages/message.state';
import { LoadingService } from '../../core/overlay/loading.service';
import { BiometricHandlerService } from '../../core/secrets/biometric-handler.service';
import { SetNetworkIsAvailableError, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SetAuthLevel, SetDateOfAccountDeletion, SetPassword, SetPostboxActivated } from '../../core/user-state/user.actions';
import { AgreementHandlerService } from '../../menu/consents/agreement-handler.service';
import { SetupState } from '../../menu/settings/setup.state';
import { MenuPageTopicHandlerService } from '../../menu/topics/menu-page-topic-handler.service';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { DeleteAccountConfirmPage } from './delete-account-confirm.page';
import { DeleteAccountInfoPage } from './delete-account-info.page';
import { DeleteAccountSuccessPage } from './delete-account-success.page';
import { UndeleteAccountInfoPage } from './undelete-account-info.page';

type Page =
  typeof DeleteAccountInfoPage | typeof DeleteAccountConfirmPage | typeof DeleteAccountSuccessPage | typeof UndeleteAccountInfoPage;

interface Circumstances {
  inputs?: Record<string, unknown>;
  /** Nothing as long as the consents could not be read. */
  hadPostbox?: boolean | null;
  /**
   * Picks the auth level, which decides about the postbox when the consents are unknown.
   */
  isActivated?: boolean;
  isFeedbackOn?: boolean;
}

describe('The deletion of the account', () => {
  async function open(type: Page, { inputs, hadPostbox = true, isActivated = true, isFeedbackOn = true }: Circumstances = {}) {
    const steps: string[] = [];
    // Makes a fake that writes its name into the list, followed by its first argument if there is
    // one. Showing the overlay thus gives "cover 100000", and an argument of false is written too,
    // as in "success, postbox closed: false".
    const note = (step: string) => async (detail?: unknown) => void steps.push(detail === undefined ? step : `${step} ${detail}`);
    // Stands for both marking and withdrawing, and succeeds unless a test overrides the next call.
    // It leaves no entry in steps of its own accord.
    const change = vi.fn(async () => true);
    const closePostbox = vi.fn(note('close postbox'));
    const page = await openModalPage(type, {
      inputs,
      providers: [
        withNgxsFormPlugin(),
        {
          provide: AccountHandlerService,
          useValue: {
            // Blanks around the password are ignored while case counts: "Sommer2026 " passes and
            // "sommer2026" does not.
            checkPassword: (password: string) => password.trim() === 'Sommer2026',
            markAccountForDeletion: change,
            withdrawAccountDeletion: change,
          },
        },
        { provide: AgreementHandlerService, useValue: { deletePostboxAgreement: closePostbox } },
        { provide: LoadingService, useValue: { isShown: () => false, presentLoading: note('cover'), dismissLoading: note('uncover') } },
        { provide: RoutingHandlerService, useValue: {} },
        { provide: FeatureToggleService, useValue: { featureEnabled: () => isFeedbackOn } },
        {
          provide: MenuHelper,
          useValue: { onCloseButtonClickedEvent: note('close'), onNavigationButtonClickedEvent: note('go to') },
        },
        {
          provide: MenuPageTopicHandlerService,
          useValue: {
            openDeleteAccountConfirmPage: note('confirm'),
            openDeleteAccountSuccessPage: note('success, postbox closed:'),
            closeOpenPopUpsAndOpenFeedbackPage: note('feedback'),
          },
        },
        {
          provide: BiometricHandlerService,
          useValue: { getBiometricFeature: () => 'NONE', getLabelsForBiometricDialog: () => ({}) },
        },
      ],
      before: async store => {
        // The hidden hint is put there so that a successful deletion can be seen to remove it.
        store.dispatch([new SetPassword('Sommer2026'), new SetAuthLevel(isActivated ? '2' : '1'), new AddHiddenHint('documents')]);
        // With null nothing is dispatched, which leaves the consent unknown instead of refused.
        if (hadPostbox !== null) {
          store.dispatch(new SetPostboxActivated(hadPostbox));
        }
        // The owner of the data is named before the login is announced. The test in which somebody
        // signs in again keeps the same order.
        await TestBed.inject(DataOwnerService).signedIn('mara@example.org');
        store.dispatch(new UserLoggedIn());
      },
    });
    const { store, fixture, element } = page;
    return {
      ...page,
      steps,
      change,
      closePostbox,
      // The input event carries the value into the form control, and the submit event starts the
      // page's action. It returns even while the backend's answer is still pending, which the
      // tests with a delayed answer rely on.
      enter: async (password: string) => {
        const field = element.querySelector<HTMLInputElement>('input[type=password]')!;
        field.value = password;
        field.dispatchEvent(new Event('input'));
        element.querySelector('form')!.dispatchEvent(new Event('submit'));
        await settle();
        await fixture.whenStable();
      },
      // Undefined as long as no message is in the store.
      toast: () => store.selectSnapshot(MessageState.messageData)?.messageText,
      typed: () => (element.querySelector('input[type=password]') as HTMLInputElement).value,
      // Reads the store's copy of the form, which can still be checked when the page and its input
      // field are gone.
      password: () => store.selectSnapshot(SetupState.checkPasswordDataFormModel).password,
    };
  }

  it('begins with what is lost, and asks for the password then', async () => {
    const { element, press, steps, tracked } = await open(DeleteAccountInfoPage);
    expect(Array.from(element.querySelectorAll('li'), ({ textContent }) => textContent)).toHaveLength(6);
    expect(element.querySelector('li a')?.getAttribute('target')).toBe('_blank');
    await press('Ja, löschen');
    await press('Nein, abbrechen');
    // Going on to the password is tracked, while closing this page is not.
    expect([steps, tracked]).toEqual([['confirm', 'close true'], ['DeleteAccountInfoPage.AccLoeschBut']]);
  });

  it('does not ask again when the account is to be deleted by now', async () => {
    const { store, press, steps } = await open(DeleteAccountInfoPage);
    // Set after the page has opened, so the page has to look at the date when the button is
    // pressed.
    store.dispatch(new SetDateOfAccountDeletion('23.01.2027'));
    await press('Ja, löschen');
    // The page passes no argument here, so the entry ends without true or false and a part of it
    // is compared.
    expect(steps).toEqual([expect.stringContaining('success')]);
  });

  // The empty password is stopped by the form's own validation, the wrong one by the comparison
  // with the stored password.
  it.each([
    { page: DeleteAccountConfirmPage, password: '', message: 'Dieses Feld darf nicht leer sein' },
    { page: DeleteAccountConfirmPage, password: 'sommer2026', message: 'Passwort fehlerhaft' },
    { page: UndeleteAccountInfoPage, password: 'sommer2026', message: 'Passwort fehlerhaft' },
  ])('asks nobody with the password "$password"', async ({ page, password, message }) => {
    const { element, enter, change, steps, tracked } = await open(page);
    await enter(password);
    expect(element.querySelector('app-field-validation-message')!.textContent.trim()).toBe(message);
    // No call, no overlay and no tracked action: the password is checked before the attempt
    // starts.
    expect([change.mock.calls, steps, tracked]).toEqual([[], [], []]);
  });

  // A known consent decides by itself. Where it is null, the auth level does: level 2 has the
  // postbox closed, level 1 leaves it alone.
  it.each([
    { hadPostbox: true, isClosed: true },
    { hadPostbox: false, isClosed: false },
    { hadPostbox: null, isClosed: true },
    { hadPostbox: null, isActivated: false, isClosed: false },
  ])('closes the postbox that may be open ($hadPostbox): $isClosed, once the account is marked', async ({ isClosed, ...circumstances }) => {
    const { store, enter, change, steps, typed, tracked } = await open(DeleteAccountConfirmPage, circumstances);
    // Adds the marking to the list, and push returns the new length, here 2, which the double
    // negation turns into the true that means success.
    change.mockImplementationOnce(async () => !!steps.push('mark'));
    await enter('Sommer2026 ');
    const closing = isClosed ? ['close postbox'] : [];
    // Marking has to come before closing the postbox, and the overlay goes last, after the success
    // page has been opened.
    expect(steps).toEqual(['cover 100000', 'mark', ...closing, `success, postbox closed: ${isClosed}`, 'uncover true']);
    // After the success the password is gone from the field and the postbox hint is no longer
    // hidden.
    expect([typed(), store.selectSnapshot(AppState.hiddenHints)]).toEqual(['', []]);
    expect(store.selectSnapshot(LogsState.getLogStatements)).toEqual([expect.stringContaining('password deletion requested')]);
    expect(tracked).toEqual(['DeleteAccountConfirmPage.JaLoeschBut']);
  });

  it('is a success also when the postbox cannot be closed, which the person is told', async () => {
    const { enter, steps, closePostbox, toast } = await open(DeleteAccountConfirmPage);
    // The rejection replaces the noting fake for one call, which is why "close postbox" is missing
    // from the expected steps.
    closePostbox.mockRejectedValueOnce(new HttpErrorResponse({ status: 500, error: { ErrorCode: '150' } }));
    await enter('Sommer2026');
    // The success page still opens, and is told false because the postbox stayed open.
    expect(steps).toEqual(['cover 100000', 'success, postbox closed: false', 'uncover true']);
    expect(toast()).toContain('Fehlercode 150');
  });

  it.each([
    { isOffline: true, message: 'Es besteht keine Verbindung zum Internet' },
    { isOffline: false, message: 'Fehler beim Setzen der Löschanforderung' },
  ])('can be tried again when it has failed: $message', async ({ isOffline, message }) => {
    const { store, enter, change, steps, toast, typed } = await open(DeleteAccountConfirmPage);
    // The backend's answer is the same false in both cases. This flag alone makes the difference
    // between the message about the connection and the general one.
    store.dispatch(new SetNetworkIsAvailableError(isOffline));
    change.mockResolvedValueOnce(false);
    await enter('Sommer2026');
    // The typed password stays in the field, so the person can submit again at once, and no
    // success page opens.
    expect([steps, toast(), typed()]).toEqual([['cover 100000', 'uncover true'], message, 'Sommer2026']);
  });

  it.each([
    { isWithdrawn: true, message: /^Ihr Benutzerkonto ist wieder aktiv/, log: [expect.stringContaining('password deletion withdrawed')] },
    { isWithdrawn: false, message: /^Fehler beim Zurücknehmen der Löschanforderung$/, log: [] },
  ])('is withdrawn with the password, which leads home: $isWithdrawn', async ({ isWithdrawn, message, log }) => {
    const { store, enter, change, steps, toast } = await open(UndeleteAccountInfoPage);
    change.mockResolvedValueOnce(isWithdrawn);
    await enter('Sommer2026');
    // The way leads home whether or not the withdrawal worked. The toast and the log tell the two
    // apart.
    expect(steps).toEqual(['cover 100000', 'go to /tabs/home', 'uncover true']);
    expect(toast()).toMatch(message);
    expect(store.selectSnapshot(LogsState.getLogStatements)).toEqual(log);
  });

  // Demands the sentence about letters by post as well, since the postbox is open by default and
  // gets closed in these cases.
  const DELETED = expect.stringMatching(/^Ihr Benutzerkonto wird gelöscht<br\/>.*Briefpost/);
  const ACTIVE = expect.stringMatching(/^Ihr Benutzerkonto ist wieder aktiv/);
  // Rows without "told" expect no message at all: somebody else has signed in, and the result is
  // none of their business.
  it.each<{ page: Page; meanwhile: string; isDone: boolean; told?: unknown }>([
    { page: DeleteAccountConfirmPage, meanwhile: 'left the page', isDone: true, told: DELETED },
    { page: DeleteAccountConfirmPage, meanwhile: 'left the page', isDone: false, told: 'Fehler beim Setzen der Löschanforderung' },
    { page: DeleteAccountConfirmPage, meanwhile: 'signed out and in again', isDone: true, told: DELETED },
    {
      page: DeleteAccountConfirmPage,
      meanwhile: 'signed out and in again',
      isDone: false,
      told: 'Fehler beim Setzen der Löschanforderung',
    },
    { page: DeleteAccountConfirmPage, meanwhile: 'given way to somebody else', isDone: true },
    { page: UndeleteAccountInfoPage, meanwhile: 'left the page', isDone: true, told: ACTIVE },
    {
      page: UndeleteAccountInfoPage,
      meanwhile: 'signed out and in again',
      isDone: false,
      told: expect.stringMatching(/^Fehler beim Zurück/),
    },
    { page: UndeleteAccountInfoPage, meanwhile: 'given way to somebody else', isDone: true },
  ])('is told to whoever has $meanwhile, and leaves no password: $isDone, $told', async ({ page, meanwhile, isDone, told }) => {
    const { store, fixture, enter, change, steps, toast, password } = await open(page);
    const insurer = new Subject<boolean>();
    // The promise subscribes at once and settles with the first value, so the backend answers
    // exactly when the test calls next.
    change.mockReturnValueOnce(firstValueFrom(insurer));
    await enter('Sommer2026');
    const isStillHere = meanwhile === 'left the page';
    // Leaving the page keeps the session, whereas the other two cases sign out before the page is
    // destroyed.
    if (!isStillHere) {
      store.dispatch(new UserLoggedOut());
    }
    fixture.destroy();
    // The answer arrives when the page no longer exists.
    insurer.next(isDone);
    await settle();
    if (!isStillHere) {
      // While nobody is signed in, the result waits: no toast, and no call to close the postbox
      // either. The overlay is already gone, removed by the logout without the argument that the
      // regular end passes.
      expect([steps, toast()]).toEqual([['cover 100000', 'uncover'], undefined]);
      // Either the same person returns or another one comes, and this decides whether the attempt
      // goes on.
      await TestBed.inject(DataOwnerService).signedIn(meanwhile.endsWith('in again') ? 'mara@example.org' : 'jonas@example.org');
      store.dispatch(new UserLoggedIn());
      await settle();
    }
    // The first two steps are covering and uncovering. What follows is the postbox, closed solely
    // where the deletion went through for the same person. DELETED is compared by identity, being
    // the very object in the table. The password must be gone from the store in each case, even
    // after a failure.
    expect([steps.slice(2), toast(), password()]).toEqual([told === DELETED ? ['close postbox'] : [], told, '']);
  });

  it.each([
    { previousPostboxActivationState: true, isFeedbackOn: true, hasFeedback: true },
    { previousPostboxActivationState: false, isFeedbackOn: false, hasFeedback: false },
  ])(
    'ends with what comes next: $previousPostboxActivationState, $hasFeedback',
    async ({ previousPostboxActivationState, hasFeedback, ...feedback }) => {
      // The rest object hands on isFeedbackOn alone, as the other two values were taken out of the
      // row.
      const { element, buttons, press, steps } = await open(DeleteAccountSuccessPage, {
        inputs: { previousPostboxActivationState },
        ...feedback,
      });
      expect(element.textContent.includes('wieder per Briefpost')).toBe(previousPostboxActivationState);
      expect(buttons().some(name => name.includes('Feedback'))).toBe(hasFeedback);
      // Presses the buttons in the order in which they are shown, so the expected list also fixes
      // that feedback comes before the way home.
      for (const name of buttons()) {
        await press(name);
      }
      expect(steps).toEqual([...(hasFeedback ? ['feedback'] : []), 'go to /tabs/home']);
    },
  );
});
