/*
 * Draws a section for each letter it is given: the entry itself and, unless the tenant is
 * 'OSTRELA', an info box below it. It keeps no state of its own. Letters come in through the
 * input, and what is tapped in an entry goes out through the outputs unchanged, so the page around
 * it decides what opening a letter means.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { InfoBoxComponent } from '../../ui/info/info-box.component';
import { OpenDocumentEvent } from '../parts/open-document.model';
import { DocumentViewBean } from '../views/view-beans.model';
import { SettlementOverviewEntryComponent } from './settlement-overview-entry.component';

/** The letters with which the insurer has answered what somebody has sent. */
@Component({
  selector: 'app-documents',
  imports: [InfoBoxComponent, SettlementOverviewEntryComponent, TranslatePipe],
  template: `
    @for (document of documents(); track document.metaData.documentid) {
      <section [class]="isOstrela ? 'settlementsOstrela' : 'settlements'">
        <app-settlement-overview-entry
          [class]="$first ? 'firstSettlementEntry' : 'settlementEntry'"
          [metaData]="document.metaData"
          [fileName]="document.fileName"
          (openDocumentClicked)="openDocumentClicked.emit($event)"
          (saveDocumentClicked)="saveDocumentClicked.emit()"
        />
        @if (!isOstrela) {
          <app-info-box
            spaceAbove
            [title]="'submissionOverview.somethingMissingTitle' | translate"
            [text]="'submissionOverview.somethingMissing' | translate"
          />
        }
      </section>
    }
  `,
  styleUrl: './documents.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentsComponent {
  static readonly COMPONENT_NAME = 'DocumentsComponent';

  /**
   * Read once at creation; a later change of the configuration would not be noticed.
   */
  protected readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';

  /**
   * The ids of the letters must differ, because the list is tracked by them. A letter that keeps
   * its id keeps its entry when the list is replaced.
   */
  readonly documents = input.required<DocumentViewBean[]>();
  readonly openDocumentClicked = output<OpenDocumentEvent>();
  readonly saveDocumentClicked = output<void>();
}
