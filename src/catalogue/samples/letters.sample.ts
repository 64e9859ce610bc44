/*
 * Draws document titles and letter entries, first as on a phone and then as in a browser. All
 * letters come from one helper that fills a complete set of metadata and lets the caller replace
 * parts of it. The order matters: the first letter is drawn before the store is told about the
 * desktop, and the others are created only after that, so both looks stand on one page.
 */
import { ChangeDetectionStrategy, Component, afterNextRender, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { DocumentMetaData } from '../../app/backend/documents/document.model';
import { SetIsDesktop } from '../../app/core/session-state/session.actions';
import { DocumentOverviewEntryComponent } from '../../app/postbox/letter/document-overview-entry.component';
import { DocumentTitleComponent } from '../../app/postbox/parts/document-title.component';
import { getFileNameForMetadata } from '../../app/postbox/views/file-names';

/**
 * Callers name just the fields that differ from a complete, already read letter.
 */
function letter(more: Partial<DocumentMetaData>) {
  // The spread comes last so that the caller wins. That holds for an explicit undefined too: {
  // vnr: undefined } removes '412307856', while leaving vnr out keeps it.
  const metaData: DocumentMetaData = {
    documentid: 'D20260311-0815',
    betreff: 'Versicherungsbescheinigung',
    versanddatum: '11.03.2026-10:15',
    versandzeit: '10:15',
    ordnungsbegriff: '4711',
    gelesen: true,
    vnr: '412307856',
    ...more,
  };
  // The file name is worked out from the merged metadata, so it follows a replaced or removed
  // field.
  return { metaData, fileName: getFileNameForMetadata(metaData) };
}

@Component({
  selector: 'app-letters-sample',
  imports: [DocumentOverviewEntryComponent, DocumentTitleComponent, IonContent],
  template: `
    <ion-content>
      <h1 class="globalFontMedium_26">Letters</h1>
      <h2 class="globalFontMedium_20">Title; five taps show the ids</h2>
      <app-document-title title="Gesendete Dokumente" date="11.03.2026" id1="S20260311-4711" [idList]="['12345', '67890']" />
      <app-document-title title="Nicht eingerückt in breiten Fenstern" date="11.03.2026" [indented]="false" />
      <h2 class="globalFontMedium_20">On a phone</h2>
      <app-document-overview-entry [metaData]="plain.metaData" [fileName]="plain.fileName" />
      @if (isDesktop()) {
        <h2 class="globalFontMedium_20">In a browser, with a long subject</h2>
        <app-document-overview-entry [metaData]="long.metaData" [fileName]="long.fileName" />
        <h2 class="globalFontMedium_20">Without contract, subject and date</h2>
        <app-document-overview-entry [metaData]="incomplete.metaData" [fileName]="incomplete.fileName" />
      }
    </ion-content>
  `,
  styles: `
    h1,
    h2 {
      margin: 32px 16px 0;
    }
    app-document-overview-entry {
      max-width: var(--app-width-component);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LettersSample {
  protected readonly plain = letter({});
  protected readonly long = letter({ betreff: 'Ihre Beitragsanpassung zum 1. April 2026 mit Nachtrag zum Versicherungsschein' });
  /**
   * The keys have to be written out with undefined; if they were omitted, the defaults of the
   * helper would remain.
   */
  protected readonly incomplete = letter({ vnr: undefined, betreff: undefined, versanddatum: undefined, versandzeit: undefined });
  /** Each letter finds out once, when it is drawn for the first time, where it is. */
  protected readonly isDesktop = signal(false);

  constructor() {
    const store = inject(Store);
    // Waits until the phone letter has been rendered. Setting the desktop state directly in the
    // constructor would reach that letter too.
    afterNextRender(() => {
      // Must precede the signal: the signal lets the template create the other letters, and these
      // have to find the desktop state already in the store.
      store.dispatch(new SetIsDesktop(true));
      this.isDesktop.set(true);
    });
  }
}
