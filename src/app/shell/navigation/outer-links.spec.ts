import { openLinksOutside } from './outer-links';

it.each([
  { link: '<a href="https://example.org/info"><b>mehr</b></a>', opens: ['https://example.org/info'] },
  { link: '<a href="tel:030123"><b>Anruf</b></a>', opens: [] },
  { link: '<a href="https://example.org/a.pdf" download><b>speichern</b></a>', opens: [] },
  { link: '<button type="button"><b>weiter</b></button>', opens: [] },
])('leaves the app where it is: $link', ({ link, opens }) => {
  const opened: string[] = [];
  const page = document.implementation.createHTMLDocument();
  page.body.innerHTML = link;
  openLinksOutside(page, url => opened.push(url));
  const click = new MouseEvent('click', { bubbles: true, cancelable: true });
  page.querySelector('b')!.dispatchEvent(click);
  expect([opened, click.defaultPrevented]).toEqual([opens, opens.length > 0]);
});
