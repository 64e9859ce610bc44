/*
 * Turns Base64 pictures into a PDF with one A4 sheet each, in the order given, and names it after
 * the day of sending. A failure is logged here and thrown on, so the caller still has to tell the
 * user.
 */
import { Injectable, inject } from '@angular/core';
import type { PDFDocument } from '@cantoo/pdf-lib';
import { Logger } from '../../core/logging/logger';
import { PdfFile } from '../../submission/unsent/unsent-submission.model';
import { getNameForReceipts } from '../views/file-names';

const POINTS_PER_MILLIMETRE = 72 / 25.4;
const A4 = { width: 210, height: 297 };
const MARGIN = 10;
const points = (millimetres: number) => millimetres * POINTS_PER_MILLIMETRE;

/** Writes pictures of pages into a PDF, each on a sheet of its own. */
@Injectable({ providedIn: 'root' })
export class PdfHandlerService {
  static readonly COMPONENT_NAME = 'PdfHandlerService';

  private readonly logger = inject(Logger);

  /** `images` are Base64. */
  async createPdf(images: string[], submissionDate: string): Promise<Pick<PdfFile, 'content' | 'fileName'>> {
    try {
      const document = await this.createPdfDocument(images);
      return { content: await document.saveAsBase64(), fileName: `${this.generateId(submissionDate)}.pdf` };
    } catch (error) {
      this.logger.error(PdfHandlerService.COMPONENT_NAME, 'error createPdf', error);
      throw error;
    }
  }

  async createPdfDocument(images: string[]): Promise<PDFDocument> {
    // Loaded with the first PDF that is made. `add-picture` imports the library as well, so a
    // static import of it would bring the library in at the start after all.
    const pdf = await import('@cantoo/pdf-lib');
    const { addPicture } = await import('./add-picture');
    const document = await pdf.PDFDocument.create();
    for (const image of images) {
      const page = document.addPage([points(A4.width), points(A4.height)]);
      const name = page.node.newXObject('Page', await addPicture(document, image));
      // A picture is drawn as a square of 1 by 1, which the matrix stretches to 190 by 277 mm and
      // moves 10 mm from the lower left corner, whatever its own proportions. Push and pop keep
      // the matrix to this one drawing.
      page.pushOperators(
        pdf.pushGraphicsState(),
        pdf.concatTransformationMatrix(points(A4.width - 2 * MARGIN), 0, 0, points(A4.height - 2 * MARGIN), points(MARGIN), points(MARGIN)),
        pdf.drawObject(name),
        pdf.popGraphicsState(),
      );
    }
    return document;
  }

  /** The file's name without ".pdf". */
  generateId(submissionDate: string): string {
    return getNameForReceipts(submissionDate);
  }
}
