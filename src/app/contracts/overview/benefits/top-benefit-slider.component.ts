/*
 * Shows benefits as cards with an arrow on each side. With two or more, CardSliderComponent moves
 * the cards and reports the index it has reached; the arrows only ask it to move, and their
 * visibility follows from the reported index. A single benefit gets its card without slider and
 * arrows, and an empty list draws nothing. Taps on a card are handed to the parent unchanged.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { Benefit } from '../../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { TEXTS } from '../../../core/texts/text-table';
import { CardSliderComponent } from '../../../ui/card-slider/card-slider.component';
import { IconComponent } from '../../../ui/icon/icon.component';
import { BenefitInformation, TopBenefitSlideComponent } from './top-benefit-slide.component';

/** So many characters have room on one line of a card. */
function longestLine(windowWidth: number): number {
  // Both bounds are exclusive: 411 px gives 46 characters, 410 px gives 40 and 380 px gives 30.
  return windowWidth > 410 ? 46 : windowWidth > 380 ? 40 : 30;
}

/** Benefits on cards, one at a time. */
@Component({
  selector: 'app-top-benefit-slider',
  imports: [CardSliderComponent, IconComponent, TopBenefitSlideComponent],
  template: `
    @if (benefits().length > 1) {
      <app-card-slider
        #slider
        oneByOne
        [class.tall]="multilineCards()"
        [cardCount]="benefits().length"
        (slideDidChange)="slideDidChange($event)"
      >
        @for (benefit of benefits(); track $index) {
          <app-top-benefit-slide
            class="swiper-slide"
            [benefit]="benefit"
            [multilineCard]="multilineCards()"
            (onImageClick)="onShowInformationClick.emit($event)"
          />
        }
      </app-card-slider>
      <button type="button" [attr.aria-label]="names.previousBenefit" [class.hidden]="!showPrevArrow()" (click)="slider.slideBy(-1)">
        <app-icon name="caret-left" [size]="20" />
      </button>
      <button
        type="button"
        class="next"
        [attr.aria-label]="names.nextBenefit"
        [class.hidden]="!showNextArrow()"
        (click)="slider.slideBy(1)"
      >
        <app-icon name="caret-right" [size]="20" />
      </button>
    } @else if (benefits()[0]; as benefit) {
      <app-top-benefit-slide [benefit]="benefit" [multilineCard]="multilineCards()" (onImageClick)="onShowInformationClick.emit($event)" />
    }
  `,
  styleUrl: './top-benefit-slider.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TopBenefitSliderComponent {
  private readonly webtrekk = inject(WebtrekkService);

  readonly benefits = input.required<Benefit[]>();
  readonly onShowInformationClick = output<BenefitInformation>();

  protected readonly names = TEXTS.iconNames;

  /** All cards are as high as the longest text needs. */
  protected readonly multilineCards = computed(() => {
    const limit = longestLine(window.innerWidth);
    // The raw text is counted, mark-up included: '80&nbsp;%' counts as 9 characters although 4 are
    // seen. With a limit of 40, one text of 41 characters makes all cards high, while one of
    // exactly 40 does not. The defaults keep a benefit without texts from failing at length.
    return this.benefits().some(({ description = '', value = '' }) => Math.max(description.length, value.length) > limit);
  });
  /**
   * Counts from 0 and is set by the slider's report only, never by the arrow buttons, so the
   * arrows cannot run ahead of the cards.
   */
  private readonly activeIndex = signal(0);
  protected readonly showPrevArrow = computed(() => this.activeIndex() > 0);
  /**
   * With three benefits this holds for the indexes 0 and 1 and ends at 2.
   */
  protected readonly showNextArrow = computed(() => this.activeIndex() < this.benefits().length - 1);

  protected slideDidChange(activeIndex: number): void {
    this.activeIndex.set(activeIndex);
    // The index goes out as it is, so reaching the second card is tracked with the ending 1.
    this.webtrekk.trackAction(`MainContractPage.TopBenefits.${activeIndex}`);
  }
}
