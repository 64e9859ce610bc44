/*
 * Renders one news item as a single button. A tap leaves as an event without data, so the parent
 * has to know which item it bound. Picture, tag line, badge and date are computed from the item
 * and from the list of read ids in the store, so the badge goes as soon as the id joins that list.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngxs/store';
import { CmsTextToContentcardPipe } from '../../backend/content/cms-text-to-contentcard.pipe';
import { CmsTeasableItem } from '../../backend/content/content.model';
import { AppState } from '../../core/app-state/app.state';
import { formatDate, parseDate } from '../../core/common/dates';
import { TEXTS } from '../../core/texts/text-table';

/** A news article on a card, with a badge until it has been read. */
@Component({
  selector: 'app-news-slide',
  template: `
    @let card = contentCard();
    <button type="button" (click)="onClickEvent.emit()">
      @if (pageTeaserPicture(); as picture) {
        <img draggable="false" [src]="picture.imageUrl" [alt]="picture.alt" />
      }
      <span class="tag-line globalFontRegular_12">
        @if (isNew()) {
          <b class="new">{{ newLabel }}</b>
        }
        <span [innerHTML]="pageTeaserPicture()?.title"></span>
        <span class="date">{{ date() }}</span>
      </span>
      <span class="title globalFontMedium_17" [innerHTML]="card?.title"></span>
    </button>
  `,
  styleUrl: './news-slide.component.css',
  host: { '[class.swiper-slide]': '!singleNews()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewsSlideComponent {
  private readonly contentCards = inject(CmsTextToContentcardPipe);
  private readonly readNews = inject(Store).selectSignal(AppState.getReadNews);

  readonly news = input.required<CmsTeasableItem>();
  /** The only card takes the whole width. */
  readonly singleNews = input(false, { transform: booleanAttribute });
  readonly onClickEvent = output<void>();

  protected readonly newLabel = TEXTS.homePage.unreadNews;
  protected readonly contentCard = computed(() => this.contentCards.transformArticle(this.news()));
  /**
   * The first picture with "Preview" in its name gives both the image and the tag line. Without
   * one, badge, date and title still show.
   */
  protected readonly pageTeaserPicture = computed(() => this.contentCard()?.pictures?.find(({ name }) => name.includes('Preview')));
  /**
   * The store keeps ids as strings, so the id is converted before comparing: with ['2'] stored, id
   * 2 has no badge.
   */
  protected readonly isNew = computed(() => !this.readNews().includes(String(this.news().id)));
  protected readonly date = computed(() => {
    // '2026-03-05' is shown as 05.03.2026; where parsing yields nothing, the date stays empty.
    const date = parseDate(this.news().modificationDate ?? '', 'YYYY-MM-DD');
    return date ? formatDate(date, 'DD.MM.YYYY') : '';
  });
}
