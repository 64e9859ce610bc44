/*
 * Packs a black and white picture into a PNG blob. Each line becomes a filter byte and eight dots
 * to the byte; the lines are then compressed and wrapped, like the header, in chunks with length,
 * name and checksum.
 */
import { BlackWhitePicture } from '../image/picture';

const SIGNATURE = [0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a];
const ONE_BIT_GREY = [1, 0, 0, 0, 0];

/** A one-bit PNG: a quarter of the size that a canvas would write, in a fraction of the time. */
export async function writePng({ width, height, data }: BlackWhitePicture): Promise<Blob> {
  const lineLength = 1 + Math.ceil(width / 8);
  const lines = new Uint8Array(lineLength * height);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      // Ink is 1 in the picture but 0 is black in a PNG, so only white dots set a bit. Dot 10 sets
      // 0x20 in the line's second data byte; the byte before the dots stays 0, meaning no filter.
      if (!data[y * width + x]) lines[y * lineLength + 1 + (x >> 3)]! |= 0x80 >> (x & 7);
    }
  }
  // 'deflate' includes the zlib wrapper that IDAT requires; 'deflate-raw' would not.
  const packed = new Blob([lines]).stream().pipeThrough(new CompressionStream('deflate'));
  const header = new Uint8Array([...bigEndian(width), ...bigEndian(height), ...ONE_BIT_GREY]);
  return new Blob(
    [
      new Uint8Array(SIGNATURE),
      chunk('IHDR', header),
      chunk('IDAT', new Uint8Array(await new Response(packed).arrayBuffer())),
      chunk('IEND'),
    ],
    { type: 'image/png' },
  );
}

function chunk(name: string, content = new Uint8Array()): Uint8Array<ArrayBuffer> {
  const result = new Uint8Array(content.length + 12);
  result.set(bigEndian(content.length));
  result.set(new TextEncoder().encode(name), 4);
  result.set(content, 8);
  // The checksum covers name and content, but not the length.
  result.set(bigEndian(checksum(result.subarray(4, 8 + content.length))), 8 + content.length);
  return result;
}

const bigEndian = (value: number) => [value >>> 24, (value >>> 16) & 255, (value >>> 8) & 255, value & 255];

const checksums = Uint32Array.from({ length: 256 }, (_, byte) => {
  let value = byte;
  for (let bit = 0; bit < 8; bit++) value = value & 1 ? (value >>> 1) ^ 0xedb88320 : value >>> 1;
  return value;
});

function checksum(bytes: Uint8Array): number {
  let value = 0xffffffff;
  for (const byte of bytes) value = (value >>> 8) ^ checksums[(value ^ byte) & 255]!;
  // Bitwise results are signed in JavaScript; the shift makes this one unsigned.
  return ~value >>> 0;
}
