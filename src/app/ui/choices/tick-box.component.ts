/*
 * Draws a checkbox by hand: the native input loses its own appearance, and an icon laid over it
 * shows the tick. CSS alone decides on the icon through the :checked state of the input, so the
 * icon must stay the element right after it. The 18 pixel icon fits because the 24 pixel host
 * leaves 3 on each side.
 */
import { ChangeDetectionStrategy, Component, ElementRef, input, output, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { IconComponent } from '../icon/icon.component';

/** The box itself. It belongs into a `label`. */
@Component({
  selector: 'app-tick-box',
  imports: [IconComponent, ReactiveFormsModule],
  template: `
    <input #box type="checkbox" [formControl]="control()" (change)="toggled.emit(box.checked)" />
    <app-icon name="check-bold" [size]="18" />
  `,
  styles: `
    :host {
      display: block;
      position: relative;
      flex: none;
      width: 24px;
      height: 24px;
    }
    input {
      box-sizing: border-box;
      width: 100%;
      height: 100%;
      margin: 0;
      border: 1px solid var(--app-input-line);
      border-radius: 4px;
      background: var(--app-surface);
      appearance: none;
      cursor: inherit;
    }
    input:focus-visible {
      outline: 3px solid var(--app-focus);
      outline-offset: 2px;
    }
    app-icon {
      position: absolute;
      inset: 3px;
      color: var(--app-success);
      pointer-events: none;
    }
    input:not(:checked) + app-icon {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TickBoxComponent {
  /**
   * Bound to the native input, so values set by code tick the box too, but without a change event
   * and hence without toggled.
   */
  readonly control = input.required<FormControl>();
  /** The control has its new value by then. */
  readonly toggled = output<boolean>();
  /**
   * Gives users of this component the native input; reading it before the view exists throws.
   */
  readonly box = viewChild.required<ElementRef<HTMLInputElement>>('box');
}
