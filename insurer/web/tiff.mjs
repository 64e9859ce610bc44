// @ts-check

/** How many pages a TIFF file holds; 0 for what is no sound TIFF. @param {Buffer} file */
export function pagesOfTiff(file) {
  const little = file.subarray(0, 4).equals(Buffer.from('II*\0', 'latin1'));
  if (!little && !file.subarray(0, 4).equals(Buffer.from('MM\0*', 'latin1'))) return 0;
  const number = (/** @type {number} */ at, /** @type {number} */ bytes) =>
    little ? file.readUIntLE(at, bytes) : file.readUIntBE(at, bytes);
  const seen = new Set();
  try {
    for (let at = number(4, 4); at !== 0; at = number(at + 2 + 12 * number(at, 2), 4)) {
      if (seen.has(at)) return 0;
      seen.add(at);
    }
  } catch {
    return 0;
  }
  return seen.size;
}
