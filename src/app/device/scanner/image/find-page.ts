import { blur, fillNarrowDarkness } from './neighbourhood';
import { ColourPicture, Corners, GreyPicture, Point, shrink, toGrey } from './picture';

/** A straight line: all points with x·cos + y·sin = offset. The direction (cos, sin) leads to its brighter side. */
interface Line {
  cos: number;
  sin: number;
  offset: number;
  /** An edge of the photo itself: a page may reach beyond it. */
  isPhotoEdge?: boolean;
}

interface Slopes {
  width: number;
  height: number;
  x: Float32Array;
  y: Float32Array;
}

interface Candidate {
  corners: Corners;
  sides: Line[];
  score: number;
}

/** Lines are looked for on a copy of about this many dots. */
const COARSE_SIZE = 360;
const DIRECTIONS = 180;
const MOST_LINES = 28;
/** Brightness that must change from dot to dot for an edge. */
const FAINTEST_SLOPE = 1.2;
/** A clear edge; stronger ones count no more, or black print would outdo the page's border. */
const CLEAR_SLOPE = 12;
/** Lines this close to the photo's edge belong to the camera, not to a page. */
const EDGE = 3;
const SMALLEST_AREA = 0.08;
const NEEDED_SCORE = 0.72;
/** How much of a side counts as seen when it lies on the photo's edge. */
const SUPPORT_OF_PHOTO_EDGE = 0.3;

/** Finds the page's corners on a copy of the photo, best about 1,200 dots long. */
export function findPage(photo: ColourPicture): Corners | undefined {
  const factor = Math.max(1, Math.round(Math.max(photo.width, photo.height) / COARSE_SIZE));
  const views = [toWhiteness(photo), toGrey(photo)].map(picture => ({ picture, coarse: shrink(picture, factor) }));
  // Print is wiped out first, so that only large shapes remain. A white page on a white table may show nothing but the thin
  // shadow of its border; that would be wiped out too.
  const best = bestOf(views, coarse => fillNarrowDarkness(coarse, 4)) ?? bestOf(views, coarse => coarse);
  if (!best) return undefined;
  const rough = best.sides.map(side => ({ ...side, offset: side.offset * factor }));
  const exact = refine(best.picture, refine(best.picture, rough, 2.5 * factor), factor);
  const corners = cornersOf(exact) ?? cornersOf(rough)!;
  const share = ({ x, y }: Point) => ({ x: clamp(x / photo.width, 0, 1), y: clamp(y / photo.height, 0, 1) });
  return topLeftFirst(corners).map(share) as Corners;
}

/** The weakest colour of each dot: high on paper only, low on wood, cloth and skin however bright they are. */
function toWhiteness({ width, height, data }: ColourPicture): GreyPicture {
  const result = new Uint8Array(width * height);
  for (let i = 0, c = 0; i < result.length; i++, c += 4) result[i] = Math.min(data[c]!, data[c + 1]!, data[c + 2]!);
  return { width, height, data: result };
}

function bestOf(views: { picture: GreyPicture; coarse: GreyPicture }[], prepare: (coarse: GreyPicture) => GreyPicture) {
  return views
    .flatMap(({ picture, coarse }) => {
      const found = findFourSides(blur(prepare(coarse), 1));
      return found ? { ...found, picture } : [];
    })
    .sort((a, b) => b.score - a.score)[0];
}

function findFourSides(picture: GreyPicture): Candidate | undefined {
  const slopes = slopesOf(picture);
  const lines = [...findLines(slopes), ...photoEdges(slopes)];
  const across: [Line, Line][] = [];
  lines.forEach((a, i) =>
    lines.slice(i + 1).forEach(b => {
      const isOpposite = Math.abs(a.cos * b.cos + a.sin * b.sin) > 0.8;
      if (isOpposite && !(a.isPhotoEdge && b.isPhotoEdge)) across.push([a, b]);
    }),
  );

  let best: Candidate | undefined;
  across.forEach(([a, b], i) => {
    for (const [c, d] of across.slice(i + 1)) {
      if (Math.abs(a.cos * c.cos + a.sin * c.sin) > 0.6 || Math.abs(b.cos * d.cos + b.sin * d.sin) > 0.6) continue;
      const sides = [a, c, b, d];
      const candidate = judge(slopes, sides, best?.score ?? NEEDED_SCORE);
      if (candidate) best = candidate;
    }
  });
  return best;
}

function slopesOf({ width, height, data }: GreyPicture): Slopes {
  const x = new Float32Array(width * height);
  const y = new Float32Array(width * height);
  for (let row = 1; row < height - 1; row++) {
    for (let i = row * width + 1; i < (row + 1) * width - 1; i++) {
      const fall = data[i + width + 1]! - data[i - width - 1]!;
      const rise = data[i - width + 1]! - data[i + width - 1]!;
      x[i] = (fall + rise + 2 * (data[i + 1]! - data[i - 1]!)) / 8;
      y[i] = (fall - rise + 2 * (data[i + width]! - data[i - width]!)) / 8;
    }
  }
  return { width, height, x, y };
}

/** Each dot with a slope votes for the lines that could pass through it (Hough's method); the most voted for are taken. */
function findLines({ width, height, x, y }: Slopes): Line[] {
  const reach = Math.ceil(Math.hypot(width, height) / 2) + 1;
  const offsets = 2 * reach;
  const votes = new Float32Array(DIRECTIONS * offsets);
  const cos = Float32Array.from({ length: DIRECTIONS }, (_, i) => Math.cos((2 * Math.PI * i) / DIRECTIONS));
  const sin = Float32Array.from({ length: DIRECTIONS }, (_, i) => Math.sin((2 * Math.PI * i) / DIRECTIONS));
  for (let row = EDGE; row < height - EDGE; row++) {
    for (let column = EDGE; column < width - EDGE; column++) {
      const i = row * width + column;
      const slope = Math.hypot(x[i]!, y[i]!);
      if (slope < FAINTEST_SLOPE) continue;
      const direction = Math.round((Math.atan2(y[i]!, x[i]!) / (2 * Math.PI)) * DIRECTIONS);
      for (let turn = -2; turn <= 2; turn++) {
        const d = (direction + turn + DIRECTIONS) % DIRECTIONS;
        const offset = Math.round((column - width / 2) * cos[d]! + (row - height / 2) * sin[d]!) + reach;
        votes[d * offsets + offset]! += Math.sqrt(Math.min(slope, CLEAR_SLOPE));
      }
    }
  }

  const lines: Line[] = [];
  while (lines.length < MOST_LINES) {
    let top = 0;
    for (let i = 1; i < votes.length; i++) if (votes[i]! > votes[top]!) top = i;
    if (votes[top]! < Math.min(width, height) * 0.15) break;
    const direction = Math.floor(top / offsets);
    const offset = top % offsets;
    const [c, s] = [cos[direction]!, sin[direction]!];
    lines.push({ cos: c, sin: s, offset: offset - reach + (c * width) / 2 + (s * height) / 2 });
    for (let turn = -4; turn <= 4; turn++) {
      const start = ((direction + turn + DIRECTIONS) % DIRECTIONS) * offsets;
      votes.fill(0, start + Math.max(0, offset - 5), start + Math.min(offsets, offset + 6));
    }
  }
  return lines;
}

const photoEdges = ({ width, height }: Slopes): Line[] =>
  [
    { cos: 1, sin: 0, offset: 1 },
    { cos: -1, sin: 0, offset: 2 - width },
    { cos: 0, sin: 1, offset: 1 },
    { cos: 0, sin: -1, offset: 2 - height },
  ].map(line => ({ ...line, isPhotoEdge: true }));

/** Answers the candidate if it beats the score: well visible sides, all with the page on their brighter side, and a large area. */
function judge(slopes: Slopes, sides: Line[], scoreToBeat: number): Candidate | undefined {
  const { width, height } = slopes;
  const corners = cornersOf(sides);
  if (!corners || corners.some(({ x, y }) => x < -0.05 * width || y < -0.05 * height || x > 1.05 * width || y > 1.05 * height))
    return undefined;
  const area = Math.abs(areaOf(corners)) / (width * height);
  if (area < SMALLEST_AREA || !isConvex(corners)) return undefined;
  const bonus = 0.3 * Math.sqrt(area);
  if (1 + bonus <= scoreToBeat) return undefined;

  const middle = { x: corners.reduce((sum, { x }) => sum + x / 4, 0), y: corners.reduce((sum, { y }) => sum + y / 4, 0) };
  const seen = corners.map((corner, i) => {
    const side = sides[i]!;
    const next = corners[(i + 1) % 4]!;
    if (side.isPhotoEdge) return SUPPORT_OF_PHOTO_EDGE;
    const inwards = side.cos * middle.x + side.sin * middle.y > side.offset;
    return supportOf(slopes, side, corner, next) * (inwards ? 1 : 0.8);
  });
  const score = 0.6 * (seen.reduce((sum, value) => sum + value, 0) / 4) + 0.4 * Math.min(...seen) + bonus;
  return score > scoreToBeat ? { corners, sides, score } : undefined;
}

/** Share of the side along which the brightness really changes in the side's own direction. */
function supportOf({ width, height, x, y }: Slopes, { cos, sin }: Line, from: Point, to: Point): number {
  const samples = 32;
  let sum = 0;
  for (let n = 0; n < samples; n++) {
    const share = (n + 0.5) / samples;
    const px = from.x + share * (to.x - from.x);
    const py = from.y + share * (to.y - from.y);
    let slope = 0;
    for (let step = -1.5; step <= 1.5; step++) {
      const column = Math.round(px + step * cos);
      const row = Math.round(py + step * sin);
      if (column < 0 || row < 0 || column >= width || row >= height) continue;
      const i = row * width + column;
      const along = x[i]! * cos + y[i]! * sin;
      if (along > slope && along > 0.8 * Math.hypot(x[i]!, y[i]!)) slope = along;
    }
    if (slope > FAINTEST_SLOPE) sum += 0.7 + (0.3 * Math.min(slope, CLEAR_SLOPE)) / CLEAR_SLOPE;
  }
  return sum / samples;
}

/** Moves each side to where the brightness changes most, within the given distance. */
function refine(picture: GreyPicture, sides: Line[], reach: number): Line[] {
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
  const profile = new Float32Array(2 * (reach + wide) + 1);
  const points: Point[] = [];
  for (let n = 0; n < samples; n++) {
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
    for (let j = i + Math.ceil(points.length / 4); j < points.length; j += 3) {
      const line = lineBetween(points[i]!, points[j]!, old);
      const near = points.filter(({ x, y }) => Math.abs(x * line.cos + y * line.sin - line.offset) < tolerance);
      if (near.length > agreeing.length) agreeing = near;
    }
  }
  return agreeing.length < 12 ? undefined : bestFit(agreeing, old);
}

function lineBetween(a: Point, b: Point, old: Line): Line {
  const length = Math.hypot(b.x - a.x, b.y - a.y) || 1;
  return facing({ cos: (a.y - b.y) / length, sin: (b.x - a.x) / length }, a, old);
}

function bestFit(points: Point[], old: Line): Line {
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
  return { cos: sign * cos, sin: sign * sin, offset: sign * (x * cos + y * sin) };
}

/** Corner i is where side i begins: it lies on the sides i and i - 1. */
function cornersOf(sides: Line[]): Corners | undefined {
  const corners: Point[] = [];
  for (let i = 0; i < 4; i++) {
    const a = sides[(i + 3) % 4]!;
    const b = sides[i]!;
    const determinant = a.cos * b.sin - a.sin * b.cos;
    if (Math.abs(determinant) < 0.1) return undefined;
    corners.push({ x: (a.offset * b.sin - b.offset * a.sin) / determinant, y: (b.offset * a.cos - a.offset * b.cos) / determinant });
  }
  return corners as Corners;
}

function areaOf(corners: Corners): number {
  return corners.reduce((sum, { x, y }, i) => sum + (x * corners[(i + 1) % 4]!.y - y * corners[(i + 1) % 4]!.x) / 2, 0);
}

function isConvex(corners: Corners): boolean {
  const turns = corners.map((corner, i) => {
    const next = corners[(i + 1) % 4]!;
    const afterNext = corners[(i + 2) % 4]!;
    return Math.sign((next.x - corner.x) * (afterNext.y - next.y) - (next.y - corner.y) * (afterNext.x - next.x));
  });
  return turns.every(turn => turn !== 0 && turn === turns[0]);
}

/** Clockwise, beginning with the corner that leaves the page least turned. */
function topLeftFirst(corners: Corners): Corners {
  const clockwise = areaOf(corners) > 0 ? corners : ([...corners].reverse() as Corners);
  const turned = clockwise.map((_, start) => clockwise.map((_corner, i) => clockwise[(start + i) % 4]!) as Corners);
  const rightwards = ([a, b, c, d]: Corners) => (b.x - a.x + c.x - d.x) / Math.hypot(b.x - a.x + c.x - d.x, b.y - a.y + c.y - d.y);
  return turned.reduce((best, next) => (rightwards(next) > rightwards(best) ? next : best));
}

const clamp = (value: number, from: number, to: number) => Math.min(to, Math.max(from, value));
