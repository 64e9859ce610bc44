/** A file beside the app is a document for everybody; any other address of its own starts the app. */
const FILE = /\.\w+$/;

function isOfApp({ protocol, host, pathname }: HTMLAnchorElement): boolean {
  return protocol === location.protocol && host === location.host && !FILE.test(pathname);
}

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
    if (isOfApp(link)) {
      event.preventDefault();
    } else if (/^https?:$/.test(link.protocol)) {
      event.preventDefault();
      open(link.href);
    }
  });
}
