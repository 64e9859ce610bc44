import { DocumentMetaData } from '../../backend/documents/document.model';

/** The letter that the detail pages show. */
export class SetCurrentMetadata {
  static readonly type = '[DOCUMENT_VIEWBEAN]: SetCurrentMetadata';
  constructor(
    readonly metaData: DocumentMetaData,
    readonly fileName: string,
  ) {}
}
