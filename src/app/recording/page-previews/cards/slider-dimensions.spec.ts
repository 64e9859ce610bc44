/*
 * Checks the card counts at window widths on both sides of the points where the result jumps.
 */
import { calculateSliderDimensions } from './slider-dimensions';

describe('calculateSliderDimensions', () => {
  // At 799 px, 749 px are left for cards and 4.3 show. One pixel more reaches 750, the tab bar
  // takes its 160 px, and 590 / 165 gives only 3.3.
  it.each([
    { width: 320, pages: 5, slidesPerView: 1.8, slidesPerGroup: 1 },
    { width: 375, pages: 5, slidesPerView: 2.1, slidesPerGroup: 1 },
    { width: 375, pages: 2, slidesPerView: 2, slidesPerGroup: 2 },
    { width: 414, pages: 5, slidesPerView: 2.3, slidesPerGroup: 2 },
    { width: 799, pages: 5, slidesPerView: 4.3, slidesPerGroup: 4 },
    { width: 800, pages: 5, slidesPerView: 3.3, slidesPerGroup: 3 },
    { width: 1280, pages: 5, slidesPerView: 5, slidesPerGroup: 5 },
    { width: 1280, pages: 0, slidesPerView: 0, slidesPerGroup: 0 },
  ])('shows $slidesPerView of $pages cards on $width px', ({ width, pages, slidesPerView, slidesPerGroup }) => {
    expect(calculateSliderDimensions(width, pages)).toEqual({ slidesPerView, slidesPerGroup });
  });
});
