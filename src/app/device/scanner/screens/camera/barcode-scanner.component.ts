/*
 * Collects codes from the camera's frames until two different ones are read, or until a short wait
 * after the first is over, and then answers with what it has. A photo goes another way: `use`
 * reads it once and answers at once with whatever is on it, or shows a notice and stays open.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input } from '@angular/core';
import { OverEverythingDirective } from '../../../preview/over-everything.directive';
import type { BarcodeScannerSettings, BarcodeScanResult, ScannedCode } from '../../scanner-kit';
import { CameraScreen } from './camera-screen';
import { CameraViewComponent } from './camera-view.component';
import { PictureFileComponent } from './picture-file.component';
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
export class BarcodeScannerComponent extends CameraScreen<BarcodeScanResult> {
  readonly settings = input.required<BarcodeScannerSettings>();

  /**
   * Keyed by the text, so a code that is seen on many frames counts once.
   */
  private readonly codes = new Map<string, ScannedCode>();
  private lastMoment?: ReturnType<typeof setTimeout>;

  constructor() {
    super();
    // Without this, the wait for a second code could still end in an answer after the screen is
    // gone.
    inject(DestroyRef).onDestroy(() => clearTimeout(this.lastMoment));
  }

  protected leave(event: Event): void {
    event.preventDefault();
    this.answer({ status: 'CANCELED', barcodes: [] });
  }

  protected override async use(photo: Blob): Promise<void> {
    const barcodes = await this.pages.readCodes(photo);
    if (barcodes.length) this.answer({ status: 'OK', barcodes });
    else this.notice.set('Auf diesem Bild ist kein Code zu erkennen.');
  }

  protected readonly look = async (frame: ImageBitmap): Promise<void> => {
    const found = await this.pages.readCodes(frame);
    found.forEach(code => this.codes.set(code.text, code));
    // Asked after the reading, since the screen may have been left while the frame was worked on.
    if (!this.codes.size || this.isLeft) return;
    const finish = () => this.answer({ status: 'OK', barcodes: [...this.codes.values()] });
    if (this.codes.size >= CODES_OF_AN_INVOICE) return finish();
    this.notice.set('Ein Code ist gelesen. Der zweite wird noch gesucht …');
    // Only the first code starts the wait; later frames do not prolong it. `finish` reads the map
    // when it runs, not now.
    this.lastMoment ??= setTimeout(finish, WAIT_FOR_SECOND);
  };
}
