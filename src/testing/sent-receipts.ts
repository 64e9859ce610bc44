/*
 * Builds receipts as the postbox views take them, with drawn sample pictures for the pages. A PDF
 * is made from the photos and then given its own type, name and page count.
 */
import { BarcodeViewBean, ReceiptViewBean } from '../app/postbox/views/view-beans.model';
import { samplePicture } from './unsent-receipts';

/** `missing` is the number of the one page whose small picture is not there. */
export function sentPhotos(id: string, pageCount: number, missing?: number): ReceiptViewBean {
  // Page ids count from 0, but `missing` counts from 1: `sentPhotos('R', 3, 2)` gives `R0`, `R1`
  // and `R2`, and `R1` lacks its thumbnail while keeping the large picture.
  const pages = Array.from({ length: pageCount }, (_, index) => {
    const picture = samplePicture(`Rechnung ${index + 1}`);
    return { id: `${id}${index}`, thumbnailImageFileUri: index + 1 === missing ? '' : picture, documentImageFileUri: picture };
  });
  return { id, type: 'IMAGE', hasPages: true, pages, pageCountPdf: 0 };
}

export function sentPdf(id: string, filenamePdf: string, pageCountPdf: number, missing?: number): ReceiptViewBean {
  return { ...sentPhotos(id, pageCountPdf, missing), type: 'PDF', filenamePdf, pageCountPdf };
}

export function sentBarcode(id: string, barcode?: BarcodeViewBean): ReceiptViewBean {
  return { id, type: 'BARCODE', hasPages: false, barcode, pageCountPdf: 0 };
}
