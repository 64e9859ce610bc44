import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngxs/store';
import { SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { HelpButtonCard, StarterCardTexts } from '../../core/texts/text-records.model';
import { TEXTS } from '../../core/texts/text-table';
import { AppStarterCardComponent } from '../../health/starter-card/app-starter-card.component';
import { MenuPageTopicHandlerService } from '../../menu/topics/menu-page-topic-handler.service';
import { TopicPageName } from '../../menu/topics/topic-pages';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';

const { faqAppMenu, contactCustomerServiceMenu, contactAppSupportMenu } = TEXTS.helpTexts;
const CARDS: Partial<Record<string, HelpButtonCard>> = { faqAppMenu, contactCustomerServiceMenu, contactAppSupportMenu };

/** Further help, in pages that open above the present one. */
@Component({
  selector: 'app-help-cards',
  imports: [AppStarterCardComponent, NewTextComponent],
  template: `
    @if (cards().length > 0) {
      <app-new-text indented [text]="texts().text" />
      @for (card of cards(); track card.navigateTo) {
        <app-app-starter-card type="PageNavigation" [floating]="false" [texts]="card" (onClickEvent)="onHelpButtonClicked(card)" />
      }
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
  /** Those whose pages exist. */
  protected readonly cards = computed(() =>
    (this.texts().helpButtons ?? []).flatMap(key => {
      const card = CARDS[key];
      const page = card && this.targets[card.navigateTo]?.page;
      return page && this.topics.hasPage(page) ? card : [];
    }),
  );

  private readonly targets: Partial<Record<string, { page: TopicPageName; open: () => void }>> = {
    FAQApp: { page: 'TopicSelectionAppPage', open: () => this.topics.openTopicSelectionAppPage() },
    CustomerService: { page: 'ContactPage', open: () => this.openHotline() },
    AppSupport: { page: 'ContactFormPage', open: () => this.topics.openAppSupportPage() },
  };

  protected onHelpButtonClicked({ navigateTo }: HelpButtonCard): void {
    this.targets[navigateTo]?.open();
  }

  private openHotline(): void {
    this.store.dispatch(new SetSelectedSupportTopic({ id: 'contractDontAsk' }));
    this.topics.openContactPage();
  }
}
