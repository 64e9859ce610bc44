/*
 * Opens the help page with a recording double for routing and checks what a pressed card leaves
 * behind: the selected topic, the routing calls in their order and the tracked action. The session
 * is filled before the page opens, because the page reads its buttons while it is created. Each
 * call of open has its own list of calls, so the cases do not see each other's.
 */
import { openModalPage } from '../../../../testing/modal-page';
import { AppStoreHandlerService } from '../../../core/platform/app-store-handler.service';
import { UrlOpenerService } from '../../../core/platform/url-opener.service';
import { provideIonic } from '../../../core/overlay/provide-ionic';
import { SetHelpPageButtons, SetIsBrowser } from '../../../core/session-state/session.actions';
import { SessionState } from '../../../core/session-state/session.state';
import { TEXTS } from '../../../core/texts/text-table';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { HelpPage } from './help.page';

describe('HelpPage', () => {
  // Without an argument no buttons are dispatched, and the page meets the session as it starts
  // out.
  async function open(helpButtons?: string[]) {
    const calls: string[] = [];
    // Turns a call into one readable line. An array is flattened, so navigate(['/support/faq'])
    // becomes "go to /support/faq"; a call without a value would end in a space, which trim
    // removes. Further arguments, such as replaceUrl, are not recorded.
    const note = (name: string) => async (value?: unknown) => void calls.push([name, value].flat().join(' ').trim());
    const page = await openModalPage(HelpPage, {
      providers: [
        provideIonic(),
        { provide: AppStoreHandlerService, useValue: {} },
        { provide: UrlOpenerService, useValue: {} },
        {
          provide: RoutingHandlerService,
          useValue: {
            setContactPageCalledFromRoute: note('contact returns here'),
            setFaqPageCalledFromRoute: note('answers return here'),
            setMenuPageCalledFromRoute: note('all return here'),
            navigate: note('go to'),
            navigateBack: note('back'),
          },
        },
      ],
      // The answers for the app are shown in the web mailbox, too.
      before: store => store.dispatch([new SetIsBrowser(true), ...(helpButtons ? [new SetHelpPageButtons(helpButtons)] : [])]),
    });
    return { ...page, calls };
  }

  it.each([
    {
      card: 'Fragen zur Versicherung',
      topic: { id: 'serviceRequestDetails', cmsId: 'faqsupport/006-bescheinigungen' },
      calls: ['contact returns here', 'all return here', 'go to /support/contact'],
      tracked: 'HelpPage.Contact.serviceRequestDetails',
    },
    {
      card: 'Hilfe zur App',
      topic: { id: 'postbox', cmsId: 'faqsupport/003-postfach-faq' },
      calls: ['answers return here', 'all return here', 'go to /support/faq'],
      tracked: 'HelpPage.Support',
    },
  ])('leads with "$card" from a certificate to $topic.id', async ({ card, topic, calls: expected, tracked }) => {
    // The same two cards serve both cases: the first has a help context and leads to the contact
    // page, the second leads to the answers.
    const page = await open(TEXTS.helpTexts.helpStarterCardServiceRequestsTexts.helpButtons);
    expect(page.buttons()).toEqual(['schließen', 'Fragen zur Versicherung', 'Hilfe zur App']);
    await page.press(card);
    // The path starts with "faqsupport/" although the session says browser, because this page
    // selects the topic without asking for the variant of the platform.
    expect(page.store.selectSnapshot(SessionState.selectedSupportTopic)).toEqual(topic);
    // Comparing whole arrays also checks the order, so a return route set after the navigation
    // would fail here.
    expect([page.calls, page.tracked]).toEqual([expected, [tracked]]);
  });

  // Without known buttons the list of cards is empty, and the header still has to offer the close
  // button.
  it('has a way out without any card', async () => {
    const { buttons, press, calls } = await open();
    expect(buttons()).toEqual(['schließen']);
    await press('schließen');
    expect(calls).toEqual(['back']);
  });
});
