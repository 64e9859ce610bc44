/** Browsers do not count slow taps as one double tap. */
const LONGEST_DOUBLE_TAP = 500;
const WIDTH_OF_FINGER = 30;

/** A touch reports each tap as a first one, and the same finger comes down at nearly the same place. */
function isSecondTap(event: MouseEvent, last: MouseEvent): boolean {
  return (
    event instanceof PointerEvent &&
    event.pointerType === 'touch' &&
    event.timeStamp - last.timeStamp < LONGEST_DOUBLE_TAP &&
    Math.hypot(event.clientX - last.clientX, event.clientY - last.clientY) < WIDTH_OF_FINGER
  );
}

/**
 * Many people double-click whatever they want to open. The second click must not hit what the first one has brought:
 * another page, or a card above it.
 */
export function ignoreSecondClicksOnNewPages(document: Document): void {
  let last: { event: MouseEvent; page: Element | null } | undefined;
  const take = (event: MouseEvent) => {
    const page = event.target instanceof Element ? event.target.closest('.ion-page') : null;
    const isSecond = event.detail > 1 || (last && isSecondTap(event, last.event));
    if (isSecond && page !== last?.page) {
      event.preventDefault();
      event.stopPropagation();
      return;
    }
    last = { event, page };
  };
  document.addEventListener('click', take, { capture: true });
}
