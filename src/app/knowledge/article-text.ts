/** Each kind of marker is a paragraph of its own. */
const MARKERS = [
  { start: '<p><<<', end: '>>></p>' },
  { start: '<p>!!!', end: '!!!</p>' },
];

/** Editors may forget the end of a marker: then it ends with its paragraph, and nobody reads the signs. */
export function endMarkers(html: string): string {
  return MARKERS.reduce((text, { start, end }) => {
    const [before, ...marked] = text.split(start);
    return [before, ...marked.map(part => (part.includes(end) ? part : part.replace('</p>', end)))].join(start);
  }, html);
}

/** A table that is wider than the page moves by itself, also with the keys. */
export function frameTables(html: string): string {
  return html.replace(
    /<table[^]*?<\/table>/g,
    table => `<div class="cmsTableFrame" role="region" aria-label="Tabelle" tabindex="0">${table}</div>`,
  );
}
