/*
 * Renders the consent page with a real store and form plugin and checks it through its DOM, while
 * the content reader, the record handler and the navigation are replaced by fakes. `open` builds
 * the page and returns helpers that click, submit and read the state of toggle and button. What
 * the fake reader answers decides whether there is anything to accept, and the store holds the
 * consent beyond the page. Changes go through `act`, as the page has to settle before its DOM can
 * be compared.
 */
import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../testing/test-app';
import { ContentCardReaderService } from '../../backend/content/content-card-reader.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { EgaConsentPage } from './ega-consent.page';
import { EgaHandlerService } from './ega-handler.service';
import { EgaRegistrationState } from './ega-registration.state';

const TERMS = { title: '', text: '<p>Die Akte gehört Ihnen.</p>', suppressable: true };
const REVOCATION = { title: 'Widerruf', text: '<p>Sie können jederzeit widerrufen.</p>', suppressable: true };
/**
 * Comes as an ordinary answer with words in it, so a successful read does not yet prove that the
 * terms are there.
 */
const STAND_IN = { title: 'Oops', text: 'Der gesuchte Inhalt konnte nicht gefunden werden.', suppressable: false };

type Article = Partial<typeof TERMS> | undefined;

describe('EgaConsentPage', () => {
  // One group of tests below installs fake timers, which would otherwise stay in force for the
  // test after it.
  afterEach(() => void vi.useRealTimers());

  // The default reader uses `articleAt`, which is declared further down. That works because `open`
  // runs inside the tests, when the whole describe block has been evaluated.
  async function open({ isAccepted = false, readCard = async (path: string): Promise<Article> => articleAt(path) } = {}) {
    const startElectronicHealthRecord = vi.fn(async () => {});
    const navigate = vi.fn(async () => true);
    const { store } = startTestApp([
      withNgxsFormPlugin(),
      { provide: ContentCardReaderService, useValue: { readCard } },
      { provide: EgaHandlerService, useValue: { startElectronicHealthRecord } },
      { provide: RoutingHandlerService, useValue: { navigate } },
      { provide: SideMenuService, useValue: { prepare: () => {} } },
      { provide: UrlOpenerService, useValue: {} },
      { provide: WebtrekkService, useValue: { trackAction: () => {} } },
    ]);
    // Dispatched before the component exists, so the form finds the earlier consent in the store
    // when it is first bound.
    if (isAccepted) {
      store.dispatch(new UpdateFormValue({ path: 'egaRegistration.consentEgaForm', value: { consentAccepted: true } }));
    }
    const fixture = TestBed.createComponent(EgaConsentPage);
    const page: HTMLElement = fixture.nativeElement;
    // Waits for pending promises first and for the rendering after that. An assertion right after
    // a bare click would read the DOM of before.
    const act = async (action: () => void) => {
      action();
      await settle();
      await fixture.whenStable();
    };
    // An empty action gives the terms time to arrive, so a test starts with the page as the user
    // finds it.
    await act(() => {});
    // Looked up at each call, because the page exchanges the control while there is no text, and a
    // kept element could be outdated.
    const toggle = () => page.querySelector<HTMLInputElement>('[role=switch]')!;
    return {
      store,
      fixture,
      page,
      startElectronicHealthRecord,
      navigate,
      act,
      accept: () => act(() => toggle().click()),
      // Sends the event to the form itself, so it reaches the page even while the button is
      // disabled, as the return key does.
      submit: () => act(() => page.querySelector('form')!.dispatchEvent(new Event('submit'))),
      state: () => ({
        isOn: toggle().checked,
        canAccept: !toggle().disabled,
        canContinue: !page.querySelector<HTMLButtonElement>('#submitButtonId')!.disabled,
      }),
    };
  }

  // `stoerer/ega-consent1` ends in 1 and gives the terms; other paths give the revocation.
  const articleAt = (path: string): Article => (path.endsWith('1') ? TERMS : REVOCATION);
  const toHub = [['/tabs/health/ignore-loginstate'], { replaceUrl: true }];

  it('opens the record once for whoever accepts the terms', async () => {
    const { store, page, accept, submit, act, state, startElectronicHealthRecord, navigate } = await open();
    expect(page.textContent).toMatch(/Die Akte gehört Ihnen.*Widerruf.*jederzeit widerrufen/);
    // Nothing is accepted yet, so the page marks the toggle and returns before it calls the
    // handler.
    await submit();
    expect(page.textContent).toContain('Bitte akzeptieren Sie die Nutzungsbedingungen');
    expect([state().canContinue, startElectronicHealthRecord.mock.calls.length]).toEqual([false, 0]);

    let end = () => {};
    // The promise hands out its `resolve` as `end`, so the start stays under way until the test
    // ends it.
    startElectronicHealthRecord.mockReturnValue(new Promise(resolve => (end = resolve)));
    await accept();
    await submit();
    // The second submit falls into the running action and must not start another one. There is no
    // navigation yet either, as that waits for the start to finish.
    await submit();
    expect([startElectronicHealthRecord.mock.calls.length, navigate.mock.calls.length]).toEqual([1, 0]);
    expect(store.selectSnapshot(EgaRegistrationState.consentEgaFormModel)).toEqual({ consentAccepted: true });
    await act(end);
    expect(navigate.mock.calls).toEqual([toHub]);
  });

  it('does not take somebody along who has left while the record was starting', async () => {
    const { fixture, accept, submit, startElectronicHealthRecord, navigate } = await open();
    let end = () => {};
    startElectronicHealthRecord.mockReturnValue(new Promise(resolve => (end = resolve)));
    await accept();
    await submit();
    // Destroyed between start and end: the step counts as aborted by the time the handler
    // resolves, and the navigation is skipped.
    fixture.destroy();
    end();
    // `settle` alone, since there is no fixture left whose stability `act` could await.
    await settle();
    expect(navigate).not.toHaveBeenCalled();
  });

  // `failing` is the last character of the path that goes wrong. The other article still arrives,
  // which shows that one missing part is enough to block the consent.
  it.each<{ what: string; failing: string; answer: () => Promise<Article> }>([
    { what: 'a failure', failing: '1', answer: () => Promise.reject(new Error('503')) },
    { what: 'no such article', failing: '1', answer: async () => undefined },
    { what: 'a card that stands in for it', failing: '1', answer: async () => STAND_IN },
    { what: 'an article without words', failing: '1', answer: async () => ({ ...TERMS, text: ' ' }) },
    { what: 'no word of the revocation', failing: '2', answer: async () => undefined },
    { what: 'no answer', failing: '1', answer: () => new Promise(() => {}) },
  ])('lets nobody accept terms that are not there, and reads them again: $what', async ({ what, failing, answer }) => {
    // Has to come before `open`, so that the time limit set while loading runs on the fake clock.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
    let isBroken = true;
    // Reads `isBroken` at each call, so the same reader recovers when the test flips it.
    const readCard = (path: string) => (isBroken && path.endsWith(failing) ? answer() : Promise.resolve(articleAt(path)));
    const { page, act, state } = await open({ isAccepted: true, readCard });
    const nothing = { isOn: false, canAccept: false, canContinue: false };
    // The store says accepted, yet the toggle is off and disabled: the page binds
    // `nothingToAccept` instead of the consent.
    expect(state()).toEqual(nothing);
    expect(page.textContent).toContain(what === 'no answer' ? 'Inhalt wird geladen' : 'konnten nicht geladen werden');
    // Ends the wait of the case without an answer, which changes from loading to failed. The other
    // cases have failed already and must stay as they are.
    await act(() => vi.advanceTimersByTime(30_000));
    expect([state(), page.textContent]).toEqual([nothing, expect.stringContaining('konnten nicht geladen werden')]);
    // Matters most where the revocation is missing: the terms have been read then, but must not
    // appear alone.
    expect(page.textContent).not.toMatch(/Die Akte gehört Ihnen|widerrufen/);

    isBroken = false;
    await act(() => page.querySelector<HTMLElement>('#loadAgainButtonId')!.click());
    // What this person has accepted before counts again.
    expect(state()).toEqual({ isOn: true, canAccept: true, canContinue: true });
    expect(page.textContent).toContain('Die Akte gehört Ihnen');
  });

  it('forgets the consent when somebody else signs in', async () => {
    const { store, act, state } = await open({ isAccepted: true });
    expect(state().isOn).toBe(true);
    const owner = TestBed.inject(DataOwnerService);
    await owner.signedIn('mara@example.org');
    expect(store.selectSnapshot(EgaRegistrationState.consentEgaFormModel)).toEqual({ consentAccepted: true });
    // The first sign-in leaves the consent as it was; a different address after it resets the form
    // to its default.
    await owner.signedIn('katharina@example.org');
    expect(store.selectSnapshot(EgaRegistrationState.consentEgaFormModel)).toEqual({ consentAccepted: false });
    await act(() => {});
    expect(state().isOn).toBe(false);
  });
});
