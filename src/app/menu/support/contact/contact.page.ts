/*
 * Shows the hotline that fits the selected topic and leads on to the contact form. Topic and
 * calling page are read from the store once, on construction, and together with calledFromMenu
 * they decide on title, header, card style and back button. Closing and going back are left to the
 * MenuHelper, which is told whether the page lies above the menu. The way to the form splits in
 * the same manner: above the menu it opens as a further page, otherwise by navigation.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { CONTRACT_ROUTE_URL, SUPPORT_CONTACT_FORM_ROUTE_URL, SUPPORT_FAQ_ROUTE_URL } from '../../../core/navigation/route-paths';
import { SetSelectedSupportTopic } from '../../../core/session-state/session.actions';
import { SessionState } from '../../../core/session-state/session.state';
import { TEXTS } from '../../../core/texts/text-table';
import { MenuHelper } from '../../../shell/navigation/menu-helper';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { ContactComponent } from '../../../ui/contact/contact.component';
import { TextHeaderComponent } from '../../../ui/headers/text-header.component';
import { NewHeadlineComponent } from '../../../ui/text-blocks/new-headline.component';
import { NewTextComponent } from '../../../ui/text-blocks/new-text.component';
import { MenuPageTopicHandlerService } from '../../topics/menu-page-topic-handler.service';
import { SupportHeaderComponent } from '../support-header.component';
import { HotlineComponent } from './hotline.component';

/** The hotline for the selected support topic, and the one for emergencies abroad. */
@Component({
  selector: 'app-contact-page',
  imports: [
    ContactComponent,
    HotlineComponent,
    IonContent,
    NewHeadlineComponent,
    NewTextComponent,
    SupportHeaderComponent,
    TextHeaderComponent,
  ],
  templateUrl: './contact.page.html',
  styleUrls: ['../../../ui/layout/form-page.css', './contact.page.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'ContactPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly menuHelper = inject(MenuHelper);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly topics = inject(MenuPageTopicHandlerService);

  /** The page lies above the side menu. Otherwise it has an address of its own. */
  readonly calledFromMenu = input(false, { transform: booleanAttribute });

  protected readonly texts = TEXTS.contact;
  protected readonly pageTitle = TEXTS.contactForm.pagetitle;
  protected readonly tabTitle = TEXTS.contract.mainContractPageTitle;

  // Read once: pages above this one may choose another topic.
  private readonly selectedTopic = this.store.selectSnapshot(SessionState.selectedSupportTopic);
  protected readonly topic = this.selectedTopic?.id ?? '';
  /**
   * Decides between the hotline for the app and the one for contracts, in title and number alike.
   */
  private readonly isTechnical = this.store.selectSnapshot(SessionState.isTechnicalSupportTopicSelected);
  private readonly calledFrom = this.store.selectSnapshot(SessionState.contactPageCalledFrom);

  protected readonly title = this.isTechnical ? this.texts.title : this.texts.titleServiceHotline;
  protected readonly hotline = this.isTechnical ? 'app' : 'contract';
  /**
   * Computed, as are the two below, because the input is not yet set when the fields are
   * initialized. Above the menu the result is false even if the calling page was the contract tab.
   */
  protected readonly isPartOfContractTab = computed(() => !this.calledFromMenu() && this.calledFrom === CONTRACT_ROUTE_URL);
  protected readonly hasTitledHeader = computed(() => this.calledFromMenu() || this.isPartOfContractTab());
  protected readonly cardStyle = computed(() => (this.calledFromMenu() ? 'open' : 'framed'));
  /**
   * Compares with the FAQ route alone: coming from '/support/faq' gives true, from '/support/help'
   * false.
   */
  protected readonly hasBackButton = this.calledFrom === SUPPORT_FAQ_ROUTE_URL;

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(ContactPage.COMPONENT_NAME);
  }

  protected back(): void {
    void this.menuHelper.onManualBackButtonClickedEvent(this.calledFromMenu());
  }

  protected onCloseButtonClickedEvent(): void {
    // The remembered routes are cleared before closing, but just for a page above the menu or one
    // reached from the FAQ. In other cases they are left as they are.
    if (this.calledFromMenu() || this.hasBackButton) {
      this.routingHandler.clearContactPageCalledFromRoute();
      this.routingHandler.clearFaqPageCalledFromRoute();
    }
    void this.menuHelper.onCloseButtonClickedEvent(this.calledFromMenu());
  }

  protected navigateToContactForm(): void {
    // With the topic 'contract' this gives 'ContactPage.contract.ContactForm'.
    this.webtrekk.trackAction(`${ContactPage.COMPONENT_NAME}.${this.topic}.ContactForm`);
    // Selects this page's topic again, in case a page above has changed it in the meantime. It has
    // to happen before the form opens, since the form reads the topic once, on construction.
    // Without a topic the store is left alone.
    if (this.selectedTopic) {
      this.store.dispatch(new SetSelectedSupportTopic(this.selectedTopic));
    }
    if (this.calledFromMenu()) {
      this.topics.openContactFormPage();
    } else {
      // With replaceUrl the form is to take this page's place in the history instead of being
      // added after it.
      void this.routingHandler.navigate([SUPPORT_CONTACT_FORM_ROUTE_URL], { replaceUrl: true });
    }
  }
}
