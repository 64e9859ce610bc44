/*
 * Uses the contact form as a person would, by typing, ticking, sending, closing and opening it
 * again, and compares what is shown, sent and kept. The store and its form plugin are real, so a
 * message outlives the page that it was typed on; sending, questions and navigation are replaced
 * by doubles that record their calls. Most cases turn on time: what happens to the message when
 * the page is left, opened anew or signed out of before the answer is there.
 */
import { ComponentFixture } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { createComponent } from '../../../../testing/create-component';
import { openModalPage } from '../../../../testing/modal-page';
import { settle } from '../../../../testing/test-app';
import { HealthContract } from '../../../backend/contracts/contracts.model';
import { SetEMailAndUserClearName } from '../../../core/app-state/app.actions';
import { MessageState } from '../../../core/messages/message.state';
import { ToasterService } from '../../../core/messages/toaster.service';
import { LoadingService } from '../../../core/overlay/loading.service';
import { SetSelectedSupportTopic, UserLoggedOut } from '../../../core/session-state/session.actions';
import { SetAuthLevel, SetHealthContractsData } from '../../../core/user-state/user.actions';
import { MenuHelper } from '../../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { AppSupportRequestHandlerService } from '../app-support-request-handler.service';
import { SupportState } from '../support.state';
import { ContactFormPage } from './contact-form.page';

/**
 * The expired contract must not be filled in, so the field is expected to read "1; 3".
 */
const CONTRACTS: HealthContract[] = [
  { contractNumber: '1', expired: false },
  { contractNumber: '2', expired: true },
  { contractNumber: '3', expired: false },
];
type Answer = 'yes' | 'no' | undefined;

describe('ContactFormPage', () => {
  // Opens the page for a topic, with the reply that a question will get, the login level and the
  // contracts of the user. Without a topic none is selected.
  async function open(
    topic?: string,
    { answer, level = '2', contracts = CONTRACTS }: { answer?: Answer; level?: string; contracts?: HealthContract[] } = {},
  ) {
    const steps: string[] = [];
    // Makes a double that writes down its name, so that a test sees which navigation took place
    // and how often.
    const note = (step: string) => async () => void steps.push(step);
    const ask = vi.fn<(title: string) => Promise<Answer>>(async () => answer);
    const sendAppSupportRequest = vi.fn(async (_withClientData: boolean, _withLogs: boolean): Promise<void> => {});
    const page = await openModalPage(ContactFormPage, {
      inputs: { calledFromMenu: true },
      providers: [
        withNgxsFormPlugin(),
        { provide: AppSupportRequestHandlerService, useValue: { sendAppSupportRequest } },
        { provide: LoadingService, useValue: { presentLoading: async () => {}, dismissLoading: async () => {} } },
        { provide: ToasterService, useValue: { ask, isToastWithYesNoButtonsOpen: () => false, withdrawToast: () => {} } },
        { provide: MenuHelper, useValue: { closeMenuAndAllOverlays: note('close'), onManualBackButtonClickedEvent: note('back') } },
        {
          provide: RoutingHandlerService,
          useValue: { clearContactPageCalledFromRoute: () => {}, clearFaqPageCalledFromRoute: () => {} },
        },
      ],
      before: store =>
        store.dispatch([
          new SetEMailAndUserClearName('mara@example.org'),
          new SetAuthLevel(level),
          new SetHealthContractsData(contracts),
          ...(topic ? [new SetSelectedSupportTopic({ id: topic })] : []),
        ]),
    });
    // Reopening puts a new fixture in this variable. The helpers below look it up at each call and
    // so work on the page that is open now; the fixture handed out with the page remains the first
    // one.
    let fixture: ComponentFixture<unknown> = page.fixture;
    const enter = async () => {
      // No Ionic outlet shows the page here, so the hook for entering has to be called by hand.
      (fixture as ComponentFixture<ContactFormPage>).componentInstance.ionViewWillEnter();
      await settle();
      await fixture.whenStable();
    };
    await enter();
    const element = (): HTMLElement => fixture.nativeElement;
    const field = (name: string) => element().querySelector<HTMLInputElement>(`#${name}Id`)!;
    const box = () => element().querySelector<HTMLInputElement>('input[type=checkbox]')!;
    return {
      ...page,
      box,
      steps,
      ask,
      sendAppSupportRequest,
      field,
      text: () => element().textContent,
      // The expected lists rely on this order: scope, concern, contract number, e-mail, mobile
      // number.
      values: () => ['contactScope', 'concern', 'contractNumber', 'email', 'mobileNumber'].map(name => field(name).value),
      labelOf: (name: string) => element().querySelector(`label[for=${name}Id]`)!.textContent,
      canSend: () => !element().querySelector<HTMLIonButtonElement>('#submitButtonId')!.disabled,
      type: async (name: string, text: string) => {
        // Setting the value alone goes unnoticed by Angular; the form takes it over with the input
        // event.
        field(name).value = text;
        field(name).dispatchEvent(new Event('input'));
        await fixture.whenStable();
      },
      submit: async () => {
        // The event goes to the form itself, as with the return key, so a disabled button does not
        // hold it back. The page has to refuse on its own.
        element().querySelector('form')!.dispatchEvent(new Event('submit'));
        await settle();
        await fixture.whenStable();
      },
      leave: () => fixture.destroy(),
      // The store stays the same, so the new page finds what the old one left there.
      reopen: async () => {
        fixture.destroy();
        fixture = createComponent(ContactFormPage, { calledFromMenu: true });
        await fixture.whenStable();
        await enter();
      },
      message: () => page.store.selectSnapshot(MessageState.messageData)?.messageText,
    };
  }

  // Some topics settle the scope or leave it open without a question; for others the answer
  // decides. Where isContract is set, contract number and e-mail are mandatory and their labels
  // lose the "(optional)".
  it.each<{ topic?: string; answer?: Answer; asks: boolean; scope: string; isContract: boolean }>([
    { topic: 'contractDontAsk', asks: false, scope: 'Vertrag', isContract: true },
    { topic: 'postbox', asks: false, scope: 'Postfach', isContract: false },
    { topic: 'appSupport', asks: false, scope: '', isContract: false },
    { topic: 'health', answer: 'yes', asks: true, scope: 'Gesundheit', isContract: true },
    { topic: 'serviceRequestDetails', answer: 'no', asks: true, scope: 'Postfach', isContract: false },
    { topic: undefined, answer: undefined, asks: true, scope: '', isContract: false },
  ])('opens for "$topic", answered with $answer', async ({ topic, answer, asks, scope, isContract }) => {
    const { ask, values, labelOf, type, canSend, submit, sendAppSupportRequest } = await open(topic, { answer });
    expect(ask).toHaveBeenCalledTimes(asks ? 1 : 0);
    expect(values()).toEqual([scope, '', '1; 3', 'mara@example.org', '']);
    const optional = isContract ? '' : ' (optional)';
    expect([labelOf('contractNumber'), labelOf('email')]).toEqual([`Versicherungsnummer${optional}`, `E-Mail-Adresse${optional}`]);

    await type('concern', 'Hilfe');
    // The detour over "Postfach", which needs no e-mail, shows that the rules follow each change
    // of scope. With the e-mail empty, going back to "Gesundheit" blocks the sending, "Postfach"
    // allows it, and an empty scope blocks it because the scope itself is missing.
    await type('contactScope', 'Postfach');
    await type('contactScope', scope);
    await type('email', '');
    expect(canSend()).toBe(!!scope && !isContract);
    await submit();
    // The first flag stands for the client data, the second for the consent to send the logs,
    // which nobody has ticked here.
    expect(sendAppSupportRequest.mock.calls).toEqual(scope && !isContract ? [[true, false]] : []);
  });

  it('says what is missing when the return key sends an empty form', async () => {
    const { submit, text, sendAppSupportRequest } = await open('appSupport', { level: '1' });
    await submit();
    // The pattern also fixes the order: the missing choice is named before the empty text.
    expect(text()).toMatch(/Bitte treffen Sie eine Auswahl.*Dieses Feld darf nicht leer sein/);
    expect(sendAppSupportRequest).not.toHaveBeenCalled();
  });

  it('sends what was typed last, once, and is empty for the next question', async () => {
    const { store, type, field, box, submit, sendAppSupportRequest, text, reopen, values } = await open('negativeAppRating');
    expect(text()).toContain('Ihr Feedback');
    const concerns: string[] = [];
    // The real service reads the message from the store, so the double looks there at the moment
    // of sending. A value that arrives later would be lost.
    sendAppSupportRequest.mockImplementation(async () => void concerns.push(store.selectSnapshot(SupportState.contactFormModel).concern));
    await type('contactScope', 'Sonstiges');
    field('contactScope').dispatchEvent(new Event('blur'));
    box().click();
    await type('concern', 'Zu langsam');
    // Both events are fired before either call begins to wait, like a double tap; a single request
    // may come of it.
    await Promise.all([submit(), submit()]);
    expect([concerns, sendAppSupportRequest.mock.calls]).toEqual([['Zu langsam'], [[true, true]]]);
    expect(text()).toContain('Unser Support-Team meldet sich');
    await reopen();
    // The message, the scope and the consent are gone, while contracts and e-mail are filled in
    // again from the user's data.
    expect([...values(), box().checked]).toEqual(['', '', '1; 3', 'mara@example.org', '', false]);
  });

  it('keeps the message after a failure, and for whoever steps back, but never the consent', async () => {
    const { type, box, submit, sendAppSupportRequest, message, reopen, values } = await open('postbox', { level: '1' });
    // Only the first attempt fails; the one after reopening goes through.
    sendAppSupportRequest.mockRejectedValueOnce(new Error('TIMEOUT'));
    await type('contractNumber', '77');
    box().click();
    await type('concern', 'Wo ist mein Brief?');
    await submit();
    expect([sendAppSupportRequest.mock.calls.length, !!message()]).toEqual([1, true]);
    await reopen();
    // The box was ticked before the failure and is empty now, so the second attempt goes out
    // without the logs although the rest of the form was kept.
    expect([...values(), box().checked]).toEqual(['Postfach', 'Wo ist mein Brief?', '77', 'mara@example.org', '', false]);
    await submit();
    expect(sendAppSupportRequest).toHaveBeenLastCalledWith(true, false);
  });

  describe('when the answer comes late', () => {
    // Sends a message and returns while the request is still open. The promise hands over its
    // resolve function at once, and the test calls it when the answer is due.
    async function sendAndWait() {
      const page = await open('postbox');
      let answer = (): void => {};
      page.sendAppSupportRequest.mockReturnValue(new Promise(resolve => (answer = resolve)));
      await page.type('concern', 'Wo ist mein Brief?');
      await page.submit();
      return {
        ...page,
        // Resolves the request, then waits until the page and the store have dealt with it.
        answer: async () => (answer(), settle()),
        kept: () => page.store.selectSnapshot(SupportState.contactFormModel).concern,
      };
    }

    it('tells whoever has left the page that the message was sent, and does not offer it again', async () => {
      const { leave, answer, kept, message } = await sendAndWait();
      leave();
      // Leaving alone does not clear the message, since the sending could still fail. It goes with
      // the successful answer, which is told by a message because the page is no longer there.
      expect(kept()).toBe('Wo ist mein Brief?');
      await answer();
      expect([kept(), message()]).toEqual(['', expect.stringContaining('Ihre Nachricht wurde gesendet')]);
    });

    // The reopened form first shows the message that is on its way. If it is untouched when the
    // answer comes, it is cleared; if something else was typed meanwhile, that is a new question
    // and stays. Either way the form remains in view and does not turn into the confirmation.
    it.each([
      { typed: '', left: '' },
      { typed: 'Noch eine Frage', left: 'Noch eine Frage' },
    ])('leaves "$left" in the next form, where "$typed" was typed', async ({ typed, left }) => {
      const { reopen, type, answer, text, values } = await sendAndWait();
      await reopen();
      if (typed) {
        await type('concern', typed);
      }
      await answer();
      expect([values(), text()]).toEqual([['Postfach', left, '1; 3', 'mara@example.org', ''], expect.stringContaining('Kontaktformular')]);
    });

    it('says nothing to whoever has signed out', async () => {
      const { store, answer, text, message } = await sendAndWait();
      // The answer now belongs to a session that is over, so neither a message nor the
      // confirmation may appear.
      store.dispatch(new UserLoggedOut());
      await answer();
      expect([message(), text()]).toEqual([undefined, expect.stringContaining('Kontaktformular')]);
    });
  });

  it('asks before it throws a message away', async () => {
    const { store, press, ask, steps, type, leave } = await open('postbox');
    await press('schliessen');
    // With no message typed there is nothing to lose, and the page closes without asking. Taking
    // the steps out of the list leaves it empty, so the next check sees only what is new.
    expect([steps.splice(0), ask.mock.calls.length]).toEqual([['close'], 0]);
    await type('concern', 'Wo ist mein Brief?');
    // A question that goes away unanswered counts like a "no": the page stays open.
    for (const answer of ['no', undefined, 'yes'] as const) {
      ask.mockResolvedValueOnce(answer);
      await press('schliessen');
      expect(steps.splice(0)).toEqual(answer === 'yes' ? ['close'] : []);
    }
    leave();
    // After the "yes" and the leaving, the stored form has to be empty and unchanged, or the
    // discarded message would be back at the next opening.
    expect(store.selectSnapshot(SupportState.contactForm)).toMatchObject({ model: { concern: '' }, dirty: false });
  });

  it.each([
    { typed: '', shown: '1; 3' },
    { typed: '77', shown: '77' },
  ])('fills in contracts that are read later, but never over "$typed"', async ({ typed, shown }) => {
    // The page opens before any contract is known, so the field is empty until the store gets
    // them. What was typed by then has precedence: "77" stays, an empty field becomes "1; 3".
    const { store, fixture, type, values } = await open('postbox', { contracts: [] });
    if (typed) {
      await type('contractNumber', typed);
    }
    store.dispatch(new SetHealthContractsData(CONTRACTS));
    await fixture.whenStable();
    expect(values()[2]).toBe(shown);
  });
});
