/*
 * Runs the real consent page against a real store, with fakes for the agreement, content,
 * contract, loading, tracking and routing services. A shared opener fills the store, creates the
 * page and returns helpers that act on its DOM. The fakes write navigation and tracking into
 * lists, which the cases compare as a whole, so that a superfluous step fails as well as a missing
 * one. The cases cover giving and omitting the consent, failures, leaving early, the wait for what
 * follows, and the origin of the text.
 */
import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../testing/test-app';
import { ActivationCodeNavigationState } from '../../account/activation/activation-code-navigation-state.model';
import { ContentCardReaderService } from '../../backend/content/content-card-reader.service';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetEMailAndUserClearName } from '../../core/app-state/app.actions';
import { MessageState } from '../../core/messages/message.state';
import { LoadingService } from '../../core/overlay/loading.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { SetDistributionChannel } from '../../core/user-state/user.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { AgreementHandlerService } from './agreement-handler.service';
import { ConsentEvkPage } from './consent-evk.page';

/**
 * Common start of the content paths. The channel decides the ending, "broker" or "exclusive".
 */
const CONSENT = 'consentpages/consent-evk/consent-evk-teil1-';
const DEFAULT_CONSENT = '"D" Mit dieser Einwilligung nutze ich das Angebot der Valdoria Deutschland Krankenversicherung, mir Dokumente';
const WAIT = 'Wir laden Ihren Vertrag.';

/**
 * Whatever is left out falls back to the plainest case: no wish for a next page, no channel, and a
 * content service that finds nothing.
 */
interface Circumstances {
  wanted?: ActivationCodeNavigationState;
  channel?: string;
  /** What the content service answers, for the end of a path. */
  read?: (path: string) => Promise<unknown>;
}

describe('The consent to contract documents by e-mail', () => {
  async function open({ wanted, channel, read = async () => undefined }: Circumstances = {}) {
    const steps: string[] = [];
    const tracked: string[] = [];
    const track = (name: string) => void tracked.push(name);
    const setEvkAgreement = vi.fn(async () => {});
    const { store } = startTestApp([
      withNgxsFormPlugin(),
      provideIonic({}),
      { provide: AgreementHandlerService, useValue: { setEvkAgreement } },
      { provide: ContentCardReaderService, useValue: { readCard: read } },
      { provide: HealthContractHandlerService, useValue: { getAllInsuredPersons: () => undefined } },
      { provide: LoadingService, useValue: { isShown: () => false, presentLoading: async () => {}, dismissLoading: async () => {} } },
      { provide: WebtrekkService, useValue: { trackPage: track, trackAction: track } },
      {
        provide: RoutingHandlerService,
        useValue: {
          getRoutingExtrasState: () => wanted,
          hasPage: () => true,
          // Keeps just the first part of the route, which is enough to tell the pages apart.
          navigate: async ([page]: string[]) => void steps.push(page!),
          navigateBackToTabPage: async () => void steps.push('tab page'),
        },
      },
    ]);
    // Must come before the page is created, which reads the e-mail address once while it is
    // constructed. The ticked form value plays the former person on this device; the page's
    // constructor has to overwrite it.
    store.dispatch([
      new SetEMailAndUserClearName('lena@example.org', 'Lena Hartwig'),
      new SetDistributionChannel(channel),
      new UpdateFormValue({ path: 'userRegistration.consentEvkForm', value: { consentEvkAccepted: true } }),
    ]);
    const fixture = TestBed.createComponent(ConsentEvkPage);
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    // Ionic's router outlet gives this class to the pages it shows. There is no outlet here, so it
    // is set by hand.
    element.classList.add('ion-page');
    // Does not await the action itself, but lets the promises it has started settle and the view
    // render before anything is checked.
    const act = async (action: () => unknown) => {
      action();
      await settle();
      await fixture.whenStable();
    };
    return {
      element,
      steps,
      tracked,
      setEvkAgreement,
      act,
      /** How long it stays. Nothing for a message on the page. */
      notice: () => {
        const message = store.selectSnapshot(MessageState.messageData);
        return message?.showAsToast ? message.duration : undefined;
      },
      // Looked up anew at each call, because the form disappears once the page begins to wait.
      box: () => element.querySelector<HTMLInputElement>('[type=checkbox]')!,
      submit: () => element.querySelector('form')!.dispatchEvent(new Event('submit')),
      close: () => element.querySelector<HTMLElement>('[aria-label=schließen]')!.click(),
    };
  }

  it('is given by nobody who has not ticked the box, which is empty for the next person', async () => {
    const { element, steps, tracked, setEvkAgreement, act, box, submit } = await open();
    expect([box().checked, element.textContent]).toEqual([false, expect.stringContaining('lena@example.org')]);
    // Without the tick nothing is sent, yet the way goes on. The splice returns the steps so far
    // and empties the list, so the next check starts from nothing.
    await act(submit);
    expect([setEvkAgreement.mock.calls.length, steps.splice(0)]).toEqual([0, ['tab page']]);

    await act(() => element.querySelector<HTMLElement>('label .text')!.click());
    // Both events come in the same tick, so the second meets a running action. Three submits in
    // this case thus give two "CompleteRegistration" entries, one before the tick and one after
    // it.
    await act(() => (submit(), submit()));
    expect([setEvkAgreement.mock.calls.length, steps]).toEqual([1, ['tab page']]);
    const [confirmed, ticked] = ['ConsentEvkPage.CompleteRegistration', 'ConsentEvkPage.Evk.On'];
    expect(tracked).toEqual([confirmed, ticked, confirmed]);
  });

  it('can be given again after a failure, or left out', async () => {
    const { element, steps, setEvkAgreement, act, box, submit, close } = await open({ wanted: { continueToDocumentConsent: true } });
    setEvkAgreement.mockRejectedValue('150');
    await act(() => box().click());
    await act(submit);
    expect([steps, box().checked]).toEqual([[], true]);
    expect(element.querySelector('[role=alert]')?.textContent.trim()).not.toBe('');
    // The X goes on without asking for the agreement again: the one call counted is the failed
    // submit. Two clicks lead to one step.
    await act(() => (close(), close()));
    expect([steps, setEvkAgreement.mock.calls.length]).toEqual([['/digital-document-consent'], 1]);
  });

  it.each([
    { answer: 'failure', toast: 'untilClosed' },
    { answer: 'success', toast: undefined },
  ])('leads nobody on who has left the page meanwhile, and tells only of a failure: $answer', async ({ answer, toast }) => {
    const { element, steps, setEvkAgreement, act, box, submit, notice } = await open();
    let reply = () => {};
    // The function given to a Promise runs at once, so reply is already the real one when the page
    // has merely been handed the pending answer.
    setEvkAgreement.mockReturnValue(new Promise((resolve, reject) => (reply = answer === 'failure' ? () => reject('150') : resolve)));
    await act(() => box().click());
    await act(submit);
    // Stands for leaving while the request is still open. The component lives on, so its handling
    // of the late answer can be observed.
    element.dispatchEvent(new Event('ionViewWillLeave'));
    await act(reply);
    expect([steps, notice()]).toEqual([[], toast]);
  });

  it.each(['submit', 'close'] as const)('tells what to wait for after "%s", and the next X ends the wait', async way => {
    // The rest is gathered in one object so that the case can call submit or close by its name.
    const { element, steps, act, ...page } = await open({ wanted: { continueToCertificate: true } });
    expect(element.textContent).not.toContain(WAIT);
    // Only setTimeout is under control. The page ignores further taps for 600 ms after the wait
    // has begun: the X at 400 ms changes nothing, the one at 800 ms returns to the tab page.
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    // Registered before the first check, so the real timers come back even if the case fails.
    onTestFinished(() => void vi.useRealTimers());
    page[way]();
    await vi.advanceTimersByTimeAsync(400);
    page.close(); // the second half of a double tap
    await vi.advanceTimersByTimeAsync(400);
    expect([steps, element.querySelector('form')]).toEqual([[], null]);
    expect(element.querySelector('[role=status]')?.textContent).toContain(WAIT);
    page.close();
    // Adds no time, but lets the pending promises run on.
    await vi.advanceTimersByTimeAsync(0);
    expect(steps).toEqual(['tab page']);
  });

  describe('has its words', () => {
    const article = { title: 'Per E-Mail?', text: 'Ja, gerne', suppressable: true };

    // In the first row the promise never settles, so the page must show its own words without
    // waiting. In the last one the text is a blank, which a mere test for truthiness would accept.
    it.each([
      { service: 'is silent', read: () => new Promise(() => {}) },
      { service: 'fails', read: async () => Promise.reject(new Error('NO_INTERNET')) },
      { service: 'has no article', read: async () => undefined },
      { service: 'has an empty one', read: async () => ({ ...article, text: ' ' }) },
    ])('when the content service $service', async ({ read }) => {
      const { element } = await open({ read });
      expect(element.textContent).toContain(DEFAULT_CONSENT);
      expect(element.textContent).toContain('Meine vorstehenden Erklärungen kann ich jederzeit widerrufen');
    });

    it.each([
      { channel: undefined, path: `${CONSENT}broker` },
      { channel: 'E', path: `${CONSENT}exclusive` },
    ])('from the editors for the channel $channel', async ({ channel, path }) => {
      // Answers for the expected path alone. If the page asked for the other channel's text, it
      // would fall back to its own words and the case would fail.
      const { element } = await open({ channel, read: async asked => (asked === path ? article : undefined) });
      expect(element.querySelector('label')?.textContent.trim()).toBe(article.text);
    });

    it('which stay as they were when somebody has agreed to them', async () => {
      let arrive = (_: unknown): void => {};
      // Catches the answer for the consent text alone; requests for other paths stay open
      // throughout the case.
      const { element, act, box } = await open({ read: path => new Promise(resolve => path.startsWith(CONSENT) && (arrive = resolve)) });
      const words = () => element.querySelector('label')!.textContent;
      // Ticked first, then the article arrives: the label keeps the words that were agreed to.
      // Taking the tick away lets the newer text through.
      await act(() => box().click());
      await act(() => arrive(article));
      expect(words()).toContain(DEFAULT_CONSENT);
      await act(() => box().click());
      expect(words()).toContain(article.text);
    });
  });
});
