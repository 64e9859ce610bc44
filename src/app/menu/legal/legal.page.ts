import { ChangeDetectionStrategy, Component, Signal, computed, inject, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { switchMap } from 'rxjs';
import { ContentCardReaderService } from '../../backend/content/content-card-reader.service';
import { ContentCard } from '../../backend/content/content.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { Logger } from '../../core/logging/logger';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { computedTextKey } from '../../core/texts/text-key';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { FaqTopicComponent } from '../../ui/expandable/faq-topic.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { MenuTopicHeaderComponent } from '../topics/menu-topic-header.component';

/** The consents that the user has given, each in its earlier and its present wording, and the way to the terms of use. */
@Component({
  selector: 'app-legal',
  imports: [FaqTopicComponent, IonContent, MenuTopicHeaderComponent, NewHeadlineComponent],
  template: `
    <app-menu-topic-header [pageTitle]="title" />
    <ion-content>
      <main>
        <app-new-headline indented [text]="headline" />
        @for (card of cards(); track card) {
          <app-faq-topic
            [isFirst]="$first"
            [title]="card.title"
            [text]="card.text"
            [expanded]="expandedFaqTopic() === card.title"
            (toggleCategoryCallbackEvent)="toggleFaqTopic($event)"
          />
        }
        <app-faq-topic
          [isFirst]="cards().length === 0"
          [title]="title"
          [showToggleIcon]="false"
          (toggleCategoryCallbackEvent)="actionLegal()"
        />
      </main>
    </ion-content>
  `,
  styles: `
    main {
      padding-block: var(--app-space-24) calc(var(--app-space-32) + var(--ion-safe-area-bottom, 0px));
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LegalPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'LegalPage';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly texts = inject(TextProviderService);
  private readonly content = inject(ContentCardReaderService);
  private readonly urlOpener = inject(UrlOpenerService);

  protected readonly title = TEXTS.menu.jur;
  protected readonly headline = TEXTS.legal.title;

  private readonly npsConsented = this.store.selectSignal(UserState.npsConsented);
  private readonly evkConsented = this.store.selectSignal(UserState.evkConsented);
  /** Who looks after the customer is named in the texts. */
  private readonly channel$ = toObservable(this.store.selectSignal(UserState.distributionChannel));
  private readonly npsCards = [this.loadSubContent('npsLinkOld'), this.loadSubContent('npsLink')];
  private readonly evkCards = [this.loadSubContent('evkLinkOld'), this.loadSubContent('evkLink')];

  /** Consents and texts arrive in any order, and some never. */
  protected readonly cards = computed(() =>
    [...(this.npsConsented() ? this.npsCards : []), ...(this.evkConsented() ? this.evkCards : [])].flatMap(card => card() ?? []),
  );
  /** The title of the one row that is open. */
  protected readonly expandedFaqTopic = signal('');

  ionViewWillEnter(): void {
    this.expandedFaqTopic.set('');
    this.webtrekk.trackPage(LegalPage.COMPONENT_NAME);
  }

  protected toggleFaqTopic(title: string): void {
    this.expandedFaqTopic.update(expanded => (expanded === title ? '' : title));
  }

  protected actionLegal(): void {
    this.expandedFaqTopic.set('');
    this.webtrekk.trackAction(`${LegalPage.COMPONENT_NAME}.LegalInformation`);
    void this.urlOpener.openInInternalBrowser(TEXTS.menu.dsgvoLink);
  }

  private loadSubContent(link: 'npsLinkOld' | 'npsLink' | 'evkLinkOld' | 'evkLink'): Signal<ContentCard | undefined> {
    return toSignal(this.channel$.pipe(switchMap(channel => this.readCard(`${link}_${channel || 'B'}`))));
  }

  private async readCard(link: string): Promise<ContentCard | undefined> {
    try {
      const card = await this.content.readCard(this.texts.getText(computedTextKey('consentNPS', link)) ?? '');
      return card?.suppressable ? card : undefined; // others stand in for a missing text
    } catch (error) {
      this.logger.log(LegalPage.COMPONENT_NAME, 'The text could not be read', link, error);
      return undefined;
    }
  }
}
