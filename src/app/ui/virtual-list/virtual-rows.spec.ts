/*
 * Checks the arithmetic of the virtual list on three rows: where each one lies, and which of them
 * a stretch of pixels touches.
 */
import { layOutRows, rowsBetween } from './virtual-rows';

describe('The rows of a virtual list', () => {
  const rows = layOutRows(['A1', 'A2', 'B1'], {
    keyOf: item => item,
    // Each row differs in height, so mixed-up rows would show: B1 has 102, plus 60 for its header.
    heightOf: (_, index) => 100 + index,
    headerOf: (item, index, items) => (item[0] === items[index - 1]?.[0] ? undefined : item[0]),
    headerHeight: 60,
  });

  it('stand below each other, with the headers of their groups', () => {
    expect(rows.map(({ header, top, height }) => [header, top, height])).toEqual([
      ['A', 0, 160],
      [undefined, 160, 101],
      ['B', 261, 162],
    ]);
  });

  // A1 ends where A2 begins, at 160, and B1 ends at 423. Merely touching an edge does not count.
  it.each([
    { from: -500, to: 0, shown: [] },
    { from: -500, to: 1, shown: ['A1'] },
    { from: 159, to: 161, shown: ['A1', 'A2'] },
    { from: 160, to: 261, shown: ['A2'] },
    { from: 300, to: 900, shown: ['B1'] },
    { from: 423, to: 900, shown: [] },
  ])('between $from and $to are $shown', ({ from, to, shown }) => {
    const { start, end } = rowsBetween(rows, from, to);
    expect(rows.slice(start, end).map(({ item }) => item)).toEqual(shown);
  });
});
