import { ChangeDetectionStrategy, Component, booleanAttribute, contentChild, input } from '@angular/core';
import { FieldControlComponent } from './field-control.component';

/**
 * The underlined line that a field and the buttons at its right end stand on. A page with a background of its own
 * sets the colours: `--field-line`, `--field-line-active`, `--field-text` and `--field-focus`.
 */
@Component({
  selector: 'app-field-line',
  template: `<ng-content />`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      box-sizing: border-box;
      height: 44px;
      padding-bottom: 1px;
      border-bottom: 1px solid var(--field-line, var(--app-input-line));
      color: var(--field-text, var(--app-text-title));
    }
    :host(.active),
    :host(.invalid) {
      padding-bottom: 0;
      border-bottom: 2px solid var(--field-line-active, var(--app-input-line-active));
    }
    :host(.invalid) {
      border-color: var(--app-error);
    }
  `,
  host: { '[class.active]': 'control()?.hasFocus()', '[class.invalid]': 'invalid()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FieldLineComponent {
  readonly invalid = input(false, { transform: booleanAttribute });
  protected readonly control = contentChild(FieldControlComponent, { descendants: true });
}
