import { TEXTS } from '../../core/texts/text-table';
import { TimelineList, TimelineTab } from './list-builder';

/** Why a tab shows nothing; empty when it shows something. */
export function explainEmptyTab(list: TimelineList, tab: TimelineTab): string {
  if (list.timelineViewEntriesForVirtualScroll.length > 0) {
    return '';
  }
  const { noDocumentsInput, noFilteredDocumentsInput, noDocumentsOutput, noFilteredDocumentsOutput } = TEXTS.timeline;
  if (tab === 'input') {
    return list.unfilteredCountInput === 0 ? noDocumentsInput : noFilteredDocumentsInput;
  }
  return list.unfilteredCountOutput === 0 ? noDocumentsOutput : noFilteredDocumentsOutput;
}

/** How a person who has no papers yet can send some. */
export function describeWaysToSend(isBrowser: boolean, canUploadPdf: boolean): string {
  const { firstReceiptText2Browser, firstReceiptText2FotoPdf, firstReceiptText2Foto } = TEXTS.timeline;
  if (isBrowser) {
    return firstReceiptText2Browser;
  }
  return canUploadPdf ? firstReceiptText2FotoPdf : firstReceiptText2Foto;
}
