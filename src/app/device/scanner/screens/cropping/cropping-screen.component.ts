/*
 * Lets the user correct the corners of a page on its photo, and crops the page anew if they have
 * changed. The corners on the screen are shares of the picture as it is turned there, while the
 * page store works with the unturned photo; so whatever comes from the store is turned by
 * `quarters`, and whatever goes back is turned by the rest of the circle. Pointer and keys both
 * end in `moveCorners`, which keeps the page valid. Loading, searching, cropping and removing run
 * through `work`, which admits one at a time.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  OnInit,
  computed,
  effect,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { OverEverythingDirective } from '../../../preview/over-everything.directive';
import { Corners, Point, WHOLE_PHOTO } from '../../image/picture';
import { ScannedPages } from '../../scanned-pages';
import type { CroppingResult, CroppingSettings, ScannerPage } from '../../scanner-kit';
import { ScannerScreen } from '../scanner-screen';
import { moveCorners, onTurnedPicture, turnRight } from './crop-corners';
import { MagnifierComponent } from './magnifier.component';
import { drawTurned } from './turned-picture';

/** Width of the photo on the screen: enough for the magnifier, and a fraction of the full photo's memory. */
const SHOWN_WIDTH = 1600;
/**
 * In the order of `Corners`, clockwise from the upper left, so that an index fits both.
 */
const CORNER_NAMES = ['Ecke oben links', 'Ecke oben rechts', 'Ecke unten rechts', 'Ecke unten links'];
const ARROWS: Record<string, Point> = {
  ArrowLeft: { x: -1, y: 0 },
  ArrowRight: { x: 1, y: 0 },
  ArrowUp: { x: 0, y: -1 },
  ArrowDown: { x: 0, y: 1 },
};
/** Shares of the picture that a key press moves a corner. */
const STEP = 0.004;
const LARGE_STEP = 0.03;

interface Grip {
  /** One corner, or both of a side. */
  chosen: number[];
  /** From the first of them to the finger. */
  distance: Point;
}

/** Shows the photo with the found page, whose corners and sides can be moved. */
@Component({
  selector: 'app-cropping-screen',
  imports: [MagnifierComponent, OverEverythingDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './cropping-screen.component.html',
  styleUrls: ['../scanner-screen.css', './cropping-screen.component.css'],
})
export class CroppingScreenComponent extends ScannerScreen<CroppingResult> implements OnInit {
  readonly page = input.required<ScannerPage>();
  readonly settings = input.required<CroppingSettings>();

  private readonly pages = inject(ScannedPages);
  private readonly stage = viewChild.required<ElementRef<HTMLElement>>('stage');
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private readonly photo = signal<ImageBitmap | undefined>(undefined);
  /**
   * Quarter turns to the right, kept from 0 to 3. It has to change together with `corners`, or
   * turning back would give wrong places on the photo.
   */
  private readonly quarters = signal(0);
  /**
   * As the store gave them, on the unturned photo. `finish` compares with them to see whether
   * there is anything to crop.
   */
  private storedCorners = WHOLE_PHOTO;
  private grip?: Grip;

  protected readonly cornerNames = CORNER_NAMES;
  protected readonly isWorking = signal(false);
  protected readonly notice = signal('');
  /** On the picture as it is turned on the screen. */
  protected readonly corners = signal<Corners>(WHOLE_PHOTO);
  protected readonly movedCorner = signal<number | undefined>(undefined);
  /**
   * The rest of the circle leads back to the unturned photo: after 1 quarter 3 more are needed.
   * Without a turn it is 4, which leaves the corners as they are.
   */
  protected readonly isWhole = computed(() => areSame(onTurnedPicture(this.corners(), 4 - this.quarters()), WHOLE_PHOTO));
  protected readonly outline = computed(() => this.corners().map(({ x, y }) => `${x} ${y}`).join(' L ')); // prettier-ignore
  protected readonly sides = computed(() =>
    this.corners().map((from, i, all) => ({ from, to: all[(i + 1) % 4]!, ends: [i, (i + 1) % 4] })),
  );
  /**
   * Width by height. Until the photo is there a 3 by 4 picture is assumed; an odd number of
   * quarters swaps the sides, so 1600 by 1200 gives 1.33 upright and 0.75 turned.
   */
  protected readonly proportion = computed(() => {
    const { width, height } = this.photo() ?? { width: 3, height: 4 };
    return this.quarters() % 2 ? height / width : width / height;
  });

  constructor() {
    super();
    // Runs again when the photo arrives and after each turn, as it reads both signals. Moving a
    // corner does not redraw the photo.
    effect(() => {
      const photo = this.photo();
      if (photo) drawTurned(photo, this.quarters(), this.canvas().nativeElement);
    });
    // A bitmap holds its memory until it is closed or collected, so it is released together with
    // the screen.
    inject(DestroyRef).onDestroy(() => this.photo()?.close());
  }

  ngOnInit(): Promise<void> {
    return this.work(async () => {
      const picture = await this.pages.picture(this.page().originalImageFileUri);
      this.storedCorners = await this.pages.cornersOf(this.page());
      this.corners.set(this.storedCorners);
      // Only the width is given, so the height follows in proportion. The corners fit the smaller
      // picture too, because they are shares and not dots.
      this.photo.set(await createImageBitmap(picture, { resizeWidth: SHOWN_WIDTH, resizeQuality: 'medium' }));
    });
  }

  protected takeAgain(event: Event): Promise<void> {
    event.preventDefault();
    return this.work(async () => {
      // Comes before the answer: if removing fails, `work` reports the failure instead of a
      // cancelled screen.
      await this.pages.remove(this.page());
      this.answer({ status: 'CANCELED' });
    });
  }

  protected finish(): Promise<void> {
    return this.work(async () => {
      const corners = onTurnedPicture(this.corners(), 4 - this.quarters());
      // The order counts as well as the places. A page that was only turned once now begins at its
      // former lower left corner, so it differs from the stored one and is cropped again.
      const isAsStored = areSame(corners, this.storedCorners);
      this.answer({ status: 'OK', page: isAsStored ? this.page() : await this.pages.crop(this.page(), corners) });
    });
  }

  protected findPage(): Promise<void> {
    return this.work(async () => {
      // The search sees the unturned photo, so its corners must be turned to fit the screen.
      const { corners } = await this.pages.look(await this.pages.picture(this.page().originalImageFileUri));
      if (corners) this.corners.set(onTurnedPicture(corners, this.quarters()));
      else this.notice.set('Es ist kein Blatt zu erkennen. Bitte schieben Sie die Ecken selbst an seinen Rand.');
    });
  }

  protected takeWhole(): void {
    if (this.isWorking()) return;
    this.corners.set(onTurnedPicture(WHOLE_PHOTO, this.quarters()));
  }

  protected turn(): void {
    if (this.isWorking()) return;
    this.quarters.update(quarters => (quarters + 1) % 4);
    this.corners.update(turnRight);
  }

  protected grab(event: PointerEvent, ...chosen: number[]): void {
    // The element keeps getting the moves of this finger even when it slides off the small grip.
    (event.currentTarget as Element).setPointerCapture(event.pointerId);
    const finger = this.placeOf(event);
    // The first corner is enough as a reference for a side too, because both ends move by the same
    // amount.
    const corner = this.corners()[chosen[0]!]!;
    this.grip = { chosen, distance: { x: finger.x - corner.x, y: finger.y - corner.y } };
    this.movedCorner.set(chosen.length === 1 ? chosen[0] : undefined);
  }

  protected drag(event: PointerEvent): void {
    if (!this.grip) return;
    const { chosen, distance } = this.grip;
    const finger = this.placeOf(event);
    const corner = this.corners()[chosen[0]!]!;
    // Measured from where the corner is now. Grabbed at 0.23, a corner at 0.2 has the distance
    // 0.03; with the finger at 0.33 it moves by 0.1 to 0.3. What a former move was denied is thus
    // made up for once there is room.
    const by = { x: finger.x - distance.x - corner.x, y: finger.y - distance.y - corner.y };
    this.corners.update(corners => moveCorners(corners, chosen, by));
  }

  protected letGo(): void {
    this.grip = undefined;
    this.movedCorner.set(undefined);
  }

  /** The first touch of a corner takes the focus from another one. */
  protected leaveCorner(): void {
    if (!this.grip) this.movedCorner.set(undefined);
  }

  protected moveByKey(event: KeyboardEvent, corner: number): void {
    const way = ARROWS[event.key];
    // Other keys, such as Tab, keep their usual effect.
    if (!way) return;
    event.preventDefault();
    const step = event.shiftKey ? LARGE_STEP : STEP;
    this.movedCorner.set(corner);
    this.corners.update(corners => moveCorners(corners, [corner], { x: way.x * step, y: way.y * step }));
  }

  private placeOf({ clientX, clientY }: PointerEvent): Point {
    // Measured at each event, since a turn or a new layout changes the stage. With its left edge
    // at 100 and a width of 400, a finger at 200 is at 0.25. Outside the stage the share is below
    // 0 or above 1, which `moveCorners` cuts.
    const { left, top, width, height } = this.stage().nativeElement.getBoundingClientRect();
    return { x: (clientX - left) / width, y: (clientY - top) / height };
  }

  /** One thing at a time: a page that is still being cropped could not be removed for good. */
  private async work(step: () => Promise<void>): Promise<void> {
    // A call during another step is dropped, not queued, and its promise resolves at once.
    if (this.isWorking()) return;
    this.isWorking.set(true);
    this.notice.set('');
    try {
      await step();
    } catch (error) {
      this.fail(error);
    }
    this.isWorking.set(false);
  }
}

/**
 * Turning computes `1 - y` again and again, which can leave tiny rounding errors; they must not
 * count as a change.
 */
const areSame = (some: Corners, others: Corners) =>
  some.every(({ x, y }, i) => Math.abs(x - others[i]!.x) < 1e-6 && Math.abs(y - others[i]!.y) < 1e-6);
