import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { CmsReaderAdapterService } from '../../../backend/content/cms-reader-adapter.service';
import { CmsTextToContentcardPipe } from '../../../backend/content/cms-text-to-contentcard.pipe';
import { ContentCard } from '../../../backend/content/content.model';
import { withTimeLimit } from '../../../backend/frame/with-time-limit';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { ErrorMessageMapperService } from '../../../core/errors/error-message-mapper.service';
import { Logger } from '../../../core/logging/logger';
import { ShowMessageAsToast } from '../../../core/messages/message.actions';
import { ToasterService } from '../../../core/messages/toaster.service';
import * as RoutePaths from '../../../core/navigation/route-paths';
import { followSteps } from '../../../core/navigation/page-steps';
import { LoadingStepService } from '../../../core/overlay/loading-step.service';
import { LoadingService } from '../../../core/overlay/loading.service';
import { SessionState } from '../../../core/session-state/session.state';
import { TEXTS } from '../../../core/texts/text-table';
import { MenuHelper } from '../../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { ButtonRowContainerComponent } from '../../../ui/buttons/button-row-container.component';
import { SecondaryButtonComponent } from '../../../ui/buttons/secondary-button.component';
import { FaqTopicComponent } from '../../../ui/expandable/faq-topic.component';
import { NewPagetitleComponent } from '../../../ui/text-blocks/new-pagetitle.component';
import { NewTextComponent } from '../../../ui/text-blocks/new-text.component';
import { MenuPageTopicHandlerService } from '../../topics/menu-page-topic-handler.service';
import { SupportHeaderComponent } from '../support-header.component';

/** The user can leave the page, or ask the customer service, while its answers are still on their way. */
const LONGEST_OVERLAY = 3000;

/** Questions about the selected topic, with the editors' answers. */
@Component({
  selector: 'app-faq',
  imports: [
    ButtonRowContainerComponent,
    FaqTopicComponent,
    IonContent,
    NewPagetitleComponent,
    NewTextComponent,
    SecondaryButtonComponent,
    SupportHeaderComponent,
  ],
  template: `
    <app-support-header
      pageId="titleFaqPageId"
      [pageTitle]="texts.pagetitle"
      [calledFromMenu]="calledFromMenu()"
      [hasBackButton]="hasBackButton"
      (backClickedEvent)="menuHelper.onManualBackButtonClickedEvent(calledFromMenu())"
      (closeClickedEvent)="menuHelper.onCloseButtonClickedEvent(calledFromMenu())"
    />
    <ion-content id="faqPageId">
      <main>
        <app-new-pagetitle indented [text]="texts.title" />
        @for (question of questions(); track $index) {
          <app-faq-topic
            [isFirst]="$first"
            [title]="question.title"
            [text]="question.text"
            [expanded]="question.title === expandedQuestion()"
            (toggleCategoryCallbackEvent)="toggleFaqTopic($event)"
          />
        }
        <div role="status">
          @if (isLate()) {
            <app-new-text indented centered [text]="loadingText" />
          }
        </div>
        <app-button-row-container indented>
          <app-secondary-button id="contactSupportButtonId" [label]="texts.contactSupport" (onClickEvent)="navigateToContactForm()" />
        </app-button-row-container>
      </main>
    </ion-content>
  `,
  styleUrl: '../../../ui/layout/list-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FaqPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'FaqPage';

  private readonly store = inject(Store);
  private readonly logger = inject(Logger);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly loading = inject(LoadingService);
  private readonly step = inject(LoadingStepService);
  private readonly toaster = inject(ToasterService);
  private readonly errorMessages = inject(ErrorMessageMapperService);
  private readonly reader = inject(CmsReaderAdapterService);
  private readonly contentCards = inject(CmsTextToContentcardPipe);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly topics = inject(MenuPageTopicHandlerService);
  protected readonly menuHelper = inject(MenuHelper);

  readonly calledFromMenu = input(false, { transform: booleanAttribute });

  protected readonly texts = TEXTS.faq;
  protected readonly loadingText = TEXTS.loadingCmsContent;
  private readonly topic = this.store.selectSnapshot(SessionState.selectedSupportTopic);
  protected readonly hasBackButton =
    this.store.selectSnapshot(SessionState.faqPageCalledFrom) === RoutePaths.SUPPORT_TOPIC_SELECTION_APP_ROUTE_URL;

  protected readonly questions = signal<ContentCard[]>([]);
  protected readonly expandedQuestion = signal('');
  private readonly isLoading = signal(false);
  protected readonly isLate = computed(() => this.isLoading() && !this.loading.isShown());
  private readonly startStep = followSteps();

  constructor() {
    if (this.topic?.cmsId) {
      void this.loadSubContent(this.topic.cmsId);
    }
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(FaqPage.COMPONENT_NAME);
  }

  private async loadSubContent(path: string): Promise<void> {
    const signal = this.startStep();
    const endOverlay = this.step.showOverlay(signal, LONGEST_OVERLAY);
    this.isLoading.set(true);
    try {
      this.questions.set(await this.readQuestions(path));
    } catch (error) {
      this.logger.log(FaqPage.COMPONENT_NAME, 'The answers could not be read', error);
      if (!signal.aborted) {
        this.tellThatMissing(path, signal);
      }
    }
    this.isLoading.set(false);
    await endOverlay();
  }

  private tellThatMissing(path: string, signal: AbortSignal): void {
    const text = this.errorMessages.getErrorMessageFor('cmsArticleNotFound', path);
    this.store.dispatch(new ShowMessageAsToast(text, 'Error'));
    signal.addEventListener('abort', () => this.toaster.withdrawToast(text));
  }

  /** None when there is no such collection. */
  private async readQuestions(path: string): Promise<ContentCard[]> {
    const answer = await firstValueFrom(this.reader.getCollectionContent(path).pipe(withTimeLimit()));
    const collection = answer?.data?.content?.inetCollectionByPath;
    const { cards } = collection ? this.contentCards.transformCollection(collection) : { cards: [] };
    return cards.map(card => ({ ...card, text: this.reader.replaceInfoBoxMarker(card.text) }));
  }

  protected toggleFaqTopic(question: string): void {
    this.expandedQuestion.update(expanded => (expanded === question ? '' : question));
  }

  protected async navigateToContactForm(): Promise<void> {
    this.webtrekk.trackAction(`${FaqPage.COMPONENT_NAME}.${this.topic?.id ?? ''}.ContactForm`);
    const hasForm = this.store.selectSnapshot(SessionState.hasContactForm);
    this.startStep(); // Missing answers are no matter there.
    if (!this.calledFromMenu()) {
      await this.routingHandler.setContactPageCalledFromRoute();
      const page = hasForm ? RoutePaths.SUPPORT_CONTACT_FORM_ROUTE_URL : RoutePaths.SUPPORT_CONTACT_ROUTE_URL;
      await this.routingHandler.navigate([page], { replaceUrl: true });
    } else if (hasForm) {
      this.topics.openContactFormPage();
    } else {
      this.topics.openContactPage();
    }
  }
}
