/*
 * Draws a menu row as a button and reports a click without changing anything itself. The parent
 * owns the open state: it receives the id with the opposite of the current state and has to pass
 * the new state back in.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { IconComponent } from '../../../ui/icon/icon.component';

export interface GroupToggle {
  /**
   * The id of the button that was clicked.
   */
  itemId: string;
  /**
   * The state asked for: true if the group was closed.
   */
  isOpen: boolean;
}

/** The header of a group of entries, or a row of its own: only the type "toggle" has an arrow. */
@Component({
  selector: 'app-menu-divider',
  imports: [IconComponent],
  template: `
    <button
      type="button"
      [class]="isOpen() ? 'globalFontMedium_17' : 'globalFontRegular_17'"
      [id]="itemId()"
      [attr.aria-expanded]="type() === 'toggle' ? isOpen() : null"
      (click)="handleClick.emit({ itemId: itemId(), isOpen: !isOpen() })"
    >
      <span [innerHTML]="text()"></span>
      @if (type() === 'toggle') {
        <span class="arrow" role="img" [attr.aria-label]="isOpen() ? 'schließen' : 'öffnen'">
          <app-icon [name]="isOpen() ? 'caret-up' : 'caret-down'" [size]="20" />
        </span>
      }
    </button>
  `,
  styleUrls: ['./menu-row.css', './menu-divider.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuDividerComponent {
  readonly itemId = input.required<string>();
  /**
   * Any other value also leaves out aria-expanded.
   */
  readonly type = input('toggle');
  /**
   * A bare attribute without a value counts as true.
   */
  readonly isOpen = input(false, { transform: booleanAttribute });
  readonly text = input('');
  readonly handleClick = output<GroupToggle>();
}
