/*
 * Shows the camera's picture in a video element and draws the outline of a page over it, or an
 * explanation with a button when the camera's state is "missing". After the first render it starts
 * the camera and hands the `look` function to `watch`; the button only calls `start` again. The
 * parent supplies the camera, the function and the corners, and learns of an error in watching
 * through `failed`.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import type { Corners } from '../../image/picture';
import { Camera } from './camera';

/** What the camera sees, with the outline of a page on it. Without a camera it says what the user can do about it. */
@Component({
  selector: 'app-camera-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <video #video muted playsinline aria-hidden="true" [class.off]="isMissing()" (resize)="measure()"></video>
    @if (outline(); as points) {
      <!-- Fits into its place just as the picture does. -->
      <svg aria-hidden="true" [attr.viewBox]="'0 0 ' + size().width + ' ' + size().height">
        <polygon class="halo" [attr.points]="points" />
        <polygon class="line" [attr.points]="points" />
      </svg>
    }
    @if (isMissing()) {
      <div class="missing" role="status">
        <svg class="icon" aria-hidden="true"><use href="assets/icons.svg#camera" /></svg>
        <p class="globalFontRegular_17">{{ explanation() }}</p>
        <button type="button" class="globalFontMedium_17" (click)="start()">{{ buttonTitle() }}</button>
        <p class="globalFontRegular_17">Oder wählen Sie unten eine Bilddatei.</p>
      </div>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      min-height: 0;
      overflow: hidden;
      background: var(--camera-background);
    }
    video,
    svg:not(.icon) {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      object-fit: contain;
    }
    .off {
      visibility: hidden;
    }
    polygon {
      vector-effect: non-scaling-stroke;
      stroke-linejoin: round;
      stroke-width: 4px;
      stroke: var(--polygon);
      fill: none;
    }
    /* Makes the line stand out from any table. */
    .halo {
      stroke-width: 10px;
      stroke: #ffffff;
      fill: rgb(255 255 255 / 0.18);
    }
    .missing {
      position: absolute;
      inset: 0;
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: var(--app-space-16);
      padding: var(--app-space-24);
      color: #ffffff;
      text-align: center;
    }
    .icon {
      width: 56px;
      height: 56px;
    }
    p {
      max-width: 22em;
      margin: 0;
    }
    button {
      min-height: 48px;
      padding: 0 var(--app-space-24);
      border: 2px solid #ffffff;
      border-radius: var(--app-radius);
      background: none;
      color: #ffffff;
      cursor: pointer;
    }
    button:focus-visible {
      outline-color: var(--app-focus-inverse);
    }
  `,
})
export class CameraViewComponent {
  readonly camera = input.required<Camera>();
  /** Is given one picture after the other. */
  readonly look = input.required<(frame: ImageBitmap) => Promise<void>>();
  readonly withLight = input.required<boolean>();
  /**
   * Shares of the picture's width and height, not pixels.
   */
  readonly corners = input<Corners>();
  readonly explanation = input.required<string>();
  readonly buttonTitle = input.required<string>();
  readonly failed = output<unknown>();

  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  /**
   * Stays 0 by 0 until the video reports its dimensions.
   */
  protected readonly size = signal({ width: 0, height: 0 });
  protected readonly isMissing = computed(() => this.camera().state() === 'missing');
  /**
   * Scales the corners to the video's own pixels, which are also the units of the viewBox: on a
   * picture of 1920 by 1080, the corner (0.1, 0.1) becomes "192,108". Without a camera or corners
   * the value is falsy, and the template draws no outline.
   */
  protected readonly outline = computed(() => {
    const { width, height } = this.size();
    return !this.isMissing() && this.corners()?.map(({ x, y }) => `${x * width},${y * height}`).join(' '); // prettier-ignore
  });

  constructor() {
    // The video element exists only once the view is rendered, and `start` needs it. `look` is
    // read a single time here, so a function bound later would not be used.
    afterNextRender(() => {
      this.start();
      this.camera()
        .watch(this.look())
        .catch(error => this.failed.emit(error));
    });
    // Leaving the screen must end the camera too, or the device would go on filming.
    inject(DestroyRef).onDestroy(() => this.camera().stop());
  }

  /**
   * Also called by the button, to ask for the camera once more. The promise is not awaited; the
   * view follows the camera's state instead.
   */
  protected start(): void {
    void this.camera().start(this.video().nativeElement, this.withLight());
  }

  /**
   * The video fires "resize" when its dimensions become known and when they change, such as when a
   * phone is turned, so the outline keeps fitting the picture.
   */
  protected measure(): void {
    const { videoWidth: width, videoHeight: height } = this.video().nativeElement;
    this.size.set({ width, height });
  }
}
