/*
 * Turns a list of texts into info cards, each with the icon at the same position in `ICONS`. The
 * host is marked as a list and the cards as its items for screen readers.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IconComponent } from '../../ui/icon/icon.component';
import { InfoCardComponent } from '../info-cards/info-card.component';

/** Of the four steps, and of a voucher or another hint behind them. */
const ICONS = [
  'number-circle-one-duotone',
  'number-circle-two-duotone',
  'number-circle-three-duotone',
  'number-circle-four-duotone',
  'tag-duotone',
];

/** What to do, one step after the other. */
@Component({
  selector: 'app-partner-steps',
  imports: [IconComponent, InfoCardComponent],
  template: `
    @for (step of steps(); track $index) {
      <app-info-card role="listitem" hasIcon [caption]="$first ? caption() : ''" [text]="step">
        <app-icon [name]="icons[$index]!" [size]="32" />
      </app-info-card>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    app-info-card + app-info-card {
      margin-top: var(--app-space-16);
    }
  `,
  host: { role: 'list' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PartnerStepsComponent {
  /**
   * Given to the first card only; the others get an empty caption.
   */
  readonly caption = input.required<string>();
  /**
   * At most five entries, one per icon: the `!` in the template silences the compiler, not a
   * missing icon. Tracking by index allows equal texts.
   */
  readonly steps = input.required<string[]>();
  protected readonly icons = ICONS;
}
