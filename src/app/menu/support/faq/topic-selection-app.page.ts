/*
 * Lists the support topics and opens the answers to the chosen one. Topics come from a fixed
 * table, from which those with a disabled feature are removed once, when the page is created. A
 * choice is tracked, then the topic and the return route go into the session, and at last the page
 * with the answers is opened, which reads both from there.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { FeatureToggleService } from '../../../core/config/feature-toggle.service';
import { FeatureName } from '../../../core/config/feature-toggles';
import { SessionState } from '../../../core/session-state/session.state';
import { TEXTS } from '../../../core/texts/text-table';
import { MenuHelper } from '../../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { SelectionItemComponent } from '../../../ui/buttons/selection-item.component';
import { TextHeaderComponent } from '../../../ui/headers/text-header.component';
import { NewHeadlineComponent } from '../../../ui/text-blocks/new-headline.component';
import { MenuPageTopicHandlerService } from '../../topics/menu-page-topic-handler.service';
import { SupportTopicService } from '../support-topic.service';

const texts = TEXTS.topicSelection;

/**
 * The order here is the order on the page. An id serves several ends: it tells the rows apart,
 * ends up in the tracked action and selects the topic, so changing one also changes tracking and
 * the collection that is found. An entry without a feature is offered in any case.
 */
const TOPICS: readonly { id: string; label: string; feature?: FeatureName }[] = [
  { id: 'general', label: texts.buttonStart },
  { id: 'postbox', label: texts.buttonPostbox },
  { id: 'submit', label: texts.buttonSubmit },
  { id: 'contract', label: texts.buttonContract, feature: 'contractEnabled' },
  { id: 'health', label: texts.buttonHealth, feature: 'healthAreaEnabled' },
  { id: 'serviceRequestDetails', label: texts.buttonCertificates, feature: 'requestCertificate' },
];

/** The topics on which the editors answer frequent questions. */
@Component({
  selector: 'app-topic-selection-app',
  imports: [IonContent, NewHeadlineComponent, SelectionItemComponent, TextHeaderComponent],
  template: `
    <app-text-header
      headerType="CLOSABLE_HEADER"
      backButtonType="MANUAL_BACK"
      pageId="titleTopicSelectionPageId"
      [pageTitle]="pageTitle"
      (manualBackButtonClickedEvent)="onManualBackButtonClickedEvent()"
      (closeButtonClickedEvent)="onCloseButtonClickedEvent()"
    />
    <ion-content id="topicSelectionPageId">
      <main>
        <app-new-headline indented [text]="headline" />
        @for (topic of topics; track topic.id) {
          <app-selection-item [isFirst]="$first" [label]="topic.label" (onClickEvent)="navigateToFAQ(topic.id)" />
        }
      </main>
    </ion-content>
  `,
  styleUrl: '../../../ui/layout/list-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TopicSelectionAppPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'TopicSelectionAppPage';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly features = inject(FeatureToggleService);
  private readonly supportTopic = inject(SupportTopicService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly pages = inject(MenuPageTopicHandlerService);
  private readonly menuHelper = inject(MenuHelper);

  readonly calledFromMenu = input(false, { transform: booleanAttribute });

  protected readonly headline = texts.titleApp;
  /**
   * Decided at creation, as the platform does not change while the page is open.
   */
  protected readonly pageTitle = inject(Store).selectSnapshot(SessionState.isBrowser) ? TEXTS.menu.faqWebpostfach : TEXTS.menu.faqApp;
  /**
   * Uses the features field, so it has to stay below it: fields are initialised from top to
   * bottom. With "requestCertificate" off, the entry "serviceRequestDetails" is dropped and the
   * others keep their order.
   */
  protected readonly topics = TOPICS.filter(({ feature }) => !feature || this.features.featureEnabled(feature));

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(TopicSelectionAppPage.COMPONENT_NAME);
  }

  /**
   * For "postbox" the tracked action is "TopicSelectionAppPage.postbox".
   */
  protected async navigateToFAQ(id: string): Promise<void> {
    this.webtrekk.trackAction(`${TopicSelectionAppPage.COMPONENT_NAME}.${id}`);
    // The second argument asks for the answers that fit the platform: "postbox" leads to
    // "faqsupport/003-postfach-faq" in the app and to "faqsupportwebpostfach/003-postfach-faq" in
    // the browser. The help page leaves it out and gets the former in both.
    this.supportTopic.select(id, 'present');
    // Awaited before the page opens, because that page decides at its creation, by the recorded
    // route, whether it has a back button.
    await this.routingHandler.setFaqPageCalledFromRoute();
    this.pages.openFAQPage();
  }

  /**
   * As on the page with the answers, the helper is told whether the menu lies below and finds the
   * way itself.
   */
  protected onManualBackButtonClickedEvent(): void {
    void this.menuHelper.onManualBackButtonClickedEvent(this.calledFromMenu());
  }

  protected onCloseButtonClickedEvent(): void {
    void this.menuHelper.onCloseButtonClickedEvent(this.calledFromMenu());
  }
}
