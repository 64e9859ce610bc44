import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SlideRecord } from '../../core/texts/text-records.model';
import { CardSliderComponent } from '../../ui/card-slider/card-slider.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { InfoSlideComponent, SlideClick, SlideImageType } from './info-slide.component';

/** What a service offers, on cards side by side. */
@Component({
  selector: 'app-info-slider',
  imports: [CardSliderComponent, InfoSlideComponent, NewHeadlineComponent],
  template: `
    @if (label()) {
      <app-new-headline indented [text]="label()" [spaceBelow]="false" />
    }
    <app-card-slider
      fixedWidth
      [label]="hasButtons() ? '' : label()"
      [cardCount]="infoModels().length"
      [measures]="measures"
      (slideDidChange)="slideDidChange($event)"
    >
      @for (slide of infoModels(); track $index) {
        <app-info-slide [infoModel]="slide" [imageType]="imageType()" (onClickEvent)="onShowInformationClick.emit($event)" />
      }
    </app-card-slider>
  `,
  styleUrl: './info-slider.component.css',
  host: { '[class.with-pictures]': 'imageType() === "picture"', '[style.--card-count]': 'infoModels().length' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoSliderComponent {
  private readonly webtrekk = inject(WebtrekkService);

  readonly imageType = input<SlideImageType>('normal');
  readonly infoModels = input.required<SlideRecord[]>();
  readonly label = input('');
  /** The page, for the names under which swiping is counted */
  readonly webtrekkCaller = input('');
  readonly onShowInformationClick = output<SlideClick>();

  protected readonly measures = { card: 264, withTabBar: 750, narrow: Infinity };
  /** The keyboard then moves the cards by going from one to the next. */
  protected readonly hasButtons = computed(() => this.infoModels().some(({ linkText, slideId }) => linkText || slideId));

  /** The number is that of the card before, and for the first card that of the last. */
  protected slideDidChange(activeIndex: number): void {
    const count = this.infoModels().length;
    if (this.webtrekkCaller()) {
      this.webtrekk.trackAction(`${this.webtrekkCaller()}.slide.${(activeIndex + count - 1) % count}`);
    }
  }
}
