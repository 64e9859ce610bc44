/*
 * Draws the chip of a category and passes taps on through the output inherited from Chip. Whether
 * it is highlighted is decided by the parent through active.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../../core/texts/text-table';
import { Chip } from './chip';

/** A category, which opens its values. It is highlighted while it restricts the timeline. */
@Component({
  selector: 'app-filter-category-button',
  template: `
    <button type="button" aria-haspopup="dialog" class="globalFontRegular_14" [class.active]="active()" (click)="onClickEvent.emit()">
      <span [innerHTML]="label()"></span>
      @if (active()) {
        <span class="for-screen-readers">{{ isActive }}</span>
      }
    </button>
  `,
  styleUrl: './chip.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterCategoryButtonComponent extends Chip {
  static readonly COMPONENT_NAME = 'FilterCategoryButtonComponent';

  /**
   * Read out in addition to the label, as the highlight alone cannot be heard.
   */
  protected readonly isActive = TEXTS.filter.categoryActive;
}
