import { ColourPicture, Corners } from './picture';
import { distance, projection, toDots } from './straighten';

interface Scene {
  width: number;
  height: number;
  corners: Corners;
  /** Brightness of the three colours. */
  table: [number, number, number];
  /** Brightness of the paper at a place given as share of its width and height. */
  paper?: (u: number, v: number) => number;
}

/** A photo for tests: a sheet with the given corners on a plain table. */
export function photograph({ width, height, corners, table, paper = () => 235 }: Scene): ColourPicture {
  const data = new Uint8ClampedArray(4 * width * height);
  for (let i = 0; i < data.length; i += 4) data.set([...table, 255], i);
  const [a, b, c, d, e, f, g, h] = projection(toDots(corners, { width, height }));
  const steps = 3 * Math.max(distance(corners[0], corners[1]) * width, distance(corners[0], corners[3]) * height);
  for (let row = 0; row <= steps; row++) {
    for (let column = 0; column <= steps; column++) {
      const [u, v] = [column / steps, row / steps];
      const depth = g * u + h * v + 1;
      const [x, y] = [Math.floor((a * u + b * v + c) / depth), Math.floor((d * u + e * v + f) / depth)];
      if (x >= 0 && y >= 0 && x < width && y < height) data.fill(paper(u, v), 4 * (y * width + x), 4 * (y * width + x) + 3);
    }
  }
  return { width, height, data };
}
