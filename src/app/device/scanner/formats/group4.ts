import { BlackWhitePicture } from '../image/picture';
import { Code, LONGEST_RUN, runCodes, toCode } from './group4-codes';

const PASS = toCode('0001');
const HORIZONTAL = toCode('001');
/** The change lies 3 dots left of the one above, 2, 1, just below it, 1 right of it, 2, 3. */
const VERTICAL = ['0000010', '000010', '010', '1', '011', '000011', '0000011'].map(toCode);
const END_OF_LINE = toCode('000000000001');

/**
 * Packs a picture by CCITT Group 4 (ITU-T T.6), the densest packing of one-bit pages that every TIFF and PDF reader knows:
 * each line is told by how its colour changes differ from those of the line above.
 */
export function encodeGroup4({ width, height, data }: BlackWhitePicture): Uint8Array {
  const bits = new BitWriter();
  let above = new Int32Array(width + 4).fill(width);
  let here = new Int32Array(width + 4);
  for (let y = 0; y < height; y++) {
    findChanges(data, y * width, width, here);
    writeLine(bits, above, here, width);
    [above, here] = [here, above];
  }
  bits.write(END_OF_LINE);
  bits.write(END_OF_LINE);
  return bits.finish();
}

/** Positions at which the colour changes, beginning from white; behind the last one stands the width. */
function findChanges(data: Uint8Array, start: number, width: number, changes: Int32Array): void {
  let count = 0;
  let colour = 0;
  for (let x = 0; x < width; x++) {
    if (data[start + x] !== colour) {
      changes[count++] = x;
      colour = 1 - colour;
    }
  }
  changes.fill(width, count, count + 4);
}

function writeLine(bits: BitWriter, above: Int32Array, here: Int32Array, width: number): void {
  let position = -1;
  let colour = 0;
  let next = 0;
  let upper = 0;
  while (position < width) {
    // The change above that counts is the first one right of here that leads away from the present colour.
    if ((upper & 1) !== colour) upper += upper ? -1 : 1;
    while (above[upper]! <= position && above[upper]! < width) upper += 2;

    const change = here[next]!;
    const distance = change - above[upper]!;
    if (above[upper + 1]! < change) {
      bits.write(PASS);
      position = above[upper + 1]!;
    } else if (distance >= -3 && distance <= 3) {
      bits.write(VERTICAL[distance + 3]!);
      position = change;
      colour = 1 - colour;
      next++;
    } else {
      const end = here[next + 1]!;
      bits.write(HORIZONTAL);
      writeRun(bits, colour, change - Math.max(position, 0));
      writeRun(bits, 1 - colour, end - change);
      position = end;
      next += 2;
    }
  }
}

function writeRun(bits: BitWriter, colour: number, run: number): void {
  const codes = runCodes[colour]!;
  for (; run >= LONGEST_RUN + 64; run -= LONGEST_RUN) bits.write(codes[63 + LONGEST_RUN / 64]!);
  if (run >= 64) bits.write(codes[63 + (run >> 6)]!);
  bits.write(codes[run & 63]!);
}

class BitWriter {
  private bytes = new Uint8Array(1 << 16);
  private length = 0;
  private waiting = 0;
  private waitingBits = 0;

  write({ bits, length }: Code): void {
    this.waiting = (this.waiting << length) | bits;
    this.waitingBits += length;
    while (this.waitingBits >= 8) {
      this.waitingBits -= 8;
      this.push(this.waiting >> this.waitingBits);
      this.waiting &= (1 << this.waitingBits) - 1;
    }
  }

  finish(): Uint8Array {
    if (this.waitingBits) this.push(this.waiting << (8 - this.waitingBits));
    return this.bytes.slice(0, this.length);
  }

  private push(byte: number): void {
    if (this.length === this.bytes.length) {
      const longer = new Uint8Array(2 * this.length);
      longer.set(this.bytes);
      this.bytes = longer;
    }
    this.bytes[this.length++] = byte;
  }
}
