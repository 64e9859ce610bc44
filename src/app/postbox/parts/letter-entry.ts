import { Directive, inject, input, output, viewChild } from '@angular/core';
import { Store } from '@ngxs/store';
import { DocumentMetaData } from '../../backend/documents/document.model';
import { LoadingService } from '../../core/overlay/loading.service';
import { SessionState } from '../../core/session-state/session.state';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { DownloadLinkComponent } from '../documents/download-link.component';
import { OpenDocumentEvent } from './open-document.model';

/** What the entries for a letter have in common, however they show it. Each has an `app-download-link` in its template. */
@Directive()
export abstract class LetterEntry {
  protected readonly store = inject(Store);
  /** Of two quick taps, the second may come before the overlay is drawn. */
  private readonly isOnItsWay = inject(LoadingService).isShown;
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
    if (!this.isOnItsWay()) {
      this.openDocumentClicked.emit({ docId: this.metaData().documentid, fileName: this.fileName() });
    }
  }

  protected async saveDocument(): Promise<void> {
    const { documentid } = this.metaData();
    const load = (signal: AbortSignal) => this.documentsHandler.getDocumentAsBlob(documentid, signal);
    if (!this.isOnItsWay() && (await this.downloadLink().save(this.fileName(), load))) {
      this.saveDocumentClicked.emit();
    }
  }
}
