import { signal } from '@angular/core';

/** Photographs with the camera's full resolution. Only some browsers have it. */
interface PhotoTaker {
  getPhotoCapabilities(): Promise<{ imageWidth?: { max: number }; imageHeight?: { max: number } }>;
  takePhoto(settings: { imageWidth?: number; imageHeight?: number }): Promise<Blob>;
}
type PhotoTakerClass = new (track: MediaStreamTrack) => PhotoTaker;

const photoTakerClass = () => (window as unknown as { ImageCapture?: PhotoTakerClass }).ImageCapture;

/** Some cameras never answer when they are asked for a photo. */
const LONGEST_WAIT = 4000;
const JPEG_QUALITY = 0.92;

/** The camera of the device, seen in a video element. It is on until `stop`, which also ends a start that still runs. */
export class Camera {
  readonly state = signal<'starting' | 'running' | 'missing'>('starting');
  /** Undefined for a camera without a light. */
  readonly light = signal<boolean | undefined>(undefined);

  private video?: HTMLVideoElement;
  private track?: MediaStreamTrack;
  private isStopped = false;

  /** Asks the user for the camera, at a second call once more. */
  async start(video: HTMLVideoElement, withLight: boolean): Promise<void> {
    this.video = video;
    this.state.set('starting');
    try {
      const stream = await navigator.mediaDevices.getUserMedia({ video: wishes() });
      const track = stream.getVideoTracks()[0]!;
      if (this.isStopped) return track.stop();
      this.use(track);
      video.srcObject = stream;
      await video.play();
      this.state.set('running');
      if (withLight && this.light() !== undefined) await this.switchLight(true);
    } catch {
      // No camera, no permission, or another program has it: the user can do the same about all of them.
      this.giveBack();
    }
  }

  stop(): void {
    this.isStopped = true;
    this.giveBack();
  }

  /** Shows the present picture until `goOn`. */
  freeze(): void {
    this.video?.pause();
  }

  goOn(): void {
    if (this.state() === 'running') void this.video?.play();
  }

  /** Hands over pictures as long as the camera is on, the next one only when the former has been looked at. */
  async watch(look: (frame: ImageBitmap) => Promise<void>): Promise<void> {
    try {
      while (!this.isStopped) {
        await this.nextFrame();
        if (this.state() === 'running' && !this.video!.paused) await look(await createImageBitmap(this.video!));
      }
    } catch (error) {
      if (!this.isStopped) throw error;
    }
  }

  async photograph(): Promise<Blob> {
    try {
      return await this.fullPhoto();
    } catch {
      return this.frameAsPhoto();
    }
  }

  /** A light that does not obey stays shown as it is. */
  async switchLight(isOn: boolean): Promise<void> {
    const torch = { torch: isOn } as MediaTrackConstraintSet;
    await this.track?.applyConstraints({ advanced: [torch] }).then(
      () => this.light.set(isOn),
      () => undefined,
    );
  }

  private use(track: MediaStreamTrack): void {
    this.track = track;
    track.onended = () => this.giveBack();
    const { torch } = (track.getCapabilities?.() ?? {}) as { torch?: boolean };
    this.light.set(torch ? false : undefined);
  }

  private giveBack(): void {
    this.track?.stop();
    this.track = undefined;
    this.light.set(undefined);
    this.state.set('missing');
    if (this.video) this.video.srcObject = null;
  }

  private nextFrame(): Promise<unknown> {
    return new Promise(resolve => this.video!.requestVideoFrameCallback(resolve));
  }

  private async fullPhoto(): Promise<Blob> {
    const Taker = photoTakerClass()!;
    const taker = new Taker(this.track!);
    const { imageWidth, imageHeight } = await taker.getPhotoCapabilities();
    const photo = taker.takePhoto({ imageWidth: imageWidth?.max, imageHeight: imageHeight?.max });
    const tooLate = new Promise<never>((_, reject) => setTimeout(() => reject(new Error('No photo')), LONGEST_WAIT));
    return Promise.race([photo, tooLate]);
  }

  private async frameAsPhoto(): Promise<Blob> {
    const { videoWidth, videoHeight } = this.video!;
    const canvas = new OffscreenCanvas(videoWidth, videoHeight);
    canvas.getContext('2d')!.drawImage(this.video!, 0, 0);
    return canvas.convertToBlob({ type: 'image/jpeg', quality: JPEG_QUALITY });
  }
}

/** Where a frame has to serve as the photo, it must be large enough for small print. */
function wishes(): MediaTrackConstraints {
  const [width, height] = photoTakerClass() ? [1920, 1080] : [3840, 2160];
  return { facingMode: { ideal: 'environment' }, width: { ideal: width }, height: { ideal: height } };
}
