import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IconComponent } from '../icon/icon.component';

/** An icon button at the right end of a field. It needs an `aria-label`. */
@Component({
  selector: 'button[appFieldButton]',
  imports: [IconComponent],
  template: `<app-icon [name]="icon()" [size]="size()" />`,
  styles: `
    /* The icon ends where the line ends; the rest of the area to touch lies before it */
    :host {
      display: flex;
      flex: none;
      align-items: center;
      justify-content: end;
      width: 44px;
      height: 44px;
      margin: 0;
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      cursor: pointer;
    }
    /* The frame stands around the icon */
    :host(:focus-visible) {
      outline: 0;
    }
    :host(:focus-visible) app-icon {
      border-radius: var(--app-radius-small);
      outline: 3px solid var(--field-focus, var(--app-focus));
      outline-offset: 2px;
    }
  `,
  host: {
    type: 'button',
    // A tap leaves the focus, and with it the keyboard of a phone, where it is.
    '(mousedown)': '$event.preventDefault()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FieldButtonComponent {
  readonly icon = input.required<string>();
  readonly size = input(24);
}
