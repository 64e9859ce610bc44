/*
 * Drives the catalogue's scanner page along two ways to a picture. The first test hands files to
 * the file input and follows one picture through cropping and turning to the finished page. The
 * second sets the camera up before the page opens, and asks the probe it gets back whether the
 * camera runs while a screen is open and after it has been left.
 */
import { expect, expectAccessible, test } from './journey';
import { CODES, holdCameraOverInvoice, photographInvoice } from './photographed-invoice';

test('A person without a camera takes a picture file, crops it and gets a clean page', async ({ open, page }) => {
  const photo = await photographInvoice(page);
  await open('catalogue', '/catalogue/scanner');
  await page.getByRole('button', { name: 'Dokument fotografieren' }).click();
  await expect(page.getByRole('button', { name: 'Kamera benötigt' })).toBeVisible();
  await expectAccessible(page);
  // The text file goes first, so that the same input has to accept a picture after it has refused
  // something else.
  await page.getByLabel('Bilddatei').setInputFiles({ name: 'Brief.txt', mimeType: 'text/plain', buffer: Buffer.from('Kein Bild') });
  await expect(page.getByText('lässt sich nicht als Bild öffnen')).toBeVisible();
  await page.getByLabel('Bilddatei').setInputFiles(photo);

  const corner = page.getByRole('button', { name: 'Ecke oben links' });
  await expect(page.getByRole('button', { name: 'Neu zuschneiden' })).toBeVisible();
  await expectAccessible(page);
  // Both later comparisons refer to this box, so it has to be measured before the first move.
  const before = (await corner.boundingBox())!;
  await corner.press('ArrowLeft');
  await expect.poll(async () => (await corner.boundingBox())!.x).toBeLessThan(before.x);
  await corner.hover();
  await page.mouse.down();
  // The pointer holds the corner at its centre, but the target is counted from the top left of the
  // box. A button 48 pixels high therefore moves down by 64 - 24 = 40, which is why the check
  // below asks for 20 and not for 64.
  await page.mouse.move(before.x + 64, before.y + 64);
  await page.mouse.up();
  await expect.poll(async () => (await corner.boundingBox())!.y).toBeGreaterThan(before.y + 20);
  await page.getByRole('button', { name: 'Drehen' }).click();
  await page.getByRole('button', { name: 'Weiter' }).click();
  const result = page.getByRole('img', { name: 'Seite' });
  await expect(result).toBeVisible();
  // The natural size is that of the picture itself, whatever size the layout gives it.
  expect(await result.evaluate((image: HTMLImageElement) => image.naturalWidth > image.naturalHeight)).toBe(true);
});

test('The camera takes the picture by itself, reads both codes, and is off whenever its screen is left', async ({ open, page }) => {
  const isCameraOn = await holdCameraOverInvoice(page);
  await open('catalogue', '/catalogue/scanner');
  await page.getByRole('button', { name: 'Codes scannen' }).click();
  await expect(page.getByText(`Codes: OK ${CODES.join(' ')}`)).toBeVisible();
  expect(await isCameraOn()).toBe(false);

  await page.getByRole('button', { name: 'Dokument fotografieren' }).click();
  await expect(page.getByText('OK', { exact: true })).toBeVisible();
  expect(await isCameraOn()).toBe(true);
  await page.evaluate('heltravaPreview.back()');
  await expect(page.getByText('Kamera: CANCELED')).toBeVisible();
  expect(await isCameraOn()).toBe(false);

  // No click takes the picture here: the camera releases by itself, and the cropping that follows
  // is what gets cancelled.
  await page.getByRole('button', { name: 'Mit Selbstauslöser' }).click();
  await page.getByRole('button', { name: 'Neu aufnehmen' }).click();
  await expect(page.getByText('Zuschneiden: CANCELED')).toBeVisible();
  expect(await isCameraOn()).toBe(false);
});
