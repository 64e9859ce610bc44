import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IconComponent } from '../icon/icon.component';

/** A small picture of a page, which opens the large one. */
@Component({
  selector: 'app-page-card',
  imports: [IconComponent],
  template: `
    <button type="button" [attr.aria-label]="'Seite ' + pageNumber() + ' ansehen'" (click)="onClickEvent.emit()">
      @if (address()) {
        <img alt="" draggable="false" [src]="address()" />
      } @else {
        <app-icon name="arrow-clockwise" [size]="60" />
      }
      <span class="magnifier"><app-icon name="magnifying-glass-plus" [size]="20" /></span>
    </button>
    <p class="globalFontRegular_14">Seite {{ pageNumber() }}{{ addition() }}</p>
  `,
  styleUrls: ['../picture/magnifier.css', './page-card.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageCardComponent {
  /** Of the picture. Empty while there is none. */
  readonly address = input.required<string>();
  readonly pageNumber = input.required<number>();
  /** Follows the page number under the card. */
  readonly addition = input('');
  readonly onClickEvent = output<void>();
}
