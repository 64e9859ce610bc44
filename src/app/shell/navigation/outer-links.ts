/**
 * Links in texts, such as those of the editors, open beside the app. In its place the page would be lost, and on the phone
 * there is no way back.
 */
export function openLinksOutside(document: Document, open: (url: string) => unknown): void {
  document.addEventListener('click', event => {
    const link = event.target instanceof Element ? event.target.closest('a') : null;
    if (link && !event.defaultPrevented && /^https?:$/.test(link.protocol) && !link.hasAttribute('download')) {
      event.preventDefault();
      open(link.href);
    }
  });
}
