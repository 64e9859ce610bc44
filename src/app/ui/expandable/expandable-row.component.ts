/*
 * Shows a heading row whose state belongs to the parent: a click only emits, and the bold text,
 * aria-expanded and the caret follow once the parent changes isExpanded. Projected content stands
 * beside the toggle button, not inside it, so a click on a button placed there does not also emit
 * headerClickedEvent.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { IconComponent } from '../icon/icon.component';

/** The row that opens and closes what stands below it. A further button may be placed into it. */
@Component({
  selector: 'app-expandable-row',
  imports: [IconComponent],
  template: `
    <h2 class="figures">
      <button
        type="button"
        class="toggle"
        [class]="isExpanded() ? 'globalFontBold_17' : 'globalFontRegular_17'"
        [attr.aria-expanded]="isExpanded()"
        (click)="headerClickedEvent.emit()"
      >
        <span class="icon"><app-icon [name]="icon()" /></span>
        <span class="text">{{ text() }}</span>
      </button>
    </h2>
    <ng-content />
    <app-icon class="arrow" [name]="isExpanded() ? 'caret-up' : 'caret-down'" [size]="20" />
  `,
  styleUrl: './expandable-row.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExpandableRowComponent {
  readonly icon = input.required<string>();
  readonly text = input.required<string>();
  readonly isExpanded = input(false, { transform: booleanAttribute });
  readonly headerClickedEvent = output<void>();
}
