import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, signal } from '@angular/core';
import { OverEverythingDirective } from '../../../preview/over-everything.directive';
import { ScannedPages } from '../../scanned-pages';
import type { BarcodeScannerSettings, BarcodeScanResult, ScannedCode } from '../../scanner-kit';
import { ScannerScreen } from '../scanner-screen';
import { Camera } from './camera';
import { CameraViewComponent } from './camera-view.component';
import { NO_PICTURE, PictureFileComponent, isPicture } from './picture-file.component';
import { SwitchButtonComponent } from './switch-button.component';

const CODES_OF_AN_INVOICE = 2;
/** Milliseconds in which the second code may follow the first. */
const WAIT_FOR_SECOND = 2000;

/** Reads the codes of an invoice from the running camera or from a picture file. */
@Component({
  selector: 'app-barcode-scanner',
  imports: [CameraViewComponent, OverEverythingDirective, PictureFileComponent, SwitchButtonComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './barcode-scanner.component.html',
  styleUrls: ['../scanner-screen.css', './barcode-scanner.component.css'],
})
export class BarcodeScannerComponent extends ScannerScreen<BarcodeScanResult> {
  readonly settings = input.required<BarcodeScannerSettings>();

  private readonly pages = inject(ScannedPages);
  private readonly codes = new Map<string, ScannedCode>();
  private lastMoment?: ReturnType<typeof setTimeout>;

  protected readonly camera = new Camera();
  protected readonly isWorking = signal(false);
  protected readonly notice = signal('');
  protected readonly look = async (frame: ImageBitmap) => this.collect(await this.pages.readCodes(frame));

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => clearTimeout(this.lastMoment));
  }

  protected leave(event: Event): void {
    event.preventDefault();
    this.answer({ status: 'CANCELED', barcodes: [] });
  }

  protected async readFile(file: File): Promise<void> {
    if (this.isWorking()) return;
    this.isWorking.set(true);
    this.notice.set('');
    try {
      const codes = await this.pages.readCodes(file);
      if (codes.length) this.answer({ status: 'OK', barcodes: codes });
      this.notice.set('Auf diesem Bild ist kein Code zu erkennen.');
    } catch (error) {
      if (await isPicture(file)) this.fail(error);
      this.notice.set(NO_PICTURE);
    }
    this.isWorking.set(false);
  }

  private collect(codes: ScannedCode[]): void {
    codes.forEach(code => this.codes.set(code.text, code));
    if (!this.codes.size) return;
    const finish = () => this.answer({ status: 'OK', barcodes: [...this.codes.values()] });
    if (this.codes.size >= CODES_OF_AN_INVOICE) return finish();
    this.notice.set('Ein Code ist gelesen. Der zweite wird noch gesucht …');
    this.lastMoment ??= setTimeout(finish, WAIT_FOR_SECOND);
  }
}
