/*
 * Strips an input or textarea of its browser look and offers the code around it the element, its
 * focus state and a way to focus it. `FieldLineComponent` reads `hasFocus` to draw its active
 * line, and `TextLineComponent` writes to `element` when it empties the field.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject, signal } from '@angular/core';

/** A text field of the browser without a frame of its own: the line or box around it has one. */
@Component({
  selector: 'input[appFieldControl], textarea[appFieldControl]',
  template: '',
  styles: `
    :host {
      flex: 1;
      box-sizing: border-box;
      width: 100%;
      min-width: 0;
      height: 100%;
      margin: 0;
      padding: 0;
      border: 0;
      border-radius: 0;
      outline: 0;
      background: none;
      color: inherit;
      text-align: start;
      appearance: none;
    }
    :host::placeholder {
      color: currentcolor;
      opacity: 0.7;
    }
    :host(:disabled) {
      color: var(--app-text-muted);
      opacity: 1;
      -webkit-text-fill-color: currentcolor;
    }
    /* Keeps the colours of the page when the browser fills in a stored value: its own background begins years later */
    :host(:autofill) {
      transition: background-color 0s 100000000s;
      -webkit-text-fill-color: currentcolor;
    }
  `,
  host: { class: 'globalFontRegular_17', '(focus)': 'hasFocus.set(true)', '(blur)': 'hasFocus.set(false)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FieldControlComponent {
  /**
   * The host itself, which the selector limits to these two kinds of element.
   */
  readonly element: HTMLInputElement | HTMLTextAreaElement = inject(ElementRef).nativeElement;
  /**
   * Set by the host's focus and blur events alone, so it also follows a focus that comes from a
   * click or the tab key.
   */
  readonly hasFocus = signal(false);

  /**
   * Leaves `hasFocus` to the focus event; a disabled field gets no such event, and the signal
   * stays false.
   */
  focus(): void {
    this.element.focus();
  }
}
