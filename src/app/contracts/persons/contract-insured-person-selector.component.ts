/*
 * Draws one row for a contract and reports a tap with the index that the parent gave it. The row
 * keeps no state of its own: its label is derived from the contract and the person, and the parent
 * decides what a choice means.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { HealthContract, ReducedPerson } from '../../backend/contracts/contracts.model';
import { TEXTS } from '../../core/texts/text-table';
import { getContractNameForParty } from '../../recording/contract-choice/contract-names';
import { IconComponent } from '../../ui/icon/icon.component';

/** A contract to choose, by what it is for the person. */
@Component({
  selector: 'app-contract-insured-person-selector',
  imports: [IconComponent],
  template: `
    <button type="button" (click)="onSelection.emit({ contractIndex: contractIndex() })">
      <app-icon name="file-text-duotone" [size]="32" />
      <span class="text">
        <span class="globalFontRegular_17" [innerHTML]="contractType()"></span>
        <span class="second globalFontRegular_14">{{ numberLabel }} {{ contract().contractNumber }}</span>
      </span>
      <app-icon class="arrow" name="caret-right" [size]="20" />
    </button>
  `,
  styleUrl: './selector-row.css',
  host: { '[class.last]': 'isLast()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractInsuredPersonSelectorComponent {
  /**
   * Contract, index and person are required inputs, so they can be read in the template and in
   * computed values, but not yet in a field initializer or the constructor.
   */
  readonly contract = input.required<HealthContract>();
  /** Its place in the page's list. */
  readonly contractIndex = input.required<number>();
  readonly selectedReducedPerson = input.required<ReducedPerson>();
  /**
   * The transform lets the bare attribute count as true. The value sets the class "last" on the
   * host element.
   */
  readonly isLast = input(false, { transform: booleanAttribute });
  readonly onSelection = output<{ contractIndex: number }>();

  protected readonly numberLabel = TEXTS.contract.contractNumber;
  /**
   * Depends on both inputs, as the name is looked up for this person's part in the contract. The
   * template binds it as HTML, so markup in it is rendered, while the contract number is shown as
   * plain text.
   */
  protected readonly contractType = computed(() => getContractNameForParty(this.contract(), this.selectedReducedPerson()));
}
