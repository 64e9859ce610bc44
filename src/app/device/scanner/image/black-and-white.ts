import { blur, fillNarrowDarkness, meansAround, sharpen } from './neighbourhood';
import { BlackWhitePicture, GreyPicture, shrink } from './picture';

/** Brightness, paper and thresholds change slowly: it is enough to know them for every square of this many dots. */
const SQUARE = 4;
/** The value that paper gets once its shadows are taken out. */
const PAPER = 200;
/** Darker than this share of the paper is ink, whatever stands around it: keeps large black areas filled. */
const SOLID_INK = 0.5;
/** No shadow is darker than this share of the lit paper; what is darker counts as print. */
const DEEPEST_SHADOW = 0.4;
const SHARPENING = 2;
/** Spots of fewer dots must, together with their neighbours, be darker than this share of the paper. */
const SMALLEST_PALE_SPOT = 14;
const PALE = 0.88;
/** Sauvola's threshold: window as share of the width, weight and range of the deviation. */
const WINDOW = 0.03;
const WEIGHT = 0.25;
const RANGE = 128;

/**
 * Clean black and white of a photographed page. First the paper's own brightness is taken out, with shadows and creases,
 * then each dot is compared with its surroundings (Sauvola's method), so that pale print stays as well.
 */
export function toBlackAndWhite(page: GreyPicture): BlackWhitePicture {
  const lit = takeOutShadows(page);
  const flat = sharpen(lit, 1, SHARPENING);
  const threshold = thresholdsOf(flat);
  const black = new Uint8Array(flat.data.length);
  forEachDot(flat, threshold, (i, limit) => {
    const value = flat.data[i]!;
    if (value < limit || value < PAPER * SOLID_INK) black[i] = 1;
  });
  return removeTable(removeSpecks({ width: page.width, height: page.height, data: black }, blur(lit, 1).data));
}

function takeOutShadows(page: GreyPicture): GreyPicture {
  const small = shrink(page, SQUARE);
  const widest = Math.round(small.width / 7);
  const paper = blur(fillNarrowDarkness(small, 5), 1);
  const litPaper = blur(fillNarrowDarkness(small, widest), 4);
  const brightness = paper.data.map((value, i) => Math.max(value, DEEPEST_SHADOW * litPaper.data[i]!, 1));

  const flat = new Uint8Array(page.data.length);
  forEachDot(page, { ...small, data: brightness }, (i, paperHere) => {
    flat[i] = Math.min(255, (page.data[i]! * PAPER) / paperHere);
  });
  return { width: page.width, height: page.height, data: flat };
}

function thresholdsOf({ width, height, data }: GreyPicture): SquareValues {
  const columns = Math.floor(width / SQUARE);
  const rows = Math.floor(height / SQUARE);
  const sums = new Float32Array(columns * rows);
  const squares = new Float32Array(columns * rows);
  for (let y = 0; y < rows * SQUARE; y++) {
    const row = Math.floor(y / SQUARE) * columns;
    for (let column = 0, i = y * width; column < columns; column++) {
      for (let dot = 0; dot < SQUARE; dot++, i++) {
        const value = data[i]!;
        sums[row + column]! += value;
        squares[row + column]! += value * value;
      }
    }
  }
  const radius = Math.max(1, Math.round((WINDOW * width) / SQUARE / 2));
  const meanSum = meansAround(sums, columns, rows, radius);
  const meanSquares = meansAround(squares, columns, rows, radius);
  const dots = SQUARE * SQUARE;
  const threshold = meanSum.map((sum, i) => {
    const average = sum / dots;
    const deviation = Math.sqrt(Math.max(0, meanSquares[i]! / dots - average * average));
    return average * (1 + WEIGHT * (deviation / RANGE - 1));
  });
  return { width: columns, height: rows, data: threshold };
}

interface SquareValues {
  width: number;
  height: number;
  data: Float32Array | Uint8Array;
}

/** Calls for every dot with the value of its place, blended between the middles of the squares around it. */
function forEachDot({ width, height }: GreyPicture, squares: SquareValues, visit: (i: number, value: number) => void): void {
  const place = (dot: number, count: number) => {
    const exact = Math.min(count - 1, Math.max(0, (dot + 0.5) / SQUARE - 0.5));
    const first = Math.min(Math.floor(exact), Math.max(0, count - 2));
    return { first, share: exact - first, next: count > 1 ? 1 : 0 };
  };
  const columns = Array.from({ length: width }, (_, x) => place(x, squares.width));
  const firsts = Int32Array.from(columns, column => column.first);
  const shares = Float32Array.from(columns, column => column.share);
  const line = new Float32Array(squares.width + 1);
  for (let y = 0; y < height; y++) {
    const { first, share, next } = place(y, squares.height);
    for (let x = 0; x < squares.width; x++) {
      const here = squares.data[first * squares.width + x]!;
      line[x] = here + share * (squares.data[(first + next) * squares.width + x]! - here);
    }
    line[squares.width] = line[squares.width - 1]!;
    for (let x = 0, i = y * width; x < width; x++, i++) {
      const left = line[firsts[x]!]!;
      visit(i, left + shares[x]! * (line[firsts[x]! + 1]! - left));
    }
  }
}

/**
 * Drops the grain that a camera adds in dark places: spots that are both tiny and pale. A decimal point is tiny too, but
 * dark, and pale print is larger.
 */
function removeSpecks(picture: BlackWhitePicture, brightness: Uint8Array): BlackWhitePicture {
  const { width, height, data } = picture;
  const result = Uint8Array.from(data);
  const isSeen = new Uint8Array(data.length);
  const spot = new Int32Array(data.length);
  for (let start = 0; start < data.length; start++) {
    if (!data[start] || isSeen[start]) continue;
    let count = 1;
    let darkest = 255;
    spot[0] = start;
    isSeen[start] = 1;
    for (let next = 0; next < count; next++) {
      const i = spot[next]!;
      darkest = Math.min(darkest, brightness[i]!);
      const x = i % width;
      const y = (i - x) / width;
      for (let row = Math.max(0, y - 1); row <= Math.min(height - 1, y + 1); row++) {
        for (let column = Math.max(0, x - 1); column <= Math.min(width - 1, x + 1); column++) {
          const neighbour = row * width + column;
          if (!data[neighbour] || isSeen[neighbour]) continue;
          isSeen[neighbour] = 1;
          spot[count++] = neighbour;
        }
      }
    }
    const isSpeck = count === 1 || (count < SMALLEST_PALE_SPOT && darkest > PAPER * PALE);
    if (isSpeck) for (let i = 0; i < count; i++) result[spot[i]!] = 0;
  }
  return { ...picture, data: result };
}

/** A cropped page may show a thin line of the table at its edges. Print that reaches the edge is wider and stays. */
function removeTable({ width, height, data }: BlackWhitePicture): BlackWhitePicture {
  const widest = Math.ceil(Math.max(width, height) / 300);
  const result = Uint8Array.from(data);
  const clear = (start: number, step: number) => {
    let wide = 0;
    while (wide <= widest && data[start + wide * step]) wide++;
    for (let i = 0; wide <= widest && i < wide; i++) result[start + i * step] = 0;
  };
  for (let y = 0; y < height; y++) {
    clear(y * width, 1);
    clear((y + 1) * width - 1, -1);
  }
  for (let x = 0; x < width; x++) {
    clear(x, width);
    clear((height - 1) * width + x, -width);
  }
  return { width, height, data: result };
}
