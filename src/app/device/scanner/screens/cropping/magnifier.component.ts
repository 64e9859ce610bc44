/*
 * Draws an enlarged piece of the picture with the chosen corner in its middle, and the two page
 * edges that meet there. The drawing runs in an effect that reads all inputs, so a moved corner or
 * another colour redraws it.
 */
import { ChangeDetectionStrategy, Component, ElementRef, effect, input, viewChild } from '@angular/core';
import type { Corners } from '../../image/picture';

/**
 * Has to equal the canvas size in the template. The styles show it at half that size, which gives
 * two dots per CSS pixel for sharp screens.
 */
const SIZE = 264;
/** Dots of the picture that are seen across. */
const SEEN = 150;

/** Shows the surroundings of the corner that lies under the finger. */
@Component({
  selector: 'app-magnifier',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<canvas #canvas width="264" height="264" aria-hidden="true"></canvas>`,
  styles: `
    canvas {
      display: block;
      width: 132px;
      height: 132px;
      border: 3px solid #ffffff;
      border-radius: 50%;
      background: var(--app-text);
      box-shadow: var(--app-shadow-floating);
    }
  `,
})
export class MagnifierComponent {
  readonly picture = input.required<HTMLCanvasElement>();
  readonly corners = input.required<Corners>();
  readonly corner = input.required<number>();
  readonly colour = input.required<string>();
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');

  constructor() {
    effect(() => this.draw(this.canvas().nativeElement.getContext('2d')!));
  }

  private draw(context: CanvasRenderingContext2D): void {
    const picture = this.picture();
    const at = this.corner();
    const dots = this.corners().map(({ x, y }) => ({ x: x * picture.width, y: y * picture.height }));
    const zoom = SIZE / SEEN;
    const { x, y } = dots[at]!;
    // The canvas keeps its transform between calls; without the reset the next drawing would be
    // shifted and enlarged once more.
    context.resetTransform();
    context.clearRect(0, 0, SIZE, SIZE);
    context.translate(SIZE / 2, SIZE / 2);
    context.scale(zoom, zoom);
    // Transforms act on the drawing in reverse order: the corner goes to the origin, is enlarged
    // by 1.76 and then put in the middle. A dot 75 to its right lands at 132 + 132 = 264, the
    // edge.
    context.translate(-x, -y);
    context.drawImage(picture, 0, 0);
    context.beginPath();
    // The neighbours before and after, around the circle: for corner 0 these are 3 and 1. The
    // first `lineTo` of an empty path only sets its start.
    [dots[(at + 3) % 4]!, dots[at]!, dots[(at + 1) % 4]!].forEach(dot => context.lineTo(dot.x, dot.y));
    // Divided by the zoom, so the line is 4 canvas dots wide after enlarging.
    context.lineWidth = 4 / zoom;
    context.strokeStyle = this.colour();
    context.stroke();
  }
}
