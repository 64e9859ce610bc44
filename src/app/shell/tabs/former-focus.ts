import { focusedElement } from '../../core/common/focus';

/** The toolkit marks what has the focus when a page is left, and gives it back when the user returns. */
const MARK = 'ion-last-focus';

/**
 * For a page with others below it, which are hidden: the toolkit looks for the mark, or a heading, on the first of them,
 * and the focus would be lost.
 */
export function giveFocusBack(frame: HTMLElement): void {
  const find = (selector: string) =>
    Array.from(frame.querySelectorAll<HTMLElement>(selector)).find(element => element.getClientRects().length > 0);
  const target = find(`[${MARK}]`) ?? find('h1');
  if (target && !frame.contains(focusedElement() ?? null)) {
    target.tabIndex = -1;
    target.focus({ preventScroll: true });
  }
}

/** To give the focus back, the toolkit takes the element out of the order of the Tab key. */
export function takeOffMark({ target }: Event): void {
  const element = target as HTMLElement;
  if (element.hasAttribute(MARK)) {
    element.removeAttribute(MARK);
    if (element.matches('a, button, input, textarea')) {
      element.removeAttribute('tabindex');
    }
  }
}
