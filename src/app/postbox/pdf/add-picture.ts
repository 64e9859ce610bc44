import { PDFDocument, PDFRef, decodeFromBase64 } from '@cantoo/pdf-lib';

/* How Base64 of such files begins. */
const PNG_START = 'iVBORw0KGgo';
const JPEG_START = '/9j/';

const COLOURS: Partial<Record<number, { space: string; count: number }>> = {
  0: { space: 'DeviceGray', count: 1 },
  2: { space: 'DeviceRGB', count: 3 },
};

/** Puts a picture, given as Base64, into a document. */
export async function addPicture(document: PDFDocument, data: string): Promise<PDFRef> {
  if (data.startsWith(JPEG_START)) {
    return (await document.embedJpg(data)).ref;
  }
  const packed = data.startsWith(PNG_START) && addPackedPng(document, decodeFromBase64(data));
  return packed || (await document.embedPng(data)).ref;
}

/**
 * A PDF takes the packed rows of a PNG file as they are. Opened and packed again, each page of a receipt would hold up
 * the screen for a quarter of a second. Nothing for the rare kinds that must be opened.
 */
function addPackedPng(document: PDFDocument, png: Uint8Array): PDFRef | undefined {
  const view = new DataView(png.buffer, png.byteOffset, png.byteLength);
  const [width, height] = [view.getUint32(16), view.getUint32(20)];
  const [bits, colourType, , , interlaced] = png.subarray(24, 29);
  const colours = COLOURS[colourType ?? -1];
  const chunks = readChunks(png, view);
  if (!colours || interlaced || chunks.some(({ type }) => type === 'tRNS')) {
    return undefined;
  }
  const rows = chunks.filter(({ type }) => type === 'IDAT').map(({ content }) => content);
  const picture = document.context.stream(join(rows), {
    Type: 'XObject',
    Subtype: 'Image',
    Width: width,
    Height: height,
    ColorSpace: colours.space,
    BitsPerComponent: bits,
    Filter: 'FlateDecode',
    DecodeParms: { Predictor: 15, Colors: colours.count, BitsPerComponent: bits, Columns: width },
  });
  return document.context.register(picture);
}

/** Behind the file's mark of 8 bytes: length, type, content and check sum of each part. */
function readChunks(png: Uint8Array, view: DataView): { type: string; content: Uint8Array }[] {
  const chunks: { type: string; content: Uint8Array }[] = [];
  for (let start = 8; start + 8 <= png.length;) {
    const end = start + 8 + view.getUint32(start);
    chunks.push({ type: String.fromCharCode(...png.subarray(start + 4, start + 8)), content: png.subarray(start + 8, end) });
    start = end + 4;
  }
  return chunks;
}

function join(parts: Uint8Array[]): Uint8Array {
  const whole = new Uint8Array(parts.reduce((length, part) => length + part.length, 0));
  let place = 0;
  for (const part of parts) {
    whole.set(part, place);
    place += part.length;
  }
  return whole;
}
