import type { Demands, DetectionResult } from './border/grade';
import type { PackedPage } from './formats/tiff';
import type { Corners } from './image/picture';
import type { Size } from './image/straighten';
import type { ScannedCode } from './scanner-kit';

/** What is seen on a photo or a camera's frame. */
export interface Sight {
  /** Absent when no page was found. */
  corners?: Corners;
  detectionResult: DetectionResult;
}

export interface StraightPage {
  document: Blob;
  preview: Blob;
}

export interface CleanPage extends StraightPage {
  packed: PackedPage;
}

export interface PictureSettings {
  /** Greatest size of a straightened page. */
  limit: Size;
  /** 0 to 1. */
  jpegQuality: number;
}

/** The heavy work on pictures. It takes up to a second, so it is done in a worker. */
export interface ScanOperations {
  look(picture: Blob | ImageBitmap, demands: Demands): Promise<Sight>;
  straighten(photo: Blob, corners: Corners, settings: PictureSettings): Promise<StraightPage>;
  toBlackAndWhite(photo: Blob, corners: Corners, settings: PictureSettings): Promise<CleanPage>;
  readCodes(picture: Blob | ImageBitmap): Promise<ScannedCode[]>;
  writePdf(pages: PackedPage[]): Promise<Uint8Array>;
}
