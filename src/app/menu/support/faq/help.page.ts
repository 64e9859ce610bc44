/*
 * Offers help cards that suit the page from which the user came. That page leaves a list of keys
 * in the session, and these are turned into cards once, at creation. A pressed card is tracked,
 * its topic is selected, the return routes are recorded, and only then does the navigation start,
 * because the next page relies on what the session holds when it opens.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { SessionState } from '../../../core/session-state/session.state';
import { HelpButtonCard } from '../../../core/texts/text-records.model';
import { TEXTS } from '../../../core/texts/text-table';
import { AppStarterCardComponent } from '../../../shell/starter-card/app-starter-card.component';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { ClosableHeaderComponent } from '../../../ui/headers/closable-header.component';
import { NewPagetitleComponent } from '../../../ui/text-blocks/new-pagetitle.component';
import { SupportTopicService } from '../support-topic.service';

const { contactSubmissionDetails, contactServiceRequestDetails, contactContract, faqApp, faqPostbox } = TEXTS.helpTexts;
/**
 * Partial makes a lookup possibly undefined, so the compiler demands an answer for keys that have
 * no card. A new card has to be added here before its key has an effect.
 */
const CARDS: Partial<Record<string, HelpButtonCard>> = {
  contactSubmissionDetails,
  contactServiceRequestDetails,
  contactContract,
  faqApp,
  faqPostbox,
};

/** Where the user gets help with what the former page shows. */
@Component({
  selector: 'app-help',
  imports: [AppStarterCardComponent, ClosableHeaderComponent, IonContent, NewPagetitleComponent],
  template: `
    <app-closable-header helpStyle pageId="titleHelpPageId" [title]="texts.pageHeader" (closeButtonClickedEvent)="closePage()" />
    <ion-content id="helpPageId">
      <main>
        <app-new-pagetitle indented [text]="texts.pageTitle" />
        @for (card of cards; track card) {
          <app-app-starter-card type="PageNavigation" [floating]="false" [texts]="card" (onClickEvent)="onHelpButtonClicked(card)" />
        }
      </main>
    </ion-content>
  `,
  styleUrl: '../../../ui/layout/list-page.css',
  styles: `
    app-app-starter-card {
      margin-bottom: var(--app-space-16);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HelpPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'HelpPage';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly supportTopic = inject(SupportTopicService);
  private readonly routingHandler = inject(RoutingHandlerService);

  protected readonly texts = TEXTS.helpTexts;
  /**
   * Keeps the order of the keys and drops unknown ones, as flatMap adds nothing for an empty
   * array: ["faqApp", "other"] gives one card. If the session has no list, there are no cards.
   */
  protected readonly cards = (inject(Store).selectSnapshot(SessionState.helpPageButtons) ?? []).flatMap(key => CARDS[key] ?? []);

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(HelpPage.COMPONENT_NAME);
  }

  protected closePage(): void {
    void this.routingHandler.navigateBack();
  }

  /**
   * The help context decides the kind of card. With "serviceRequestDetails" the action is
   * "HelpPage.Contact.serviceRequestDetails" and the contact page gets its way back; without a
   * context it is, for instance, "HelpPage.Support", and the answers get theirs.
   */
  protected async onHelpButtonClicked({ helpContext, faqTopic, navigateTo, trekkingId }: HelpButtonCard): Promise<void> {
    const action = `${HelpPage.COMPONENT_NAME}.${trekkingId}`;
    if (helpContext) {
      this.webtrekk.trackAction(`${action}.${helpContext}`);
      // Has to come before the navigation: the page with the answers takes its topic from the
      // session at creation and does not follow later changes.
      this.supportTopic.select(helpContext);
      await this.routingHandler.setContactPageCalledFromRoute();
    } else {
      this.webtrekk.trackAction(action);
      this.supportTopic.select(faqTopic);
      await this.routingHandler.setFaqPageCalledFromRoute();
    }
    // From there the user may go on to the contact form. When that closes it forgets the route set above, but not this one.
    await this.routingHandler.setMenuPageCalledFromRoute();
    // The target takes the place of the help page in the history, so closing it need not lead
    // through here again.
    await this.routingHandler.navigate([navigateTo], { replaceUrl: true });
  }
}
