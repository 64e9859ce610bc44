/*
 * Lays out news as slides when there are two or more, as one full-width card when there is one,
 * and as nothing, headline included, when the list is empty. A tap comes up from a card without
 * data and leaves here with the id of the item bound to that card. Swiping is only reported to
 * tracking.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { CmsTeasableItem } from '../../backend/content/content.model';
import { CardSliderComponent } from '../../ui/card-slider/card-slider.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { NewsSlideComponent } from './news-slide.component';

/** News on cards side by side, under a headline. */
@Component({
  selector: 'app-news-slider',
  imports: [CardSliderComponent, NewHeadlineComponent, NewsSlideComponent],
  template: `
    @let news = newsData();
    @if (news.length && label()) {
      <app-new-headline [text]="label()" [spaceBelow]="false" [indented]="news.length > 1" />
    }
    @if (news.length > 1) {
      <app-card-slider fixedWidth [cardCount]="news.length" [measures]="measures" (slideDidChange)="slideDidChange($event)">
        @for (item of news; track item.id) {
          <app-news-slide [news]="item" (onClickEvent)="onShowNews(item)" />
        }
      </app-card-slider>
    } @else if (news[0]; as item) {
      <app-news-slide singleNews [news]="item" (onClickEvent)="onShowNews(item)" />
    }
  `,
  styleUrl: './news-slider.component.css',
  host: { '[class.single]': 'newsData().length === 1', '[style.--card-count]': 'newsData().length' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewsSliderComponent {
  private readonly webtrekk = inject(WebtrekkService);

  readonly newsData = input.required<CmsTeasableItem[]>();
  readonly label = input('');
  /** The page, for the names under which swiping is counted */
  readonly webtrekkCaller = input('');
  /** The id of the tapped news */
  readonly onShowNewsClick = output<string>();

  protected readonly measures = { card: 310, withTabBar: 718, narrow: 360 };

  /**
   * Ids leave as strings, whatever type the item has: id 3 is emitted as '3'.
   */
  protected onShowNews({ id }: CmsTeasableItem): void {
    this.onShowNewsClick.emit(String(id));
  }

  protected slideDidChange(activeIndex: number): void {
    // Without the name of a page nothing is counted.
    if (this.webtrekkCaller()) {
      // The index may lie past the last item, and then the id part stays empty: for news 1 and 2,
      // index 1 gives 'HomePage.slide.2' and index 2 gives 'HomePage.slide.'.
      this.webtrekk.trackAction(`${this.webtrekkCaller()}.slide.${this.newsData()[activeIndex]?.id ?? ''}`);
    }
  }
}
