/*
 * Draws made-up photos of a printed page on tables of several colours and checks that findPage
 * gives back the corners that were drawn, to within three dots. A picture of nothing but faint
 * waves must yield no page. Corners are shares of the photo's width and height throughout.
 */
import { photograph } from '../image/made-up-photo';
import { Corners } from '../image/picture';
import { findPage } from './find-page';

/**
 * At a length of 480, findPage divides by 360 and rounds to a factor of 1, so these photos are
 * searched unshrunk.
 */
const size = { width: 360, height: 480 };
const cornersOf = (...places: [number, number][]) => places.map(([x, y]) => ({ x, y })) as Corners;
const tilted = cornersOf([0.2, 0.12], [0.85, 0.18], [0.92, 0.88], [0.1, 0.8]);

/** Lines of print and a black bar, as on an invoice. */
const print = (u: number, v: number) => {
  // Here u and v run from 0 to 1 across and down the page.
  const isBar = v > 0.05 && v < 0.1 && u > 0.1 && u < 0.5;
  const isWriting = v > 0.2 && v < 0.9 && u > 0.1 && u < 0.9 && v % 0.03 < 0.01 && (u * 40) % 1 < 0.6;
  return isBar || isWriting ? 30 : 235;
};

describe('findPage', () => {
  it.each<{ name: string; corners: Corners; table: [number, number, number] }>([
    { name: 'on a dark table', corners: tilted, table: [50, 48, 52] },
    { name: 'on wood as bright as the paper', corners: tilted, table: [250, 210, 150] },
    { name: 'on a nearly white table', corners: tilted, table: [222, 222, 220] },
    { name: 'that lies almost on its side', corners: cornersOf([0.3, 0.1], [0.95, 0.45], [0.7, 0.9], [0.05, 0.5]), table: [90, 90, 90] },
    { name: 'that reaches beyond the photo', corners: cornersOf([0, 0.15], [0.8, 0.1], [0.85, 0.9], [0, 0.85]), table: [70, 60, 50] },
  ])('finds a page $name', ({ corners, table }) => {
    const found = findPage(photograph({ ...size, corners, table, paper: print }))!;
    // Corners are compared by index, so a right outline that starts at another corner fails too.
    const errors = corners.map(({ x, y }, i) => Math.hypot((found[i]!.x - x) * size.width, (found[i]!.y - y) * size.height));
    expect(Math.max(...errors)).toBeLessThan(3);
  });

  it('finds none on an empty table', () => {
    // Four bytes make a dot, so the brightness changes only from row to row, between 112 and 128.
    const grain = (i: number) => 120 + 8 * Math.sin(Math.floor(i / 4 / size.width) / 3);
    expect(
      findPage({ ...size, data: Uint8ClampedArray.from({ length: 4 * size.width * size.height }, (_, i) => grain(i)) }),
    ).toBeUndefined();
  });
});
