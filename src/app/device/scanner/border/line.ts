/*
 * Holds the plane geometry for finding a page's outline: lines through points, their crossings,
 * and tests on four corners. Four sides are listed in order round the page, and side i runs from
 * corner i to corner i + 1, so callers can index both lists alike. New lines are made from an old
 * one, which passes on the direction of its brighter side.
 */
import { Corners, Point } from '../image/picture';

/** A straight line: all points with x·cos + y·sin = offset. The direction (cos, sin) leads to its brighter side. */
export interface Line {
  /**
   * cos and sin have length 1 together, so offset is a distance in dots. With cos -1, sin 0 and
   * offset -100, the brighter side is where x is below 100.
   */
  cos: number;
  sin: number;
  offset: number;
  /** An edge of the photo itself: a page may reach beyond it. */
  isPhotoEdge?: boolean;
}

export function lineBetween(a: Point, b: Point, old: Line): Line {
  const length = Math.hypot(b.x - a.x, b.y - a.y) || 1;
  return facing({ cos: (a.y - b.y) / length, sin: (b.x - a.x) / length }, a, old);
}

/**
 * Minimises the distances at right angles to the line, so upright lines fit as well as level ones.
 * It needs at least one point.
 */
export function bestFit(points: Point[], old: Line): Line {
  const x = points.reduce((sum, point) => sum + point.x, 0) / points.length;
  const y = points.reduce((sum, point) => sum + point.y, 0) / points.length;
  let xx = 0;
  let yy = 0;
  let xy = 0;
  for (const point of points) {
    xx += (point.x - x) ** 2;
    yy += (point.y - y) ** 2;
    xy += (point.x - x) * (point.y - y);
  }
  const along = Math.atan2(2 * xy, xx - yy) / 2;
  return facing({ cos: -Math.sin(along), sin: Math.cos(along) }, { x, y }, old);
}

function facing({ cos, sin }: { cos: number; sin: number }, { x, y }: Point, old: Line): Line {
  const sign = cos * old.cos + sin * old.sin < 0 ? -1 : 1;
  // Flipping all three signs keeps the same points on the line.
  return { cos: sign * cos, sin: sign * sin, offset: sign * (x * cos + y * sin) };
}

/** Corner i is where side i begins: it lies on the sides i and i - 1. */
export function cornersOf(sides: Line[]): Corners | undefined {
  const corners: Point[] = [];
  for (let i = 0; i < 4; i++) {
    const a = sides[(i + 3) % 4]!;
    const b = sides[i]!;
    const determinant = a.cos * b.sin - a.sin * b.cos;
    // The determinant is the sine of the angle between the sides; below 0.1, about 6 degrees, they
    // count as parallel.
    if (Math.abs(determinant) < 0.1) return undefined;
    corners.push({ x: (a.offset * b.sin - b.offset * a.sin) / determinant, y: (b.offset * a.cos - a.offset * b.cos) / determinant });
  }
  return corners as Corners;
}

export function middleOf(corners: Corners): Point {
  return { x: corners.reduce((sum, { x }) => sum + x / 4, 0), y: corners.reduce((sum, { y }) => sum + y / 4, 0) };
}

/**
 * With y pointing down, the area is positive for clockwise corners and negative otherwise.
 */
export function areaOf(corners: Corners): number {
  return corners.reduce((sum, { x, y }, i) => sum + (x * corners[(i + 1) % 4]!.y - y * corners[(i + 1) % 4]!.x) / 2, 0);
}

export function isConvex(corners: Corners): boolean {
  const turns = corners.map((corner, i) => {
    const next = corners[(i + 1) % 4]!;
    const afterNext = corners[(i + 2) % 4]!;
    return Math.sign((next.x - corner.x) * (afterNext.y - next.y) - (next.y - corner.y) * (afterNext.x - next.x));
  });
  // A turn of 0 means three corners in one line, which is refused too.
  return turns.every(turn => turn !== 0 && turn === turns[0]);
}

/** Clockwise, beginning with the corner that leaves the page least turned. */
export function topLeftFirst(corners: Corners): Corners {
  const clockwise = areaOf(corners) > 0 ? corners : ([...corners].reverse() as Corners);
  const turned = clockwise.map((_, start) => clockwise.map((_corner, i) => clockwise[(start + i) % 4]!) as Corners);
  const rightwards = ([a, b, c, d]: Corners) => (b.x - a.x + c.x - d.x) / Math.hypot(b.x - a.x + c.x - d.x, b.y - a.y + c.y - d.y);
  return turned.reduce((best, next) => (rightwards(next) > rightwards(best) ? next : best));
}

export const clamp = (value: number, from: number, to: number) => Math.min(to, Math.max(from, value));
