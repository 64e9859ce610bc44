import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterRenderEffect,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import Swiper from 'swiper';
import { Pagination } from 'swiper/modules';
import { prefersReducedMotion } from '../../core/common/helpers';
import { followWindowWidth } from '../../core/common/window-width';
import { CardMeasures, SliderDimensions, calculateSliderDimensions } from './slider-dimensions';

/** And a part of the next. */
const ONE_CARD_AND_MORE: SliderDimensions = { slidesPerView: 1.3, slidesPerGroup: 1 };
const ONE_CARD: SliderDimensions = { slidesPerView: 1, slidesPerGroup: 1 };
/** So many have room in the narrowest window. */
const MOST_DOTS = 11;

/**
 * Cards side by side. Each is an element with the class "swiper-slide", placed inside. Where all have room, there is
 * nothing to swipe. The host says how large they are: `--card-width` at most, and `--slider-height` at least. It may
 * work with `--cards-in-sight`.
 */
@Component({
  selector: 'app-card-slider',
  template: `
    <div
      #frame
      class="swiper"
      [class.swiping]="showPager()"
      [attr.tabindex]="label() && showPager() ? 0 : null"
      [attr.role]="label() ? 'group' : null"
      [attr.aria-label]="label() || null"
      (focusin)="showFocused($event)"
      (keydown.arrowLeft)="move($event, -1)"
      (keydown.arrowRight)="move($event, 1)"
    >
      <div class="swiper-wrapper"><ng-content /></div>
      <div #bullets class="bullets" aria-hidden="true"></div>
    </div>
  `,
  styleUrls: ['./swiper.css', './card-slider.component.css'],
  host: { '[style.--cards-in-sight]': 'dimensions().slidesPerView' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardSliderComponent {
  readonly cardCount = input.required<number>();
  /** Left out where there is never room for more than one card and a part of the next. */
  readonly measures = input<CardMeasures>();
  readonly initialSlide = input(0);
  /** The cards keep their width, and the window cuts off the last one where it ends. Otherwise they share its width. */
  readonly fixedWidth = input(false, { transform: booleanAttribute });
  /** A card takes the whole width of the slider, and nothing of the others shows. */
  readonly oneByOne = input(false, { transform: booleanAttribute });
  /** For cards with nothing to tap: the slider takes the focus under this name, and the arrow keys move the cards. */
  readonly label = input('');
  /** The cards have come to rest; the first one in sight now has this index. */
  readonly slideDidChange = output<number>();

  private readonly frame = viewChild.required<ElementRef<HTMLElement>>('frame');
  private readonly bullets = viewChild.required<ElementRef<HTMLElement>>('bullets');
  private readonly windowWidth = followWindowWidth();
  protected readonly dimensions = computed(() => this.calculateDimensions(), {
    equal: (one, other) => one.slidesPerView === other.slidesPerView && one.slidesPerGroup === other.slidesPerGroup,
  });
  protected readonly showPager = computed(() => this.dimensions().slidesPerView < this.cardCount());
  private swiper?: Swiper;

  constructor() {
    afterRenderEffect(() => this.arrange());
    inject(DestroyRef).onDestroy(() => this.swiper?.destroy());
  }

  /** The keyboard can reach a card that is not in sight. */
  protected showFocused({ target }: Event): void {
    const card = target as HTMLElement;
    if (this.swiper && card !== this.frame().nativeElement && card.matches(':focus-visible')) {
      this.frame().nativeElement.scrollLeft = 0; // the browser's own attempt
      this.swiper.slideTo(this.swiper.slides.findIndex(slide => slide.contains(card)));
    }
  }

  protected move(event: Event, steps: number): void {
    if (this.swiper && event.target === this.frame().nativeElement) {
      event.preventDefault();
      this.slideBy(steps);
    }
  }

  /** For buttons beside the cards. */
  slideBy(steps: number): void {
    this.swiper?.slideTo(this.swiper.activeIndex + steps);
  }

  private calculateDimensions(): SliderDimensions {
    if (this.oneByOne()) {
      return ONE_CARD;
    }
    const measures = this.measures();
    return measures ? calculateSliderDimensions(this.windowWidth(), this.cardCount(), measures) : ONE_CARD_AND_MORE;
  }

  /** Anew whenever a card comes or goes, or the window gets another width. The user stays at the same card. */
  private arrange(): void {
    const initialSlide = this.swiper?.activeIndex ?? this.initialSlide();
    this.swiper?.destroy();
    this.swiper = undefined;
    // Left behind where all cards had room for a moment, while the window got another width.
    this.bullets().nativeElement.classList.remove('swiper-pagination-lock');
    // Read here, so that a card that goes is noticed also where the cards per view stay the same.
    if (this.cardCount() && this.showPager()) {
      const { slidesPerView, slidesPerGroup } = this.dimensions();
      this.swiper = new Swiper(this.frame().nativeElement, {
        modules: [Pagination],
        slidesPerView: this.fixedWidth() ? 'auto' : slidesPerView,
        slidesPerGroup,
        initialSlide,
        runCallbacksOnInit: false, // the user has not moved anything
        ...(this.oneByOne() ? {} : { slidesOffsetBefore: 16, slidesOffsetAfter: 16, spaceBetween: 18 }),
        // Also a drag that begins on a button moves the cards. A hand that trembles does not.
        focusableElements: 'input, select, textarea',
        threshold: 5,
        // Never 0: the click that ends a drag is kept from the cards only while they are on their way.
        speed: prefersReducedMotion() ? 1 : 300,
        pagination: {
          el: this.bullets().nativeElement,
          clickable: true,
          dynamicBullets: this.cardCount() > MOST_DOTS * slidesPerGroup,
          dynamicMainBullets: MOST_DOTS - 4, // two smaller ones on each side
        },
        on: { slideChangeTransitionEnd: ({ activeIndex }) => this.slideDidChange.emit(activeIndex) },
      });
    }
  }
}
