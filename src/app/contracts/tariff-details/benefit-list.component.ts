/*
 * Renders the benefits in the given order and passes state down and events up without keeping any.
 * The position in the array serves as identity: it is compared with the open index, handed to the
 * benefit, and comes back in its toggle event.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Benefit } from '../../backend/contracts/contracts.model';
import { BenefitComponent, InfoToggle } from './benefit.component';

/** The benefits of one category. */
@Component({
  selector: 'app-benefit-list',
  imports: [BenefitComponent],
  template: `
    @for (benefit of benefits(); track $index) {
      <app-benefit
        [benefit]="benefit"
        [index]="$index"
        [isLast]="$last"
        [showHideInfo]="$index === currentlyOpenInfoIndex()"
        (onToggleInfoEvent)="onToggleInfoEvent.emit($event)"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BenefitListComponent {
  readonly benefits = input.required<Benefit[]>();
  /** -1 for none */
  readonly currentlyOpenInfoIndex = input(-1);
  readonly onToggleInfoEvent = output<InfoToggle>();
}
