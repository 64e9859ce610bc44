/** Keyboard and screen reader go on at the title of a page that has come into sight. */
export function focusTitle(page: HTMLElement): void {
  const title = page.querySelector('h1');
  title?.setAttribute('tabindex', '-1');
  title?.focus({ preventScroll: true });
}
