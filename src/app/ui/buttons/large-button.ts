import { Directive, booleanAttribute, input, output } from '@angular/core';
import { focusedElement } from '../../core/common/focus';

/** What the filled and the outlined button have in common. */
@Directive({
  host: {
    '[attr.id]': 'null', // it belongs to the toolkit's button inside alone
    '(mousedown)': '$event.preventDefault()',
    '(mouseup)': 'leaveField($event)',
  },
})
export abstract class LargeButton {
  readonly label = input('');
  readonly id = input('');
  /** With "submit" the button, and the return key in a field, submit the form around it. */
  readonly type = input<'button' | 'submit'>('button');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly onClickEvent = output<void>();

  /**
   * What a field says when it is left may move the button away while it is pressed, also by a finger. So the field is left
   * only when mouse or finger let go.
   */
  protected leaveField(event: MouseEvent): void {
    const button = event.composedPath().find(element => element instanceof HTMLButtonElement);
    if (button) {
      button.focus({ preventScroll: true });
    } else {
      focusedElement()?.blur(); // what is disabled takes no focus
    }
  }
}
