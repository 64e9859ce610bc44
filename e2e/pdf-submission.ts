/*
 * Steps for handing in a document that several journeys share, with a PDF that is made in memory.
 * recordPdf joins them, starting from the home page.
 */
import { PDFDocument } from '@cantoo/pdf-lib';
import { Page, expect } from '@playwright/test';

/**
 * A string has to be the whole name of the button, while a pattern decides for itself how much
 * must match.
 */
export const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: typeof name === 'string' }).click();

export async function chooseMara(page: Page): Promise<void> {
  await page.getByRole('radio', { name: 'Mara Albrecht' }).click();
  await press(page, 'Weiter');
}

async function makePdf(pages: number) {
  const document = await PDFDocument.create();
  for (let page = 0; page < pages; page++) document.addPage();
  return { name: 'Rechnung Dr. Sommerfeld.pdf', mimeType: 'application/pdf', buffer: Buffer.from(await document.save()) };
}

/** A recording with one document, from the home page on. */
export async function recordPdf(page: Page): Promise<void> {
  await press(page, 'Senden');
  await chooseMara(page);
  await press(page, 'PDF');
  await choosePdf(page);
  await expect(page.getByText('1. Dokument (2 Seiten)')).toBeVisible();
}

export async function choosePdf(page: Page, pages = 2): Promise<void> {
  // Waiting begins before the press, or the chooser could open unnoticed.
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Fertiges PDF hochladen');
  await (await chooser).setFiles(await makePdf(pages));
}
