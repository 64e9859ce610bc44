/*
 * Runs the PDF writer for real and reads the result back. Page sizes come from the document's
 * pages, the place of each picture from the drawing operators in its content streams.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { PdfHandlerService } from './pdf-handler.service';

const PNG = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAAAAAA6fptVAAAACklEQVR4nGNgAAAAAgABSK+kcQAAAABJRU5ErkJggg==';

describe('PdfHandlerService', () => {
  function start() {
    startTestApp();
    return TestBed.inject(PdfHandlerService);
  }

  it('draws each picture with a margin of 10 mm onto a sheet of A4', async () => {
    const document = await start().createPdfDocument([PNG, PNG, PNG]);
    // A PDF counts in points, 72 to an inch of 25.4 mm, so 595.28 points come out as 210.
    const millimetres = (points: number | string | undefined) => Math.round((Number(points) * 25.4) / 72);
    expect(document.getPages().map(page => [page.getWidth(), page.getHeight()].map(millimetres))).toEqual(Array(3).fill([210, 297]));
    const contents = document.context
      .enumerateIndirectObjects()
      .flatMap(([, object]) => ('getContentsString' in object ? (object as { getContentsString(): string }).getContentsString() : []));
    const boxes = contents.map(content => /^(\S+) 0 0 (\S+) (\S+) (\S+) cm$/m.exec(content)?.slice(1).map(millimetres));
    // 210 less twice 10 is 190 wide, 297 less twice 10 is 277 high, and the corner lies at 10, 10.
    expect(boxes.filter(Boolean)).toEqual(Array(3).fill([190, 277, 10, 10]));
  });

  it('fails when a picture is none', async () => {
    await expect(start().createPdf([PNG, btoa('no picture')], '')).rejects.toThrow();
  });

  // A date that does not exist, such as 31 February, counts like none and gives four hex digits
  // instead of a day.
  it.each([
    ['05.03.2024-10:15:30', /^Belege_vom_05_03_2024$/],
    [' 05.03.2024 ', /^Belege_vom_05_03_2024$/],
    ['', /^Belege_[0-9a-f]{4}$/],
    ['31.02.2024-10:15', /^Belege_[0-9a-f]{4}$/],
  ])('names receipts of "%s" as %s', (date, name) => expect(start().generateId(date)).toMatch(name));
});
