/*
 * Carries out the scanning steps on pictures in the browser: finding and judging a page,
 * straightening it in colour or in black and white, reading its codes and writing a PDF. Pictures
 * are opened as bitmaps and copied into plain arrays of dots, on which the imported functions
 * work; canvases turn results back into JPEG files. Corners are shares of the picture, so those
 * found on a small copy also fit the full photo. A bitmap passed to look or readCodes is closed
 * there and can't be used afterwards.
 */
import { ReaderOptions, readBarcodes } from 'zxing-wasm/reader';
import { findPage } from './border/find-page';
import { Demands, grade } from './border/grade';
import { encodeGroup4 } from './formats/group4';
import { writePng } from './formats/png';
import type { PackedPage } from './formats/tiff';
import { toBlackAndWhite } from './image/black-and-white';
import { sharpen } from './image/neighbourhood';
import { ColourPicture, Corners, GreyPicture, shrink, toGrey, WHOLE_PHOTO } from './image/picture';
import { straightenColour, straightenedSize, straightenGrey } from './image/straighten';
import type { CleanPage, PictureSettings, ScanOperations, Sight, StraightPage } from './scan-operations';
import type { ScannedCode } from './scanner-kit';

const SIZE_TO_FIND_PAGES = 1200;
const SIZE_TO_READ_CODES = { width: 3000, height: 3000 };
const PREVIEW_SIZE = 600;
/**
 * Reading stops once this many codes with different texts are found.
 */
const CODES_OF_AN_INVOICE = 2;

const readerOptions: ReaderOptions = { formats: ['DataMatrix'], tryHarder: true, maxNumberOfSymbols: 8 };

/** Works with the browser's own means to open and write pictures; to be used in a worker. */
export class BrowserScanOperations implements ScanOperations {
  async look(picture: Blob | ImageBitmap, demands: Demands): Promise<Sight> {
    const photo = await open(picture);
    const copy = dotsOf(photo, SIZE_TO_FIND_PAGES);
    const corners = findPage(copy);
    const detectionResult = grade(toGrey(copy), corners, photo, demands);
    // Closing comes after grade, since a closed bitmap reports a width and height of 0.
    photo.close();
    // Only a Blob can be opened a second time; a bitmap has just been closed. A code found without
    // a page still makes the photo useful, but there are no corners to return.
    if (detectionResult === 'ERROR_NOTHING_DETECTED' && picture instanceof Blob && (await this.readCodes(picture)).length) {
      return { detectionResult: 'OK_BARCODE' };
    }
    return { corners, detectionResult };
  }

  async straighten(picture: Blob, corners: Corners, { limit, jpegQuality }: PictureSettings): Promise<StraightPage> {
    const photo = await allDotsOf(picture);
    const page = straightenColour(photo, corners, straightenedSize(corners, photo, limit));
    const canvas = toCanvas(page);
    const document = await canvas.convertToBlob({ type: 'image/jpeg', quality: jpegQuality });
    // Never enlarges: a page of 2400 by 1600 dots gets a preview of 600 by 400, while one of 500
    // by 400 keeps its size.
    const scale = Math.min(1, PREVIEW_SIZE / Math.max(page.width, page.height));
    const small = new OffscreenCanvas(Math.ceil(page.width * scale), Math.ceil(page.height * scale));
    const context = small.getContext('2d')!;
    context.imageSmoothingQuality = 'high';
    context.drawImage(canvas, 0, 0, small.width, small.height);
    return { document, preview: await small.convertToBlob({ type: 'image/jpeg', quality: jpegQuality }) };
  }

  async toBlackAndWhite(picture: Blob, corners: Corners, { limit, jpegQuality }: PictureSettings): Promise<CleanPage> {
    const photo = toGrey(await allDotsOf(picture));
    const page = toBlackAndWhite(straightenGrey(photo, corners, straightenedSize(corners, photo, limit)));
    // The page marks black dots with a nonzero value, whereas shrink and toColour expect
    // brightness, so black becomes 0 and white 255.
    const light = { ...page, data: page.data.map(black => (black ? 0 : 255)) };
    // The factor is a whole number, rounded up to keep the preview within its size: 2339 dots need
    // 3.9, so 4, and end up at about 585.
    const small = shrink(light, Math.max(1, Math.ceil(Math.max(page.width, page.height) / PREVIEW_SIZE)));
    return {
      document: await writePng(page),
      preview: await toCanvas(toColour(small)).convertToBlob({ type: 'image/jpeg', quality: jpegQuality }),
      packed: { width: page.width, height: page.height, strip: encodeGroup4(page) },
    };
  }

  /**
   * Tries up to three versions of the picture, the cheapest first: as it is, then straightened,
   * then sharpened.
   */
  async readCodes(picture: Blob | ImageBitmap): Promise<ScannedCode[]> {
    const photo = await open(picture);
    try {
      const dots = dotsOf(photo);
      // Keyed by text, so a code that several attempts find counts once.
      const codes = new Map<string, ScannedCode>();
      const readFrom = async (image: ColourPicture) => (await codesOn(image)).forEach(code => codes.set(code.text, code));
      await readFrom(dots);
      // A camera sends its next frame soon; a photo has to be read now, turned, tilted or blurred as it is.
      if (codes.size >= CODES_OF_AN_INVOICE || !(picture instanceof Blob)) return [...codes.values()];
      // The page is looked for on a small copy, but the dots to be straightened come from the full
      // photo, as codes need the detail.
      const corners = findPage(dotsOf(photo, SIZE_TO_FIND_PAGES)) ?? WHOLE_PHOTO;
      const page = straightenGrey(toGrey(dots), corners, straightenedSize(corners, dots, SIZE_TO_READ_CODES));
      await readFrom(toColour(page));
      if (codes.size < CODES_OF_AN_INVOICE) await readFrom(toColour(sharpen(page, 4, 4)));
      return [...codes.values()];
    } finally {
      // Runs after the early return and after a failure too, so the bitmap's memory is freed in
      // each case.
      photo.close();
    }
  }

  async writePdf(pages: PackedPage[]): Promise<Uint8Array> {
    // The PDF module is loaded only when a PDF is asked for.
    return (await import('./formats/pdf')).writePdf(pages);
  }
}

async function codesOn({ data, width, height }: ColourPicture): Promise<ScannedCode[]> {
  const found = await readBarcodes(new ImageData(data as Uint8ClampedArray<ArrayBuffer>, width, height), readerOptions);
  // Codes that the reader located but could not decode properly are dropped. The type can be fixed
  // because readerOptions asks for no other format.
  return found
    .filter(({ isValid }) => isValid)
    .map(({ text, bytes }) => ({ type: 'DATA_MATRIX', text, textWithExtension: text, rawBytes: [...bytes] }));
}

/**
 * A bitmap is handed through, not copied, so closing the result closes the caller's own.
 */
const open = async (picture: Blob | ImageBitmap) => (picture instanceof Blob ? createImageBitmap(picture) : picture);

async function allDotsOf(picture: Blob): Promise<ColourPicture> {
  const photo = await open(picture);
  const dots = dotsOf(photo);
  photo.close();
  return dots;
}

/** The picture's dots, of a copy no longer than the given size. */
function dotsOf(photo: ImageBitmap, longest = Infinity): ColourPicture {
  // Without a limit, Infinity leaves the scale at 1. With 1200, a photo of 4000 by 3000 dots
  // becomes 1200 by 900.
  const scale = Math.min(1, longest / Math.max(photo.width, photo.height));
  // A very thin picture could round to 0 dots, for which getImageData throws.
  const canvas = new OffscreenCanvas(Math.max(1, Math.round(photo.width * scale)), Math.max(1, Math.round(photo.height * scale)));
  const context = canvas.getContext('2d', { willReadFrequently: true, alpha: false })!;
  context.imageSmoothingQuality = 'high';
  context.drawImage(photo, 0, 0, canvas.width, canvas.height);
  return context.getImageData(0, 0, canvas.width, canvas.height) as ColourPicture;
}

function toCanvas({ width, height, data }: ColourPicture): OffscreenCanvas {
  // The data must hold four bytes for each dot, or ImageData throws.
  const canvas = new OffscreenCanvas(width, height);
  canvas.getContext('2d')!.putImageData(new ImageData(data as Uint8ClampedArray<ArrayBuffer>, width, height), 0, 0);
  return canvas;
}

function toColour({ width, height, data }: GreyPicture): ColourPicture {
  const result = new Uint8ClampedArray(4 * data.length);
  for (let i = 0, c = 0; i < data.length; i++, c += 4) {
    result[c] = result[c + 1] = result[c + 2] = data[i]!;
    // Full opacity; the array starts out as zeros, which would leave the picture transparent.
    result[c + 3] = 255;
  }
  return { width, height, data: result };
}
