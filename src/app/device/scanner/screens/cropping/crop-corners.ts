import { areaOf, clamp, isConvex } from '../../border/line';
import type { Corners, Point } from '../../image/picture';

/** Share of the picture that the cut-out has at least; below it the corners could hardly be told apart. */
const SMALLEST_AREA = 0.005;

/** Moves the chosen corners (one, or the two of a side) as far as the page remains a page within the picture. */
export function moveCorners(corners: Corners, chosen: number[], by: Point): Corners {
  const limits = chosen.map(i => corners[i]!);
  const way = {
    x: clamp(by.x, -Math.min(...limits.map(({ x }) => x)), 1 - Math.max(...limits.map(({ x }) => x))),
    y: clamp(by.y, -Math.min(...limits.map(({ y }) => y)), 1 - Math.max(...limits.map(({ y }) => y))),
  };
  const moved = corners.map((corner, i) => (chosen.includes(i) ? { x: corner.x + way.x, y: corner.y + way.y } : corner)) as Corners;
  return isConvex(moved) && areaOf(moved) > SMALLEST_AREA ? moved : corners;
}

/** The corners on the picture turned by a quarter to the right. The page turns with it, so another corner is its upper left one. */
export function turnRight([topLeft, topRight, bottomRight, bottomLeft]: Corners): Corners {
  return onTurnedPicture([bottomLeft, topLeft, topRight, bottomRight], 1);
}

/** Where the corners lie on the picture after so many quarter turns to the right. */
export function onTurnedPicture(corners: Corners, quarters: number): Corners {
  if (quarters % 4 === 0) return corners;
  return onTurnedPicture(corners.map(({ x, y }) => ({ x: 1 - y, y: x })) as Corners, quarters - 1);
}
