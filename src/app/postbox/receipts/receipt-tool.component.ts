/*
 * Draws a button holding a single icon and reports each click to its parent, which decides what
 * happens. The label serves as tooltip and as the button's accessible name.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IconComponent } from '../../ui/icon/icon.component';

/** An icon that does something with a document. */
@Component({
  selector: 'app-receipt-tool',
  imports: [IconComponent],
  template: `
    <button type="button" [title]="label()" [attr.aria-label]="label()" (click)="onClickEvent.emit()">
      <app-icon role="img" [name]="icon()" [attr.aria-label]="alt()" />
    </button>
  `,
  styles: `
    button {
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      padding: 0;
      border-radius: var(--app-radius);
      background: none;
      color: var(--app-link);
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReceiptToolComponent {
  readonly icon = input.required<string>();
  readonly label = input.required<string>();
  /**
   * Names the icon inside. The aria-label of the button itself takes precedence, so this text does
   * not change what the button is called.
   */
  readonly alt = input.required<string>();
  readonly onClickEvent = output<void>();
}
