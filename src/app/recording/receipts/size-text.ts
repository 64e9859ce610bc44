/**
 * Largest first, since the first unit that the size reaches is taken.
 */
const UNITS: [bytes: number, unit: string][] = [
  [1_048_576, 'MB'],
  [1_024, 'KB'],
];

/** With one decimal, as " (1.5 KB)". */
export function sizeText(size: number): string {
  // Below 1,024 no unit matches, and the bytes are shown undivided.
  const [bytes, unit] = UNITS.find(([least]) => size >= least) ?? [1, 'Byte'];
  return ` (${Math.round((10 * size) / bytes) / 10} ${unit})`;
}
