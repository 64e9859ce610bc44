/** A black and white page, packed by Group 4. */
export interface PackedPage {
  width: number;
  height: number;
  strip: Uint8Array;
}

/** An A4 page of the greatest size kept has this many dots to the inch. */
const DOTS_PER_INCH = 200;
const SHORT = 3;
const LONG = 4;
const RATIONAL = 5;
const HEADER_LENGTH = 8;

type Field = [tag: number, type: number, count: number, value: number];

/** One file of all pages. The strips are only joined, so even thirty pages take no time. */
export function writeTiff(pages: PackedPage[]): Uint8Array {
  const directoryLength = 2 + 12 * fieldsOf(pages[0]!, 0, 0, 0, 1).length + 4;
  const even = (length: number) => length + (length & 1);
  const resolutionAt = HEADER_LENGTH;
  const firstPageAt = resolutionAt + 8;
  const total = pages.reduce((sum, { strip }) => sum + directoryLength + even(strip.length), firstPageAt);

  const file = new Uint8Array(total);
  const view = new DataView(file.buffer);
  file.set([0x49, 0x49, 42, 0]); // "II": the lowest byte of each number comes first
  view.setUint32(4, firstPageAt, true);
  view.setUint32(resolutionAt, DOTS_PER_INCH, true);
  view.setUint32(resolutionAt + 4, 1, true);

  let position = firstPageAt;
  pages.forEach((page, index) => {
    const stripAt = position + directoryLength;
    const nextPageAt = stripAt + even(page.strip.length);
    writeDirectory(view, position, fieldsOf(page, stripAt, resolutionAt, index, pages.length), index + 1 < pages.length ? nextPageAt : 0);
    file.set(page.strip, stripAt);
    position = nextPageAt;
  });
  return file;
}

function fieldsOf({ width, height, strip }: PackedPage, stripAt: number, resolutionAt: number, index: number, count: number): Field[] {
  return [
    [254, LONG, 1, 2], // one page of several
    [256, LONG, 1, width],
    [257, LONG, 1, height],
    [258, SHORT, 1, 1], // bits for each dot
    [259, SHORT, 1, 4], // packed by Group 4
    [262, SHORT, 1, 0], // 0 is white
    [273, LONG, 1, stripAt],
    [277, SHORT, 1, 1], // values for each dot
    [278, LONG, 1, height],
    [279, LONG, 1, strip.length],
    [282, RATIONAL, 1, resolutionAt],
    [283, RATIONAL, 1, resolutionAt],
    [296, SHORT, 1, 2], // resolution by the inch
    [297, SHORT, 2, index | (count << 16)],
  ];
}

function writeDirectory(view: DataView, position: number, fields: Field[], nextPageAt: number): void {
  view.setUint16(position, fields.length, true);
  fields.forEach(([tag, type, count, value], i) => {
    const at = position + 2 + 12 * i;
    view.setUint16(at, tag, true);
    view.setUint16(at + 2, type, true);
    view.setUint32(at + 4, count, true);
    view.setUint32(at + 8, value, true);
  });
  view.setUint32(position + 2 + 12 * fields.length, nextPageAt, true);
}
