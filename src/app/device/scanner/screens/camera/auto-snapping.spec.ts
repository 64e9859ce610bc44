/*
 * Feeds AutoSnapping three looks half a second apart and checks whether the last one says that it
 * is time.
 */
import { Corners } from '../../image/picture';
import { AutoSnapping } from './auto-snapping';

const cornersAt = (x: number) =>
  [
    [x, 0.1],
    [x + 0.7, 0.1],
    [x + 0.7, 0.9],
    [x, 0.9],
  ].map(([x, y]) => ({ x, y })) as Corners;
const good = { corners: cornersAt(0.1), detectionResult: 'OK' as const };
const moved = { corners: cornersAt(0.15), detectionResult: 'OK' as const };
const dark = { corners: cornersAt(0.1), detectionResult: 'ERROR_TOO_DARK' as const };

describe('AutoSnapping', () => {
  it.each([
    { name: 'a page held still for a second', sights: [good, good, good], snaps: true },
    { name: 'a page that has just moved', sights: [good, good, moved], snaps: false },
    { name: 'a page that was too dark meanwhile', sights: [good, dark, good], snaps: false },
  ])('decides on $name', ({ sights, snaps }) => {
    // A sensitivity of 0.8 leaves a wait of 5000 * 0.2 = 1000 ms. The looks come at 1000, 1500 and
    // 2000, so only an unbroken hold reaches 1.
    const snapping = new AutoSnapping(0.8);
    const held = sights.map((sight, i) => snapping.follow(sight, 1000 + i * 500));
    expect(held.at(-1) === 1).toBe(snaps);
  });
});
