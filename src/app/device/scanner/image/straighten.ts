import { ColourPicture, Corners, GreyPicture, Point } from './picture';

export interface Size {
  width: number;
  height: number;
}

/** Height to width of the paper sizes A4, A5 and so on. */
const PAPER_PROPORTION = Math.SQRT2;
const NEAR_PAPER_PROPORTION = 0.07;
/** A phone's camera sees its picture from this many long sides away, unless the corners tell better. */
const USUAL_DISTANCE = 0.78;

/**
 * Size of the straightened page: in its true proportions, no larger than the limit, and at most twice as fine as the photo
 * shows it (enlarging keeps small print readable when it becomes black and white).
 */
export function straightenedSize(corners: Corners, photo: Size, limit: Size): Size {
  const [topLeft, topRight, bottomRight, bottomLeft] = toDots(corners, photo);
  const width = Math.max(distance(topLeft, topRight), distance(bottomLeft, bottomRight));
  const height = Math.max(distance(topLeft, bottomLeft), distance(topRight, bottomRight));
  const proportion = heightToWidth(corners, photo);
  const longest = 2 * Math.max(width, height);
  const wished = proportion > 1 ? { width: longest / proportion, height: longest } : { width: longest, height: longest * proportion };
  const scale = Math.min(1, limit.width / wished.width, limit.height / wished.height);
  return { width: Math.max(1, Math.round(wished.width * scale)), height: Math.max(1, Math.round(wished.height * scale)) };
}

export function straightenGrey(photo: GreyPicture, corners: Corners, size: Size): GreyPicture {
  const result = new Uint8Array(size.width * size.height);
  const { data, width } = photo;
  forEachSource(photo, corners, size, (i, at, right, down) => {
    const above = data[at]! + right * (data[at + 1]! - data[at]!);
    const below = data[at + width]! + right * (data[at + width + 1]! - data[at + width]!);
    result[i] = above + down * (below - above) + 0.5;
  });
  return { ...size, data: result };
}

export function straightenColour(photo: ColourPicture, corners: Corners, size: Size): ColourPicture {
  const result = new Uint8ClampedArray(4 * size.width * size.height);
  const { data, width } = photo;
  forEachSource(photo, corners, size, (i, at, right, down) => {
    for (let colour = 0, here = 4 * at; colour < 3; colour++, here++) {
      const under = here + 4 * width;
      const above = data[here]! + right * (data[here + 4]! - data[here]!);
      const below = data[under]! + right * (data[under + 4]! - data[under]!);
      result[4 * i + colour] = above + down * (below - above);
    }
    result[4 * i + 3] = 255;
  });
  return { ...size, data: result };
}

/** Calls for each dot of the straightened page with the photo's dot left above its source and how far right and down of it that lies. */
function forEachSource(
  photo: Size,
  corners: Corners,
  size: Size,
  visit: (i: number, at: number, right: number, down: number) => void,
): void {
  const [a, b, c, d, e, f, g, h] = projection(toDots(corners, photo));
  for (let y = 0, i = 0; y < size.height; y++) {
    const v = (y + 0.5) / size.height;
    for (let x = 0; x < size.width; x++, i++) {
      const u = (x + 0.5) / size.width;
      const depth = g * u + h * v + 1;
      const sourceX = Math.min(photo.width - 1.001, Math.max(0, (a * u + b * v + c) / depth - 0.5));
      const sourceY = Math.min(photo.height - 1.001, Math.max(0, (d * u + e * v + f) / depth - 0.5));
      const left = Math.floor(sourceX);
      const top = Math.floor(sourceY);
      visit(i, top * photo.width + left, sourceX - left, sourceY - top);
    }
  }
}

type Projection = [number, number, number, number, number, number, number, number];

/** Takes the unit square onto the four points as a camera would see it: x = (a·u + b·v + c) / (g·u + h·v + 1), y alike. */
export function projection([p0, p1, p2, p3]: Corners): Projection {
  const sumX = p0.x - p1.x + p2.x - p3.x;
  const sumY = p0.y - p1.y + p2.y - p3.y;
  const dx1 = p1.x - p2.x;
  const dx2 = p3.x - p2.x;
  const dy1 = p1.y - p2.y;
  const dy2 = p3.y - p2.y;
  const determinant = dx1 * dy2 - dx2 * dy1;
  const g = (sumX * dy2 - dx2 * sumY) / determinant;
  const h = (dx1 * sumY - sumX * dy1) / determinant;
  return [p1.x - p0.x + g * p1.x, p3.x - p0.x + h * p3.x, p0.x, p1.y - p0.y + g * p1.y, p3.y - p0.y + h * p3.y, p0.y, g, h];
}

/**
 * The page's true proportion. A tilted page looks shorter than it is; how far its sides run together tells by how much
 * (Zhang and He, "Whiteboard scanning and image enhancement").
 */
export function heightToWidth(corners: Corners, photo: Size): number {
  const [m1, m2, m4, m3] = toDots(corners, photo).map(({ x, y }) => [x - photo.width / 2, y - photo.height / 2, 1] as Vector) as [
    Vector,
    Vector,
    Vector,
    Vector,
  ];
  const k2 = dot(cross(m1, m4), m3) / dot(cross(m2, m4), m3);
  const k3 = dot(cross(m1, m4), m2) / dot(cross(m3, m4), m2);
  const across = minus(times(m2, k2), m1);
  const down = minus(times(m3, k3), m1);
  const longSide = Math.max(photo.width, photo.height);
  const measured = Math.sqrt(-(across[0] * down[0] + across[1] * down[1]) / (across[2] * down[2]));
  const isPlausible = measured > 0.5 * longSide && measured < 4 * longSide;
  const camera = isPlausible ? measured : USUAL_DISTANCE * longSide;
  const length = ([x, y, z]: Vector) => Math.hypot(x, y, z * camera);
  return toPaperProportion(length(down) / length(across));
}

function toPaperProportion(proportion: number): number {
  const upright = Math.max(proportion, 1 / proportion);
  if (Math.abs(upright / PAPER_PROPORTION - 1) > NEAR_PAPER_PROPORTION) return proportion;
  return proportion > 1 ? PAPER_PROPORTION : 1 / PAPER_PROPORTION;
}

export const toDots = (corners: Corners, { width, height }: Size): Corners =>
  corners.map(({ x, y }) => ({ x: x * width, y: y * height })) as Corners;

export const distance = (a: Point, b: Point): number => Math.hypot(a.x - b.x, a.y - b.y);

type Vector = [number, number, number];
const cross = ([a, b, c]: Vector, [d, e, f]: Vector): Vector => [b * f - c * e, c * d - a * f, a * e - b * d];
const dot = ([a, b, c]: Vector, [d, e, f]: Vector): number => a * d + b * e + c * f;
const times = ([a, b, c]: Vector, factor: number): Vector => [a * factor, b * factor, c * factor];
const minus = ([a, b, c]: Vector, [d, e, f]: Vector): Vector => [a - d, b - e, c - f];
