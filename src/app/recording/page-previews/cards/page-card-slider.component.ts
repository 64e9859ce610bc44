import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import Swiper from 'swiper';
import { Pagination } from 'swiper/modules';
import { prefersReducedMotion } from '../../../core/common/helpers';
import { calculateSliderDimensions } from './slider-dimensions';

/**
 * The cards of a document's pages side by side. Each card is an element with the class "swiper-slide", placed inside.
 * Where all have room, there is nothing to swipe.
 */
@Component({
  selector: 'app-page-card-slider',
  template: `
    <div #frame class="swiper" [class.swiping]="showPager()" (focusin)="showFocused($event)">
      <div class="swiper-wrapper"><ng-content /></div>
      <div #bullets class="bullets" aria-hidden="true"></div>
    </div>
  `,
  styleUrls: ['./swiper.css', './page-card-slider.component.css'],
  host: { '(window:resize)': 'measureWindow()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageCardSliderComponent {
  readonly currentPagecount = input.required<number>();
  readonly initialSlide = input(0);

  private readonly frame = viewChild.required<ElementRef<HTMLElement>>('frame');
  private readonly bullets = viewChild.required<ElementRef<HTMLElement>>('bullets');
  private readonly windowWidth = signal(window.innerWidth);
  private readonly dimensions = computed(() => calculateSliderDimensions(this.windowWidth(), this.currentPagecount()), {
    equal: (one, other) => one.slidesPerView === other.slidesPerView && one.slidesPerGroup === other.slidesPerGroup,
  });
  protected readonly showPager = computed(() => this.dimensions().slidesPerView < this.currentPagecount());
  private swiper?: Swiper;

  constructor() {
    afterRenderEffect(() => this.arrange());
    inject(DestroyRef).onDestroy(() => this.swiper?.destroy());
  }

  protected measureWindow(): void {
    this.windowWidth.set(window.innerWidth);
  }

  /** The keyboard can reach a card that is not in sight. */
  protected showFocused({ target }: Event): void {
    const card = target as HTMLElement;
    if (this.swiper && card.matches(':focus-visible')) {
      this.frame().nativeElement.scrollLeft = 0; // the browser's own attempt
      this.swiper.slideTo(this.swiper.slides.findIndex(slide => slide.contains(card)));
    }
  }

  /** Anew whenever a page comes or goes, or the window gets another width. The user stays at the same page. */
  private arrange(): void {
    const initialSlide = this.swiper?.activeIndex ?? this.initialSlide();
    this.swiper?.destroy();
    this.swiper = undefined;
    // Read here, so that a page that goes is noticed also where the cards per view stay the same.
    if (this.currentPagecount() && this.showPager()) {
      this.swiper = new Swiper(this.frame().nativeElement, {
        ...this.dimensions(),
        modules: [Pagination],
        initialSlide,
        slidesOffsetBefore: 16,
        slidesOffsetAfter: 16,
        spaceBetween: 18,
        speed: prefersReducedMotion() ? 0 : 300,
        pagination: { el: this.bullets().nativeElement, clickable: true },
      });
    }
  }
}
