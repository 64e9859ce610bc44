/*
 * Exercises the feedback form from input to toast, with the real store and form plugin but a
 * stubbed adapter, loading cover and menu. The local open() builds the page and returns helpers
 * that act on the DOM; the stubs write into one shared list of steps, so the tests can check what
 * happened and in which order. Later cases hold the answer back with a Subject, to leave the page
 * or sign out before it comes. The last test covers the dispatcher page that leads to the form.
 */
import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { Subject, of, throwError } from 'rxjs';
import { createComponent } from '../../../testing/create-component';
import { openModalPage } from '../../../testing/modal-page';
import { settle } from '../../../testing/test-app';
import { AppFeedbackAdapterService } from '../../backend/app-support/app-feedback-adapter.service';
import { AppFeedback } from '../../backend/app-support/app-support.model';
import { MessageState } from '../../core/messages/message.state';
import { ShowMessageService } from '../../core/messages/show-message.service';
import { ToastList } from '../../core/messages/toast-list';
import { LoadingService } from '../../core/overlay/loading.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SetSelectedSupportTopic, UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { MenuPageTopicHandlerService } from '../topics/menu-page-topic-handler.service';
import { FeedbackDispatcherPage } from './feedback-dispatcher.page';
import { FeedbackPage } from './feedback.page';
import { FeedbackState } from './feedback.state';

/**
 * Has to match what FeedbackState writes on a reset, since whole models are compared with it.
 */
const emptyForm = (feedbackScore: number) => ({ feedbackScore, feedbackText: '', feedbackScope: '', allowContact: false });

describe('FeedbackPage', () => {
  async function open(inputs: { calledFromMenu?: boolean; presetValue?: number } = { calledFromMenu: true }) {
    const steps: string[] = [];
    // Makes a stub that records its name when called and returns a resolved promise, so code that
    // awaits it goes on.
    const note = (step: string) => async () => void steps.push(step);
    // Succeeds by default; tests that need a failure or a late answer override the return value.
    const createAppFeedback = vi.fn((_: AppFeedback) => of<unknown>({}));
    const page = await openModalPage(FeedbackPage, {
      inputs,
      // Somebody has to be signed in, because the outcome of a request is not told after signing
      // out, as the last table shows.
      before: store => store.dispatch(new UserLoggedIn()),
      providers: [
        withNgxsFormPlugin(),
        { provide: AppFeedbackAdapterService, useValue: { createAppFeedback } },
        { provide: RoutingHandlerService, useValue: {} },
        { provide: UrlOpenerService, useValue: {} },
        { provide: LoadingService, useValue: { presentLoading: note('cover'), dismissLoading: note('uncover') } },
        {
          provide: MenuHelper,
          useValue: {
            onManualBackButtonClickedEvent: note('back'),
            onCloseButtonClickedEvent: note('close'),
            closeAllOverlays: note('close pages'),
          },
        },
      ],
    });
    const { store, fixture, element } = page;
    // Value and event are set synchronously, before the first await. A caller that does not wait
    // for the promise has therefore still made the input. The event is needed because assigning
    // the value alone tells Angular nothing.
    const enter = async (field: string, value: string) => {
      const input = element.querySelector<HTMLInputElement>(field)!;
      input.value = value;
      input.dispatchEvent(new Event('input'));
      await fixture.whenStable();
    };
    // The list has to be rendered before an option can be found, hence the wait after opening it.
    // The text is compared exactly, so '' picks the blank entry.
    const choose = async (scope: string) => {
      element.querySelector<HTMLElement>('[role=combobox]')!.click();
      await fixture.whenStable();
      [...element.querySelectorAll<HTMLElement>('[role=option]')].find(option => option.textContent.trim() === scope)!.click();
      await fixture.whenStable();
    };
    return {
      ...page,
      steps,
      createAppFeedback,
      enter,
      choose,
      // The least that makes the form valid; the score keeps its preset value.
      fill: async () => {
        await choose('Vertrag');
        await enter('textarea', 'Gut');
      },
      // Raises the event on the form instead of pressing the button, so an attempt is possible
      // even while the button is disabled, as with the return key.
      submit: async () => {
        element.querySelector('form')!.dispatchEvent(new Event('submit'));
        await settle();
        await fixture.whenStable();
      },
      canSend: () => !element.querySelector<HTMLButtonElement>('#submitButtonId')!.disabled,
      highlighted: () => element.querySelector('.chosen')?.textContent,
      // Gives one text per message element, '' where nothing is wrong, so joining them to '' means
      // that no field complains.
      messages: () => [...element.querySelectorAll('app-field-validation-message')].map(message => message.textContent.trim()),
      model: () => store.selectSnapshot(FeedbackState.feedbackFormModel),
      toast: () => store.selectSnapshot(MessageState.messageData),
    };
  }

  // An undefined preset value must end up as 10, while 5 is kept; the back button exists only when
  // the page was called from the menu.
  it.each([
    { inputs: { calledFromMenu: true, presetValue: undefined }, score: 10, ways: ['zurück', 'schliessen'], steps: ['back', 'close'] },
    { inputs: { calledFromMenu: false, presetValue: 5 }, score: 5, ways: ['schliessen'], steps: ['close'] },
  ])('begins with the score $score, and has the ways out $ways', async ({ inputs, score, ways, steps: taken }) => {
    const { element, highlighted, model, buttons, press, steps } = await open(inputs);
    // The slider and the highlighted number are drawn separately, so both are compared with the
    // score.
    expect([element.querySelector<HTMLInputElement>('[type=range]')!.value, highlighted()]).toEqual([`${score}`, `${score}`]);
    expect(model()).toEqual(emptyForm(score));
    expect(buttons().filter(name => ['zurück', 'schliessen'].includes(name))).toEqual(ways);
    for (const way of ways) {
      await press(way);
    }
    expect(steps).toEqual(taken);
  });

  it('can be sent with a text and what it is about, and tells what is missing', async () => {
    const { element, enter, choose, submit, canSend, messages, createAppFeedback } = await open();
    // The button is disabled from the start, yet no field complains before the first attempt to
    // send.
    expect([canSend(), messages().join('')]).toEqual([false, '']);
    await submit(); // with the return key
    expect(messages()).toEqual(['Bitte treffen Sie eine Auswahl', expect.stringMatching(/./), '']);
    expect(createAppFeedback).not.toHaveBeenCalled();

    await choose('Postfach');
    expect(canSend()).toBe(false);
    // 1000 characters are exactly the limit: the counter reaches 0 and the form can still be sent.
    await enter('textarea', 'x'.repeat(1000));
    expect([canSend(), element.querySelector('.counter')!.textContent.trim(), messages().join('')]).toEqual([true, '0', '']);
    // Going back to the blank entry makes the form incomplete again, although the text is still
    // there.
    await choose('');
    expect(canSend()).toBe(false);
  });

  it('sends what was entered last, once for two taps, and thanks above the menu', async () => {
    const { fixture, fill, enter, submit, createAppFeedback, highlighted, messages, model, steps, toast, tracked } = await open();
    await fill();
    // Without a pause between them
    void enter('textarea', 'Gut!');
    void enter('[type=range]', '3');
    // Both attempts start before either has an answer, so a single call of the adapter shows that
    // the second was held back.
    await Promise.all([submit(), submit()]);
    expect(createAppFeedback).toHaveBeenCalledOnce();
    // The text is 'Gut!' and not the earlier 'Gut', so the latest input had reached the store
    // before the payload was built. The score 3 arrives padded as '03'.
    expect(createAppFeedback.mock.lastCall![0]).toMatchObject({ feedbackText: 'Gut!', feedbackScore: '03', feedbackScope: 'Vertrag' });
    await vi.waitFor(() =>
      expect(toast()).toMatchObject({ messageText: expect.stringContaining('Vielen Dank'), toastType: 'SuccessPermanent' }),
    );
    await fixture.whenStable();
    // The cover is lifted before the pages close, and the form is back at the default score, since
    // no preset value was given.
    expect([steps, model(), highlighted()]).toEqual([['cover', 'uncover', 'close pages'], emptyForm(10), '10']);
    expect(messages().join('')).toBe(''); // about the form that is empty again
    expect(tracked).toContain('FeedbackPage.feedback.Send');
  });

  it('keeps everything after a failure, for another attempt', async () => {
    const { fill, submit, createAppFeedback, model, steps, toast } = await open();
    await fill();
    // Fails once only; the second attempt gets the default answer and succeeds.
    createAppFeedback.mockReturnValueOnce(throwError(() => '150'));
    await submit();
    // No 'close pages' among the steps: after a failure the page stays open with its text.
    expect([toast()?.toastType, model().feedbackText, steps]).toEqual(['Error', 'Gut', ['cover', 'uncover']]);
    await submit();
    expect([createAppFeedback.mock.calls.length, toast()?.toastType, steps.at(-1)]).toEqual([2, 'SuccessPermanent', 'close pages']);
  });

  it('takes back that it has failed, once it has arrived from a page that was opened again', async () => {
    const { store, fixture, fill, submit, createAppFeedback } = await open();
    // Once initialised, the service passes messages on to the ToastList, which is read here
    // instead of MessageState.
    TestBed.inject(ShowMessageService).initialize();
    const toasts = TestBed.inject(ToastList);
    const late = new Subject<unknown>();
    createAppFeedback.mockReturnValueOnce(late);
    await fill();
    await submit();
    // Kept before the page is destroyed, because the next page empties the form when it starts.
    // The same text is needed again for the second attempt.
    const written = store.selectSnapshot(FeedbackState.feedbackFormModel);
    fixture.destroy();
    late.error('150');
    await settle();
    expect(toasts.current()?.message).toMatch(/^<b>Ihre Meinung zur App</);

    const nextPage = createComponent(FeedbackPage, {});
    await nextPage.whenStable();
    // Goes through the form plugin, under the same path as the page's formPath, so that the bound
    // controls take over the values.
    store.dispatch(new UpdateFormValue({ path: 'feedback.feedbackForm', value: written }));
    await nextPage.whenStable();
    nextPage.nativeElement.querySelector('form').dispatchEvent(new Event('submit'));
    await vi.waitFor(() => expect(toasts.current()?.message).toMatch(/^Vielen Dank/));
    // With the thanks removed nothing may come up behind them; a failure message still waiting
    // would show here.
    toasts.remove(toasts.current()!);
    expect(toasts.current()).toBeUndefined();
  });

  // Leaving the page does not silence the outcome, signing out does. A failure that came in the
  // meantime is told after the next sign-in.
  it.each([
    { meanwhile: 'left the page', fails: false, told: 'SuccessPermanent' },
    { meanwhile: 'left the page', fails: true, told: 'Error' },
    { meanwhile: 'signed out', fails: false, told: undefined },
    { meanwhile: 'signed out', fails: true, told: undefined },
    { meanwhile: 'signed out and in again', fails: true, told: 'Error' },
  ])('closes nothing for who has $meanwhile, and tells $told', async ({ meanwhile, fails, told }) => {
    const { store, fixture, fill, submit, createAppFeedback, steps, toast } = await open();
    const answer = new Subject<unknown>();
    createAppFeedback.mockReturnValue(answer);
    await fill();
    await submit();
    // Matches both 'signed out' and 'signed out and in again'; the second part of the latter
    // follows after the answer.
    if (meanwhile.startsWith('signed out')) {
      store.dispatch(new UserLoggedOut());
    }
    fixture.destroy();
    // The cover is already lifted while the answer is still pending.
    expect(steps).toEqual(['cover', 'uncover']);
    if (fails) {
      answer.error('150');
    } else {
      answer.next({});
    }
    await settle();
    if (meanwhile.endsWith('in again')) {
      // Nothing is shown between the failure and the new sign-in; only then does the message
      // appear.
      expect(toast()?.toastType).toBeUndefined();
      store.dispatch(new UserLoggedIn());
      await settle();
      expect(toast()?.messageText).toMatch(/^<b>Ihre Meinung zur App</);
    }
    expect([toast()?.toastType, steps]).toEqual([told, ['cover', 'uncover']]);
  });
});

it('FeedbackDispatcherPage leads to the form and to the customer service', async () => {
  const steps: unknown[] = [];
  const { store, press, tracked } = await openModalPage(FeedbackDispatcherPage, {
    inputs: { calledFromMenu: true, presetValue: undefined },
    providers: [
      { provide: MenuHelper, useValue: {} },
      {
        provide: MenuPageTopicHandlerService,
        useValue: {
          openFeedbackPage: (...details: unknown[]) => steps.push(details),
          // Reads the topic at the moment the contact page would open, which shows that it was set
          // beforehand.
          openContactPage: () => steps.push(store.selectSnapshot(SessionState.selectedSupportTopic)),
        },
      },
    ],
    // Starts with another topic that has a cmsId, so the final comparison also proves that nothing
    // of it is left.
    before: store => store.dispatch(new SetSelectedSupportTopic({ id: 'general', cmsId: 'faq' })),
  });
  await press('Zum Feedbackformular');
  await press('Kundenservice kontaktieren');
  expect([steps, tracked]).toEqual([[['none', undefined], { id: 'feedback' }], []]);
});
