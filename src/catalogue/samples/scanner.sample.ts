/*
 * Runs the scanner kit's screens from buttons and shows the status and picture they return. The
 * kit is initialized once on construction, and both button handlers wait for that promise before
 * they open a screen. A photograph passes through camera, cropping and filter in turn, and each
 * stage goes on only if the one before delivered something. The two signals carry the outcome to
 * the template.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { scannerKitConfig } from '../../app/core/config/scanner-kit-config';
import { ScannerKit, ScannerPage } from '../../app/device/scanner/scanner-kit';
import { SecondaryButtonComponent } from '../../app/ui/buttons/secondary-button.component';
import { TextHeaderComponent } from '../../app/ui/headers/text-header.component';

const { documentScannerConfiguration, barcodeScannerConfiguration, croppingScreenConfiguration } = scannerKitConfig;

/** Starts the scanner's screens one by one. A photographed page goes on to the cropping screen and becomes black and white. */
@Component({
  selector: 'app-scanner-sample',
  imports: [IonContent, SecondaryButtonComponent, TextHeaderComponent],
  template: `
    <app-text-header pageTitle="Scanner" />
    <ion-content>
      <app-secondary-button label="Dokument fotografieren" (onClickEvent)="photograph(false)" />
      <app-secondary-button label="Mit Selbstauslöser" (onClickEvent)="photograph(true)" />
      <app-secondary-button label="Codes scannen" (onClickEvent)="scanCodes()" />
      <p class="globalFontRegular_17" role="status">{{ result() }}</p>
      @if (page(); as page) {
        <img alt="Seite" [src]="page.documentImageFileUri" />
      }
    </ion-content>
  `,
  styles: `
    ion-content {
      --padding-start: 16px;
      --padding-end: 16px;
    }
    img {
      width: 100%;
      max-width: 600px;
      border: 1px solid var(--app-border);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScannerSample {
  private readonly kit = inject(ScannerKit);
  /**
   * Keeps the promise instead of awaiting it, as a field cannot wait. A tap that comes too early
   * is held back until it resolves; if it rejects, the handlers reject as well and no screen
   * opens.
   */
  private readonly ready = this.kit.initialize(scannerKitConfig);
  protected readonly result = signal('');
  protected readonly page = signal<ScannerPage | undefined>(undefined);

  protected async photograph(autoSnappingEnabled: boolean): Promise<void> {
    await this.ready;
    // Removes the earlier picture first, so that a cancelled scan does not leave it beside the new
    // status.
    this.page.set(undefined);
    // The switch comes after the spread to override the configured value. A copy is passed, so the
    // shared configuration keeps its own setting.
    const photo = await this.kit.startDocumentScanner({ ...documentScannerConfiguration, autoSnappingEnabled });
    this.result.set(`Kamera: ${photo.status}`);
    if (photo.status === 'OK') {
      // Just the first page goes on, even if the camera returns several.
      await this.crop(photo.pages[0]!);
    }
  }

  protected async scanCodes(): Promise<void> {
    await this.ready;
    const { status, barcodes } = await this.kit.startBarcodeScanner(barcodeScannerConfiguration);
    // With status 'OK' and the codes 'A' and 'B' the text reads 'Codes: OK A B'.
    this.result.set(`Codes: ${status} ${barcodes.map(({ text }) => text).join(' ')}`);
  }

  private async crop(photo: ScannerPage): Promise<void> {
    const { status, page } = await this.kit.startCroppingScreen(photo, croppingScreenConfiguration);
    if (page) {
      // The signal is set after the filter has finished, so the unfiltered page is never
      // displayed.
      this.page.set(await this.kit.applyImageFilter(page, 'LOW_LIGHT_BINARIZATION_2'));
    }
    // Stands outside the condition so that a cropping screen left without a page still reports its
    // status. It replaces the camera status set before.
    this.result.set(`Zuschneiden: ${status}`);
  }
}
