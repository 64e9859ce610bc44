/*
 * Finds the address of a published tariff document and opens it, in the external browser or as a
 * downloaded file. For the download, openExternalDocument lets one run through at a time: pinning
 * goes off, a HEAD request asks whether the document is there, the content is fetched, written to
 * a file and handed to the opener, and pinning goes on again. The steps inside catch their own
 * errors and turn them into toasts, so callers are not told of a failed download.
 */
import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { TariffDocument } from '../../contracts/contracts.model';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { Logger } from '../../core/logging/logger';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { LoadingService } from '../../core/overlay/loading.service';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { DisableSSLPinning, EnableSSLPinning } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { toBase64 } from '../../device/files/base64';
import { FileOpener } from '../../device/files/file-opener';

const LONGEST_DOWNLOAD = 50_000;

/** Opens documents in the way of the device that the app runs on. */
@Injectable({ providedIn: 'root' })
export class DocumentsHandlerService {
  static readonly COMPONENT_NAME = 'DocumentsHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly http = inject(HttpClient);
  private readonly files = inject(FilesystemWrapperService);
  private readonly fileOpener = inject(FileOpener);
  private readonly urlOpener = inject(UrlOpenerService);
  private readonly loading = inject(LoadingService);
  private readonly errorMessageMapper = inject(ErrorMessageMapperService);
  private readonly addresses = inject(HELTRAVA_CONFIG).tariffDocument;

  /**
   * The download under way, or undefined when there is none. A call that comes meanwhile waits for
   * this one and starts nothing of its own.
   */
  private opening?: Promise<void>;

  // Documents that the insurer has published

  /** The kind of document, as mark-up. */
  getDocumentName(type: string): string {
    // The new names become the keys by which valueOf looks up, so they must equal the types that
    // documents carry. An unknown type gives an empty name.
    const { pdfTypeT: T, pdfTypeL: L, pdfTypeB: B, pdfTypeX: X, pdfTypeBKVInfo: BKVInfo } = TEXTS.contract;
    return valueOf({ T, L, B, X, BKVInfo }, type);
  }

  getExternalUrl({ type, filename }: TariffDocument): string {
    // Nothing is put between base and folder, so the configured bases must end with a slash. Type
    // 'L' with the file 'a.pdf' gives baseURL followed by 'langleistungsbeschreibungen/a.pdf'.
    // BKVInfo ignores the filename and takes the brochure from the configuration.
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

  /** The phone app shows the document itself, browsers and desktops leave that to the browser. */
  async openExternalDocument(document: TariffDocument, openInBrowser = false): Promise<void> {
    // An unknown type gives an empty address, which passes neither branch below: nothing is opened
    // and no message appears.
    const url = this.getExternalUrl(document);
    if (url && openInBrowser) {
      await this.urlOpener.openInExternalBrowser(url);
    } else if (url) {
      // One at a time: the end of the first would switch the pinning on while the second is on its way.
      await (this.opening ??= this.openPublished(url).finally(() => (this.opening = undefined)));
    }
  }

  /** The place where they are published has a certificate of its own. */
  private async openPublished(url: string): Promise<void> {
    this.store.dispatch(new DisableSSLPinning());
    try {
      if (await this.urlExists(url)) {
        await this.openDocumentFromURL(url);
      } else {
        this.tellThatDocumentIsMissing();
      }
    } finally {
      // Stands in finally so that pinning returns whichever way the attempt ends.
      this.store.dispatch(new EnableSSLPinning());
    }
  }

  private async urlExists(url: string): Promise<boolean> {
    try {
      // HEAD brings no body, so the check costs little before the overlay appears. Any failure
      // counts as "not there", a lost connection too; tellThatDocumentIsMissing tells the two
      // apart afterwards.
      await firstValueFrom(this.http.head(url, { responseType: 'text' }));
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

  private async openDocumentFromURL(url: string): Promise<void> {
    try {
      // Not awaited, so the download starts at once instead of after the overlay has appeared.
      void this.loading.presentLoading(LONGEST_DOWNLOAD);
      const content = await firstValueFrom(this.http.get(url, { responseType: 'blob' }));
      // Everything behind the last slash: '.../informationen/a.pdf' is stored as 'a.pdf'.
      const fileName = url.slice(url.lastIndexOf('/') + 1);
      const uri = await this.files.writeBase64EncodedFileToFilesystem({ fileName, content: await toBase64(content) });
      // The overlay has to go before the document opens. If opening then fails, the catch below
      // dismisses once more and shows the error.
      await this.loading.dismissLoading(true);
      await this.fileOpener.open(uri, 'application/pdf');
    } catch (error) {
      await this.loading.dismissLoading();
      this.store.dispatch(new ShowMessageAsToast(this.errorMessageMapper.getErrorMessageFor(error, ' (8)'), 'Error'));
    }
  }
}

function valueOf(values: Record<string, string>, type: string): string {
  // Asks for own keys, as a type such as 'toString' would otherwise find what every object
  // inherits.
  return Object.hasOwn(values, type) ? values[type]! : '';
}
