/*
 * Shows the article selected in the session state, taken from the store once when the page is
 * created. Title picture and reading time are derived from that one card, so its field has to
 * stand above theirs. The constructor then puts its id at the front of the list of read news, from
 * which the news cards take their badge.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { CmsTextToContentcardPipe } from '../../backend/content/cms-text-to-contentcard.pipe';
import { ContentCard } from '../../backend/content/content.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetReadNews } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { SessionState } from '../../core/session-state/session.state';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';

const WORDS_PER_MINUTE = 200;

/** The whole article of the news that was tapped. Opening it is reading it. */
@Component({
  selector: 'app-news',
  imports: [IonContent, TextHeaderComponent, TranslatePipe],
  templateUrl: './news.page.html',
  styleUrl: './news.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewsPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'NewsPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly contentCards = inject(CmsTextToContentcardPipe);
  protected readonly routingHandler = inject(RoutingHandlerService);

  // All of it stays as it was when the page was opened: reading goes on while the news are loaded again.
  protected readonly contentCard = this.contentCards.transformArticle(
    this.store.selectSnapshot(SessionState.getContentForCurrentNewsCardIndex),
  );
  /**
   * The page takes its own picture, "Pageheader", where the cards take "Preview".
   */
  protected readonly pageTitlePicture = this.contentCard?.pictures?.find(({ name }) => name.includes('Pageheader'));
  protected readonly readingTimeMinutes = this.calculateReadingTime(this.contentCard);

  constructor() {
    this.markNewsAsRead(this.contentCard?.contentId);
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(NewsPage.COMPONENT_NAME);
  }

  private calculateReadingTime(card?: ContentCard): number {
    // Trimming keeps white space at the ends from counting: '\n Wort' would otherwise split into
    // two parts, the first of them empty.
    const words = this.contentCards
      .getPlainText(card?.text ?? '')
      .trim()
      .split(/\s+/);
    // Splitting an empty text still gives one part, so the time is at least 1 minute. 200 words
    // take 1 minute, 201 take 2.
    return Math.ceil(words.length / WORDS_PER_MINUTE);
  }

  /** The card that stands in for missing news has no id. */
  private markNewsAsRead(id?: string): void {
    const readNews = this.store.selectSnapshot(AppState.getReadNews);
    // News read before keeps its place in the list: opening '3' turns ['7'] into ['3', '7'],
    // opening '7' changes nothing.
    if (id && !readNews.includes(id)) {
      // The action carries the whole list, not just the new id.
      this.store.dispatch(new SetReadNews([id, ...readNews]));
    }
  }
}
