import { SwiperOptions } from 'swiper/types';

const SPACE_AT_BOTH_ENDS = 32;
const SPACE_BETWEEN_CARDS = 18;
const WIDTH_OF_TAB_BAR = 160;

/** What decides how many cards of a kind have room. All widths in px, and without the space around the cards. */
export interface CardMeasures {
  card: number;
  /** From this width on the tab bar stands beside the page. */
  withTabBar: number;
  /** Narrower than this, the cards make room to show more of the next one. */
  narrow: number;
}

/** How many cards stand side by side, and by how many a swipe moves them. */
export type SliderDimensions = Required<Pick<SwiperOptions, 'slidesPerView' | 'slidesPerGroup'>> & { slidesPerView: number };

export function calculateSliderDimensions(windowWidth: number, cardCount: number, measures: CardMeasures): SliderDimensions {
  const beside = windowWidth - SPACE_AT_BOTH_ENDS - SPACE_BETWEEN_CARDS;
  const width = beside < measures.withTabBar ? beside : beside - WIDTH_OF_TAB_BAR;
  const fitting = width / measures.card;
  // A part of the next card shows that there is one.
  const slidesPerGroup = fitting > 2 ? Math.floor(fitting) : 1;
  const slidesPerView = fitting > 2 ? slidesPerGroup + 0.3 : (Math.ceil(10 * fitting) + (width < measures.narrow ? 1 : 0)) / 10;
  return slidesPerView >= cardCount ? { slidesPerView: cardCount, slidesPerGroup: cardCount } : { slidesPerView, slidesPerGroup };
}
