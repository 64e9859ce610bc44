import { Directive, booleanAttribute, input, output } from '@angular/core';

/** What the filled and the outlined button have in common. */
@Directive({
  host: {
    '[attr.id]': 'null', // it belongs to the toolkit's button inside alone
    '(pointerdown)': 'isPressedByMouse = $event.pointerType === "mouse"',
    '(mousedown)': 'keepFocus($event)',
    '(mouseup)': 'takeFocus($event)',
  },
})
export abstract class LargeButton {
  protected isPressedByMouse = false;

  readonly label = input('');
  readonly id = input('');
  /** With "submit" the button, and the return key in a field, submit the form around it. */
  readonly type = input<'button' | 'submit'>('button');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly onClickEvent = output<void>();

  /**
   * What a field says when it is left may move the button away while the mouse presses it. So the focus comes only when the
   * mouse lets go. A finger is quicker, and closes the phone's keyboard by leaving the field.
   */
  protected keepFocus(event: MouseEvent): void {
    if (this.isPressedByMouse) {
      event.preventDefault();
    }
  }

  protected takeFocus(event: MouseEvent): void {
    const button = event.composedPath().find(element => element instanceof HTMLButtonElement);
    if (this.isPressedByMouse) {
      button?.focus({ preventScroll: true });
    }
  }
}
