/*
 * Compares the bytes of encodeGroup4 with known results for small pictures that are written down
 * as lengths of runs. pictureOf unfolds the runs into one value per dot, and toHex makes the
 * packed bytes comparable as text.
 */
import { encodeGroup4 } from './group4';

/** A line is told by the lengths of its white and black runs in turn, beginning with white. */
function pictureOf(lines: number[][]) {
  // The first line sets the width, so the runs of each further line must add up to the same sum.
  const width = lines[0]!.reduce((sum, run) => sum + run);
  // Runs with an even index are white (0), the others black (1). A line that begins with black
  // therefore starts with a run of 0, as [0, 16] does.
  const data = lines.flatMap(runs => runs.flatMap((run, i) => Array<number>(run).fill(i % 2)));
  return { width, height: lines.length, data: Uint8Array.from(data) };
}

const toHex = (bytes: Uint8Array) => Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('');

// Group 4 describes a line by its changes from the line above. The blank lines between the
// patterns leave nothing nearby to refer to, so run lengths have to be written out. Single codes
// end at 2560 dots, so a run of 5300 takes several: 2560 twice, then 128 and 52.
describe('Group 4', () => {
  // The expected bytes were written by libtiff's tiffcp from the same pictures.
  it.each([
    {
      name: 'shapes that move, begin and end from line to line',
      lines: [[16], [2, 3, 11], [2, 1, 1, 2, 10], [3, 4, 1, 2, 6], [0, 1, 9, 5, 1], [16], [0, 16], [5, 1, 10]],
      bytes: '97b088fdb23f045514464d41738a002002',
    },
    {
      name: 'every run up to 64 dots',
      lines: Array.from({ length: 64 }, (_, n) => [[n, n + 1, 199 - 2 * n], [200]]).flat(),
      bytes:
        '26aa323f197a330e336719c28cf0e33e2c66624668123270b194078c9009190c1e33a06233a82f19a8188cd60446538678c8c0d119101b2325c1bc64' +
        '18288c8402f195006232ac32a324c32e3290332326033632040d119030698c8d0354646c1ae32241a519130d38c8a06a46454356322c1ad19170d78c' +
        '94036464a41b632541b5192b0db8c9602a464b415632080ad19050578c850324642c19632a40a519530538caa012465540de324807119250278cac01' +
        '44656416232b40b3195b02b8ca50164652c16a32640cd19330678c9a01e1bc60020020',
    },
    {
      name: 'every multiple of 64 dots',
      lines: Array.from({ length: 41 }, (_, n) => [[64 * n, 64 * (n + 1), 5236 - 128 * n], [5300]]).flat(),
      bytes:
        '26a0786f19d9a86406f1991a86486f195cd416c378cb7350330de326c6a0681bc64dcd40d4378cb21a81b0378cb29a81b4378cb41a8128378cb39a81' +
        '2c378cb30d40981bc659a6a04d0de32d23503906f19699a81cc378cb50d40e81bc65aa6a0750de32d63503b06f196b9a81dc378cb60d40a41bc65b26' +
        'a0530de32da3502a06f196d9a8154378ca60d40b41bc65326a05b0de329a3503206f1960d40ca1bc65366a020378c808350181bc64061a80d0de3203' +
        '4d4048378c8091a80986f19013350140de320286a02a1bc64054d4058378c80b1a80b86f190173501c0de320386a03a1bc64074d4078378c80f1a80f' +
        '86f1901f3501f03c378c004004',
    },
    {
      name: 'lines wider than any code',
      lines: [[5300], [0, 5300], [2600, 2700], [5300]],
      bytes: '93501f01f0c8024203e5203e1901c80f80fc954370010010',
    },
  ])('packs $name', ({ lines, bytes }) => {
    // Equal to the last digit, so the closing mark and the filled-up final byte are checked as
    // well.
    expect(toHex(encodeGroup4(pictureOf(lines)))).toBe(bytes);
  });
});
