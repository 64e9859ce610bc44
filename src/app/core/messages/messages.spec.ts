/*
 * Tests the way of a message from a dispatched action through the message state and
 * ShowMessageService to an alert or the toast list, and the rules by which toasts cover, replace,
 * outlive and close one another. Each test builds its own app with start(), acts through the
 * store, the toaster or the button events, moves the fake clock, and then looks at the toast in
 * sight or the pending message. The first group covers the state and its display, the second plain
 * notices, the last toasts with buttons.
 */
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { settle, startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../analytics/webtrekk.service';
import { DataOwnerService } from '../data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../errors/error-message-mapper.service';
import { ModalHandlerService } from '../overlay/modal-handler.service';
import { LoadingService } from '../overlay/loading.service';
import { AlertController } from '../overlay/overlay-controllers';
import { ChangeAppActiveState, UserLoggedIn, UserLoggedOut } from '../session-state/session.actions';
import { EventEmitterService } from './event-emitter.service';
import * as Message from './message.actions';
import { ToastDuration } from './message.model';
import { MessageState } from './message.state';
import { ShowMessageService } from './show-message.service';
import { ToastList } from './toast-list';
import { PlainToast } from './toast.model';
import { ToasterService } from './toaster.service';

describe('messages', () => {
  // Toast times run on a fake clock, so a test can jump a minute ahead and still hit the exact
  // millisecond at which a notice closes.
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // Replaces four services: alerts are collected as their options instead of being opened, page
  // tracking is a spy, the router consists of its events alone, and the error mapper only puts a
  // prefix before its input, so 'required' becomes 'Text zu required'.
  function start() {
    const alerts: any[] = [];
    const trackPage = vi.fn();
    const router = { events: new Subject() };
    const { store } = startTestApp([
      { provide: AlertController, useValue: { showInTurn: async (options: object) => void alerts.push(options) } },
      { provide: WebtrekkService, useValue: { trackPage } },
      { provide: Router, useValue: router },
      { provide: ErrorMessageMapperService, useValue: { getErrorMessageFor: (thing: unknown) => `Text zu ${thing}` } },
    ]);
    const list = TestBed.inject(ToastList);
    return {
      store,
      alerts,
      trackPage,
      list,
      // A function, as is the next one, because the value changes during a test; reading it here
      // would freeze the state at the start.
      current: () => list.current(),
      pending: () => store.selectSnapshot(MessageState.messageData),
      showMessages: TestBed.inject(ShowMessageService),
      toaster: TestBed.inject(ToasterService),
      events: TestBed.inject(EventEmitterService),
      // No navigation takes place. The event is all that listeners get to see of a page change.
      leavePage: () => router.events.next(new NavigationEnd(1, '/tabs/timeline', '/tabs/timeline')),
    };
  }

  describe('message state and its display', () => {
    it('shows errors and notices as alerts, each in its own', async () => {
      const { store, alerts, showMessages, pending } = start();
      // Dispatched before anything has subscribed, to check that a message already waiting in the
      // store is still shown.
      store.dispatch(new Message.ShowMessage('errorStartingApp', true));
      showMessages.initialize();
      showMessages.initialize();
      store.dispatch(new Message.ShowMessage('required'));
      await settle();
      // For arrays toMatchObject compares the length too, so an extra alert caused by the second
      // initialize() would fail here.
      expect(alerts).toMatchObject([
        {
          header: 'Fehler',
          subHeader: 'Folgender Fehler ist aufgetreten',
          message: 'Text zu errorStartingApp',
          buttons: [{ text: 'Schließen' }],
        },
        { message: 'Text zu required', buttons: [{ text: 'Schließen' }] },
      ]);
      // Extra properties do not disturb toMatchObject, so the missing heading of a plain notice
      // needs a check of its own.
      expect(alerts[1].header).toBeUndefined();
      expect(pending()).toBeUndefined();
    });

    it('inserts no scripts into an alert', async () => {
      // Angular's sanitizer warns on the console in development mode when it removes something,
      // which would only clutter the test output.
      vi.spyOn(console, 'warn').mockReturnValue();
      const { alerts, showMessages } = start();
      await showMessages.showAlert('<b>Hallo</b><script>alert(1)</script><img src="x" onerror="alert(1)">');
      // The script goes together with its content, while the image keeps its source and loses only
      // the event handler.
      expect(alerts[0].message).toBe('<b>Hallo</b><img src="x">');
    });

    it('leaves messages of a page to the page', () => {
      const { store, showMessages, pending, current } = start();
      // With the subscription running, the message stays pending because both of its flags are
      // false, not because nobody listens.
      showMessages.initialize();
      store.dispatch(new Message.ShowMessageAsPageValidation('required', true));
      expect(pending()).toEqual({ messageText: 'Text zu required', isError: true, showAsAlert: false, showAsToast: false, duration: 0 });
      store.dispatch(new Message.HidePageValidationMessage());
      expect(pending()).toEqual({ messageText: '', isError: false, showAsAlert: false, showAsToast: false, duration: 0 });
      expect(current()).toBeUndefined();
    });

    // An undefined duration lets the action's default of 5000 apply, which counts for Success
    // only. The 3000 given with SuccessPermanent must have no effect, so that toast is expected to
    // stay.
    it.each([
      { type: 'Success', duration: undefined, closesAfter: 5000 },
      { type: 'Success', duration: 800, closesAfter: 800 },
      { type: 'SuccessPermanent', duration: 3000, closesAfter: undefined },
      { type: 'Info', duration: undefined, closesAfter: undefined },
    ] as const)('shows a toast of type $type for $closesAfter ms', ({ type, duration, closesAfter }) => {
      const { store, showMessages, current, pending } = start();
      showMessages.initialize();
      store.dispatch(new Message.ShowMessageAsToast('Gesendet', type, duration));
      expect(pending()).toBeUndefined();
      // Stops one millisecond before the end: after 799 of 800 the toast is still there, and the
      // next step closes it. For a toast without an end, a million milliseconds serves as a long
      // time.
      vi.advanceTimersByTime((closesAfter ?? 1_000_000) - 1);
      expect(current()).toMatchObject({ message: 'Gesendet', type });
      vi.advanceTimersByTime(1);
      expect(current() === undefined).toBe(closesAfter !== undefined);
    });

    it('deletes a toast of an unknown type and shows the next', () => {
      const { store, showMessages, current, pending, toaster } = start();
      expect(() => toaster.presentToast('', 'Gesendet', 'Loud' as 'Info')).toThrow('ToastType not supported');
      showMessages.initialize();
      store.dispatch(new Message.ShowMessageAsToast('Gesendet', 'Loud' as 'Info'));
      // RxJS rethrows the error of a subscriber from a timer, so it comes out only when the timers
      // run. The message has been deleted all the same, and the subscription lives on for the next
      // toast.
      expect(() => vi.runAllTimers()).toThrow('ToastType not supported');
      expect([pending(), current()]).toEqual([undefined, undefined]);
      store.dispatch(new Message.ShowMessageAsToast('Gespeichert', 'Info'));
      expect(current()).toMatchObject({ message: 'Gespeichert' });
    });
  });

  describe('notices', () => {
    const told = (app: ReturnType<typeof start>) => (app.current() as PlainToast | undefined)?.message;
    // A notice counts as read after a second in sight followed by a user action. Neither the time
    // nor the action is enough alone.
    const read = ({ toaster }: ReturnType<typeof start>) => {
      vi.advanceTimersByTime(1000);
      toaster.noteUserAction();
    };
    // This helper and the next call the injected services themselves, so the tests also check that
    // an opened modal and a started loading display reach the toasts.
    const openPageAbove = () => TestBed.inject(ModalHandlerService).pushModal({ dismiss: async () => true });
    const startNextTry = () => TestBed.inject(LoadingService).presentLoading();

    it('are shown at once, and the one that was covered has the rest of its time afterwards', () => {
      const app = start();
      app.toaster.presentToast('', 'Gesendet');
      // Uses up 2000 of the 5000 ms of the first notice. The time for which the second one covers
      // it does not count, so 3000 are left: it is still there after 2999 and gone one millisecond
      // later.
      vi.advanceTimersByTime(2000);
      app.toaster.presentToast('', 'Gespeichert');
      expect(told(app)).toBe('Gespeichert');
      vi.advanceTimersByTime(5000);
      expect(told(app)).toBe('Gesendet');
      vi.advanceTimersByTime(2999);
      expect(told(app)).toBe('Gesendet');
      vi.advanceTimersByTime(1);
      expect(told(app)).toBeUndefined();
    });

    // Each entry is an event that makes a read notice give way. The last one must close its own
    // notice again, or 'Neu' would hide whether the earlier one is still there.
    it.each<{ after: string; go: (app: ReturnType<typeof start>) => unknown }>([
      { after: 'the next page', go: ({ leavePage }) => leavePage() },
      { after: 'a page above the menu', go: openPageAbove },
      { after: 'the next try', go: startNextTry },
      { after: 'the next notice', go: ({ toaster }) => (toaster.presentToast('', 'Neu'), toaster.closeActiveToast()) },
    ])('come back after $after unless they were in sight for a second before the user did something', ({ go }) => {
      const app = start();
      app.toaster.presentToast('', 'Nicht gespeichert', 'Error', 0);
      // One millisecond short of the time to read, so the action that follows does not count. The
      // minute after it brings no further action, which is why the notice survives the first go.
      vi.advanceTimersByTime(999);
      app.toaster.noteUserAction();
      vi.advanceTimersByTime(60_000);
      void go(app);
      expect(told(app)).toBe('Nicht gespeichert');
      // Now an action comes after enough time in sight, and the very same step removes the notice.
      read(app);
      void go(app);
      expect(told(app)).toBeUndefined();
    });

    it('of a success have their time on the next page, too', () => {
      const app = start();
      app.toaster.presentToast('', 'Gesendet');
      read(app);
      // Comes after 1000 of the 5000 ms. Having been read does not cut short a notice that closes
      // by itself.
      app.leavePage();
      expect(told(app)).toBe('Gesendet');
    });

    it('for which nobody waits stay until they are closed', () => {
      const app = start();
      app.showMessages.initialize();
      app.store.dispatch(new Message.ShowMessageAsToast('Nicht gesendet', 'Error', 'untilClosed'));
      // Has no effect yet: as long as a subject is 'untilClosed', isRead remains false, so the
      // next notice, page and try all leave it in place.
      read(app);
      app.toaster.presentToast('', 'Gespeichert');
      app.leavePage();
      void startNextTry();
      // Lets the time of 'Gespeichert' run out, so that the notice below it comes into sight
      // again.
      vi.advanceTimersByTime(5000);
      expect(told(app)).toBe('Nicht gesendet');
      // The result tells whether there was a notice to close, hence false for the second call
      // below.
      expect(app.toaster.closeActiveToast()).toBe(true);
      expect([told(app), app.toaster.closeActiveToast()]).toEqual([undefined, false]);
    });

    it('say of each thing only what holds now', () => {
      const app = start();
      // Without a duration the action's default of 5000 applies, which the state then turns into 0
      // because the type is Error.
      const tell = (text: string, about?: string, duration?: ToastDuration) =>
        app.store.dispatch(new Message.ShowMessageAsToast(text, 'Error', duration, about));
      app.showMessages.initialize();
      tell('Noch 5 Seiten', 'limits');
      tell('Nicht gesendet', 'invoice', 'untilClosed');
      // Shares its subject with the first text and takes its place. Withdrawing 'limits' therefore
      // uncovers 'Nicht gesendet', and 'Noch 5 Seiten' does not come back.
      tell('Keine Seite mehr', 'limits');
      expect(told(app)).toBe('Keine Seite mehr');
      app.toaster.withdrawToast('limits');
      expect(told(app)).toBe('Nicht gesendet');
      app.toaster.withdrawToast('invoice');
      expect(told(app)).toBeUndefined();
    });

    it('with equal texts are one, which holds for all that it tells of, and as firmly', () => {
      const app = start();
      const subjects = [
        ['letter', 'untilClosed'],
        ['invoice', 0],
      ] as const;
      // The equal texts make one notice with two subjects. The 'untilClosed' of the letter then
      // holds for the whole of it, although the invoice alone would give way once read.
      subjects.forEach(([about, duration]) => app.toaster.presentToast('', 'Es ist ein Fehler aufgetreten', 'Error', duration, about));
      read(app);
      void startNextTry();
      expect(told(app)).toBeDefined();
      // Leaves only the invoice with its 0. The reading from before was remembered while the
      // letter still held the notice, so the next try removes it without a further user action.
      app.toaster.withdrawToast('letter');
      expect(told(app)).toBeDefined();
      void startNextTry();
      expect(told(app)).toBeUndefined();
      subjects.forEach(([about]) => app.toaster.presentToast('', 'Gesendet', 'Info', 0, about));
      // Closing by hand ends the notice for both subjects at once, unlike a withdrawal, which
      // takes away one.
      app.toaster.closeActiveToast();
      expect(told(app)).toBeUndefined();
    });

    it('that must be closed are not for everybody at the login page, and come back at the next login', () => {
      const app = start();
      app.store.dispatch(new UserLoggedIn());
      // Differs from the next notice in its duration, and that decides what the login page may
      // show: the one with 0 remains in sight, the one with 'untilClosed' is held back.
      app.toaster.presentToast('', 'Adresse ändern: Ella', 'Error', 'untilClosed');
      app.toaster.presentToast('', 'Ihr Benutzerkonto ist gesperrt', 'Error', 0);
      app.store.dispatch(new UserLoggedOut());
      expect(told(app)).toBe('Ihr Benutzerkonto ist gesperrt');
      // With this one closed nothing is in sight, yet the other is kept and not deleted, as the
      // next login shows.
      app.toaster.closeActiveToast();
      expect(told(app)).toBeUndefined();
      app.store.dispatch(new UserLoggedIn());
      expect(told(app)).toBe('Adresse ändern: Ella');
    });

    it('use up no time while the app is in the background', () => {
      const app = start();
      app.toaster.presentToast('', 'Gesendet');
      app.store.dispatch(new ChangeAppActiveState(false));
      // Twelve times as long as the notice would last in the foreground. None of it counts, so it
      // still closes within 5000 ms of the return.
      vi.advanceTimersByTime(60_000);
      expect(told(app)).toBe('Gesendet');
      app.store.dispatch(new ChangeAppActiveState(true));
      vi.advanceTimersByTime(5000);
      expect(told(app)).toBeUndefined();
    });

    it('stay when the app itself clicks', () => {
      const app = start();
      app.toaster.presentToast('', 'Nicht gespeichert', 'Error', 0);
      // Only a user action is now lacking for the notice to be read. If the click below were taken
      // for one, leaving the page would remove the notice.
      vi.advanceTimersByTime(1000);
      document.body.click(); // not trusted, as the clicks of the menu's own
      app.leavePage();
      expect(told(app)).toBe('Nicht gespeichert');
    });

    it('can be closed by the program, which leaves a question alone', () => {
      const { toaster, current } = start();
      toaster.presentToast('', 'Gesendet', 'Info');
      toaster.presentToastWithYesNoButtons('Abmelden?', '', 'Menu', vi.fn(), vi.fn());
      // The question is in sight above the notice and can only be ended through its buttons or its
      // own closing method, so this call reports false.
      expect(toaster.closeActiveToast()).toBe(false);
      expect([current(), toaster.isToastWithYesNoButtonsOpen()]).toMatchObject([{ title: 'Abmelden?' }, true]);
    });
  });

  it('forgets every toast when another person signs in', async () => {
    const { toaster, current } = start();
    const owner = TestBed.inject(DataOwnerService);
    await owner.signedIn('mara@example.org');
    toaster.presentToast('', 'Rückfragen zu Ihren Dokumenten', 'SuccessPermanent');
    toaster.presentToastWithCloseButton('Hinweis', '', 'Page');
    // The same person again changes nothing. Only the different name below clears the toasts.
    await owner.signedIn('mara@example.org');
    expect(current()).toMatchObject({ title: 'Hinweis' });
    await owner.signedIn('jonas@example.org');
    // An undefined current toast means that the notice beneath the dialog is gone as well, since
    // it would otherwise have come into sight.
    expect([current(), toaster.isToastWithYesNoButtonsOpen(), toaster.closeActiveToast()]).toEqual([undefined, false, false]);
  });

  it.each<[string, boolean, (toaster: ToasterService) => void]>([
    ['a question', false, toaster => toaster.presentToastWithYesNoButtons('Löschen?', '', 'Page', vi.fn(), vi.fn())],
    ['a dialog with one button', true, toaster => toaster.presentToastWithAcceptButton('Hinweis', '', 'Page', vi.fn())],
    ['a notice', true, toaster => toaster.presentToast('', 'Gesendet', 'SuccessPermanent')],
  ])('leaves %s on the screen when the page is left: %s', async (_, stays, present) => {
    const { toaster, current, leavePage } = start();
    present(toaster);
    expect(current()).toBeDefined();
    leavePage();
    // A dialog with one button also counts as open here, so the expected pairs are false and false
    // for the question, true and true for the dialog, and true and false for the notice.
    expect([current() !== undefined, toaster.isToastWithYesNoButtonsOpen()]).toEqual([stays, stays && current()?.kind !== 'plain']);
  });

  describe('button toasts', () => {
    it.each([
      { button: 'emitYesNoToastOk', answers: ['yes'] },
      { button: 'emitYesNoToastCancel', answers: ['no'] },
      { button: 'emitYesNoToastAbort', answers: [] },
    ] as const)('run the action of $button once, then close', ({ button, answers }) => {
      const { toaster, events, trackPage, current } = start();
      const given: string[] = [];
      // Records whether the toast is still open while its action runs. The expected plain 'yes' or
      // 'no' thus proves that the action comes before the closing.
      const answer = (name: string) => () => given.push(`${name}${toaster.isToastWithYesNoButtonsOpen() ? '' : ' after closing'}`);
      toaster.presentToastWithYesNoButtons('Abmelden?', 'Wirklich?', 'Menu.Logout', answer('yes'), answer('no'));
      events[button]();
      // By now the toast has closed, so the second press must not run the action again.
      events[button]();
      expect(given).toEqual(answers);
      expect(current()).toBeUndefined();
      expect(trackPage.mock.calls).toEqual([['YesNoToast.Menu.Logout']]);
    });

    it.each([
      { end: 'emitYesNoToastOk', answer: 'yes' },
      { end: 'emitYesNoToastCancel', answer: 'no' },
      { end: 'emitYesNoToastAbort', answer: undefined },
    ] as const)('tell who waits that the answer is $answer', async ({ end, answer }) => {
      const { toaster, events } = start();
      const asked = toaster.ask('Widerrufen?', '', 'Page');
      // A question asked while another is open does not wait for its turn: it gets undefined at
      // once, the same answer as an abort. The first promise stays pending until its button event.
      expect(await toaster.ask('Noch eine Frage?', '', 'Page')).toBeUndefined();
      events[end]();
      expect(await asked).toBe(answer);
    });

    it('close although their action fails', () => {
      const { toaster, events } = start();
      const fail = () => {
        throw new Error('broken');
      };
      toaster.presentToastWithAcceptButton('Hinweis', '', 'Page', fail);
      events.emitYesNoToastOk();
      expect(toaster.isToastWithYesNoButtonsOpen()).toBe(false);
      // The error does not come back through the emit, which returns normally; it surfaces from a
      // timer once the toast has closed.
      expect(() => vi.runAllTimers()).toThrow('broken');
    });

    it('come before a notice, even one with the same text, which then has the rest of its time', () => {
      const { toaster, events, current } = start();
      toaster.presentToast('', 'Gleicher Text');
      vi.advanceTimersByTime(2000);
      // Covers the notice after 2000 of its 5000 ms and stops its clock, so 3000 are left once the
      // question is answered. The equal text does not merge the two, as they are of different
      // kinds.
      toaster.presentToastWithYesNoButtons('Abmelden?', 'Gleicher Text', 'Page', vi.fn(), vi.fn());
      vi.advanceTimersByTime(60_000);
      expect(current()).toMatchObject({ title: 'Abmelden?' });
      events.emitYesNoToastCancel();
      vi.advanceTimersByTime(2999);
      expect(current()).toMatchObject({ kind: 'plain', message: 'Gleicher Text' });
      vi.advanceTimersByTime(1);
      expect(current()).toBeUndefined();
    });

    it('with one button wait for the one that is open, unless it says the same; a question is dropped then', async () => {
      const { toaster, events, trackPage, current } = start();
      const [first, question, last] = [vi.fn(), vi.fn(), vi.fn()];
      // The next call says the same and adds nothing. The question after it is dropped because a
      // dialog is open, while 'Letzte' waits and comes up after this one.
      toaster.presentToastWithAcceptButton('Erste', 'Text', 'First', first);
      toaster.presentToastWithAcceptButton('Erste', 'Text', 'First', first);
      toaster.presentToastWithYesNoButtons('Frage', '', 'Question', question, question);
      toaster.presentToastWithAcceptButton('Letzte', 'Text', 'Last', last);
      for (const title of ['Erste', 'Letzte']) {
        expect(current()).toMatchObject({ title });
        events.emitYesNoToastOk();
        await settle();
      }
      expect(current()).toBeUndefined();
      expect([first, question, last].map(({ mock }) => mock.calls.length)).toEqual([1, 0, 1]);
      // Only dialogs that really appeared are tracked, so neither the repeated one nor the
      // question turns up here.
      expect(trackPage.mock.calls.flat()).toEqual(['AcceptToast.First', 'AcceptToast.Last']);
    });

    it.each([true, false])('accept with the close icon only when told so: %s', closeIconAccepts => {
      const { toaster, events } = start();
      const accept = vi.fn();
      toaster.presentToastWithAcceptButton('Hinweis', '', 'Page', accept, closeIconAccepts);
      // With true as the fifth argument the close icon runs the accept action, with false it
      // merely closes. The toast is gone in both cases.
      events.emitYesNoToastAbort();
      expect(accept).toHaveBeenCalledTimes(closeIconAccepts ? 1 : 0);
      expect(toaster.isToastWithYesNoButtonsOpen()).toBe(false);
    });

    it('leave the next one open when their action asked for it', async () => {
      const { toaster, events, current } = start();
      // The action closes its own toast and presents another before it returns. The closing that
      // follows an action must then spare 'Zweite'.
      toaster.presentToastWithAcceptButton('Erste', '', 'Page', () => {
        toaster.closeActiveToastWithYesNoButtons();
        toaster.presentToastWithCloseButton('Zweite', '', 'Page', true);
      });
      events.emitYesNoToastOk();
      await settle();
      expect(current()).toMatchObject({ title: 'Zweite', kind: 'close-only', position: 'toast-top-header-center' });
      expect(toaster.closeActiveToastWithYesNoButtons()).toBe(true);
      expect(toaster.closeActiveToastWithYesNoButtons()).toBe(false);
    });
  });
});
