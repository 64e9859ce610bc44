import { ChangeDetectionStrategy, Component, ElementRef, afterRenderEffect, booleanAttribute, inject, input, output } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { EMPTY_CHOICE, KeyValueEntry } from './key-value-entry.model';

/**
 * The list from which a combobox picks. The focus stays in the field, which names the highlighted row to a screen
 * reader by its id: that of the list, a hyphen and the row's position from 0 on.
 */
@Component({
  selector: 'app-key-value-selector',
  template: `
    <ul role="listbox" [id]="id()" [attr.aria-labelledby]="labelledBy()" [class.single]="keyValueList().length === 1">
      @for (entry of keyValueList(); track $index) {
        <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -- the field has the focus and the keys -->
        <li
          role="option"
          class="globalFontRegular_14"
          [id]="id() + '-' + $index"
          [attr.aria-selected]="$index === currentSelectionIndex()"
          [attr.aria-label]="entry.value === emptyChoice ? noChoice : null"
          [innerHTML]="entry.value"
          (click)="select(entry)"
        ></li>
      }
    </ul>
  `,
  styleUrl: './key-value-selector.component.css',
  host: {
    '[attr.id]': 'null', // it belongs to the list inside alone
    '[class.in-popover]': 'inPopOver()',
    '(mousedown)': '$event.preventDefault()', // a tap leaves the focus in the field
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KeyValueSelectorComponent {
  readonly id = input('');
  readonly labelledBy = input<string>();
  readonly keyValueList = input.required<readonly KeyValueEntry[]>();
  /** The list floats over the page instead of standing in it. */
  readonly inPopOver = input(true, { transform: booleanAttribute });
  readonly currentSelectionIndex = input<number>();
  /** Pages may set these inputs, but nothing depends on them. */
  readonly filterValue = input<string>();
  readonly currentSelection = input<unknown>();
  readonly onSelection = output<KeyValueEntry>();

  protected readonly emptyChoice = EMPTY_CHOICE;
  protected readonly noChoice = TEXTS.listSearch.noChoice;

  constructor() {
    const element: HTMLElement = inject(ElementRef).nativeElement;
    afterRenderEffect(() => {
      this.keyValueList(); // what is left after typing begins at its top
      const current = element.querySelectorAll('li')[Math.max(this.currentSelectionIndex() ?? 0, 0)];
      [element, current].forEach(part => part?.scrollIntoView?.({ block: 'nearest' }));
    });
  }

  protected select(entry: KeyValueEntry): void {
    this.onSelection.emit(entry);
  }
}
