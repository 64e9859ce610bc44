import { Directive, booleanAttribute, input, output } from '@angular/core';

/** What the buttons that are only text have in common. A picture placed inside them shows with `hasIcon` alone. */
@Directive({ host: { '[attr.id]': 'null' } }) // the id belongs to the button inside alone
export abstract class TextButton {
  readonly label = input('');
  readonly id = input('');
  readonly hasIcon = input(false, { transform: booleanAttribute });
  readonly onClickEvent = output<void>();
}
