/*
 * Lists persons and, below each, rows to tick for their contracts, all drawn from a nested form
 * array. A tick goes straight into the `selected` control of its contract; the parent merely hears
 * which row it was and can react to it.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { FormArray } from '@angular/forms';
import { escapeMarkup } from '../../core/texts/markup';
import { PersonForm } from '../certificate-forms';
import { RequestInsuranceSelectorComponent } from './request-insurance-selector.component';
import { RequestSubtitleComponent } from './request-subtitle.component';

/** By their places in the form. */
export interface ChangedRow {
  /**
   * Counts from 0 in the array of persons.
   */
  personIndex: number;
  /**
   * Starts again at 0 for each person: the first contract of the second person is `{ personIndex:
   * 1, contractIndex: 0 }`.
   */
  contractIndex: number;
}

/** Below the name of each person the contracts that allow the certificate, to tick. */
@Component({
  selector: 'app-contracts-of-persons',
  imports: [RequestInsuranceSelectorComponent, RequestSubtitleComponent],
  template: `
    @for (person of persons().controls; track person; let personIndex = $index) {
      <div role="group" [attr.aria-label]="person.controls.realName.value">
        <app-request-subtitle [text]="escapeMarkup(person.controls.realName.value)" />
        @for (contract of person.controls.contracts.controls; track contract; let contractIndex = $index) {
          <app-request-insurance-selector
            [title]="contract.controls.name.value"
            [text]="contract.controls.contractNumber.value"
            [control]="contract.controls.selected"
            [isLast]="$last"
            (onChangeEvent)="changed.emit({ personIndex, contractIndex })"
          />
        }
      </div>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractsOfPersonsComponent {
  /**
   * A template reaches members of its class, not imports. The subtitle reads its text as mark-up,
   * so a name with an ampersand or an angle bracket has to be escaped first.
   */
  protected readonly escapeMarkup = escapeMarkup;

  /**
   * Rows are tracked by their control objects, so replacing a control builds its row anew.
   */
  readonly persons = input.required<FormArray<PersonForm>>();
  readonly changed = output<ChangedRow>();
}
