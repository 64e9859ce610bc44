/*
 * Shifts the roughly known sides of a page onto the real border in a picture. Brightness is
 * sampled across each side at many places, the steepest rise at each place gives a point, and a
 * line is laid through the points that agree. A side without enough agreement stays as it was.
 */
import { GreyPicture, Point } from '../image/picture';
import { bestFit, clamp, cornersOf, Line, lineBetween } from './line';

/** Moves each side to where the brightness changes most, within the given distance. */
export function refineSides(picture: GreyPicture, sides: Line[], reach: number): Line[] {
  const corners = cornersOf(sides);
  if (!corners) return sides;
  return sides.map((side, i) => {
    if (side.isPhotoEdge) return side;
    const steps = strongestSteps(picture, side, corners[i]!, corners[(i + 1) % 4]!, Math.ceil(reach));
    return lineThrough(steps, side) ?? side;
  });
}

function strongestSteps({ width, height, data }: GreyPicture, { cos, sin }: Line, from: Point, to: Point, reach: number): Point[] {
  const samples = 80;
  const wide = 3;
  // The three extra dots at each end serve the averages below; a reach of 8 gives 23 values.
  const profile = new Float32Array(2 * (reach + wide) + 1);
  const points: Point[] = [];
  for (let n = 0; n < samples; n++) {
    // Runs from 0.03 to 0.97, leaving out the corners, where the neighbouring side would
    // interfere.
    const share = 0.03 + (0.94 * n) / (samples - 1);
    const px = from.x + share * (to.x - from.x);
    const py = from.y + share * (to.y - from.y);
    for (let i = 0; i < profile.length; i++) {
      const column = clamp(Math.round(px + (i - reach - wide) * cos), 0, width - 1);
      const row = clamp(Math.round(py + (i - reach - wide) * sin), 0, height - 1);
      profile[i] = data[row * width + column]!;
    }
    let strongest = 3;
    let place: number | undefined;
    for (let i = wide; i < profile.length - wide; i++) {
      // Three dots beyond minus three before: only a rise towards the brighter side counts, and it
      // must exceed 3 levels.
      const step = (profile[i + 1]! + profile[i + 2]! + profile[i + 3]! - profile[i - 1]! - profile[i - 2]! - profile[i - 3]!) / 3;
      if (step > strongest) {
        strongest = step;
        place = i - reach - wide;
      }
    }
    if (place !== undefined) points.push({ x: px + place * cos, y: py + place * sin });
  }
  return points;
}

/** The line that most of the points agree on; single points on a shadow or a finger do not count. */
function lineThrough(points: Point[], old: Line): Line | undefined {
  const tolerance = 1.5;
  let agreeing: Point[] = [];
  for (let i = 0; i < points.length; i += 3) {
    // Pairs lie at least a quarter of the points apart, as close ones would give an unsteady
    // direction.
    for (let j = i + Math.ceil(points.length / 4); j < points.length; j += 3) {
      const line = lineBetween(points[i]!, points[j]!, old);
      const near = points.filter(({ x, y }) => Math.abs(x * line.cos + y * line.sin - line.offset) < tolerance);
      if (near.length > agreeing.length) agreeing = near;
    }
  }
  return agreeing.length < 12 ? undefined : bestFit(agreeing, old);
}
