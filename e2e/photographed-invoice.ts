import { Page, expect } from '@playwright/test';
import bwipjs from 'bwip-js/node';
import { press } from './pdf-submission';

/** Both name the invoice 471108. */
export const CODES = [
  'eA3123471108TK18EA8USP883LSL2AEMCXBV82536K1GCK9RU5X4204SZBVMYGRVWHE88F0E4LBW54HCC2ZV',
  'eP42123TCXAEGCP4WULCZY1K2272GV5TX5UXZA4YB2KDZ700V9BDB1U7XYN1NY1UX2GBKXSVTYN5GGYZS6M471108',
];

/** A code as rows of black and white squares. */
function squaresOf(text: string): boolean[][] {
  const [{ pixs, pixx, pixy }] = bwipjs.raw({ bcid: 'datamatrix', text }) as unknown as [{ pixs: number[]; pixx: number; pixy: number }];
  return Array.from({ length: pixy }, (_, y) => Array.from({ length: pixx }, (_, x) => !!pixs[y * pixx + x]));
}

/** Draws an invoice with its two codes that lies a little askew on a dark table. Runs in the page. */
function drawInvoice(codes: boolean[][][]): string {
  const canvas = document.createElement('canvas');
  [canvas.width, canvas.height] = [600, 800];
  const context = canvas.getContext('2d')!;
  context.scale(2 / 3, 2 / 3);
  context.fillStyle = '#3a3430';
  context.fillRect(0, 0, 900, 1200);
  context.translate(450, 600);
  context.rotate(0.05);
  context.translate(-380, -537);
  context.fillStyle = '#f4f2ee';
  context.fillRect(0, 0, 760, 1074);
  context.fillStyle = '#1c1c1c';
  context.font = '26px sans-serif';
  for (let line = 0; line < 20; line++) {
    context.fillText('Ausführliche Beratung  14.03.2026  20,11 €', 70, 100 + line * 32);
  }
  codes.forEach((rows, i) =>
    rows.forEach((row, y) => row.forEach((isBlack, x) => isBlack && context.fillRect(90 + i * 300 + x * 6, 800 + y * 6, 6, 6))),
  );
  return canvas.toDataURL('image/jpeg', 0.9);
}

/** A photo of the invoice, as a file that a person could choose. */
export async function photographInvoice(page: Page) {
  const url = await page.evaluate(drawInvoice, CODES.map(squaresOf));
  return { name: 'Rechnung.jpg', mimeType: 'image/jpeg', buffer: Buffer.from(url.split(',')[1]!, 'base64') };
}

/** The photograph shows codes; the user wants the page all the same. */
export async function takeAsPage(page: Page): Promise<void> {
  await expect(page.getByText('Barcodes statt Foto verwenden?')).toBeVisible();
  await press(page, 'Nein');
  await expect(page.getByRole('button', { name: 'Neu zuschneiden' })).toBeVisible();
  await press(page, 'Weiter');
}

/** Gives the browser a camera that sees the invoice. Answers whether the camera is on. */
export async function holdCameraOverInvoice(page: Page): Promise<() => Promise<boolean>> {
  const url = await page.evaluate(drawInvoice, CODES.map(squaresOf));
  await page.addInitScript(photo => {
    const cameras: MediaStreamTrack[] = [];
    Object.assign(window, { cameras });
    navigator.mediaDevices.getUserMedia = async () => {
      const picture = Object.assign(new Image(), { src: photo });
      await picture.decode();
      const canvas = Object.assign(document.createElement('canvas'), { width: picture.width, height: picture.height });
      const show = () => canvas.getContext('2d')!.drawImage(picture, 0, 0);
      show();
      setInterval(show, 100);
      const stream = canvas.captureStream();
      cameras.push(...stream.getTracks());
      return stream;
    };
  }, url);
  return () =>
    page.evaluate(() => (window as unknown as { cameras: MediaStreamTrack[] }).cameras.some(track => track.readyState === 'live'));
}
