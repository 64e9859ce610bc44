/*
 * Shows projected content in a circle with a label beneath and reports a click on either, as both
 * lie within one native button.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** A round button around the icon that is placed inside it, with its name below. */
@Component({
  selector: 'app-icon-button',
  template: `
    <button type="button" (click)="onClickEvent.emit()">
      <span class="circle"><ng-content /></span>
      <span class="globalFontRegular_14" [innerHTML]="label()"></span>
    </button>
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      display: grid;
      gap: 8px;
      justify-items: center;
      min-width: 88px;
      background: none;
      color: var(--app-text-title);
      text-align: center;
    }
    .circle {
      display: grid;
      place-items: center;
      width: 69px;
      height: 69px;
      border: 1px solid var(--app-input-line);
      border-radius: 50%;
    }
    button:active .circle {
      background: var(--app-surface-info-strong);
    }
    button:focus-visible {
      border-radius: var(--app-radius);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IconButtonComponent {
  /**
   * Bound as innerHTML, so markup in the text takes effect, as far as Angular's sanitizer lets it
   * through.
   */
  readonly label = input('');
  /**
   * Carries no value: whoever listens has to know from the place of the button what was pressed.
   */
  readonly onClickEvent = output<void>();
}
