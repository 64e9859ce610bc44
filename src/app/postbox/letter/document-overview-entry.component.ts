/*
 * Turns the meta data and the file name of a letter, both bound by the page, into the forms meant
 * for display. The two results are computed signals, so they follow when another letter is bound.
 * Opening and saving are not done here: the page listens for both clicks and passes them on.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { DateFormatPipe } from '../../core/forms/date-format.pipe';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { IconComponent } from '../../ui/icon/icon.component';
import { PdfTileComponent } from '../../ui/picture/pdf-tile.component';
import { DownloadLinkComponent } from '../documents/download-link.component';
import { DocumentTitleComponent } from '../parts/document-title.component';
import { LetterEntry } from '../parts/letter-entry';
import { hyphenateSubject } from '../rules/document-rules';
import { showFileName } from '../views/file-names';

/** One letter from the insurer, to be opened and, in a browser, to be saved. */
@Component({
  selector: 'app-document-overview-entry',
  imports: [DateFormatPipe, DocumentTitleComponent, DownloadLinkComponent, IconComponent, PdfTileComponent, TranslatePipe],
  templateUrl: './document-overview-entry.component.html',
  styleUrl: './document-overview-entry.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentOverviewEntryComponent extends LetterEntry {
  static readonly COMPONENT_NAME = 'DocumentOverviewEntryComponent';

  /**
   * A letter may come without a betreff, so hyphenateSubject has to cope with undefined.
   */
  protected readonly guiBetreff = computed(() => hyphenateSubject(this.metaData().betreff));
  /**
   * For display only: fileName() keeps the name as it was bound.
   */
  protected readonly guiFileName = computed(() => showFileName(this.fileName()));
}
