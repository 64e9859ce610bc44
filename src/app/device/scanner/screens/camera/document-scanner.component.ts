/*
 * Judges camera frames until a photo is due, stores that photo as a page and answers with it.
 * `look` sends a frame to the page store and feeds the signals behind the hint and the countdown;
 * a full countdown calls `takePicture`. The photo then goes through `take` of the base class to
 * `use`, which adds the page and ends the screen with `answer`.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, input, signal } from '@angular/core';
import { OverEverythingDirective } from '../../../preview/over-everything.directive';
import type { DetectionResult } from '../../border/grade';
import type { Sight } from '../../scan-operations';
import type { DocumentScannerResult, DocumentScannerSettings } from '../../scanner-kit';
import { AutoSnapping } from './auto-snapping';
import { CameraScreen } from './camera-screen';
import { CameraViewComponent } from './camera-view.component';
import { PictureFileComponent } from './picture-file.component';
import { SwitchButtonComponent } from './switch-button.component';

/** Photographs one page. */
@Component({
  selector: 'app-document-scanner',
  imports: [CameraViewComponent, OverEverythingDirective, PictureFileComponent, SwitchButtonComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './document-scanner.component.html',
  styleUrls: ['../scanner-screen.css', './document-scanner.component.css'],
})
export class DocumentScannerComponent extends CameraScreen<DocumentScannerResult> implements OnInit {
  readonly settings = input.required<DocumentScannerSettings>();

  private autoSnapping!: AutoSnapping;
  protected readonly isAutoSnapping = signal(false);
  /** How much of the time is over after which the picture takes itself. */
  protected readonly heldStill = signal(0);
  protected readonly sight = signal<Sight | undefined>(undefined);
  /** What two looks in a row agree on, or the hint would flicker. */
  private readonly judgement = signal<DetectionResult | undefined>(undefined);
  protected readonly isRunning = computed(() => this.camera.state() === 'running');
  /**
   * A notice goes before any judgement. While the camera is not running, the last judgement is
   * held back, because it speaks of a picture that is no longer seen.
   */
  protected readonly hint = computed(() => {
    const judgement = this.isRunning() && this.judgement();
    return this.notice() || (judgement ? this.hintFor(judgement) : '');
  });

  ngOnInit(): void {
    // Required inputs cannot be read before they are bound, so this waits for `ngOnInit` instead
    // of a field initialiser.
    this.autoSnapping = new AutoSnapping(this.settings().autoSnappingSensitivity);
    this.isAutoSnapping.set(this.settings().autoSnappingEnabled);
  }

  protected leave(event: Event): void {
    event.preventDefault();
    this.answer({ status: 'CANCELED', pages: [] });
  }

  protected takePicture(): void {
    if (this.isRunning() && !this.isWorking()) void this.take(this.camera.photograph());
  }

  /** A screen that was left meanwhile must not leave a page behind that nobody knows of. */
  protected override async use(photo: Blob): Promise<void> {
    const page = await this.pages.add(photo);
    if (this.isLeft) await this.pages.remove(page);
    this.answer({ status: 'OK', pages: [page] });
  }

  /**
   * An arrow function keeps `this` when it is handed on as a bare callback.
   */
  protected readonly look = async (frame: ImageBitmap): Promise<void> => {
    const sight = await this.pages.look(frame);
    // The answer may come after a photo has begun or the screen was left. Such a late sight must
    // not change the hint or start another photo.
    if (this.isWorking() || this.isLeft) return;
    // Has to come before `sight` is replaced, or the result would be compared with itself. With
    // too small, too dark, too dark in a row, the judgement changes at the third look.
    if (sight.detectionResult === this.sight()?.detectionResult) this.judgement.set(sight.detectionResult);
    this.sight.set(sight);
    this.heldStill.set(this.isAutoSnapping() ? this.autoSnapping.follow(sight, performance.now()) : 0);
    if (this.heldStill() === 1) this.takePicture();
  };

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
    // Results without an entry above get the text for a good page. A text configured as empty
    // stays empty, since `??` replaces only null and undefined.
    return hints[result] ?? settings.textHintOK;
  }
}
