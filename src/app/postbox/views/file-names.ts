import { DocumentMetaData } from '../../backend/documents/document.model';
import { formatDate, parseDate } from '../../core/common/dates';
import { escapeMarkup } from '../../core/texts/markup';

/** The name for the PDF of a received letter. Without contract or subject it is made of the rest. */
export function getFileNameForMetadata({ vnr, betreff, versanddatum, versandzeit }: DocumentMetaData): string {
  const day = reformat(versanddatum, 'DD.MM.YYYY', 'YYYY_MM_DD') ?? randomDigits();
  const time = reformat(versandzeit, 'HH:mm', 'HH_mm') ?? randomDigits();
  return `${[vnr, betreff, day, time].filter(Boolean).join('_')}.pdf`;
}

/** The name for the PDF of one's own receipts, without ".pdf". */
export function getNameForReceipts(submissionDate: string): string {
  const day = reformat(submissionDate, 'DD.MM.YYYY', 'DD_MM_YYYY');
  return day ? `Belege_vom_${day}` : `Belege_${randomDigits()}`;
}

/** As mark-up. Long names break between their parts. */
export function showFileName(fileName: string | undefined): string {
  return escapeMarkup(fileName ?? '').replaceAll('_', '_<wbr>');
}

/** Reads the beginning of the text: what follows, such as seconds, does not matter. */
function reformat(text: string | undefined, inputFormat: string, outputFormat: string): string | undefined {
  const date = parseDate((text ?? '').trim().slice(0, inputFormat.length), inputFormat);
  return date && formatDate(date, outputFormat);
}

/** Four hexadecimal digits, so that files without a date do not replace each other. */
function randomDigits(): string {
  return Math.random().toString(16).slice(2, 6).padEnd(4, '0');
}
