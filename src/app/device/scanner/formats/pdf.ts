import {
  concatTransformationMatrix,
  drawObject,
  PageSizes,
  PDFDocument,
  PDFName,
  popGraphicsState,
  pushGraphicsState,
} from '@cantoo/pdf-lib';
import type { PackedPage } from './tiff';

/** One A4 page for each picture, as large as fits; a picture that is wider than high lies across. */
export async function writePdf(pages: PackedPage[]): Promise<Uint8Array> {
  const document = await PDFDocument.create();
  for (const { width, height, strip } of pages) {
    const [short, long] = PageSizes.A4;
    const sheet = document.addPage(width > height ? [long, short] : [short, long]);
    // A PDF takes the packed page as it is; no picture has to be opened.
    const picture = document.context.stream(strip, {
      Type: 'XObject',
      Subtype: 'Image',
      Width: width,
      Height: height,
      ColorSpace: 'DeviceGray',
      BitsPerComponent: 1,
      Filter: 'CCITTFaxDecode',
      DecodeParms: { K: -1, Columns: width, Rows: height },
    });
    const name = sheet.node.newXObject('Page', document.context.register(picture));
    const scale = Math.min(sheet.getWidth() / width, sheet.getHeight() / height);
    const left = (sheet.getWidth() - width * scale) / 2;
    const bottom = (sheet.getHeight() - height * scale) / 2;
    sheet.pushOperators(
      pushGraphicsState(),
      concatTransformationMatrix(width * scale, 0, 0, height * scale, left, bottom),
      drawObject(PDFName.of(name.decodeText())),
      popGraphicsState(),
    );
  }
  return document.save();
}
