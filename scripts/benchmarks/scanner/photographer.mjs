/* global OffscreenCanvas, ImageData, self */
import { randomFrom } from './random.mjs';

// Makes photographs of paper on a table, as a phone would take them. Runs in a worker of the benchmark's page.

const PAPER = { width: 210, height: 297 };
/**
 * Makes the drawn paper 2520 by 3564 dots, about as fine as the photo shows it. A module of a code
 * is 6 dots wide.
 */
const DOTS_PER_MM = 12;
/**
 * measurePages in scanner.mjs has the same size written out to turn shares into dots; change both
 * together.
 */
const PHOTO = { width: 3024, height: 4032 };
/**
 * In dots of the photo: at a depth of 200 mm, a millimetre of paper spans 3145 / 200, so nearly 16
 * dots.
 */
const CAMERA_DISTANCE = 0.78 * PHOTO.height;

// The answer does not name its seed, so the page has to wait for it before it sends the next
// settings.
self.onmessage = async ({ data }) => self.postMessage(await photograph(data));

/**
 * `codes` are matrices of a DataMatrix' modules, `turn` and `tilt` degrees, `fill` the share of the photo that the page
 * takes, `shadow` 0 to 1 how much light a hand takes away.
 */
async function photograph({ seed, table, turn, tilt, fill, shadow, blur, noise, codes = [] }) {
  // One generator runs through all the steps, so their order is part of the result. One more draw
  // in `drawPaper` changes the view, the light and the noise as well.
  const random = randomFrom(seed);
  const paper = drawPaper(codes, random);
  const toPhoto = view(turn, tilt, fill, random);
  const dots = expose(paper, toPhoto, tables[table], shadow, random);
  // `putImageData` ignores filters. The picture therefore goes onto a canvas of its own first and
  // is blurred while it is drawn over to the second.
  const canvas = new OffscreenCanvas(PHOTO.width, PHOTO.height);
  canvas.getContext('2d').putImageData(dots, 0, 0);
  const soft = new OffscreenCanvas(PHOTO.width, PHOTO.height);
  const context = soft.getContext('2d', { willReadFrequently: true });
  context.drawImage(canvas, 0, 0); // shows through where the blurred picture fades at its edges
  context.filter = `blur(${blur}px)`;
  context.drawImage(canvas, 0, 0);
  const picture = context.getImageData(0, 0, PHOTO.width, PHOTO.height);
  // After the blur, which would otherwise smooth the noise away.
  addNoise(picture.data, noise, random);
  context.filter = 'none';
  context.putImageData(picture, 0, 0);
  // The true corners in dots of the photo, clockwise from the paper's own top left. They come from
  // the same matrix as the picture, so they are exact.
  const corners = [
    [0, 0],
    [1, 0],
    [1, 1],
    [0, 1],
  ].map(([u, v]) => project(toPhoto, u * PAPER.width, v * PAPER.height));
  return { photo: await soft.convertToBlob({ type: 'image/jpeg', quality: 0.92 }), corners };
}

function drawPaper(codes, random) {
  const canvas = new OffscreenCanvas(PAPER.width * DOTS_PER_MM, PAPER.height * DOTS_PER_MM);
  const context = canvas.getContext('2d', { willReadFrequently: true });
  // From here on all places and sizes are millimetres on the paper.
  context.scale(DOTS_PER_MM, DOTS_PER_MM);
  context.fillStyle = '#fafafa';
  context.fillRect(0, 0, PAPER.width, PAPER.height);
  const write = (text, x, y, points, colour = '#1c1c1c', style = '') => {
    // From points to millimetres: 16 points are 5.64 mm.
    context.font = `${style} ${(points * 25.4) / 72}px "Liberation Sans", Arial, sans-serif`;
    context.fillStyle = colour;
    context.fillText(text, x, y);
  };
  // Dots and commas are set the German way, and the padding keeps three digits behind the dot: 2,
  // 45 and 37 give `2.045,37 €`.
  const amount = () =>
    `${Math.floor(random() * 3)}.${String(Math.floor(random() * 1000)).padStart(3, '0')},${10 + Math.floor(random() * 90)} €`;

  context.fillStyle = '#15233b';
  context.fillRect(20, 14, 70, 12);
  write('Praxis Dr. Söhnlein', 23, 22, 16, '#ffffff', 'bold');
  write('Fachärztin für Innere Medizin · Größenweg 8 · 50667 Köln', 20, 32, 8);
  write('Rechnung', 20, 60, 18, undefined, 'bold');
  write(`Rechnungsnummer ${Math.floor(random() * 1e6)} vom 14.03.2026`, 20, 68, 11);
  // The lines run from 82 to 184 mm, which leaves room for the total at 196. The first of every
  // three is written in a paler grey.
  for (let line = 0; line < 18; line++) {
    const y = 82 + line * 6;
    write(`${3 + line}.03.26`, 20, y, 9);
    write(`${500 + Math.floor(random() * 400)}`, 40, y, 9);
    write('Ausführliche Erörterung, Überprüfung der Blutwerte', 52, y, 9, line % 3 ? undefined : '#6a6a6a');
    write(amount(), 168, y, 9);
    context.fillStyle = '#8a8a8a';
    context.fillRect(20, y + 1.6, 170, 0.15);
  }
  write('Gesamtbetrag', 20, 196, 12, undefined, 'bold');
  write(amount(), 162, 196, 12, undefined, 'bold');
  const small = [
    'Zahlbar ohne Abzug innerhalb von 30 Tagen. Bei Überweisung geben Sie bitte die Rechnungsnummer an: Konto DE02 1203 0000 0000 2020 51.',
    'Für Leistungen nach § 6 Abs. 2 GOÄ gilt der 2,3-fache Satz; abweichende Sätze sind mit * gekennzeichnet. Äußerungen bis 14.04.2026.',
    'Die Abrechnung erfolgt gemäß Gebührenordnung für Ärzte. Rückfragen: 0221 / 680 53 71, täglich 8.30 bis 12.15 Uhr, außer mittwochs.',
  ];
  small.forEach((text, i) => write(text, 20, 206 + i * 4, 8));
  // The same sentences again in smaller type. They end above 240 mm, where the codes begin.
  small.forEach((text, i) => write(text, 20, 222 + i * 3.4, 6.5));

  codes.forEach((modules, i) => {
    const module = 0.5;
    const left = 24 + i * 45;
    // Set again for each code, since `write` and the rules leave their own colour behind.
    context.fillStyle = '#111111';
    modules.forEach((row, y) =>
      row.forEach((black, x) => black && context.fillRect(left + x * module, 240 + y * module, module + 0.01, module + 0.01)),
    );
  });

  // `getImageData` disregards the scale and counts in dots, hence the canvas' size and not the
  // paper's.
  const { data, width, height } = context.getImageData(0, 0, canvas.width, canvas.height);
  return { data, width, height };
}

/** How the camera sees the paper: a matrix that takes millimetres on the paper to dots of the photo. */
function view(turn, tilt, fill, random) {
  const angle = (turn * Math.PI) / 180;
  const lean = (tilt * Math.PI) / 180;
  // The direction, within the plane of the paper, of the axis around which it tilts. Being random,
  // it lets any side of the paper come nearer.
  const way = random() * 2 * Math.PI;
  // `across` and `down` are the directions of the paper's width and height as the camera sees
  // them, each of length 1, with the third value pointing away from the camera.
  const across = rotateAround([Math.cos(angle), Math.sin(angle), 0], [Math.cos(way), Math.sin(way), 0], lean);
  const down = rotateAround([-Math.sin(angle), Math.cos(angle), 0], [Math.cos(way), Math.sin(way), 0], lean);
  const matrixAt = depth => {
    // Half the width and half the height back from a point straight ahead, so this is the paper's
    // top left corner. It puts the centre of the paper at the centre of the photo.
    const middle = [0, 0, depth].map((value, i) => value - (across[i] * PAPER.width + down[i] * PAPER.height) / 2);
    const [a, b, c] = [across, down, middle];
    // The second term moves the origin from the middle of the photo to its top left. It is
    // multiplied by the depth because `project` divides by it afterwards.
    const row = i => [a, b, c].map(vector => CAMERA_DISTANCE * vector[i] + (i ? PHOTO.height / 2 : PHOTO.width / 2) * vector[2]);
    return [row(0), row(1), [a[2], b[2], c[2]]];
  };
  let depth = 200;
  // All four corners have to lie within the middle share of the photo: with a `fill` of 0.9,
  // between 5 and 95 percent of its width and height.
  const fits = matrix =>
    [0, 1].every(u =>
      [0, 1].every(v => {
        const [x, y] = project(matrix, u * PAPER.width, v * PAPER.height);
        return Math.abs(x / PHOTO.width - 0.5) < fill / 2 && Math.abs(y / PHOTO.height - 0.5) < fill / 2;
      }),
    );
  // Moves the paper away by 2 percent at a time. Lying straight, with a `fill` of 0.9, it needs
  // more than 257.4 mm for its height, so the loop stops after 13 steps at 258.7. `fill` must be
  // above 0, or no depth would do.
  while (!fits(matrixAt(depth))) depth *= 1.02;
  return matrixAt(depth);
}

/**
 * Rodrigues' formula for an axis without a third value, whose terms are left out. The axis must
 * have length 1, otherwise the result is stretched.
 */
function rotateAround([x, y, z], [ax, ay], angle) {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  const along = (x * ax + y * ay) * (1 - cos);
  return [x * cos + ay * z * sin + ax * along, y * cos - ax * z * sin + ay * along, z * cos + (ax * y - ay * x) * sin];
}

function project([a, b, c], x, y) {
  const depth = c[0] * x + c[1] * y + c[2];
  return [(a[0] * x + a[1] * y + a[2]) / depth, (b[0] * x + b[1] * y + b[2]) / depth];
}

function expose(paper, toPhoto, table, shadow, random) {
  const { width, height } = PHOTO;
  const picture = new ImageData(width, height);
  const { data } = picture;
  // Goes from the photo back to the paper, so that each dot of the photo gets exactly one colour,
  // without gaps where the paper appears enlarged.
  const [p, q, r] = invert(toPhoto);
  const lamp = random() * 2 * Math.PI;
  // Drawn without a shadow too, so that the noise, which draws later, does not depend on whether
  // there is one.
  const hand = { x: width * (0.2 + 0.6 * random()), y: height * (0.3 + 0.6 * random()), size: width * (0.2 + 0.2 * random()) };
  const edge = 25 + random() * 60;
  for (let y = 0, i = 0; y < height; y++) {
    for (let x = 0; x < width; x++, i += 4) {
      const depth = r[0] * x + r[1] * y + r[2];
      const mmX = (p[0] * x + p[1] * y + p[2]) / depth;
      const mmY = (q[0] * x + q[1] * y + q[2]) / depth;
      // Brighter towards the lamp's side, between about 0.81 and 0.99 over the whole photo.
      let light = 0.9 + 0.12 * (Math.cos(lamp) * (x / width - 0.5) + Math.sin(lamp) * (y / height - 0.5));
      if (shadow) {
        // How many dots the place lies inside the shadow's outline, negative outside. The sine
        // gives the outline five bulges, and the factor 0.6 makes it taller than wide.
        const inside =
          hand.size * (1 + 0.25 * Math.sin(5 * Math.atan2(y - hand.y, x - hand.x))) - Math.hypot(x - hand.x, (y - hand.y) * 0.6);
        // Fades over a strip of `edge` dots with the outline in its middle. A shadow of 0.4 leaves
        // 0.6 of the light well inside, 0.8 on the outline and all of it well outside.
        light *= 1 - shadow * Math.min(1, Math.max(0, inside / edge + 0.5));
      }
      if (mmX >= 0 && mmY >= 0 && mmX < PAPER.width && mmY < PAPER.height) {
        // Folded in three like a letter: 99 and 198 are the thirds of 297 mm.
        const fold = Math.min(Math.abs(mmY - 99), Math.abs(mmY - 198));
        // The first fold darkens by up to 12 percent, the second brightens by up to 4.8, as paper
        // bent the other way catches the light. Both fade out within 6 mm.
        if (fold < 6) light *= 1 - 0.12 * (1 - fold / 6) * (mmY < 150 ? 1 : -0.4);
        // The centre of dot 0 lies half a dot from the edge, hence the 0.5. One value serves all
        // three channels, so the paper turns grey, and the factors below give it a warm tint.
        const value = sample(paper, mmX * DOTS_PER_MM - 0.5, mmY * DOTS_PER_MM - 0.5) * light;
        data[i] = value;
        data[i + 1] = value * 0.985;
        data[i + 2] = value * 0.94;
      } else {
        // The paper lies a little above the table and throws a thin shadow to one side.
        const beside = Math.hypot(Math.max(0, -mmX, mmX - PAPER.width), Math.max(0, -mmY, mmY - PAPER.height));
        // Only to the right of the paper and below it, from 0.75 of the light at its edge to 0.99
        // at 1.2 mm.
        if (beside < 1.2 && (mmX > PAPER.width || mmY > PAPER.height)) light *= 0.75 + 0.2 * beside;
        const [red, green, blue] = table(x, y);
        data[i] = red * light;
        data[i + 1] = green * light;
        data[i + 2] = blue * light;
      }
      // A new `ImageData` is transparent, so without this the dot would not be seen.
      data[i + 3] = 255;
    }
  }
  return picture;
}

/**
 * Each gives red, green and blue for a dot of the photo, before the light. The patterns follow the
 * photo and not the paper, so they neither turn nor tilt with it.
 */
const tables = {
  wood: (x, y) => {
    const grain = 0.85 + 0.1 * Math.sin(y * 0.06 + 3 * Math.sin(x * 0.0015)) + 0.05 * Math.sin(y * 0.31 + x * 0.002);
    // A dark gap of 8 rows at the start of every 900, as between boards.
    const light = y % 900 < 8 ? 0.35 : grain;
    return [176 * light, 124 * light, 78 * light];
  },
  dark: () => [46, 44, 48],
  // Squares of 32 dots, a little darker on every seventh diagonal: dot 64, 160 lies in square 2,
  // 5, whose sum 7 leaves no rest.
  grey: (x, y) => (((x >> 5) + (y >> 5)) % 7 ? [142, 144, 146] : [134, 136, 138]),
  white: () => [228, 228, 226],
};

/**
 * Blends the four dots around a place, reading only the red channel.
 */
function sample({ data, width, height }, x, y) {
  // Stops one short of the last column, because the neighbour to the right is read as well. At
  // 2519.5 of 2520 dots, `left` is 2518 and `right` is cut to 1, which gives the last column
  // itself.
  const left = Math.min(width - 2, Math.max(0, Math.floor(x)));
  const top = Math.min(height - 2, Math.max(0, Math.floor(y)));
  const [right, down] = [Math.min(1, Math.max(0, x - left)), Math.min(1, Math.max(0, y - top))];
  const i = 4 * (top * width + left);
  const above = data[i] + right * (data[i + 4] - data[i]);
  const below = data[i + 4 * width] + right * (data[i + 4 * width + 4] - data[i + 4 * width]);
  return above + down * (below - above);
}

function invert([[a, b, c], [d, e, f], [g, h, i]]) {
  // Larger than the true inverse by the determinant, so a row means something only when divided by
  // another, as `expose` does.
  const adjugate = [
    [e * i - f * h, c * h - b * i, b * f - c * e],
    [f * g - d * i, a * i - c * g, c * d - a * f],
    [d * h - e * g, b * g - a * h, a * e - b * d],
  ];
  return adjugate; // the scale falls out when dividing by the depth
}

function addNoise(data, strength, random) {
  // The sum of four draws less 2 lies around 0 with a standard deviation of 0.577, and 1.73 brings
  // that to 1. `strength` is thus the deviation in steps of brightness. The values are made
  // beforehand, as drawing anew for 12 million dots would be slow.
  const table = Float32Array.from({ length: 1 << 16 }, () => strength * (random() + random() + random() + random() - 2) * 1.73);
  let place = Math.floor(random() * table.length);
  for (let i = 0; i < data.length; i += 4) {
    // Jumps to another place every 1024 dots. The table is used some 186 times over, and read
    // straight through it would show as a pattern.
    if (i % 4096 === 0) place = Math.floor(random() * table.length);
    // The mask leads from the end of the table back to its start, so its length has to stay 65536.
    const grain = table[place++ & 0xffff];
    data[i] += grain;
    data[i + 1] += grain;
    // Blue gets a second value at half strength on top of the common one, so the noise has some
    // colour too. The array of an `ImageData` clamps to 0 to 255, so nothing wraps around.
    data[i + 2] += grain + table[(place * 7) & 0xffff] / 2;
  }
}
