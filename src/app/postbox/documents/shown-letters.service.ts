import { Provider, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { followSteps } from '../../core/navigation/page-steps';
import { LoadDocuments } from '../../core/session-state/session.actions';
import { OpenDocumentEvent } from '../parts/open-document.model';
import { DocumentViewBean } from '../views/view-beans.model';
import { DocumentsHandlerService } from './documents-handler.service';

/** For each page that shows letters, under the name by which their use is counted. */
export function provideShownLetters(pageName: string): Provider {
  return { provide: ShownLettersService, useFactory: () => new ShownLettersService(pageName) };
}

/** The letters on a page: opens them, and marks each as read once. */
export class ShownLettersService {
  static readonly COMPONENT_NAME = 'ShownLettersService';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly documentsHandler = inject(DocumentsHandlerService);
  private readonly startStep = followSteps();
  /** A letter that could not be marked is still unread in the next list. */
  private readonly marked = new Set<string>();

  constructor(private readonly pageName: string) {}

  /** In the tap itself, so that a browser lets a window open. */
  openDocument({ docId, fileName }: OpenDocumentEvent): Promise<void> {
    this.trackAction('openDocument');
    return this.documentsHandler.openDocument(docId, fileName, this.startStep());
  }

  /** The browser has begun to save one. */
  saveDocumentClicked(): void {
    this.trackAction('saveDocument');
  }

  private trackAction(action: string): void {
    this.webtrekk.trackAction(`SubmissionOverview.${this.pageName}.${action}`);
  }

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
