import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { LoadDocuments } from '../../core/session-state/session.actions';
import { DocumentViewBean } from '../views/view-beans.model';
import { DocumentsHandlerService } from './documents-handler.service';

/** Marks letters as read that a page shows, each once. Every such page has a service of its own. */
@Injectable()
export class ShownLettersService {
  static readonly COMPONENT_NAME = 'ShownLettersService';

  private readonly store = inject(Store);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly documentsHandler = inject(DocumentsHandlerService);
  /** A letter that could not be marked is still unread in the next list. */
  private readonly marked = new Set<string>();

  /** One after the other; then the list is read again, once for all of them. */
  async markDocumentsAsReceived(documents: readonly DocumentViewBean[]): Promise<void> {
    const visit = this.dataOwner.startVisit();
    const unread = documents.map(({ metaData }) => metaData).filter(({ documentid, gelesen }) => !gelesen && !this.marked.has(documentid));
    unread.forEach(({ documentid }) => this.marked.add(documentid));
    for (const metaData of unread) {
      if (visit.isCurrent()) {
        await this.documentsHandler.markDocumentAsReceived(metaData);
      }
    }
    if (unread.length > 0 && visit.isCurrent()) {
      this.store.dispatch(new LoadDocuments());
    }
  }
}
