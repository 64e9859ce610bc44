/*
 * Draws one entry as a button and reports a click without a value, so the parent has to know which
 * entry it rendered.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** One entry of the side menu. */
@Component({
  selector: 'app-menu-item',
  template: `<button
    type="button"
    class="globalFontRegular_17"
    [id]="itemId()"
    [innerHTML]="text()"
    (click)="handleClick.emit()"
  ></button>`,
  styleUrls: ['./menu-row.css', './menu-item.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuItemComponent {
  readonly itemId = input.required<string>();
  /**
   * Rendered as HTML, so plain text from outside needs escaping first.
   */
  readonly text = input('');
  readonly handleClick = output<void>();
}
