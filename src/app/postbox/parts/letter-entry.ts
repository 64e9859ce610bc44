import { Directive, inject, input, output, viewChild } from '@angular/core';
import { Store } from '@ngxs/store';
import { DocumentMetaData } from '../../backend/documents/document.model';
import { SessionState } from '../../core/session-state/session.state';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { DownloadLinkComponent } from '../documents/download-link.component';
import { OpenDocumentEvent } from './open-document.model';

/** What the entries for a letter have in common, however they show it. Each has an `app-download-link` in its template. */
@Directive()
export abstract class LetterEntry {
  protected readonly store = inject(Store);
  private readonly documentsHandler = inject(DocumentsHandlerService);

  readonly metaData = input.required<DocumentMetaData>();
  readonly fileName = input.required<string>();
  /** In the click itself, so that a browser lets the page open a window. */
  readonly openDocumentClicked = output<OpenDocumentEvent>();
  /** The browser has begun to save it. */
  readonly saveDocumentClicked = output<void>();

  /** A phone keeps what it has opened. */
  protected readonly canSave = this.store.selectSnapshot(SessionState.isBrowser) || this.store.selectSnapshot(SessionState.isDesktop);
  private readonly downloadLink = viewChild.required(DownloadLinkComponent);

  protected openDocument(): void {
    this.openDocumentClicked.emit({ docId: this.metaData().documentid, fileName: this.fileName() });
  }

  protected async saveDocument(): Promise<void> {
    const { documentid } = this.metaData();
    if (await this.downloadLink().save(this.fileName(), signal => this.documentsHandler.getDocumentAsBlob(documentid, signal))) {
      this.saveDocumentClicked.emit();
    }
  }
}
