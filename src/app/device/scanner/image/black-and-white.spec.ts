/*
 * Draws pages of 400 by 400 dots from brightness formulas, runs them through toBlackAndWhite and
 * looks up the resulting dots, 1 for ink and 0 for paper. The cases cover shadow, pale print,
 * large black areas, grain and lines at the edge.
 */
import { toBlackAndWhite } from './black-and-white';

const width = 400;
const height = 400;

/** A page in black and white from the brightness at each place. */
function clean(brightness: (x: number, y: number) => number) {
  const data = Uint8Array.from({ length: width * height }, (_, i) => brightness(i % width, Math.floor(i / width)));
  const page = toBlackAndWhite({ width, height, data });
  return (x: number, y: number) => page.data[y * width + x];
}

const isStroke = (x: number, y: number) => x % 12 < 3 && y % 20 < 12 && x > 20 && x < 380 && y > 20 && y < 380;

describe('toBlackAndWhite', () => {
  it('keeps print and nothing else under a dark shadow', () => {
    // Falls from 1 to 0.45 while x + y goes from 400 to 416, taking the paper from 230 to about
    // 103.
    const light = (x: number, y: number) => 1 - 0.55 * Math.min(1, Math.max(0, (x + y - 400) / 16));
    const page = clean((x, y) => light(x, y) * (isStroke(x, y) ? 40 : 230));
    const wrong = [];
    for (let y = 0; y < height; y++) for (let x = 0; x < width; x++) if (page(x, y) !== Number(isStroke(x, y))) wrong.push([x, y]);
    // Fewer than 320 of the 160,000 dots may differ.
    expect(wrong.length).toBeLessThan(0.002 * width * height);
  });

  it('keeps pale print', () => {
    const page = clean((x, y) => (isStroke(x, y) ? 165 : 230));
    expect(page(37, 26)).toBe(1);
    expect(page(42, 26)).toBe(0);
  });

  it('keeps large black areas filled, with the white print on them', () => {
    const page = clean((x, y) => (x > 100 && x < 300 && y > 100 && y < 200 && !isStroke(x, y) ? 35 : 230));
    // 201 % 12 is 9, so this dot is black ground; 205 % 12 is 1 and 145 % 20 is 5, so the next is
    // white print.
    expect(page(201, 155)).toBe(1);
    expect(page(205, 145)).toBe(0);
  });

  it('drops the grain of a dark photo and keeps decimal points', () => {
    const isPoint = (x: number, y: number) => x % 40 < 2 && y % 40 < 2;
    const isGrain = (x: number, y: number) => (x + 20) % 40 < 2 && y % 40 < 2;
    // Points and grain are both 2 by 2 dots, so only their darkness tells them apart.
    const page = clean((x, y) => (isPoint(x, y) ? 45 : isGrain(x, y) ? 85 : 105));
    expect([page(80, 80), page(81, 81), page(100, 80)]).toEqual([1, 1, 0]);
  });

  it('drops single specks and the thin line that the table leaves at the edge', () => {
    const page = clean((x, y) => (x < 1 || (x === 200 && y === 200) ? 30 : 230));
    expect([page(0, 100), page(200, 200)]).toEqual([0, 0]);
  });
});
