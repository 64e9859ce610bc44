// @ts-check
import { readFileSync } from 'node:fs';
import { inflateSync } from 'node:zlib';

/** @typedef {'text' | 'title'} Style */
/** @typedef {{ height: number, chars: string, widths: number[], pixels: string }} StoredFont */

/** Schibsted Grotesk as black dots, SIL Open Font Licence 1.1. @type {Record<Style, StoredFont>} */
const stored = JSON.parse(readFileSync(new URL('scan-font.json', import.meta.url), 'utf8'));
const fonts = { text: loadFont(stored.text), title: loadFont(stored.title) };

/** @param {StoredFont} font */
function loadFont({ height, chars, widths, pixels }) {
  let left = 0;
  const glyphs = new Map([...chars].map((char, index) => [char, { left: (left += widths[index - 1] ?? 0), width: widths[index] ?? 0 }]));
  const sheet = inflateSync(Buffer.from(pixels, 'base64'));
  return { height, glyphs, sheet, stride: sheet.length / height };
}

/** Letters that the font lacks lose their accent, everything else becomes a question mark. @param {Style} style @param {string} char */
const glyph = (style, char) => {
  const { glyphs } = fonts[style];
  return (
    glyphs.get(char) ?? glyphs.get(char.normalize('NFD').charAt(0)) ?? /** @type {{ left: number, width: number }} */ (glyphs.get('?'))
  );
};

/** @param {Style} style @param {string} text */
export const textWidth = (style, text) => [...text].reduce((sum, char) => sum + glyph(style, char).width, 0);

/** A white page on which everything is either black or white, as a scanner delivers it. */
export class ScanCanvas {
  /** @param {number} width @param {number} height */
  constructor(width, height) {
    this.width = width;
    this.height = height;
    this.stride = Math.ceil(width / 8);
    this.pixels = new Uint8Array(this.stride * height).fill(255);
  }

  /** @param {number} x @param {number} y */
  #blacken(x, y) {
    if (x < 0 || y < 0 || x >= this.width || y >= this.height) return;
    const at = y * this.stride + (x >> 3);
    this.pixels[at] = (this.pixels[at] ?? 0) & ~(128 >> (x & 7));
  }

  /** @param {number} x @param {number} y @param {number} width @param {number} height */
  fill(x, y, width, height) {
    for (let row = y; row < y + height; row++) for (let column = x; column < x + width; column++) this.#blacken(column, row);
  }

  /** @param {number} x @param {number} y top of the line @param {string} text @param {Style} [style] */
  write(x, y, text, style = 'text') {
    const { height, sheet, stride } = fonts[style];
    for (const char of text) {
      const { left, width } = glyph(style, char);
      for (let row = 0; row < height; row++) {
        for (let column = 0; column < width; column++) {
          const from = left + column;
          if ((sheet[row * stride + (from >> 3)] ?? 0) & (128 >> (from & 7))) this.#blacken(x + column, y + row);
        }
      }
      x += width;
    }
  }

  /** The page in another size, in shades of grey. @param {number} width @param {number} height */
  resize(width, height) {
    const ink = Math.min(2.5, Math.max(1, this.width / width / 4)); // without it, letters of a small preview fade away
    const grey = new Uint8Array(width * height);
    for (let y = 0; y < height; y++) {
      const [top, bottom] = span(y, height, this.height);
      for (let x = 0; x < width; x++) {
        const [left, right] = span(x, width, this.width);
        let black = 0;
        for (let row = top; row < bottom; row++) {
          for (let column = left; column < right; column++) {
            if ((this.pixels[row * this.stride + (column >> 3)] ?? 0) & (128 >> (column & 7))) continue;
            black++;
          }
        }
        grey[y * width + x] = Math.max(0, Math.round(255 * (1 - (ink * black) / ((bottom - top) * (right - left)))));
      }
    }
    return grey;
  }
}

/** The pixels of the original that one pixel of the copy stands for, at least one. @param {number} index @param {number} to @param {number} from @returns {[number, number]} */
function span(index, to, from) {
  const start = Math.floor((index * from) / to);
  return [start, Math.max(start + 1, Math.floor(((index + 1) * from) / to))];
}
