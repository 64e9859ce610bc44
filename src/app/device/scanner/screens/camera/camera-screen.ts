import { Directive, inject, signal } from '@angular/core';
import { ScannedPages } from '../../scanned-pages';
import { ScannerScreen } from '../scanner-screen';
import { Camera } from './camera';

/** What the two screens with a camera share: they use one photo at a time, from the camera or from a file. */
@Directive()
export abstract class CameraScreen<Answer> extends ScannerScreen<Answer> {
  protected readonly pages = inject(ScannedPages);
  protected readonly camera = new Camera();
  protected readonly isWorking = signal(false);
  protected readonly notice = signal('');

  protected abstract use(photo: Blob): Promise<void>;

  protected async take(source: Blob | Promise<Blob>): Promise<void> {
    if (this.isWorking()) return;
    this.isWorking.set(true);
    this.notice.set('');
    this.camera.freeze();
    try {
      await this.useOrRefuse(await source);
    } catch (error) {
      this.fail(error);
    }
    this.isWorking.set(false);
    this.camera.goOn();
  }

  /** A file that is no picture is the user's to change; anything else is a fault of the scanner. */
  private async useOrRefuse(photo: Blob): Promise<void> {
    try {
      await this.use(photo);
    } catch (error) {
      if (await isPicture(photo)) throw error;
      this.notice.set('Diese Datei lässt sich nicht als Bild öffnen. Bitte wählen Sie eine andere.');
    }
  }
}

async function isPicture(file: Blob): Promise<boolean> {
  try {
    (await createImageBitmap(file)).close();
    return true;
  } catch {
    return false;
  }
}
