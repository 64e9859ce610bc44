/*
 * Runs the calculation of the slider over a table of card kinds, window widths and card counts.
 * What is left of a row after its three inputs is the expected result. Several rows stand directly
 * on both sides of a width where the tab bar starts to take its share.
 */
import { calculateSliderDimensions } from './slider-dimensions';

describe('calculateSliderDimensions', () => {
  // With Infinity every width counts as narrow, so the extra tenth is added whenever at most two
  // cards fit: 375 px leave 325, 325 / 165 is 1.97, rounded up to 2.0, and the result is 2.1.
  const pages = { card: 165, withTabBar: 750, narrow: Infinity };
  // The limit is compared after 50 px of spacing are taken off, so 718 is reached at a window of
  // 768 px, and 750 at 800 px.
  const sentPages = { ...pages, withTabBar: 718 };
  // Here the extra tenth ends at 360 px of usable width: a window of 375 px leaves 325 and gets it
  // (1.1 becomes 1.2), one of 768 px leaves 558 and stays at 1.8.
  const news = { card: 310, withTabBar: 718, narrow: 360 };
  const info = { card: 264, withTabBar: 750, narrow: Infinity };

  it.each([
    { measures: pages, width: 320, cards: 5, slidesPerView: 1.8, slidesPerGroup: 1 },
    { measures: pages, width: 375, cards: 5, slidesPerView: 2.1, slidesPerGroup: 1 },
    { measures: pages, width: 375, cards: 2, slidesPerView: 2, slidesPerGroup: 2 },
    { measures: pages, width: 414, cards: 5, slidesPerView: 2.3, slidesPerGroup: 2 },
    { measures: pages, width: 799, cards: 5, slidesPerView: 4.3, slidesPerGroup: 4 },
    { measures: pages, width: 800, cards: 5, slidesPerView: 3.3, slidesPerGroup: 3 },
    { measures: pages, width: 1280, cards: 5, slidesPerView: 5, slidesPerGroup: 5 },
    { measures: pages, width: 1280, cards: 0, slidesPerView: 0, slidesPerGroup: 0 },
    { measures: sentPages, width: 767, cards: 5, slidesPerView: 4.3, slidesPerGroup: 4 },
    { measures: sentPages, width: 768, cards: 5, slidesPerView: 3.3, slidesPerGroup: 3 },
    { measures: news, width: 320, cards: 2, slidesPerView: 1, slidesPerGroup: 1 },
    { measures: news, width: 375, cards: 3, slidesPerView: 1.2, slidesPerGroup: 1 },
    { measures: news, width: 767, cards: 3, slidesPerView: 2.3, slidesPerGroup: 2 },
    { measures: news, width: 768, cards: 3, slidesPerView: 1.8, slidesPerGroup: 1 },
    { measures: news, width: 1024, cards: 2, slidesPerView: 2, slidesPerGroup: 2 },
    { measures: news, width: 1024, cards: 3, slidesPerView: 2.3, slidesPerGroup: 2 },
    { measures: news, width: 1280, cards: 3, slidesPerView: 3, slidesPerGroup: 3 },
    { measures: info, width: 360, cards: 6, slidesPerView: 1.3, slidesPerGroup: 1 },
    { measures: info, width: 414, cards: 6, slidesPerView: 1.5, slidesPerGroup: 1 },
    { measures: info, width: 578, cards: 6, slidesPerView: 2.1, slidesPerGroup: 1 },
    { measures: info, width: 600, cards: 6, slidesPerView: 2.3, slidesPerGroup: 2 },
    { measures: info, width: 800, cards: 6, slidesPerView: 2.3, slidesPerGroup: 2 },
    { measures: info, width: 1024, cards: 4, slidesPerView: 3.3, slidesPerGroup: 3 },
    { measures: info, width: 1024, cards: 3, slidesPerView: 3, slidesPerGroup: 3 },
    { measures: info, width: 1280, cards: 5, slidesPerView: 4.3, slidesPerGroup: 4 },
  ])('shows $slidesPerView of $cards cards of $measures.card px on $width px', ({ measures, width, cards, ...dimensions }) => {
    expect(calculateSliderDimensions(width, cards, measures)).toEqual(dimensions);
  });
});
