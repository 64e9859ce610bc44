/*
 * Turns the help buttons named in the given texts into cards and opens the matching page on a
 * click. Two lookups are involved: the text key selects the card, then the card's `navigateTo`
 * selects the action. A new kind of help therefore needs an entry in both tables.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngxs/store';
import { SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { HelpButtonCard, StarterCardTexts } from '../../core/texts/text-records.model';
import { TEXTS } from '../../core/texts/text-table';
import { AppStarterCardComponent } from '../../shell/starter-card/app-starter-card.component';
import { MenuPageTopicHandlerService } from '../../menu/topics/menu-page-topic-handler.service';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';

const { faqAppMenu, contactCustomerServiceMenu, contactAppSupportMenu } = TEXTS.helpTexts;
/**
 * The property names must equal the keys listed in `helpButtons`. `Partial` makes the compiler
 * treat a lookup as possibly undefined.
 */
const CARDS: Partial<Record<string, HelpButtonCard>> = { faqAppMenu, contactCustomerServiceMenu, contactAppSupportMenu };

/** Further help, in pages that open above the present one. */
@Component({
  selector: 'app-help-cards',
  imports: [AppStarterCardComponent, NewTextComponent],
  template: `
    <app-new-text indented [text]="texts().text" />
    @for (card of cards(); track card.navigateTo) {
      <app-app-starter-card type="PageNavigation" [floating]="false" [texts]="card" (onClickEvent)="onHelpButtonClicked(card)" />
    }
  `,
  styles: `
    :host {
      display: block;
      max-width: var(--app-width-column);
      margin-inline: auto;
    }
    app-app-starter-card {
      margin-bottom: 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HelpCardsComponent {
  private readonly store = inject(Store);
  private readonly topics = inject(MenuPageTopicHandlerService);

  readonly texts = input.required<StarterCardTexts>();
  /**
   * Keeps the order of the keys and drops those without a card: `['faqAppMenu', 'other']` gives
   * one card. The template tracks cards by `navigateTo`, so that value should differ between them.
   */
  protected readonly cards = computed(() => (this.texts().helpButtons ?? []).flatMap(key => CARDS[key] ?? []));

  private readonly targets: Partial<Record<string, () => void>> = {
    FAQApp: () => this.topics.openTopicSelectionAppPage(),
    CustomerService: () => this.openHotline(),
    AppSupport: () => this.topics.openAppSupportPage(),
  };

  protected onHelpButtonClicked({ navigateTo }: HelpButtonCard): void {
    // A target that is not in the table makes the click do nothing.
    this.targets[navigateTo]?.();
  }

  private openHotline(): void {
    // Must come before the page is opened, so that the topic is already in the store by then.
    this.store.dispatch(new SetSelectedSupportTopic({ id: 'contractDontAsk' }));
    this.topics.openContactPage();
  }
}
