import { Directive, booleanAttribute, input, output } from '@angular/core';

/** What the filled and the outlined button have in common. */
@Directive({ host: { '[attr.id]': 'null' } }) // the id belongs to the toolkit's button inside alone
export abstract class LargeButton {
  readonly label = input('');
  readonly id = input('');
  /** With "submit" the button, and the return key in a field, submit the form around it. */
  readonly type = input<'button' | 'submit'>('button');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly onClickEvent = output<void>();
}
