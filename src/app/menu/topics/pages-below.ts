/**
 * Of several pages above each other only the topmost can be used, also by keyboard and screen reader. To be called when it
 * is about to be shown. The others are back when it has closed, just before the focus returns to them.
 */
export function shutOffPagesBelow(modal: HTMLIonModalElement): void {
  const pages = document.querySelectorAll<HTMLElement>('#main-content, app-menu-page, ion-modal.menu-modal > .ion-page');
  const below = Array.from(pages).filter(page => !page.hasAttribute('inert') && !modal.contains(page));
  below.forEach(page => page.toggleAttribute('inert', true));
  modal.addEventListener('ionModalDidDismiss', () => below.forEach(page => page.removeAttribute('inert')), { once: true });
}
