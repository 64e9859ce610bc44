import { blur, fillNarrowDarkness } from '../image/neighbourhood';
import { ColourPicture, Corners, GreyPicture, Point, shrink, toGrey } from '../image/picture';
import { areaOf, cornersOf, isConvex, Line, middleOf, topLeftFirst } from './line';
import { refineSides } from './refine-sides';

interface Slopes {
  width: number;
  height: number;
  x: Float32Array;
  y: Float32Array;
}

interface Candidate {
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
  const exact = refineSides(best.picture, refineSides(best.picture, rough, 2.5 * factor), factor);
  const corners = cornersOf(exact) ?? cornersOf(rough)!;
  const share = ({ x, y }: Point) => ({ x: withinPhoto(x / photo.width), y: withinPhoto(y / photo.height) });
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

  const middle = middleOf(corners);
  const seen = corners.map((corner, i) => {
    const side = sides[i]!;
    const next = corners[(i + 1) % 4]!;
    if (side.isPhotoEdge) return SUPPORT_OF_PHOTO_EDGE;
    const inwards = side.cos * middle.x + side.sin * middle.y > side.offset;
    return supportOf(slopes, side, corner, next) * (inwards ? 1 : 0.8);
  });
  const score = 0.6 * (seen.reduce((sum, value) => sum + value, 0) / 4) + 0.4 * Math.min(...seen) + bonus;
  return score > scoreToBeat ? { sides, score } : undefined;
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

const withinPhoto = (share: number) => Math.min(1, Math.max(0, share));
