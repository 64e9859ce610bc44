import { Directive, booleanAttribute, input, output } from '@angular/core';

/** What the chips of the filter have in common. */
@Directive()
export abstract class Chip {
  /** Mark-up. */
  readonly label = input('');
  readonly active = input(false, { transform: booleanAttribute });
  readonly onClickEvent = output<void>();
}
