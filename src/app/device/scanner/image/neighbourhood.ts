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
export function blur({ width, height, data }: GreyPicture, radius: number): GreyPicture {
  const result = Float32Array.from(data);
  blurInPlace(result, width, height, radius);
  return { width, height, data: Uint8Array.from(result, value => value + 0.5) };
}

/** Lifts each dot off its surroundings: blurred print becomes clear again, and so does noise. */
export function sharpen(picture: GreyPicture, radius: number, strength: number): GreyPicture {
  const around = blur(picture, radius).data;
  const data = picture.data.map((value, i) => Math.min(255, Math.max(0, value + strength * (value - around[i]!))));
  return { ...picture, data };
}

/** The same for numbers of any size; works on the given list. */
export function blurInPlace(data: Float32Array, width: number, height: number, radius: number): void {
  const line = new Float32Array(Math.max(width, height));
  for (let y = 0; y < height; y++) blurLine(data, y * width, 1, width, radius, line);
  for (let x = 0; x < width; x++) blurLine(data, x, width, height, radius, line);
}

function blurLine(data: Float32Array, start: number, step: number, count: number, radius: number, line: Float32Array): void {
  for (let i = 0; i < count; i++) line[i] = data[start + i * step]!;
  let sum = 0;
  let first = 0;
  let next = 0;
  for (let i = 0; i < count; i++) {
    while (next < count && next <= i + radius) sum += line[next++]!;
    while (first < i - radius) sum -= line[first++]!;
    data[start + i * step] = sum / (next - first);
  }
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
