/*
 * Stands between the app and the scanner kit, and decides what becomes of a failure. Each
 * operation obtains the kit through the wrapper, which starts it on first use, and runs inside one
 * of two helpers: showFailure logs, shows a toast and returns a substitute answer, while
 * passFailureOn logs and throws the same error again. The screens for scanning and cropping first
 * pass through showScreen, which opens nothing without a login. In the browser, deleting and
 * refreshing pages end early, before the kit is touched.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppState } from '../../core/app-state/app.state';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { Logger } from '../../core/logging/logger';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SessionState } from '../../core/session-state/session.state';
import {
  BarcodeScanResult,
  CroppingResult,
  DocumentScannerResult,
  PdfResult,
  ScannerKit,
  ScannerPage,
  ScannerScreens,
  TiffResult,
} from '../../device/scanner/scanner-kit';
import { ScanbotWrapperService } from './scanbot-wrapper.service';

/**
 * All that the app asks of the scanner kit. What a user sees never fails: a failure is shown, and the answer is that
 * of a user who cancelled. The other operations leave their failures to the caller.
 */
@Injectable({ providedIn: 'root' })
export class ScanbotAdapterService {
  static readonly COMPONENT_NAME = 'ScanbotAdapterService';

  private readonly logger = inject(Logger);
  private readonly scanbot = inject(ScanbotWrapperService);
  private readonly store = inject(Store);
  private readonly errorMessages = inject(ErrorMessageMapperService);
  private readonly device = inject(DeviceInfoWrapperService);
  private readonly settings = inject(HELTRAVA_CONFIG).scanbotConfig;

  /** Not in the web mailbox. To be asked before a user is led to the camera. */
  isAvailable(): boolean {
    return this.scanbot.isAvailable();
  }

  startDocumentScanner(): Promise<DocumentScannerResult> {
    // Read at each opening, so a changed setting counts from the next scan on. It is spread in
    // after the configuration and therefore overrides a value given there.
    const autoSnappingEnabled = this.store.selectSnapshot(AppState.isAutoSnapping);
    return this.showScreen('startDocumentScanner', ' (101)', { status: 'CANCELED', pages: [] }, async () =>
      (await this.getScanbotUI()).startDocumentScanner({ ...this.settings.documentScannerConfiguration, autoSnappingEnabled }),
    );
  }

  startBarcodeScanner(): Promise<BarcodeScanResult> {
    return this.showScreen('startBarcodeScanner', ' (103)', { status: 'CANCELED', barcodes: [] }, async () =>
      (await this.getScanbotUI()).startBarcodeScanner(this.settings.barcodeScannerConfiguration),
    );
  }

  startCroppingScreen(page: ScannerPage): Promise<CroppingResult> {
    return this.showScreen('startCroppingScreen', ' (104)', { status: 'CANCELED' }, async () =>
      (await this.getScanbotUI()).startCroppingScreen(page, this.settings.croppingScreenConfiguration),
    );
  }

  /** Whoever signs in next must not see what the former person was photographing. */
  closeScreens(): void {
    this.scanbot.closeScreens();
  }

  applyImageFilter(result: CroppingResult): Promise<CroppingResult> {
    // A cancelled cropping has no page and is returned as it is. If the filter fails, the inner
    // method logs and throws, and showFailure then turns the error into a toast and a
    // cancellation.
    return this.showFailure('applyImageFilter', ' (105)', { status: 'CANCELED' }, async () =>
      result.page ? { ...result, page: await this.applyImageFilterOnPage(result.page) } : result,
    );
  }

  applyImageFilterOnPage(page: ScannerPage): Promise<ScannerPage> {
    return this.passFailureOn('applyImageFilterOnPage', kit => kit.applyImageFilter(page, 'LOW_LIGHT_BINARIZATION_2'));
  }

  /** Looks at the photo before cropping: the codes often stand at a page's border. */
  startDetectBarcodesOnImage({ originalImageFileUri }: ScannerPage): Promise<BarcodeScanResult> {
    return this.passFailureOn('startDetectBarcodesOnImage', kit => kit.detectBarcodesOnImage(originalImageFileUri, ['DATA_MATRIX']));
  }

  /**
   * False means that the page was not removed, either because the kit answered with another status
   * than OK or because it failed; only a failure shows a toast. Callers that delete several pages
   * can go on after either.
   */
  deletePage(page: ScannerPage): Promise<boolean> {
    return this.showFailure('deletePage', ' (106)', false, async () => {
      // Checked first, since asking for the kit would start it. True, because there is nothing to
      // remove in the browser.
      if (await this.device.isBrowser()) {
        return true;
      }
      return (await (await this.getScanbotSDK()).removePage(page)).status === 'OK';
    });
  }

  /** Removes all pages but those that are in use. */
  async deleteUnusedPages(findUsed: () => Promise<Set<string>>): Promise<void> {
    if (!(await this.device.isBrowser())) {
      // Hands over the function and not a finished set, so the kit decides when the pages in use
      // are looked up.
      await this.passFailureOn('deleteUnusedPages', kit => kit.removeUnusedPages(findUsed));
    }
  }

  createTiff(pages: ScannerPage[]): Promise<TiffResult> {
    return this.passFailureOn('createTiff', kit => kit.createTiff(pages.map(page => page.documentImageFileUri)));
  }

  createPdf(imageFileUris: string[]): Promise<PdfResult> {
    return this.passFailureOn('createPdf', kit => kit.createPdf(imageFileUris, 'FIXED_A4'));
  }

  async refreshPages<Pages extends ScannerPage[] | undefined>(pages: Pages): Promise<ScannerPage[] | Pages> {
    // Gives back the same value, so undefined stays undefined and an empty list stays empty, and
    // the kit is not started for nothing.
    if (!pages?.length || (await this.device.isBrowser())) {
      return pages;
    }
    return (await this.passFailureOn('refreshPages', kit => kit.refreshPages(pages))).pages;
  }

  getScanbotUI(): Promise<ScannerScreens> {
    return this.scanbot.getScanbotUI();
  }

  getScanbotSDK(): Promise<ScannerKit> {
    return this.scanbot.getScanbotSDK();
  }

  private async showScreen<Result>(name: string, suffix: string, cancelled: Result, operation: () => Promise<Result>): Promise<Result> {
    // Asked before the operation runs: without a login neither the screen nor the start of the kit
    // is triggered, and the caller sees a plain cancellation without a toast.
    const isSignedIn = this.store.selectSnapshot(SessionState.userLoggedIn);
    return isSignedIn ? this.showFailure(name, suffix, cancelled, operation) : cancelled;
  }

  private async showFailure<Result>(name: string, suffix: string, cancelled: Result, operation: () => Promise<Result>): Promise<Result> {
    try {
      // The await is needed for the catch to see a rejection; a bare return would let it through
      // to the caller.
      return await operation();
    } catch (error) {
      this.logger.error(ScanbotAdapterService.COMPONENT_NAME, name, error);
      // The suffix marks the operation in the message, such as ' (101)' for the document scanner.
      this.store.dispatch(new ShowMessageAsToast(this.errorMessages.getErrorMessageFor(error, suffix), 'Error'));
      return cancelled;
    }
  }

  private async passFailureOn<Result>(name: string, operation: (kit: ScannerKit) => Promise<Result>): Promise<Result> {
    try {
      // The kit is fetched inside the try, so a failed start is logged under the operation's name
      // and passed on like a failure of the operation itself.
      return await operation(await this.getScanbotSDK());
    } catch (error) {
      this.logger.error(ScanbotAdapterService.COMPONENT_NAME, name, error);
      throw error;
    }
  }
}
