import { focusText } from '../core/common/focus';

/** Keyboard and screen reader go on at the title of a page that has come into sight. */
export function focusTitle(page: HTMLElement): void {
  focusText(page.querySelector('h1'));
}
