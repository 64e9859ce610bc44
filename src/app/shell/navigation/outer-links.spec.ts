/*
 * Clicks on an element inside each kind of link and checks which address is opened outside and
 * whether the browser's own reaction is stopped.
 */
import { openLinksOutside } from './outer-links';

it.each([
  { link: '<a href="https://example.org/info" target="_top"><b>mehr</b></a>', opens: ['https://example.org/info'] },
  { link: '<a href="/documents/info.pdf"><b>mehr</b></a>', opens: [`${location.origin}/documents/info.pdf`] },
  { link: '<a href="/tabs/home" target="_blank"><b>Startseite</b></a>', opens: [], isStopped: true },
  { link: '<a href="#unten"><b>weiter unten</b></a>', opens: [], isStopped: true },
  { link: '<a href="tel:030123"><b>Anruf</b></a>', opens: [] },
  { link: '<a href="https://example.org/a.pdf" download><b>speichern</b></a>', opens: [] },
  { link: '<button type="button"><b>weiter</b></button>', opens: [] },
])('leaves the app where it is: $link', ({ link, opens, isStopped = opens.length > 0 }) => {
  const opened: string[] = [];
  const page = document.implementation.createHTMLDocument();
  // Relative links need the app's origin to count as its own.
  page.head.innerHTML = `<base href="${location.origin}/" />`;
  page.body.innerHTML = link;
  openLinksOutside(page, url => opened.push(url));
  const click = new MouseEvent('click', { bubbles: true, cancelable: true });
  // The click starts inside the link, so the listener has to search upwards for it.
  page.querySelector('b')!.dispatchEvent(click);
  expect([opened, click.defaultPrevented]).toEqual([opens, isStopped]);
});
