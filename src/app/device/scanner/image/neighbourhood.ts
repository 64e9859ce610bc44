import { GreyPicture } from './picture';

/**
 * Fills whatever is dark and narrower than the given radius twice over (writing, lines) with the brightness around it.
 * Steps between large areas, such as a page's edge or a shadow's, stay exactly where they are.
 */
export function fillNarrowDarkness(picture: GreyPicture, radius: number): GreyPicture {
  const brightest = (a: number, b: number) => (a > b ? a : b);
  const darkest = (a: number, b: number) => (a < b ? a : b);
  return inBothDirections(inBothDirections(picture, radius, brightest, 0), radius, darkest, 255);
}

/** Mean of the square that reaches `radius` dots to each side. */
export function blur(picture: GreyPicture, radius: number): GreyPicture {
  const means = meansAround(picture.data, picture.width, picture.height, radius);
  const data = new Uint8Array(means.length);
  for (let i = 0; i < data.length; i++) data[i] = means[i]! + 0.5;
  return { ...picture, data };
}

/** Lifts each dot off its surroundings: blurred print becomes clear again, and so does noise. */
export function sharpen(picture: GreyPicture, radius: number, strength: number): GreyPicture {
  const around = meansAround(picture.data, picture.width, picture.height, radius);
  const data = new Uint8Array(around.length);
  for (let i = 0; i < data.length; i++) {
    const value = picture.data[i]! * (1 + strength) - strength * around[i]!;
    data[i] = value < 0 ? 0 : value > 255 ? 255 : value;
  }
  return { ...picture, data };
}

/** The mean around each place, for numbers of any size. Works line by line, as that is how they lie in the memory. */
export function meansAround(data: Uint8Array | Float32Array, width: number, height: number, radius: number): Float32Array {
  const lines = new Float32Array(data.length);
  for (let y = 0; y < height; y++) {
    const start = y * width;
    let sum = 0;
    for (let x = 0; x < Math.min(radius, width); x++) sum += data[start + x]!;
    for (let x = 0; x < width; x++) {
      if (x + radius < width) sum += data[start + x + radius]!;
      if (x > radius) sum -= data[start + x - radius - 1]!;
      lines[start + x] = sum / (Math.min(width, x + radius + 1) - Math.max(0, x - radius));
    }
  }

  const means = new Float32Array(data.length);
  const sums = new Float32Array(width);
  const change = (y: number, sign: number) => {
    for (let x = 0, i = y * width; x < width; x++, i++) sums[x]! += sign * lines[i]!;
  };
  for (let y = 0; y < Math.min(radius, height); y++) change(y, 1);
  for (let y = 0; y < height; y++) {
    if (y + radius < height) change(y + radius, 1);
    if (y > radius) change(y - radius - 1, -1);
    const count = Math.min(height, y + radius + 1) - Math.max(0, y - radius);
    for (let x = 0, i = y * width; x < width; x++, i++) means[i] = sums[x]! / count;
  }
  return means;
}

type Pick = (a: number, b: number) => number;

function inBothDirections({ width, height, data }: GreyPicture, radius: number, pick: Pick, none: number): GreyPicture {
  const result = Uint8Array.from(data);
  const extremes = extremesOfLine(Math.max(width, height), radius, pick, none);
  for (let y = 0; y < height; y++) extremes(result, y * width, 1, width);
  for (let x = 0; x < width; x++) extremes(result, x, width, height);
  return { width, height, data: result };
}

/** Running extremes in constant time for each dot: from blocks of the window's length, seen from their start and their end. */
function extremesOfLine(longest: number, radius: number, pick: Pick, none: number) {
  const block = 2 * radius + 1;
  const padded = new Uint8Array(longest + 2 * block);
  const forward = new Uint8Array(padded.length);
  const backward = new Uint8Array(padded.length);

  return (data: Uint8Array, start: number, step: number, count: number): void => {
    const length = Math.ceil((count + 2 * radius) / block) * block;
    padded.fill(none, 0, length);
    for (let i = 0; i < count; i++) padded[i + radius] = data[start + i * step]!;
    for (let i = 0; i < length; i++) forward[i] = i % block ? pick(forward[i - 1]!, padded[i]!) : padded[i]!;
    for (let i = length - 1; i >= 0; i--) backward[i] = (i + 1) % block ? pick(backward[i + 1]!, padded[i]!) : padded[i]!;
    for (let i = 0; i < count; i++) data[start + i * step] = pick(backward[i]!, forward[i + 2 * radius]!);
  };
}
