import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Actions, Store, ofActionDispatched } from '@ngxs/store';
import { TariffDocument } from '../../backend/contracts/contracts.model';
import { DocumentAdapterPrivateService } from '../../backend/documents/document-adapter.service';
import { DocumentMetaData } from '../../backend/documents/document.model';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { answerDuring } from '../../core/data-owner/answer-during';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { DisableSSLPinning, EnableSSLPinning, LoadDocuments, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { fromBase64 } from '../../device/files/base64';
import { DocumentListService } from '../lists/document-list.service';
import { DocumentsState } from '../lists/documents.state';
import { LONGEST_DOWNLOAD } from './longest-download';
import { PDF, PdfViewerService } from './pdf-viewer.service';
import { PdfWindow } from './pdf-window';

/** Reads the insurer's letters and published documents, and shows them in the way of the device that the app runs on. */
@Injectable({ providedIn: 'root' })
export class DocumentsHandlerService {
  static readonly COMPONENT_NAME = 'DocumentsHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly http = inject(HttpClient);
  private readonly adapter = inject(DocumentAdapterPrivateService);
  private readonly list = inject(DocumentListService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly step = inject(LoadingStepService);
  private readonly viewer = inject(PdfViewerService);
  private readonly urlOpener = inject(UrlOpenerService);
  private readonly addresses = inject(HELTRAVA_CONFIG).tariffDocument;

  /** The one PDF that the browser holds for us. */
  private objectURL?: string;
  /** The window that shows it. */
  private pdfWindow?: PdfWindow;
  /** All that may still show a letter. Nobody is to find them after a logout. */
  private readonly windows = new Set<PdfWindow>();
  /** Published documents on their way, by address. */
  private readonly opening = new Map<string, Promise<void>>();

  constructor() {
    // A logout may come while a page shows letters. That page does not notice, and so does not call `revokeDocument`.
    inject(Actions)
      .pipe(ofActionDispatched(UserLoggedOut))
      .subscribe(() => {
        this.windows.forEach(window => window.close());
        this.windows.clear();
        this.releaseObjectUrl();
      });
  }

  initialize(): Promise<void> {
    return this.list.initialize();
  }

  // Letters

  /** True when the list has to be read again for it. */
  async markDocumentAsReceived(metaData: DocumentMetaData | undefined): Promise<boolean> {
    if (!metaData || metaData.gelesen) {
      return false;
    }
    try {
      await answerInTime(this.adapter.markCustomerDocumentAsReceived(metaData.documentid));
    } catch (error) {
      this.logger.error(DocumentsHandlerService.COMPONENT_NAME, 'Letter was not marked as read', error);
    }
    return true;
  }

  /**
   * Never fails. To be called in the click itself, or a browser lets no window open. Nothing is shown, and the overlay goes,
   * when the user leaves the page that hands over its `signal`.
   */
  async openDocument(documentId: string, fileName: string, signal?: AbortSignal): Promise<void> {
    if (await this.showLetter(documentId, fileName, signal)) {
      this.refreshDocMetaDataIfNecessary(documentId);
    }
  }

  private async showLetter(documentId: string, fileName: string, signal?: AbortSignal): Promise<boolean> {
    const read = () => this.readLetter(documentId);
    if (this.store.selectSnapshot(SessionState.isBrowser)) {
      const window = new PdfWindow(fileName, signal);
      const isShown = await this.step.loadAndShow(' (7)', read, pdf => this.showInWindow(pdf, window), {
        signal: window.isAwaited,
        longestTime: LONGEST_DOWNLOAD,
      });
      if (!isShown) {
        window.close();
      }
      return isShown;
    }
    if (this.store.selectSnapshot(SessionState.isDesktop)) {
      return this.step.loadAndShow(' (7)', read, pdf => this.urlOpener.openInExternalBrowser(this.createObjectUrl(pdf)), {
        signal,
        longestTime: LONGEST_DOWNLOAD,
      });
    }
    return this.viewer.loadAndShow(' (7)', read, fileName, signal);
  }

  private showInWindow(pdf: Blob, window: PdfWindow): void {
    if (!window.isOpen()) {
      this.store.dispatch(new ShowMessageAsToast(TEXTS.documentOverview.windowBlocked, 'Alert'));
      return;
    }
    const url = this.createObjectUrl(pdf);
    this.pdfWindow = window;
    this.windows.add(window);
    window.show(url);
  }

  private refreshDocMetaDataIfNecessary(documentId: string): void {
    const documents = this.store.selectSnapshot(DocumentsState.documents);
    if (documents.some(({ documentid, gelesen }) => documentid === documentId && !gelesen)) {
      this.store.dispatch(new LoadDocuments());
    }
  }

  private async readLetter(documentId: string): Promise<Blob> {
    const download = answerInTime(this.adapter.readCustomerDocument(documentId), LONGEST_DOWNLOAD);
    const answer: Blob | null = await answerDuring(this.dataOwner.startVisit(), download);
    // The user would keep the file, and find out only later that there is no letter in it.
    if (!answer || !(await answer.slice(0, 1024).text()).includes('%PDF')) {
      throw new HttpErrorResponse({ error: 'The answer is no PDF', status: 200 });
    }
    return answer;
  }

  // PDFs that the browser saves

  /**
   * The address of the letter's PDF, to be used at once: the next PDF takes its place. Nothing when the user was told
   * why, or has left the page that hands over its `signal`.
   */
  async getDocumentAsBlob(documentId: string, signal?: AbortSignal): Promise<string | undefined> {
    let url: string | undefined;
    await this.step.loadAndShow(
      ' (7a)',
      () => this.readLetter(documentId),
      pdf => (url = this.createObjectUrl(pdf)),
      { signal, longestTime: LONGEST_DOWNLOAD },
    );
    return url;
  }

  /** The same for a PDF that is there already, as Base64. */
  async getDocumentAsBlobFromSubmission(pdfBase64: string): Promise<string | undefined> {
    try {
      return this.createObjectUrl(await fromBase64(pdfBase64, PDF));
    } catch (error) {
      this.logger.error(DocumentsHandlerService.COMPONENT_NAME, 'This is no PDF', error);
      this.step.showError('errorWhileCreatingPdf', ' (7a)');
      return undefined;
    }
  }

  /**
   * Has the browser save what is at the address. The link that does it stays in `holder`, an element of the caller's
   * own, until it is handed in again the next time.
   */
  createAnchorAndClick(
    previousAnchor: HTMLAnchorElement | undefined,
    fileName: string,
    url: string,
    holder: HTMLElement,
  ): HTMLAnchorElement {
    previousAnchor?.remove();
    const anchor = document.createElement('a');
    anchor.download = fileName;
    anchor.href = url;
    holder.append(anchor);
    anchor.click();
    return anchor;
  }

  /** For pages that show letters, when they are left. */
  revokeDocument(): void {
    // Without its address, the window that shows a letter could neither save it nor load it again.
    if (!this.pdfWindow?.isOpen()) {
      this.releaseObjectUrl();
    }
  }

  private releaseObjectUrl(): void {
    this.pdfWindow = undefined;
    // What a desktop has handed to its browser may still be on its way there.
    if (this.objectURL && this.store.selectSnapshot(SessionState.isBrowser)) {
      URL.revokeObjectURL(this.objectURL);
      this.objectURL = undefined;
    }
  }

  /** Not before somebody is ready to use the address: the PDF that is held until then may belong to another caller. */
  private createObjectUrl(pdf: Blob): string {
    this.releaseObjectUrl();
    return (this.objectURL = URL.createObjectURL(pdf.slice(0, pdf.size, PDF)));
  }

  // Documents that the insurer has published

  /** The kind of document, as mark-up. */
  getDocumentName(type: string): string {
    const { pdfTypeT: T, pdfTypeL: L, pdfTypeB: B, pdfTypeX: X, pdfTypeBKVInfo: BKVInfo } = TEXTS.contract;
    return valueOf({ T, L, B, X, BKVInfo }, type);
  }

  getExternalUrl({ type, filename }: TariffDocument): string {
    const { baseURL, extraURL, companySchemeBrochure } = this.addresses;
    const urls = {
      T: `${baseURL}tarifdruckstuecke/${filename}`,
      L: `${baseURL}langleistungsbeschreibungen/${filename}`,
      B: `${baseURL}betroffenheitbeitragsanpassung/${filename}`,
      X: `${extraURL}informationen/${filename}`,
      BKVInfo: `${extraURL}broschueren/${companySchemeBrochure}`,
    };
    return valueOf(urls, type);
  }

  /**
   * The phone app shows the document itself, unless the page that hands over its `signal` was left meanwhile. Browsers and
   * desktops leave that to the browser.
   */
  async openExternalDocument(document: TariffDocument, openInBrowser = false, signal?: AbortSignal): Promise<void> {
    const url = this.getExternalUrl(document);
    if (url && openInBrowser) {
      await this.urlOpener.openInExternalBrowser(url);
    } else if (url) {
      await (this.opening.get(url) ?? this.openInTurn(url, signal));
    }
  }

  /** One at a time: the first would switch certificate pinning on again while the second is still being loaded. */
  private openInTurn(url: string, signal?: AbortSignal): Promise<void> {
    const others = Promise.all(this.opening.values());
    const opened = others.then(() => this.openPublished(url, signal)).finally(() => this.opening.delete(url));
    this.opening.set(url, opened);
    return opened;
  }

  /** The server of these documents has a certificate of its own, so pinning is off until the document is there. */
  private async openPublished(url: string, signal?: AbortSignal): Promise<void> {
    const visit = this.dataOwner.startVisit();
    const endOverlay = this.step.showOverlay(signal);
    this.store.dispatch(new DisableSSLPinning());
    try {
      const exists = await this.urlExists(url);
      await endOverlay();
      if (signal?.aborted || !visit.isCurrent()) {
        return;
      }
      if (exists) {
        await this.openDocumentFromURL(url, signal);
      } else {
        this.tellThatDocumentIsMissing();
      }
    } finally {
      this.store.dispatch(new EnableSSLPinning());
    }
  }

  private async urlExists(url: string): Promise<boolean> {
    try {
      await answerInTime(this.http.head(url, { responseType: 'text' }));
      return true;
    } catch (error) {
      this.logger.log(DocumentsHandlerService.COMPONENT_NAME, 'Document was not found', url, error);
      return false;
    }
  }

  private tellThatDocumentIsMissing(): void {
    const { noNetworkError, documentDoesNotExist } = TEXTS.contract;
    const isOffline = this.store.selectSnapshot(SessionState.networkIsNotAvailableError);
    this.store.dispatch(isOffline ? new ShowMessageAsToast(noNetworkError, 'Alert') : new ShowMessageAsToast(documentDoesNotExist, 'Info'));
  }

  private async openDocumentFromURL(url: string, signal?: AbortSignal): Promise<void> {
    const read = () => answerInTime(this.http.get(url, { responseType: 'blob' }), LONGEST_DOWNLOAD);
    await this.viewer.loadAndShow(' (8)', read, url.slice(url.lastIndexOf('/') + 1), signal);
  }
}

function valueOf(values: Record<string, string>, type: string): string {
  return Object.hasOwn(values, type) ? values[type]! : '';
}
