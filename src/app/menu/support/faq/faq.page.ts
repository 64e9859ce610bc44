/*
 * Shows the questions and answers of the selected support topic and leads on to the contact pages.
 * The topic and the route of the caller are snapshots taken at creation, while the cards are read
 * after the page has been entered, so it first renders an empty list. Reading goes through the
 * content reader, then the replacement of info box markers, into a signal that the template
 * follows. The reading and the way to the contact form share one sequence of steps: going on
 * starts a new step, and the reading that belongs to the old one then stays silent if it fails.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { CmsReaderAdapterService } from '../../../backend/content/cms-reader-adapter.service';
import { ContentCardReaderService } from '../../../backend/content/content-card-reader.service';
import { ContentCard } from '../../../backend/content/content.model';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { once } from '../../../core/common/once';
import { ErrorMessageMapperService } from '../../../core/errors/error-message-mapper.service';
import { Logger } from '../../../core/logging/logger';
import { ShowMessageAsToast } from '../../../core/messages/message.actions';
import * as RoutePaths from '../../../core/navigation/route-paths';
import { followSteps } from '../../../core/navigation/page-steps';
import { LoadingStepService } from '../../../core/overlay/loading-step.service';
import { LoadingService } from '../../../core/overlay/loading.service';
import { SetSelectedSupportTopic } from '../../../core/session-state/session.actions';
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
      (backClickedEvent)="onManualBackButtonClickedEvent()"
      (closeClickedEvent)="onCloseButtonClickedEvent()"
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
  private readonly errorMessages = inject(ErrorMessageMapperService);
  private readonly content = inject(ContentCardReaderService);
  private readonly reader = inject(CmsReaderAdapterService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly topics = inject(MenuPageTopicHandlerService);
  private readonly menuHelper = inject(MenuHelper);

  /**
   * The transform lets a bare attribute count as true and the text "false" as false, so that it
   * can be set from a template as well as in code.
   */
  readonly calledFromMenu = input(false, { transform: booleanAttribute });

  protected readonly texts = TEXTS.faq;
  protected readonly loadingText = TEXTS.loadingCmsContent;
  /**
   * A snapshot, not a subscription: a topic chosen later elsewhere does not change the answers
   * shown here. That is also why navigateToContactForm has to select it again.
   */
  private readonly topic = this.store.selectSnapshot(SessionState.selectedSupportTopic);
  /**
   * True for just one caller, the topic selection. With another route recorded, or none, the light
   * header has no back button; above the menu the support header ignores this value.
   */
  protected readonly hasBackButton =
    this.store.selectSnapshot(SessionState.faqPageCalledFrom) === RoutePaths.SUPPORT_TOPIC_SELECTION_APP_ROUTE_URL;

  protected readonly questions = signal<ContentCard[]>([]);
  /**
   * Holds one title instead of a flag for each card, so opening an entry closes the one that was
   * open. Cards with equal titles open and close together.
   */
  protected readonly expandedQuestion = signal('');
  private readonly isLoading = signal(false);
  /**
   * The text takes over where the overlay ends: it shows while cards are still being read and no
   * overlay covers the page. Once the reading is over it goes, whether cards came or not.
   */
  protected readonly isLate = computed(() => this.isLoading() && !this.loading.isShown());
  private readonly startStep = followSteps();

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(FaqPage.COMPONENT_NAME);
  }

  /** The overlay takes the focus, which the page below gets back only if it still had it when this one opened. */
  readonly ionViewDidEnter = once(async () => {
    // Without a topic, or with one that has no collection, nothing is read: the list stays empty,
    // with neither overlay nor message, and the contact button still works.
    if (this.topic?.cmsId) {
      await this.loadSubContent(this.topic.cmsId);
    }
  });

  /**
   * Never rejects because of a failed reading: the error ends in the log and perhaps in a toast,
   * and the clean-up below runs in both cases.
   */
  private async loadSubContent(path: string): Promise<void> {
    // Taken before the first await, so that a step started during the reading can abort this one.
    const stay = this.startStep();
    const endOverlay = this.step.showOverlay(stay, LONGEST_OVERLAY);
    this.isLoading.set(true);
    try {
      // The list is replaced in one go when the cards are complete. On failure this assignment is
      // not reached and the list stays as it was.
      this.questions.set(this.replacePlaceholders(await this.content.readCards(path)));
    } catch (error) {
      this.logger.log(FaqPage.COMPONENT_NAME, 'The answers could not be read', error);
      // The log entry above is written in either case, but the toast is meant for someone still
      // waiting here. After the step has ended it would appear over another page.
      if (!stay.aborted) {
        this.store.dispatch(new ShowMessageAsToast(this.errorMessages.getErrorMessageFor('cmsArticleNotFound', path), 'Error'));
      }
    }
    // Reset before the overlay is taken away. In the other order isLate could turn true for a
    // moment and flash the loading text after the cards have come.
    this.isLoading.set(false);
    await endOverlay();
  }

  /**
   * Makes new card objects instead of writing to those from the reader, whose texts keep their
   * markers.
   */
  private replacePlaceholders(cards: ContentCard[]): ContentCard[] {
    return cards.map(card => ({ ...card, text: this.reader.replaceInfoBoxMarker(card.text) }));
  }

  /**
   * With A open, a call with A closes it, and a call with B opens B and thereby closes A.
   */
  protected toggleFaqTopic(question: string): void {
    this.expandedQuestion.update(expanded => (expanded === question ? '' : question));
  }

  protected async navigateToContactForm(): Promise<void> {
    // For the topic "postbox" this gives "FaqPage.postbox.ContactForm"; without a topic the middle
    // part stays empty and both dots remain.
    this.webtrekk.trackAction(`${FaqPage.COMPONENT_NAME}.${this.topic?.id ?? ''}.ContactForm`);
    if (this.topic) {
      this.store.dispatch(new SetSelectedSupportTopic(this.topic)); // a page above this one may have chosen another
    }
    // Read after the topic has been selected again, since the topic decides whether there is a
    // contact form. Read earlier, it could still tell of the other topic.
    const hasForm = this.store.selectSnapshot(SessionState.hasContactForm);
    this.startStep(); // Ends the reading of the questions: whoever goes on needs no message about missing answers.
    if (!this.calledFromMenu()) {
      // Awaited, so that the way back is recorded before the contact page opens.
      await this.routingHandler.setContactPageCalledFromRoute();
      const page = hasForm ? RoutePaths.SUPPORT_CONTACT_FORM_ROUTE_URL : RoutePaths.SUPPORT_CONTACT_ROUTE_URL;
      // With replaceUrl the contact page is to take the place of this one in the history, instead
      // of lying on top of it.
      await this.routingHandler.navigate([page], { replaceUrl: true });
    } else if (hasForm) {
      // Above the menu the topic handler opens the page, and no route is recorded or replaced
      // here.
      this.topics.openContactFormPage();
    } else {
      this.topics.openContactPage();
    }
  }

  /**
   * Where back leads is left to the helper, which has to know whether the page lies above the
   * menu. Nothing here waits for the result.
   */
  protected onManualBackButtonClickedEvent(): void {
    void this.menuHelper.onManualBackButtonClickedEvent(this.calledFromMenu());
  }

  protected onCloseButtonClickedEvent(): void {
    void this.menuHelper.onCloseButtonClickedEvent(this.calledFromMenu());
  }
}
