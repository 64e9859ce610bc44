import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { IconComponent } from '../icon/icon.component';

/** A row of a menu-like list. The page marks it by its id while it opens what the row stands for. */
@Component({
  selector: 'app-selection-item',
  imports: [IconComponent],
  template: `
    <button type="button" [class.first]="isFirst()" [id]="itemId()" (click)="onClickEvent.emit()">
      @if (hasIcon()) {
        <ng-content />
      }
      <span class="globalFontRegular_16 label" [innerHTML]="label()"></span>
      <span class="chevron" role="img" aria-label="weiter"><app-icon name="caret-right" [size]="20" /></span>
    </button>
  `,
  styleUrls: ['./text-button.css', './selection-item.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectionItemComponent {
  readonly label = input('');
  readonly itemId = input('');
  /** The first row of a list also has a line above it. */
  readonly isFirst = input(false, { transform: booleanAttribute });
  readonly hasIcon = input(false, { transform: booleanAttribute });
  readonly onClickEvent = output<void>();
}
