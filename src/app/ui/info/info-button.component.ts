/*
 * Shows a round button whose look follows the flag that its host passes in. A click changes
 * nothing here: it emits an event, the host flips its flag, and the new value comes back to switch
 * the icon and aria-expanded. A host that ignores the event therefore leaves the button as it was.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { IconComponent } from '../icon/icon.component';

/** Opens and closes an info that the page shows: it keeps the one flag for this button and for the info. */
@Component({
  selector: 'app-info-button',
  imports: [IconComponent],
  template: `
    <button
      type="button"
      [class.transparent]="transparent()"
      [class.inline]="inlineButton()"
      [attr.aria-label]="learnMore"
      [attr.aria-expanded]="showHideInfo()"
      (click)="onToggleEvent.emit()"
    >
      <app-icon [name]="showHideInfo() ? 'info-fill' : 'info'" />
    </button>
  `,
  styles: `
    :host {
      display: flex;
      justify-content: end;
    }
    button {
      position: relative;
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      margin-top: -8px;
      padding: 0;
      border: 0;
      border-radius: 50%;
      background: var(--app-surface);
      color: var(--app-text-lighter);
      cursor: pointer;
    }
    .transparent {
      background: none;
    }
    .inline {
      width: 24px;
      height: 24px;
      margin-top: -3px;
    }
    /* Fingers need more room than the icon beside a line of text */
    .inline::after {
      position: absolute;
      inset: -10px;
      content: '';
    }
    [aria-expanded='true'] {
      color: var(--app-text-title);
    }
    button:focus-visible {
      outline-offset: -2px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoButtonComponent {
  /** The info is open. */
  readonly showHideInfo = input(false, { transform: booleanAttribute });
  /**
   * Drops the surface colour behind the icon, so that the ground below shows through.
   */
  readonly transparent = input(false, { transform: booleanAttribute });
  /** The smaller button beside a line of text. */
  readonly inlineButton = input(false, { transform: booleanAttribute });
  /**
   * Carries no value: the host has to derive the next state from its own flag, as true becomes
   * false and the other way round.
   */
  readonly onToggleEvent = output<void>();

  /**
   * The button holds nothing but an icon, so this label is its name for screen readers.
   */
  protected readonly learnMore = TEXTS.iconNames.learnMore;
}
