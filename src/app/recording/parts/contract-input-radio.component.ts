import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { RadioRowComponent } from './radio-row.component';

/** Stands for a person whom the app does not know. */
@Component({
  selector: 'app-contract-input-radio',
  imports: [RadioRowComponent],
  template: `
    <app-radio-row insetLine [text]="title()" [value]="value()" [isLast]="isLast()">
      <img width="32" height="32" src="assets/pictures/people/neutral.svg" alt="unbekannte Person" />
    </app-radio-row>
  `,
  host: { '[attr.title]': 'null' }, // would pop up beside the pointer
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractInputRadioComponent {
  static readonly COMPONENT_NAME = 'ContractInputRadioComponent';

  /** Mark-up. */
  readonly title = input('');
  readonly value = input('');
  readonly isLast = input(true, { transform: booleanAttribute });
}
