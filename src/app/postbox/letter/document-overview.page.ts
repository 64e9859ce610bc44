import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { followWindowWidth } from '../../core/common/window-width';
import { LoadDocuments } from '../../core/session-state/session.actions';
import { TEXTS } from '../../core/texts/text-table';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { OpenDocumentEvent } from '../parts/open-document.model';
import { DocumentViewBeanState } from '../views/document-view-bean.state';
import { DocumentOverviewEntryComponent } from './document-overview-entry.component';

const WIDTH_FOR_LONG_TITLE = 350;

/** A letter that answers nothing the person has sent. The timeline says which. */
@Component({
  selector: 'app-document-overview',
  imports: [DocumentOverviewEntryComponent, IonContent, PageValidationMessageComponent, TextHeaderComponent],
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
        <app-document-overview-entry
          [metaData]="document.metaData"
          [fileName]="document.fileName"
          (openDocumentClicked)="openDocument($event)"
          (saveDocumentClicked)="saveDocumentClicked()"
        />
      }
    </ion-content>
  `,
  styles: `
    app-document-overview-entry {
      max-width: var(--app-width-component);
      margin-inline: auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentOverviewPage implements ViewWillEnter, ViewWillLeave {
  static readonly COMPONENT_NAME = 'DocumentOverviewPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly documentsHandler = inject(DocumentsHandlerService);

  private readonly currentDocument = this.store.selectSignal(DocumentViewBeanState.currentDocumentViewBean);
  protected readonly document = computed(() => {
    const { metaData, fileName = '' } = this.currentDocument();
    return metaData && { metaData, fileName };
  });
  private readonly windowWidth = followWindowWidth();
  protected readonly getTextForPageTitle = computed(() => {
    const { title, titleShort } = TEXTS.documentOverview;
    return this.windowWidth() < WIDTH_FOR_LONG_TITLE ? titleShort : title;
  });

  constructor() {
    void this.markDocumentAsReceived();
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(DocumentOverviewPage.COMPONENT_NAME);
  }

  ionViewWillLeave(): void {
    this.documentsHandler.revokeDocument();
  }

  protected back(): Promise<void> {
    return this.routingHandler.navigateBack();
  }

  protected openDocument({ docId, fileName }: OpenDocumentEvent): Promise<void> {
    this.trackAction('openDocument');
    return this.documentsHandler.openDocument(docId, fileName);
  }

  protected saveDocumentClicked(): void {
    this.trackAction('saveDocument');
  }

  private async markDocumentAsReceived(): Promise<void> {
    if (await this.documentsHandler.markDocumentAsReceived(this.document()?.metaData)) {
      this.store.dispatch(new LoadDocuments());
    }
  }

  private trackAction(action: string): void {
    this.webtrekk.trackAction(`SubmissionOverview.${DocumentOverviewPage.COMPONENT_NAME}.${action}`);
  }
}
