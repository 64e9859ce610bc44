import { SwiperOptions } from 'swiper/types';

const SPACE_AT_BOTH_ENDS = 32;
const SPACE_BETWEEN_CARDS = 18;
const WIDTH_OF_CARD = 165;
/** From this width on the tab bar stands beside the page. */
const WIDTH_WITH_TAB_BAR = 750;
const WIDTH_OF_TAB_BAR = 160;

/** How many cards stand side by side, and by how many a swipe moves them. */
export type SliderDimensions = Required<Pick<SwiperOptions, 'slidesPerView' | 'slidesPerGroup'>> & { slidesPerView: number };

export function calculateSliderDimensions(windowWidth: number, pageCount: number): SliderDimensions {
  const width = windowWidth - SPACE_AT_BOTH_ENDS - SPACE_BETWEEN_CARDS;
  const fitting = (width < WIDTH_WITH_TAB_BAR ? width : width - WIDTH_OF_TAB_BAR) / WIDTH_OF_CARD;
  // A part of the next card shows that there is one.
  const slidesPerGroup = fitting > 2 ? Math.floor(fitting) : 1;
  const slidesPerView = fitting > 2 ? slidesPerGroup + 0.3 : (Math.ceil(10 * fitting) + 1) / 10;
  return slidesPerView >= pageCount ? { slidesPerView: pageCount, slidesPerGroup: pageCount } : { slidesPerView, slidesPerGroup };
}
