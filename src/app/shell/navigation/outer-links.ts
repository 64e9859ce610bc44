/** Such an address leads to a document, any other one of the app's own starts the app. */
const FILE = /\.\w+$/;

/**
 * Links in texts, such as those of the editors, open beside the app. In its place the page would be lost, and on the phone
 * there is no way back. One that leads to the app itself does nothing: it would start anew, and a second window closes the
 * first.
 */
export function openLinksOutside(document: Document, open: (url: string) => unknown): void {
  document.addEventListener('click', event => {
    const link = event.target instanceof Element ? event.target.closest('a') : null;
    if (!link || event.defaultPrevented || link.hasAttribute('download')) {
      return;
    }
    const isOwn = link.protocol === location.protocol && link.host === location.host;
    const isOutside = /^https?:$/.test(link.protocol) && (!isOwn || FILE.test(link.pathname));
    if (isOwn || isOutside) {
      event.preventDefault();
    }
    if (isOutside) {
      open(link.href);
    }
  });
}
