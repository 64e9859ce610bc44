export interface Point {
  x: number;
  y: number;
}

/** A page's corners as shares (0 to 1) of the photo's width and height: top left, top right, bottom right, bottom left. */
export type Corners = [Point, Point, Point, Point];

/** Four bytes for each dot, as a canvas gives them. */
export interface ColourPicture {
  width: number;
  height: number;
  data: Uint8ClampedArray;
}

/** One byte for each dot, 0 is black. */
export interface GreyPicture {
  width: number;
  height: number;
  data: Uint8Array;
}

/** One byte for each dot, 1 is black. */
export interface BlackWhitePicture {
  width: number;
  height: number;
  data: Uint8Array;
}

export const WHOLE_PHOTO: Corners = [
  { x: 0, y: 0 },
  { x: 1, y: 0 },
  { x: 1, y: 1 },
  { x: 0, y: 1 },
];

export function toGrey({ width, height, data }: ColourPicture): GreyPicture {
  const grey = new Uint8Array(width * height);
  for (let i = 0, c = 0; i < grey.length; i++, c += 4) {
    grey[i] = (77 * data[c]! + 150 * data[c + 1]! + 29 * data[c + 2]!) >> 8;
  }
  return { width, height, data: grey };
}

/** Each dot of the answer is the mean of `factor` × `factor` dots. */
export function shrink({ width, height, data }: GreyPicture, factor: number): GreyPicture {
  const small = { width: Math.floor(width / factor), height: Math.floor(height / factor) };
  const result = new Uint8Array(small.width * small.height);
  const dots = factor * factor;
  for (let y = 0; y < small.height; y++) {
    for (let x = 0; x < small.width; x++) {
      let sum = dots >> 1;
      for (let dy = 0; dy < factor; dy++) {
        let i = (y * factor + dy) * width + x * factor;
        for (let dx = 0; dx < factor; dx++) sum += data[i++]!;
      }
      result[y * small.width + x] = sum / dots;
    }
  }
  return { ...small, data: result };
}
