/*
 * Checks moving and turning of page corners, which are shares of the picture from 0 to 1. A move
 * is cut at the edge of the photo, or refused as a whole if the page would lose its shape.
 */
import { Corners, WHOLE_PHOTO } from '../../image/picture';
import { moveCorners, onTurnedPicture, turnRight } from './crop-corners';

const cornersOf = (...places: [number, number][]) => places.map(([x, y]) => ({ x, y })) as Corners;
/**
 * Upper left, upper right, lower right, lower left: the indexes in `chosen` refer to this order.
 */
const page = cornersOf([0.2, 0.1], [0.8, 0.1], [0.8, 0.7], [0.2, 0.7]);

describe('The corners of the cut-out', () => {
  it.each([
    { name: 'one corner', chosen: [0], by: { x: -0.1, y: 0.1 }, expected: cornersOf([0.1, 0.2], [0.8, 0.1], [0.8, 0.7], [0.2, 0.7]) },
    { name: 'a side', chosen: [2, 3], by: { x: 0, y: 0.2 }, expected: cornersOf([0.2, 0.1], [0.8, 0.1], [0.8, 0.9], [0.2, 0.9]) },
    {
      name: 'a side only to the edge of the photo',
      chosen: [1, 2],
      by: { x: 5, y: 0 },
      expected: cornersOf([0.2, 0.1], [1, 0.1], [1, 0.7], [0.2, 0.7]),
    },
    { name: 'no corner across the page', chosen: [0], by: { x: 0.7, y: 0.7 }, expected: page },
    { name: 'no side beyond the opposite one', chosen: [0, 1], by: { x: 0, y: 0.7 }, expected: page },
  ])('move $name', ({ chosen, by, expected }) => {
    moveCorners(page, chosen, by).forEach((corner, i) => {
      // Sums such as 0.1 + 0.2 are not exact in floating point.
      expect(corner.x).toBeCloseTo(expected[i]!.x);
      expect(corner.y).toBeCloseTo(expected[i]!.y);
    });
  });

  it('turn with the picture: the page then begins at its former lower left corner', () => {
    // Three more quarters complete the circle, so the first corner goes from (0, 0) over (1, 0)
    // and (1, 1) to (0, 1).
    const turned = onTurnedPicture(turnRight(WHOLE_PHOTO), 3);
    expect(turned).toEqual(cornersOf([0, 1], [0, 0], [1, 0], [1, 1]));
    expect([1, 2, 3, 4].reduce(corners => turnRight(corners), WHOLE_PHOTO)).toEqual(WHOLE_PHOTO);
  });
});
