/*
 * Runs grade on made-up photos, each built to pass the checks that come before the one it is meant
 * to fail. Pictures are drawn on a small copy, while sizes and angles are worked out for the full
 * photo.
 */
import { photograph } from '../image/made-up-photo';
import { Corners, toGrey } from '../image/picture';
import { grade } from './grade';

/**
 * An angle score of 10 allows 27 degrees off a right angle, as 30 degrees score 0.
 */
const demands = { acceptedAngleScore: 10, acceptedSizeScore: 80, ignoreBadAspectRatio: true, wishedSize: { width: 2339, height: 2339 } };
const copy = { width: 300, height: 400 };
const photo = { width: 3000, height: 4000 };
const cornersOf = (...places: [number, number][]) => places.map(([x, y]) => ({ x, y })) as Corners;
const straight = cornersOf([0.1, 0.08], [0.9, 0.08], [0.9, 0.92], [0.1, 0.92]);
const sharp = (u: number) => ((u * 10) % 1 < 0.4 ? 30 : 230);
/**
 * Fourteen waves over 240 dots change by some 36 levels from dot to dot while bridging 200, far
 * less steep than a sharp edge.
 */
const blurred = (u: number) => 130 + 100 * Math.sin(u * 2 * Math.PI * 14);

describe('grade', () => {
  it.each([
    { name: 'a good photo', expected: 'OK' },
    { name: 'a page far away', corners: cornersOf([0.4, 0.4], [0.6, 0.4], [0.6, 0.6], [0.4, 0.6]), expected: 'OK_BUT_TOO_SMALL' },
    { name: 'a very slanted photo', corners: cornersOf([0.42, 0.3], [0.58, 0.3], [0.98, 0.8], [0.02, 0.8]), expected: 'OK_BUT_BAD_ANGLES' },
    { name: 'a page in a corner', corners: cornersOf([0.4, 0.4], [1, 0.4], [1, 1], [0.4, 1]), expected: 'OK_OFF_CENTER' },
    { name: 'a dark photo', light: 0.25, expected: 'ERROR_TOO_DARK' },
    { name: 'a blurred photo', print: blurred, expected: 'ERROR_TOO_NOISY' },
  ])('judges $name', ({ corners = straight, light = 1, print = sharp, expected }) => {
    // Light dims the paper only: 230 becomes 57.5, below the 70 that paper needs.
    const picture = photograph({ ...copy, corners, table: [20, 20, 20], paper: u => light * print(u) });
    expect(grade(toGrey(picture), corners, photo, demands)).toBe(expected);
  });

  it('tells when there is no page, and minds the proportions only when asked to', () => {
    // On the full photo this is 300 by 3840 dots, almost 13 to 1, where 5 is the limit.
    const strip = cornersOf([0.45, 0.02], [0.55, 0.02], [0.55, 0.98], [0.45, 0.98]);
    const picture = toGrey(photograph({ ...copy, corners: strip, table: [20, 20, 20] }));
    expect(grade(picture, strip, photo, demands)).toBe('OK');
    expect(grade(picture, strip, photo, { ...demands, ignoreBadAspectRatio: false })).toBe('OK_BUT_BAD_ASPECT_RATIO');
    // Darkness is judged before missing corners, so the empty picture has to be bright.
    expect(grade({ ...picture, data: picture.data.map(() => 200) }, undefined, photo, demands)).toBe('ERROR_NOTHING_DETECTED');
  });
});
