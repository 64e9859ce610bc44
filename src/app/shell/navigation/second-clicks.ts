/**
 * Many people double-click whatever they want to open. The second click must not hit what the first one has brought:
 * another page, or a card above it.
 */
export function ignoreSecondClicksOnNewPages(document: Document): void {
  let pageOfLastClick: Element | null | undefined;
  const take = (event: MouseEvent) => {
    const page = event.target instanceof Element ? event.target.closest('.ion-page') : null;
    if (event.detail > 1 && page !== pageOfLastClick) {
      event.preventDefault();
      event.stopPropagation();
      return;
    }
    pageOfLastClick = page;
  };
  document.addEventListener('click', take, { capture: true });
}
