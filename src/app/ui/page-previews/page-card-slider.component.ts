/*
 * Wraps the general card slider with the sizes for page cards and projects the caller's cards into
 * it.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { CardSliderComponent } from '../card-slider/card-slider.component';

/** The cards of a document's pages side by side. */
@Component({
  selector: 'app-page-card-slider',
  imports: [CardSliderComponent],
  template: `
    <app-card-slider [cardCount]="currentPagecount()" [initialSlide]="initialSlide()" [measures]="measures()">
      <ng-content />
    </app-card-slider>
  `,
  styles: `
    :host {
      display: block;
      width: 100%;
      min-width: 0;
    }
    app-card-slider {
      --card-width: 180px;
      --slider-height: 270px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageCardSliderComponent {
  /**
   * Given by the caller; the projected cards are not counted here.
   */
  readonly currentPagecount = input.required<number>();
  readonly initialSlide = input(0);

  /** While documents are recorded, there is no tab bar. */
  readonly besideTabBar = input(false, { transform: booleanAttribute });

  /**
   * withTabBar is 718 when besideTabBar is set and 750 otherwise. No finite width exceeds the
   * Infinity given for narrow.
   */
  protected readonly measures = computed(() => ({ card: 165, withTabBar: this.besideTabBar() ? 718 : 750, narrow: Infinity }));
}
