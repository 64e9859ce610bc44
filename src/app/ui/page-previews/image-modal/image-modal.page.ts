/*
 * Drives a Swiper over the slides of the template and reports how the user left them. The Swiper
 * is built after the first render, and each finished change of slide writes its index to a signal,
 * from which activeIndex follows. Turning moves the Swiper and not the signal, so the two agree
 * once the transition ends. Subclasses supply the addresses and the name for the analytics.
 */
import {
  DestroyRef,
  Directive,
  ElementRef,
  Signal,
  afterNextRender,
  booleanAttribute,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import Swiper from 'swiper';
import { Keyboard, Zoom } from 'swiper/modules';
import { ZoomOptions } from 'swiper/types';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { prefersReducedMotion } from '../../../core/common/helpers';
import { ToasterService } from '../../../core/messages/toaster.service';
import { ModalController } from '../../../core/overlay/overlay-controllers';
import { TEXTS } from '../../../core/texts/text-table';
import { PageToDelete } from './image-modal.model';

const LARGEST_ZOOM = 18;
/** Enough to read small print. */
const ZOOM_OF_DOUBLE_TAP = 3;

/**
 * Pages at full size, one at a time, to be zoomed and turned over. It closes with the role "close", or with
 * "deletePage" and the page's index.
 */
@Directive()
export abstract class ImageModalPage {
  private readonly modalController = inject(ModalController);
  private readonly toaster = inject(ToasterService);
  private readonly webtrekk = inject(WebtrekkService);

  readonly images = input.required<string[]>();
  readonly startIndex = input(0);
  readonly numberOfSlides = input.required<number>();
  readonly hasDeleteOption = input(false, { transform: booleanAttribute });

  private readonly slider = viewChild.required<ElementRef<HTMLElement>>('slider');
  private readonly closeButton = viewChild.required<ElementRef<HTMLElement>>('closeButton');
  private readonly reachedIndex = signal<number | undefined>(undefined);
  /**
   * Before the first change of slide this is startIndex. It needs ?? because 0 is a valid index:
   * opened at 2 and turned back to 0, it must give 0.
   */
  protected readonly activeIndex = computed(() => this.reachedIndex() ?? this.startIndex());
  protected readonly names = TEXTS.iconNames;
  protected readonly textForMissingImage = TEXTS.submissionOverview.waitUntilImagesAreLoaded;
  private swiper?: Swiper;

  /** The name in the analytics. */
  protected abstract readonly pageName: string;
  protected abstract readonly addresses: Signal<string[]>;

  constructor() {
    // The slider's element exists only once the view is rendered; reading the required viewChild
    // earlier would throw.
    afterNextRender(() => (this.swiper = this.createSwiper()));
    inject(DestroyRef).onDestroy(() => this.swiper?.destroy());
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(this.pageName);
  }

  protected hasPage(index: number): boolean {
    return index >= 0 && index < this.numberOfSlides();
  }

  protected turn(step: 1 | -1): void {
    const index = this.activeIndex() + step;
    this.swiper?.slideTo(index);
    // Looks one step beyond the target. With 3 pages, turn(1) from index 1 goes to 2, and as 3 is
    // no page, the focus moves on.
    if (!this.hasPage(index + step)) {
      this.closeButton().nativeElement.focus(); // this arrow vanishes
    }
  }

  protected close(): void {
    void this.modalController.dismiss(undefined, 'close');
  }

  protected deletePage(): void {
    const { recordSubmission, deleteTitle, abortTitle } = TEXTS;
    this.toaster.closeActiveToastWithYesNoButtons();
    this.toaster.presentToastWithYesNoButtons(
      recordSubmission.deletePictureHeader,
      recordSubmission.deletePictureText,
      this.pageName,
      () => {
        // Read when the user agrees, not when the question appears, as the page may be turned in
        // between. The signal lags until a transition ends, so the Swiper is asked first.
        const pageToDelete: PageToDelete = { currentIndex: this.swiper?.activeIndex ?? this.activeIndex() };
        void this.modalController.dismiss(pageToDelete, 'deletePage');
      },
      () => {},
      deleteTitle,
      abortTitle,
    );
  }

  private createSwiper(): Swiper {
    return new Swiper(this.slider().nativeElement, {
      modules: [Keyboard, Zoom],
      initialSlide: this.startIndex(),
      keyboard: true,
      speed: prefersReducedMotion() ? 0 : 300,
      zoom: { maxRatio: LARGEST_ZOOM, toggle: false },
      on: {
        slideChangeTransitionEnd: ({ activeIndex }) => this.reachedIndex.set(activeIndex),
        doubleTap: toggleZoom,
      },
    });
  }
}

/** By itself the library would go to the largest zoom at once. */
function toggleZoom(swiper: Swiper, event: MouseEvent | TouchEvent | PointerEvent): void {
  // These are the settings that the library reads while it toggles. The limit is 3 for this call
  // alone and then 18 again, so that pinching can still go further.
  const settings = swiper.params.zoom as ZoomOptions;
  settings.maxRatio = ZOOM_OF_DOUBLE_TAP;
  swiper.zoom.toggle(event);
  settings.maxRatio = LARGEST_ZOOM;
}
