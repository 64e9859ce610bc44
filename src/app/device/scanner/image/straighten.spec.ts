/*
 * Checks the straightening against sheets whose size and tilt are known beforehand. `leaning`
 * projects such a sheet into a 600 × 800 photo, and the tests hand the resulting corners to the
 * code that works out proportion and size. The last test also paints a photo with these corners
 * and looks for known brightness in the straightened result.
 */
import { photograph } from './made-up-photo';
import { Corners, toGrey } from './picture';
import { heightToWidth, straightenColour, straightenedSize, straightenGrey } from './straighten';

const photo = { width: 600, height: 800 };

/** Corners of a sheet seen by a camera that stands 0.8 × the photo's height away, the sheet leaning back by the angle. */
function leaning(width: number, height: number, degrees: number): Corners {
  const camera = 0.8 * photo.height;
  const angle = (degrees * Math.PI) / 180;
  const places: [number, number][] = [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ];
  return places.map(([u, v]) => {
    // The top edge (v = -1) is farther away and therefore appears shorter: a height of 848.5 at 25
    // degrees gives depths of about 1179 at the top and 821 at the bottom.
    const depth = 1000 - (v * height * Math.sin(angle)) / 2;
    return {
      x: 0.5 + (camera * u * width) / 2 / depth / photo.width,
      y: 0.5 + (camera * v * height * Math.cos(angle)) / 2 / depth / photo.height,
    };
  }) as Corners;
}

describe('straightening', () => {
  it.each([
    { name: 'an A4 page', width: 600, height: 600 * Math.SQRT2, expected: Math.SQRT2 },
    { name: 'a till receipt', width: 250, height: 900, expected: 3.6 },
    { name: 'a page lying across', width: 840, height: 594, expected: 1 / Math.SQRT2 },
  ])('knows the proportions of $name although it leans back', ({ width, height, expected }) => {
    expect(heightToWidth(leaning(width, height, 25), photo)).toBeCloseTo(expected, 1);
  });

  it('keeps to the limit and enlarges small pages at most twice', () => {
    const page = leaning(600, 600 * Math.SQRT2, 0);
    // Without a tilt the sheet covers about 384 × 543 dots. Twice that is 768 × 1086, which the
    // limit scales by 500 / 1086 to 354 × 500.
    expect(straightenedSize(page, photo, { width: 500, height: 500 })).toEqual({ width: 354, height: 500 });
    const { height } = straightenedSize(page, photo, { width: 9999, height: 9999 });
    expect(height).toBeCloseTo(2 * 0.8 * 0.8 * 600 * Math.SQRT2, -1);
  });

  it('brings every part of the page to its place', () => {
    const corners = leaning(600, 800, 20);
    const quarter = (u: number, v: number) => (v < 0.5 ? (u < 0.5 ? 40 : 90) : u < 0.5 ? 140 : 200);
    const picture = photograph({ ...photo, corners, table: [0, 0, 0], paper: quarter });
    const size = { width: 60, height: 80 };
    const grey = straightenGrey(toGrey(picture), corners, size);
    const colour = straightenColour(picture, corners, size);
    // The middle of each quarter, as row × 60 + column, far enough from the seams that no
    // neighbouring brightness is mixed in.
    const places = [20 * 60 + 15, 20 * 60 + 45, 60 * 60 + 15, 60 * 60 + 45];
    expect(places.map(i => grey.data[i])).toEqual([40, 90, 140, 200]);
    expect(places.map(i => colour.data[4 * i])).toEqual([40, 90, 140, 200]);
  });
});
