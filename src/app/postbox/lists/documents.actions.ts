import { DocumentMetaData } from '../../backend/documents/document.model';

/** The list as it was read just now. */
export class AddDocuments {
  static readonly type = '[DOCUMENTS]: AddDocuments';
  constructor(readonly documentsMetaData: DocumentMetaData[]) {}
}
