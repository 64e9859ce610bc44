/*
 * Draws a switch whose state belongs to the component around it. A click emits the opposite of
 * `isOn` and changes nothing here; the knob moves once the owner binds the new value. The styles
 * read `aria-checked`, so the look and the state told to screen readers come from the same
 * attribute. The knob travels 18px: 44px of track less 4px of border, 4px of padding and its own
 * 18px.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** A switch with its caption. Knob and frame tell its state as well as the configured colours, which are faint on their grounds. */
@Component({
  selector: 'app-switch-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" role="switch" class="globalFontMedium_16" [attr.aria-checked]="isOn()" (click)="switched.emit(!isOn())">
      <span class="track" aria-hidden="true"></span>
      {{ caption() }}
    </button>
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      gap: var(--app-space-8);
      min-height: 44px;
      padding: 0 var(--app-space-8);
      border: 0;
      border-radius: var(--app-radius);
      background: none;
      color: #ffffff;
      cursor: pointer;
    }
    button:focus-visible {
      outline-color: var(--app-focus-inverse);
    }
    .track {
      box-sizing: border-box;
      width: 44px;
      height: 26px;
      padding: 2px;
      border: 2px solid #ffffff;
      border-radius: var(--app-radius-pill);
      background: var(--switch-off);
    }
    .track::before {
      content: '';
      display: block;
      width: 18px;
      height: 18px;
      border-radius: 50%;
      background: #1c2130;
      transition: transform var(--app-motion-expand);
    }
    [aria-checked='true'] .track {
      background: var(--switch-on);
    }
    [aria-checked='true'] .track::before {
      transform: translateX(18px);
    }
  `,
})
export class SwitchButtonComponent {
  readonly caption = input.required<string>();
  readonly isOn = input.required<boolean>();
  /**
   * The state that is asked for, not the one in force: with `isOn` false it emits true, and an
   * owner that ignores it leaves the switch off.
   */
  readonly switched = output<boolean>();
}
