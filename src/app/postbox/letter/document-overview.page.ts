/*
 * Shows the current letter in one of two views, chosen by whether its meta data carries
 * abrechnungsdaten: a settlement goes as a list of one to app-documents, followed after a short
 * wait by the offer of help, and anything else goes to the plain entry. Both views report their
 * clicks to the same ShownLettersService, which the component provides for itself. The letter, the
 * title and the way back come from LetterPage. Without a letter only the header is drawn.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TEXTS } from '../../core/texts/text-table';
import { AppStarterCardComponent } from '../../shell/starter-card/app-starter-card.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { provideShownLetters } from '../documents/shown-letters.service';
import { DocumentsComponent } from '../settlement/documents.component';
import { DocumentOverviewEntryComponent } from './document-overview-entry.component';
import { LetterPage } from './letter-page';

/** A letter that answers nothing the person has sent. The timeline says which. */
@Component({
  selector: 'app-document-overview',
  imports: [
    AppStarterCardComponent,
    DocumentOverviewEntryComponent,
    DocumentsComponent,
    IonContent,
    PageValidationMessageComponent,
    TextHeaderComponent,
  ],
  template: `
    <app-text-header
      backButtonType="MANUAL_BACK"
      pageId="titleDocumentOverviewPageId"
      [pageTitle]="getTextForPageTitle()"
      (manualBackButtonClickedEvent)="back()"
    />
    <ion-content id="documentOverviewContentId">
      @if (document(); as document) {
        <app-page-validation-message indented scrollToTopOfContentById="documentOverviewContentId" />
        @if (document.metaData.abrechnungsdaten) {
          <app-documents
            [documents]="[document]"
            (openDocumentClicked)="letters.openDocument($event)"
            (saveDocumentClicked)="letters.saveDocumentClicked()"
          />
          @if (showAppNeedMoreInformation()) {
            <app-app-starter-card type="Help" [floating]="false" [texts]="helpTexts" />
          }
        } @else {
          <app-document-overview-entry
            [metaData]="document.metaData"
            [fileName]="document.fileName"
            (openDocumentClicked)="letters.openDocument($event)"
            (saveDocumentClicked)="letters.saveDocumentClicked()"
          />
        }
      }
    </ion-content>
  `,
  styles: `
    ion-content {
      --padding-bottom: var(--app-space-40);
    }
    app-document-overview-entry,
    app-app-starter-card {
      max-width: var(--app-width-column);
      margin-inline: auto;
    }
    app-app-starter-card {
      margin-top: var(--app-space-40);
    }
  `,
  providers: [provideShownLetters('DocumentOverviewPage')],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentOverviewPage extends LetterPage {
  static readonly COMPONENT_NAME = 'DocumentOverviewPage';

  /**
   * Page views are counted under this name, while clicks are counted under the one given to
   * provideShownLetters above. Both must change together, or the figures for this page fall apart.
   * It is set after the constructor of LetterPage has run, so that constructor cannot read it.
   */
  protected readonly pageName = DocumentOverviewPage.COMPONENT_NAME;
  /**
   * Needs both a title and a titleShort, between which LetterPage chooses by the width of the
   * window.
   */
  protected readonly titles = TEXTS.documentOverview;
}
