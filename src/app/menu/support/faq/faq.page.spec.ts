/*
 * Tests how the FAQ page shows the articles of a topic, copes with missing content and leads on to
 * the customer service. open() renders the page with a request that stays unanswered until the
 * test calls answer(), so that the state while loading and a late failure can both be checked.
 * Stubs for menu and routing write their calls to one list, in which the tests compare the order,
 * too.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { provideHttpClient } from '@angular/common/http';
import { openModalPage } from '../../../../testing/modal-page';
import { CmsReaderAdapterService } from '../../../backend/content/cms-reader-adapter.service';
import { CmsCollectionResponse, CmsContentNode } from '../../../backend/content/content.model';
import { ToastList } from '../../../core/messages/toast-list';
import { ShowMessageService } from '../../../core/messages/show-message.service';
import { provideIonic } from '../../../core/overlay/provide-ionic';
import { LoadingService } from '../../../core/overlay/loading.service';
import { SetSelectedSupportTopic } from '../../../core/session-state/session.actions';
import { MenuHelper } from '../../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../../ui/side-menu/side-menu.service';
import { MenuPageTopicHandlerService } from '../../topics/menu-page-topic-handler.service';
import { FaqPage } from './faq.page';

/**
 * Set as cmsId of the selected topic, and expected again in the error message.
 */
const PATH = 'faqsupport/003-postfach-faq';

const article = (title: string, detailText: string): CmsContentNode => ({ id: title, type: 'CMArticle', title, detailText });
/**
 * Wraps the articles in the nesting of a content service reply. The test with inetCollectionByPath
 * null covers the case that this collection is missing.
 */
const collection = (...teasableItems: CmsContentNode[]): CmsCollectionResponse => ({
  data: { content: { inetCollectionByPath: { id: 1, type: 'CMCollection', teasableItems } } },
});

async function open({ topic = 'postbox', calledFromMenu = true } = {}) {
  const calls: string[] = [];
  // Joins name and argument into one string: note('go to') called with ['/support/contact'] gives
  // 'go to /support/contact', note('close') called with true gives 'close true'. flat() unpacks
  // the array, and trim() removes the space left by a missing argument.
  const note = (name: string) => async (value?: unknown) => void calls.push([name, value].flat().join(' ').trim());
  const answer = new Subject<CmsCollectionResponse>();
  const page = await openModalPage(FaqPage, {
    inputs: { calledFromMenu },
    providers: [
      provideIonic(),
      provideHttpClient(),
      { provide: SideMenuService, useValue: { prepare: () => {} } },
      { provide: MenuHelper, useValue: { onCloseButtonClickedEvent: note('close'), onManualBackButtonClickedEvent: note('back') } },
      { provide: RoutingHandlerService, useValue: { setContactPageCalledFromRoute: note('return here'), navigate: note('go to') } },
      { provide: MenuPageTopicHandlerService, useValue: { openContactPage: note('contact'), openContactFormPage: note('form') } },
    ],
    // The topic and the spy have to be in place before the page is created. The message service is
    // initialized here as well, so that message() can find what the page reports.
    before: store => {
      store.dispatch(new SetSelectedSupportTopic({ id: topic, cmsId: PATH }));
      vi.spyOn(TestBed.inject(CmsReaderAdapterService), 'getCollectionContent').mockReturnValue(answer);
      TestBed.inject(ShowMessageService).initialize();
    },
  });
  const { fixture, element } = page;
  // Called by hand and not awaited, because the reply comes later, through answer().
  void (fixture as ComponentFixture<FaqPage>).componentInstance.ionViewDidEnter();
  return {
    ...page,
    calls,
    // An Error makes the request fail, anything else is delivered as a reply. The exclamation mark
    // just satisfies the type: null does reach the page, as a reply without content.
    answer: async (reply: CmsCollectionResponse | Error | null) => {
      if (reply instanceof Error) {
        answer.error(reply);
      } else {
        answer.next(reply!);
      }
      // The page handles the reply asynchronously, so the end of the loading indicator serves as
      // the sign that it is done.
      await vi.waitFor(() => expect(TestBed.inject(LoadingService).isShown()).toBe(false));
      await fixture.whenStable();
    },
    // Closed answers are recognized by the attribute inert and left out.
    openAnswers: () => Array.from(element.querySelectorAll('app-expandable:not([inert])'), each => each.textContent.trim()),
    message: () => TestBed.inject(ToastList).current()?.message,
  };
}

describe('FaqPage', () => {
  it('shows one answer at a time, with the info box that the editors have marked', async () => {
    const { answer, element, press, openAnswers } = await open();
    expect(TestBed.inject(LoadingService).isShown()).toBe(true);
    // In the second article the text between the exclamation marks becomes an info box: 'Tipp'
    // before the bar is its title, 'Im Postfach' its content. textContent joins the two without a
    // space, hence 'TippIm Postfach' below.
    await answer(collection(article('Wie lange?', '<p>Zwei Tage</p>'), article('Wo?', '<p>!!!Tipp|Im Postfach!!!</p>')));
    expect(openAnswers()).toEqual([]);
    await press('Wie lange?');
    expect(openAnswers()).toEqual(['Zwei Tage']);
    await press('Wo?');
    expect(openAnswers()).toEqual(['TippIm Postfach']);
    expect(element.querySelector('.infoTableClass .infoTitle')?.textContent).toBe('Tipp');
    // Pressing the question of the open answer closes it, and no other opens in its place.
    await press('Wo?');
    expect(openAnswers()).toEqual([]);
  });

  // Only the failed request is reported, with the path. An empty collection and an empty reply
  // pass without a message, and in each of the cases the page still offers the button for the
  // customer service.
  it.each([
    { reply: new Error('offline'), message: `Der folgende CMS-Eintrag konnte nicht gefunden werden: ${PATH}` },
    { reply: { data: { content: { inetCollectionByPath: null } } }, message: undefined },
    { reply: null, message: undefined },
  ])('can be left for the customer service after $reply', async ({ reply, message: expected }) => {
    const { answer, element, press, message, calls } = await open();
    await answer(reply);
    expect(message()).toBe(expected);
    // Anchored at both ends, so that an article left in between would make the test fail.
    expect(element.querySelector('main')!.textContent.trim()).toMatch(/^Welches Problem haben Sie\?\s*Kundenservice kontaktieren$/);
    await press('Kundenservice kontaktieren');
    expect(calls).toEqual(['form']);
  });

  it('says nothing of a failure to somebody who has left before', async () => {
    const { answer, fixture, message } = await open();
    // Destroyed while the request is still open, so the failure arrives after the user has gone.
    fixture.destroy();
    await answer(new Error('offline'));
    expect(message()).toBeUndefined();
  });

  // 'general' and 'contract' lead to the contact page, 'postbox' and 'serviceRequestDetails'
  // straight to the form. Outside the menu the way back is noted before the navigation, and
  // toEqual checks this order.
  it.each([
    { topic: 'general', calledFromMenu: true, calls: ['contact'] },
    { topic: 'postbox', calledFromMenu: true, calls: ['form'] },
    { topic: 'contract', calledFromMenu: false, calls: ['return here', 'go to /support/contact'] },
    { topic: 'serviceRequestDetails', calledFromMenu: false, calls: ['return here', 'go to /support/contact-form'] },
  ])('leads from the topic "$topic" to $calls', async ({ topic, calledFromMenu, calls: expected }) => {
    const { answer, press, calls, tracked } = await open({ topic, calledFromMenu });
    await answer(null);
    await press('Kundenservice kontaktieren');
    expect(calls).toEqual(expected);
    expect(tracked).toEqual([`FaqPage.${topic}.ContactForm`]);
  });

  // The labels tell the two headers apart: 'schliessen' above the menu, 'schließen' on the page
  // with its own address, which has no back button here.
  it.each([
    { calledFromMenu: true, ways: ['zurück', 'schliessen'], calls: ['back true', 'close true'] },
    { calledFromMenu: false, ways: ['schließen'], calls: ['close false'] },
  ])('can be left by $ways, which lead back $calls', async ({ calledFromMenu, ways, calls: expected }) => {
    const { answer, press, buttons, calls } = await open({ calledFromMenu });
    await answer(null);
    expect(buttons()).toEqual([...ways, 'Kundenservice kontaktieren']);
    // Pressed one after the other on the same page, which works because the stubs merely note the
    // call and leave the page open.
    for (const way of ways) {
      await press(way);
    }
    expect(calls).toEqual(expected);
  });
});
