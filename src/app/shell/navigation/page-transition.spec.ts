/*
 * Checks which of two pages moves during a page change, along which axis and from where to where.
 * The pages are bare elements, and the animation is built but not played: its keyframes are read
 * and written out as one line of text. The flag that leaves out a movement belongs to the module
 * and outlives a test, so it has to be used up before the first case.
 */
import { createPageTransition, skipNextPageTransition } from './page-transition';

describe('The transition between pages', () => {
  // The second scroll area bears the id of a menu page on purpose: if it counted, each page with
  // content would pass for one. Without an id the page stays empty and is of no known kind.
  function page(contentId?: string): HTMLElement {
    const element = document.createElement('div');
    element.className = 'ion-page';
    element.innerHTML = contentId ? `<ion-content id="${contentId}"></ion-content><ion-content id="faqPageId"></ion-content>` : '';
    return element;
  }

  /** Which page moves, and how. */
  function movement(direction: 'forward' | 'back', entering?: string, leaving?: string): string {
    const [enteringEl, leavingEl] = [page(entering), page(leaving)];
    const animation = createPageTransition(document.body, { direction, enteringEl, leavingEl });
    // The page that keeps its place has no keyframes and adds nothing to the text. A skipped
    // transition has no child animations at all and gives ''.
    return animation.childAnimations
      .flatMap(child =>
        child.getKeyframes().map(({ transform }) => `${child.elements[0] === enteringEl ? 'entering' : 'leaving'} ${transform}`),
      )
      .join(', ');
  }

  /** Tests before these may have asked for a page change without one. */
  beforeAll(() => void movement('forward'));

  // Going forward the entering page decides, going back the leaving one. A menu page moves
  // vertically only against a page of no known kind: 'faqPageId' from 'homePageId' does,
  // 'contactPageId' from 'faqPageId' does not. 'setupPageId' moves sideways because the page it
  // leaves is vertical and so has a kind.
  it.each([
    ['forward', 'homePageId', 'newsPageId', 'entering translateX(100%), entering translateX(0px)'],
    ['back', 'homePageId', 'newsPageId', 'leaving translateX(0px), leaving translateX(100%)'],
    ['forward', 'faqPageId', 'homePageId', 'entering translateY(100%), entering translateY(0px)'],
    ['back', 'homePageId', 'faqPageId', 'leaving translateY(0px), leaving translateY(100%)'],
    ['forward', 'contactPageId', 'faqPageId', 'entering translateX(100%), entering translateX(0px)'],
    ['forward', 'setupPageId', 'enterActivationCodePageId', 'entering translateX(100%), entering translateX(0px)'],
    ['back', undefined, 'enterActivationCodePageId', 'leaving translateY(0px), leaving translateY(100%)'],
    ['forward', undefined, 'enterActivationCodePageId', 'entering translateX(100%), entering translateX(0px)'],
  ] as const)('moves one page %s to %s from %s', (direction, entering, leaving, expected) => {
    expect(movement(direction, entering, leaving)).toBe(expected);
  });

  // The request is a flag and not a counter: two requests in a row leave out one movement, and the
  // next change moves again.
  it('is left out once when asked to', () => {
    skipNextPageTransition();
    skipNextPageTransition();
    expect(movement('forward')).toBe('');
    expect(movement('forward')).toBe('entering translateX(100%), entering translateX(0px)');
  });
});
