/*
 * Draws a full-width button with a label given as mark-up and, if wanted, a projected icon, and
 * reports clicks to its parent. It keeps no state of its own: what it shows comes in through
 * inputs, and onClickEvent goes out without a payload.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';

/** A button as wide as the rows above it. The icon is placed inside it. */
@Component({
  selector: 'app-large-tertiary-button',
  template: `
    <button type="button" class="globalFontRegular_17" [disabled]="disabled()" (click)="onClickEvent.emit()">
      @if (hasIcon()) {
        <span class="icon"><ng-content /></span>
      }
      <span class="label" [innerHTML]="label()"></span>
    </button>
  `,
  styles: `
    button {
      display: flex;
      gap: 12px;
      align-items: center;
      width: 100%;
      min-height: 64px;
      padding: 8px var(--app-space-16);
      border-bottom: 1px solid var(--app-border);
      background: none;
      color: var(--app-text-title);
      text-align: start;
    }
    button:disabled {
      opacity: 0.5;
    }
    button:focus-visible {
      outline-offset: -3px;
    }
    .icon {
      display: grid;
      flex: none;
      place-items: center;
      width: 40px;
      height: 40px;
      border-radius: 50%;
      background: var(--app-accent-tint);
      color: var(--app-accent);
    }
    .label {
      min-width: 0;
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LargeTertiaryButtonComponent {
  static readonly COMPONENT_NAME = 'LargeTertiaryButtonComponent';

  /**
   * Bound to innerHTML, so plain text with angle brackets has to be escaped before it comes here.
   */
  readonly label = input('');
  /**
   * Without it the projected icon is not rendered, even if the parent places one.
   */
  readonly hasIcon = input(false, { transform: booleanAttribute });
  /**
   * Goes to the native button, which then fires no click. That is why the handler needs no check.
   */
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly onClickEvent = output<void>();
}
