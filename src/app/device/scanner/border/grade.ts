import { Corners, GreyPicture, Point, WHOLE_PHOTO } from '../image/picture';
import { distance, heightToWidth, Size, toDots } from '../image/straighten';
import { middleOf } from './line';

/** How well a photo shows its page. */
export type DetectionResult =
  | 'OK'
  | 'OK_BUT_TOO_SMALL'
  | 'OK_BUT_BAD_ANGLES'
  | 'OK_BUT_BAD_ASPECT_RATIO'
  | 'OK_BARCODE'
  | 'OK_OFF_CENTER'
  | 'ERROR_NOTHING_DETECTED'
  | 'ERROR_TOO_DARK'
  | 'ERROR_TOO_NOISY';

export interface Demands {
  /** 0 to 100: 100 are right angles. */
  acceptedAngleScore: number;
  /** 0 to 100: 100 fills the photo from edge to edge. */
  acceptedSizeScore: number;
  ignoreBadAspectRatio: boolean;
  /** Dots that the straightened page should have. */
  wishedSize: Size;
}

/** Brightness that the paper of a readable photo has at least. */
const DARKEST_PAPER = 70;
/** An angle this far from 90 degrees scores 0. */
const WORST_ANGLE = 30;
/** Longer than any till receipt that is photographed as a whole. */
const LONGEST_PROPORTION = 5;
const FARTHEST_FROM_CENTRE = 0.2;
/** Share of a sharp edge's steepness that print must reach. Where small print can no longer be read, it is 0.45. */
const LEAST_SHARPNESS = 0.42;

/** Judges a photo on a small copy; `photo` is the full photo's size. */
export function grade(copy: GreyPicture, corners: Corners | undefined, photo: Size, demands: Demands): DetectionResult {
  const inside = corners ?? WHOLE_PHOTO;
  if (paperBrightness(copy, inside) < DARKEST_PAPER) return 'ERROR_TOO_DARK';
  if (!corners) return 'ERROR_NOTHING_DETECTED';
  if (sharpness(copy, inside) < LEAST_SHARPNESS) return 'ERROR_TOO_NOISY';
  if (angleScore(corners, photo) < demands.acceptedAngleScore) return 'OK_BUT_BAD_ANGLES';
  if (sizeScore(corners, photo, demands.wishedSize) < demands.acceptedSizeScore) return 'OK_BUT_TOO_SMALL';
  const proportion = heightToWidth(corners, photo);
  if (!demands.ignoreBadAspectRatio && Math.max(proportion, 1 / proportion) > LONGEST_PROPORTION) return 'OK_BUT_BAD_ASPECT_RATIO';
  return distance(middleOf(corners), { x: 0.5, y: 0.5 }) > FARTHEST_FROM_CENTRE ? 'OK_OFF_CENTER' : 'OK';
}

function angleScore(corners: Corners, photo: Size): number {
  const dots = toDots(corners, photo);
  const deviations = dots.map((corner, i) => {
    const [a, b] = [dots[(i + 1) % 4]!, dots[(i + 3) % 4]!];
    const cosine =
      ((a.x - corner.x) * (b.x - corner.x) + (a.y - corner.y) * (b.y - corner.y)) / (distance(corner, a) * distance(corner, b));
    return Math.abs(90 - (Math.acos(cosine) * 180) / Math.PI);
  });
  return 100 * (1 - Math.max(...deviations) / WORST_ANGLE);
}

/** A page that covers less of the photo is still large enough when it has the dots that it needs. */
function sizeScore(corners: Corners, photo: Size, wished: Size): number {
  const extent = (values: number[]) => Math.max(...values) - Math.min(...values);
  const covered = Math.max(extent(corners.map(({ x }) => x)), extent(corners.map(({ y }) => y)));
  const dots = toDots(corners, photo);
  const longest = Math.max(...dots.map((corner, i) => distance(corner, dots[(i + 1) % 4]!)));
  return 100 * Math.max(covered, longest / Math.max(wished.width, wished.height));
}

function paperBrightness(copy: GreyPicture, corners: Corners): number {
  const counts = new Uint32Array(256);
  let total = 0;
  forEachInside(copy, corners, i => {
    counts[copy.data[i]!]!++;
    total++;
  });
  let brighter = 0;
  let value = 255;
  while (value > 0 && brighter + counts[value]! < total * 0.2) brighter += counts[value--]!;
  return value;
}

/**
 * How steep the steepest edges are, as share of the brightness they bridge: 1 when black follows white at once.
 * Pages without print have no edges to judge and count as sharp.
 */
function sharpness(copy: GreyPicture, corners: Corners): number {
  const { width, data } = copy;
  const reach = 4;
  const steepness: number[] = [];
  forEachInside(copy, corners, (i, x) => {
    if (x < reach || x >= width - reach) return;
    let darkest = 255;
    let brightest = 0;
    let steepest = 0;
    for (let step = -reach; step < reach; step++) {
      const value = data[i + step]!;
      darkest = Math.min(darkest, value);
      brightest = Math.max(brightest, value);
      steepest = Math.max(steepest, Math.abs(data[i + step + 1]! - value));
    }
    if (brightest - darkest > 60) steepness.push(steepest / (brightest - darkest));
  });
  if (steepness.length < 50) return 1;
  return steepness.sort((a, b) => a - b)[Math.floor(steepness.length * 0.8)]!;
}

/** Every second dot of the page, without its margins. */
function forEachInside({ width, height }: GreyPicture, corners: Corners, visit: (i: number, x: number) => void): void {
  const middle = middleOf(corners);
  const [a, b, c, d] = corners.map(({ x, y }) => ({
    x: (middle.x + 0.9 * (x - middle.x)) * width,
    y: (middle.y + 0.9 * (y - middle.y)) * height,
  })) as Corners;
  const isRight = (from: Point, to: Point, x: number, y: number) => (to.x - from.x) * (y - from.y) >= (to.y - from.y) * (x - from.x);
  for (let y = 0; y < height; y += 2) {
    for (let x = 0; x < width; x += 2) {
      if (isRight(a, b, x, y) && isRight(b, c, x, y) && isRight(c, d, x, y) && isRight(d, a, x, y)) visit(y * width + x, x);
    }
  }
}
