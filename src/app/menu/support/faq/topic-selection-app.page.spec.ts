/*
 * Checks the topic selection above the menu, once as the app and once as the web mailbox. The same
 * button has to lead to a different collection of answers, and a topic whose feature is off must
 * not be offered.
 */
import { TestBed } from '@angular/core/testing';
import { openModalPage } from '../../../../testing/modal-page';
import { FeatureToggleService } from '../../../core/config/feature-toggle.service';
import { provideIonic } from '../../../core/overlay/provide-ionic';
import { SetIsBrowser } from '../../../core/session-state/session.actions';
import { SessionState } from '../../../core/session-state/session.state';
import { MenuHelper } from '../../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../../ui/side-menu/side-menu.service';
import { MenuPageTopicHandlerService } from '../../topics/menu-page-topic-handler.service';
import { TopicSelectionAppPage } from './topic-selection-app.page';

describe('TopicSelectionAppPage', () => {
  it.each([
    { isBrowser: false, path: 'faqsupport/003-postfach-faq' },
    { isBrowser: true, path: 'faqsupportwebpostfach/003-postfach-faq' },
  ])('opens the answers of $path, without topics whose feature is off', async ({ isBrowser, path }) => {
    const calls: unknown[] = [];
    // The double for openFAQPage refers to page itself. That works because it runs only after the
    // press below, when the variable has its value.
    const page = await openModalPage(TopicSelectionAppPage, {
      inputs: { calledFromMenu: true },
      providers: [
        provideIonic(),
        { provide: SideMenuService, useValue: { prepare: () => {} } },
        { provide: MenuHelper, useValue: {} },
        { provide: RoutingHandlerService, useValue: { setFaqPageCalledFromRoute: async () => calls.push('return here') } },
        {
          provide: MenuPageTopicHandlerService,
          useValue: { openFAQPage: () => calls.push(page.store.selectSnapshot(SessionState.selectedSupportTopic)) },
        },
      ],
      // Both settings have to be in place before the page is created, since it computes its title
      // and its topics just once.
      before: store => {
        store.dispatch(new SetIsBrowser(isBrowser));
        TestBed.inject(FeatureToggleService).disableRuntimeFeature('requestCertificate');
      },
    });
    const topics = ['Allgemein', 'Postfach', 'Dokumente senden', 'Vertragsbereich', 'Gesundheitsbereich'];
    // Five of the six topics remain, in the order of their table; the one for certificates is gone
    // with its feature.
    expect(page.buttons()).toEqual(['zurück', 'schliessen', ...topics]);
    await page.press('Postfach');
    // The topic is read at the moment the page is opened, so this also proves that it was selected
    // by then and that the return route came first.
    expect(calls).toEqual(['return here', { id: 'postbox', cmsId: path }]);
    expect(page.tracked).toEqual(['TopicSelectionAppPage.postbox']);
  });
});
