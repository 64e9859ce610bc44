import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, signal } from '@angular/core';
import { OverEverythingDirective } from '../../../preview/over-everything.directive';
import type { DetectionResult } from '../../border/grade';
import type { Sight } from '../../scan-operations';
import { ScannedPages } from '../../scanned-pages';
import type { DocumentScannerResult, DocumentScannerSettings } from '../../scanner-kit';
import { ScannerScreen } from '../scanner-screen';
import { AutoSnapping } from './auto-snapping';
import { Camera } from './camera';
import { CameraViewComponent } from './camera-view.component';
import { NO_PICTURE, PictureFileComponent, isPicture } from './picture-file.component';
import { SwitchButtonComponent } from './switch-button.component';

/** Photographs one page. */
@Component({
  selector: 'app-document-scanner',
  imports: [CameraViewComponent, OverEverythingDirective, PictureFileComponent, SwitchButtonComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './document-scanner.component.html',
  styleUrls: ['../scanner-screen.css', './document-scanner.component.css'],
})
export class DocumentScannerComponent extends ScannerScreen<DocumentScannerResult> implements OnInit {
  readonly settings = input.required<DocumentScannerSettings>();

  private readonly pages = inject(ScannedPages);
  private autoSnapping!: AutoSnapping;

  protected readonly camera = new Camera();
  protected readonly isAutoSnapping = signal(false);
  protected readonly isWorking = signal(false);
  protected readonly isRunning = computed(() => this.camera.state() === 'running');
  /** How much of the time is over after which the picture takes itself. */
  protected readonly heldStill = signal(0);
  protected readonly sight = signal<Sight | undefined>(undefined);
  private readonly notice = signal('');
  protected readonly hint = computed(() => {
    const sight = this.isRunning() && this.sight();
    return this.notice() || (sight ? this.hintFor(sight.detectionResult) : '');
  });
  protected readonly look = (frame: ImageBitmap) => this.lookAt(frame);

  ngOnInit(): void {
    this.autoSnapping = new AutoSnapping(this.settings().autoSnappingSensitivity);
    this.isAutoSnapping.set(this.settings().autoSnappingEnabled);
  }

  protected leave(event: Event): void {
    event.preventDefault();
    this.answer({ status: 'CANCELED', pages: [] });
  }

  protected async takePicture(): Promise<void> {
    if (!this.isRunning() || this.isWorking()) return;
    this.camera.freeze();
    await this.keep(this.camera.photograph());
  }

  /** A screen that was left meanwhile must not leave a page behind that nobody knows of. */
  protected async keep(picture: Blob | Promise<Blob>): Promise<void> {
    if (this.isWorking()) return;
    this.isWorking.set(true);
    this.notice.set('');
    const photo = await picture;
    try {
      const page = await this.pages.add(photo);
      if (this.isLeft) await this.pages.remove(page);
      this.answer({ status: 'OK', pages: [page] });
    } catch (error) {
      if (await isPicture(photo)) this.fail(error);
      this.notice.set(NO_PICTURE);
      this.isWorking.set(false);
      this.camera.goOn();
    }
  }

  private async lookAt(frame: ImageBitmap): Promise<void> {
    const sight = await this.pages.look(frame);
    if (this.isWorking() || this.isLeft) return;
    this.sight.set(sight);
    const held = this.isAutoSnapping() ? this.autoSnapping.follow(sight, performance.now()) : 0;
    this.heldStill.set(held);
    if (held === 1) void this.takePicture();
  }

  private hintFor(result: DetectionResult): string {
    const settings = this.settings();
    const hints: Partial<Record<DetectionResult, string>> = {
      OK_BUT_BAD_ANGLES: settings.textHintBadAngles,
      OK_BUT_BAD_ASPECT_RATIO: settings.textHintBadAspectRatio,
      OK_BUT_TOO_SMALL: settings.textHintTooSmall,
      ERROR_NOTHING_DETECTED: settings.textHintNothingDetected,
      ERROR_TOO_DARK: settings.textHintTooDark,
      ERROR_TOO_NOISY: settings.textHintTooNoisy,
    };
    return hints[result] ?? settings.textHintOK;
  }
}
