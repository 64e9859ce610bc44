/*
 * Runs the consent page against a fake consent service and a fake content reader, while store,
 * toasts and loading overlay come from the test app. start() opens the page and returns helpers
 * for the two steps a user takes: giving the consent and then closing the toast that confirms it.
 * The cases cover success, a failed attempt, a page closed or a user logged out while the request
 * is under way, and a statement that cannot be loaded.
 */
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { openModalPage } from '../../../testing/modal-page';
import { settle } from '../../../testing/test-app';
import { CmsReaderService } from '../../backend/content/cms-reader.service';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { MessageState } from '../../core/messages/message.state';
import { ToastList } from '../../core/messages/toast-list';
import { LoadingService } from '../../core/overlay/loading.service';
import { UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { AgreementHandlerService } from '../../menu/consents/agreement-handler.service';
import { BkvDseModalPage } from './bkv-dse-modal.page';

/**
 * The table is there on purpose: the page passes the text through formatTableTags, and the first
 * test looks for the class which that adds.
 */
const ARTICLE = { id: 5, type: 'CMArticle', title: 'Ihre Daten', detailText: '<table><tr><td>Zweck</td></tr></table>' };

describe('BkvDseModalPage', () => {
  // By default the reader delivers the article; a test may hand in another stream, even a failing
  // one.
  async function start(content = of<unknown>({ data: { content: { inetArticleByPath: ARTICLE } } })) {
    // Both calls succeed unless a test overrides them, so a single rejection is followed by
    // success on the next try.
    const consents = { setDseAgreement: vi.fn(async () => true), checkDseAgreement: vi.fn(async () => {}) };
    const getContent = vi.fn(() => content);
    const modal = await openModalPage(BkvDseModalPage, {
      providers: [
        { provide: AgreementHandlerService, useValue: consents },
        { provide: CmsReaderService, useValue: { getContent, cmsHostName: '' } },
      ],
    });
    const statement = modal.element.querySelector('.statement')!;
    return {
      ...modal,
      consents,
      getContent,
      statement,
      consent: () => modal.press('Einwilligung erteilen'),
      /** Closes the word that the consent has arrived. The next question comes only then. */
      readOn: async () => {
        // The toast comes only after the overlay is gone, hence the waiting.
        await vi.waitFor(() => expect(TestBed.inject(ToastList).current()?.message).toMatch(/^Ihre Einwilligung wurde übermittelt/));
        // The confirmation alone must not dismiss the page; only closing the toast gives the
        // answer.
        expect(modal.dismissals).toEqual([]);
        // Stands for the user closing the toast, upon which the page answers 'acceptDSE'.
        TestBed.inject(EventEmitterService).emitYesNoToastAbort();
      },
      message: () => modal.store.selectSnapshot(MessageState.messageData),
    };
  }

  it('shows the statement, stores the consent once and has the contracts read again', async () => {
    const { store, consents, consent, readOn, dismissals, element, getContent, statement } = await start();
    expect(getContent).toHaveBeenCalledWith('consentpages/consent-dse/005dse');
    expect([element.querySelector('h1')!.textContent, statement.querySelector('.cmsTableClass')?.textContent]).toEqual([
      'Ihre Daten',
      'Zweck',
    ]);
    // Two taps at once must store one consent. The counts of 1 below would be 2 if the page did
    // not let only one run through at a time.
    await Promise.all([consent(), consent()]);
    await readOn();
    expect(dismissals).toEqual([[undefined, 'acceptDSE']]);
    expect(TestBed.inject(LoadingService).isShown()).toBe(false);
    expect([consents.setDseAgreement.mock.calls.length, consents.checkDseAgreement.mock.calls.length]).toEqual([1, 1]);
    // Shows that LoadContracts was dispatched after the consent had been stored.
    expect(store.selectSnapshot(SessionState.loadContracts)).toBe(true);
  });

  // The text belongs to the error NO_INTERNET, and showAsAlert comes from the second argument with
  // which the page creates ShowMessage.
  const FAILURE = expect.objectContaining({
    messageText: expect.stringMatching(/^Es besteht keine Verbindung zum Internet/),
    showAsAlert: true,
  });

  it('tells why the consent could not be stored, and stays open for another try', async () => {
    const { consents, consent, readOn, dismissals, message } = await start();
    consents.setDseAgreement.mockRejectedValueOnce(new Error('NO_INTERNET'));
    await consent();
    await vi.waitFor(() => expect(message()).toEqual(FAILURE));
    // A consent that failed to be stored must not be checked afterwards, and the page must not be
    // dismissed.
    expect([dismissals, consents.checkDseAgreement.mock.calls]).toEqual([[], []]);
    await consent();
    await readOn();
    expect(dismissals).toEqual([[undefined, 'acceptDSE']]);
  });

  it('leaves the page below alone when it was closed meanwhile', async () => {
    const { consents, consent, dismissals, fixture } = await start();
    let answer!: () => void;
    // Holds the second step back, so that the page can be destroyed after the consent is stored
    // but before the work ends.
    consents.checkDseAgreement.mockReturnValue(new Promise(resolve => (answer = resolve)));
    await consent();
    fixture.destroy();
    // Set up after the destruction, so the call made by the page's destroy hook is not among the
    // recorded ones.
    const dismissLoading = vi.spyOn(TestBed.inject(LoadingService), 'dismissLoading');
    answer();
    // The argument true marks the call in accept() that follows the finished work. Right after it
    // the page looks whether it has been destroyed.
    await vi.waitFor(() => expect(dismissLoading).toHaveBeenLastCalledWith(true));
    await dismissLoading.mock.results.at(-1)!.value;
    // Gives a wrongly shown confirmation or dismissal the time to happen; without it the empty
    // list would prove little.
    await settle();
    expect(dismissals).toEqual([]);
  });

  it('neither covers the login page nor tells the next person of a failure', async () => {
    const { store, consents, consent, fixture, message } = await start();
    let fail!: (reason: unknown) => void;
    // The request stays open until fail() is called, which lets logout and destruction come first.
    consents.setDseAgreement.mockReturnValue(new Promise((_, reject) => (fail = reject)));
    await consent();
    const loading = TestBed.inject(LoadingService);
    expect(loading.isShown()).toBe(true);
    store.dispatch(new UserLoggedOut());
    fixture.destroy();
    // The request is still unanswered here, so it is the destroy hook that has removed the
    // overlay.
    await vi.waitFor(() => expect(loading.isShown()).toBe(false));
    // Arrives after the logout. The visit begun in accept() is no longer current, so the error is
    // dropped and no message reaches the store.
    fail('150');
    await settle();
    expect(message()).toBeUndefined();
  });

  // A missing article is no error and leaves failure undefined, so no message is expected. A
  // failed request is reported as soon as the page opens, without any tap.
  it.each([
    { what: 'no article', content: of({ data: { content: { inetArticleByPath: null } } }) },
    { what: 'no answer', content: throwError(() => new Error('NO_INTERNET')), failure: FAILURE },
  ])('offers the consent also with $what', async ({ content, failure }) => {
    const { buttons, element, message, statement } = await start(content);
    // Without a card the title and the text are empty, and no heading is rendered for an empty
    // title.
    expect([element.querySelector('h1'), statement.textContent, message()]).toEqual([null, '', failure]);
    expect(buttons()).toContain('Einwilligung erteilen');
  });
});
