import { blur, blurInPlace, fillNarrowDarkness, sharpen } from './neighbourhood';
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
/** Sauvola's threshold: window as share of the width, weight and range of the deviation. */
const WINDOW = 0.03;
const WEIGHT = 0.25;
const RANGE = 128;

/**
 * Clean black and white of a photographed page. First the paper's own brightness is taken out, with shadows and creases,
 * then each dot is compared with its surroundings (Sauvola's method), so that pale print stays as well.
 */
export function toBlackAndWhite(page: GreyPicture): BlackWhitePicture {
  const flat = sharpen(takeOutShadows(page), 1, SHARPENING);
  const threshold = thresholdsOf(flat);
  const black = new Uint8Array(flat.data.length);
  forEachDot(flat, threshold, (i, limit) => {
    const value = flat.data[i]!;
    if (value < limit || value < PAPER * SOLID_INK) black[i] = 1;
  });
  return removeTable(removeSpecks({ width: page.width, height: page.height, data: black }));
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
  const mean = new Float32Array(columns * rows);
  const meanSquare = new Float32Array(columns * rows);
  for (let y = 0; y < rows * SQUARE; y++) {
    for (let x = 0; x < columns * SQUARE; x++) {
      const value = data[y * width + x]!;
      const square = Math.floor(y / SQUARE) * columns + Math.floor(x / SQUARE);
      mean[square]! += value;
      meanSquare[square]! += value * value;
    }
  }
  const radius = Math.max(1, Math.round((WINDOW * width) / SQUARE / 2));
  blurInPlace(mean, columns, rows, radius);
  blurInPlace(meanSquare, columns, rows, radius);
  const dots = SQUARE * SQUARE;
  const threshold = mean.map((sum, i) => {
    const average = sum / dots;
    const deviation = Math.sqrt(Math.max(0, meanSquare[i]! / dots - average * average));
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

/** A dot without any neighbour of its colour is noise: it would only make the file larger. */
function removeSpecks({ width, height, data }: BlackWhitePicture): BlackWhitePicture {
  const result = Uint8Array.from(data);
  for (let y = 1; y < height - 1; y++) {
    for (let x = 1, i = y * width + 1; x < width - 1; x++, i++) {
      const above = i - width;
      const below = i + width;
      const around =
        data[above - 1]! +
        data[above]! +
        data[above + 1]! +
        data[i - 1]! +
        data[i + 1]! +
        data[below - 1]! +
        data[below]! +
        data[below + 1]!;
      if (around === 0) result[i] = 0;
      else if (around === 8) result[i] = 1;
    }
  }
  return { width, height, data: result };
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
