/** Asks the page to open a letter. */
export interface OpenDocumentEvent {
  docId: string;
  fileName: string;
}
