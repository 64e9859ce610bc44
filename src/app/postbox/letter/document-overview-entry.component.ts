import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, computed, inject, input, output, viewChild } from '@angular/core';
import { Store } from '@ngxs/store';
import { DocumentMetaData } from '../../backend/documents/document.model';
import { DateFormatPipe } from '../../core/forms/date-format.pipe';
import { SessionState } from '../../core/session-state/session.state';
import { escapeMarkup } from '../../core/texts/markup';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { IconComponent } from '../../ui/icon/icon.component';
import { PdfTileComponent } from '../../ui/picture/pdf-tile.component';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { DocumentTitleComponent } from '../parts/document-title.component';
import { OpenDocumentEvent } from '../parts/open-document.model';
import { hyphenateSubject } from '../rules/document-rules';

/** One letter from the insurer, to be opened and, in a browser, to be saved. */
@Component({
  selector: 'app-document-overview-entry',
  imports: [DateFormatPipe, DocumentTitleComponent, IconComponent, PdfTileComponent, TranslatePipe],
  templateUrl: './document-overview-entry.component.html',
  styleUrl: './document-overview-entry.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentOverviewEntryComponent {
  static readonly COMPONENT_NAME = 'DocumentOverviewEntryComponent';

  private readonly store = inject(Store);
  private readonly documentsHandler = inject(DocumentsHandlerService);
  private readonly destroyRef = inject(DestroyRef);

  readonly metaData = input.required<DocumentMetaData>();
  readonly fileName = input.required<string>();
  readonly openDocumentClicked = output<OpenDocumentEvent>();
  readonly saveDocumentClicked = output<void>();

  protected readonly guiBetreff = computed(() => hyphenateSubject(this.metaData().betreff));
  /** Long names break between their parts. */
  protected readonly guiFileName = computed(() => escapeMarkup(this.fileName()).replaceAll('_', '_<wbr>'));
  /** A phone keeps what it has opened. */
  protected readonly canSave = this.store.selectSnapshot(SessionState.isBrowser) || this.store.selectSnapshot(SessionState.isDesktop);

  private readonly downloadHolder = viewChild.required<ElementRef<HTMLElement>>('downloadHolder');
  private downloadLink?: HTMLAnchorElement;

  protected openDocument(): void {
    this.openDocumentClicked.emit({ docId: this.metaData().documentid, fileName: this.fileName() });
  }

  protected async saveDocument(): Promise<void> {
    const url = await this.documentsHandler.getDocumentAsBlob(this.metaData().documentid);
    if (url && !this.destroyRef.destroyed) {
      const holder = this.downloadHolder().nativeElement;
      this.downloadLink = this.documentsHandler.createAnchorAndClick(this.downloadLink, this.fileName(), url, holder);
      this.saveDocumentClicked.emit();
    }
  }
}
