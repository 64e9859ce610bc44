/*
 * Shows a person as a row and, where an address is wanted but missing from the record, fetches it.
 * An effect starts the call, the answer is kept in the row, and it is also handed to the contract
 * handler for its cache. The record's own address wins over the row's answer. Parents can look at
 * isReadingAddress to wait for the row, and they learn of a tap through onSelection, which also
 * fires while an address is still being read.
 */
import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { PartnerAddress, ReducedPerson } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { PartnerHandlerService, createPartnerKey } from '../../backend/contracts/partner-handler.service';
import { createAddressHTMLString } from '../../backend/contracts/postal-address';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { IconComponent } from '../../ui/icon/icon.component';
import { PersonPictureComponent } from '../../ui/picture/person-picture.component';

/** A person to choose, with the date of birth or, where somebody has moved, the address. The row reads that itself. */
@Component({
  selector: 'app-insured-person-selector',
  imports: [IconComponent, PersonPictureComponent],
  template: `
    <button type="button" (click)="selectPerson()">
      <app-person-picture [sex]="reducedInsuredPerson().sex" [alt]="reducedInsuredPerson().sex === '2' ? 'Frau' : 'Mann'" />
      <span class="text">
        <span class="globalFontRegular_17">{{ reducedInsuredPerson().name }}</span>
        @if (!showAddress()) {
          <span class="second globalFontRegular_14">{{ reducedInsuredPerson().dateOfBirth }}</span>
        } @else if (isReadingAddress()) {
          <span class="to-come"></span>
          <span class="to-come"></span>
        } @else {
          <span class="second globalFontRegular_14" [innerHTML]="insuredPersonHTMLAddress()"></span>
        }
      </span>
      @if (isWaiting()) {
        <span class="spinner"></span>
      } @else {
        <app-icon class="arrow" name="caret-right" [size]="20" />
      }
    </button>
  `,
  styleUrls: ['./selector-row.css', './insured-person-selector.component.css'],
  host: { '[class.last]': 'isLast()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InsuredPersonSelectorComponent {
  static readonly COMPONENT_NAME = 'InsuredPersonSelectorComponent';

  private readonly logger = inject(Logger);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly partnerHandler = inject(PartnerHandlerService);
  private readonly contracts = inject(HealthContractHandlerService);

  readonly reducedInsuredPerson = input.required<ReducedPerson>();
  readonly showAddress = input(false, { transform: booleanAttribute });
  readonly isLast = input(false, { transform: booleanAttribute });
  /** Chosen, but something must arrive first. */
  readonly isWaiting = input(false, { transform: booleanAttribute });
  readonly onSelection = output<{ person: ReducedPerson }>();

  /** What the insurer has answered; without an address when the call has failed. */
  private readonly answer = signal<{ address?: PartnerAddress } | undefined>(undefined);
  /**
   * Yields a plain boolean, so a record that is renewed but still lacks an address does not
   * trigger the effect again. After a failure it stays true, and no second call is started by
   * that.
   */
  private readonly needsAddress = computed(() => this.showAddress() && !this.reducedInsuredPerson().address);
  readonly isReadingAddress = computed(() => this.needsAddress() && !this.answer());
  /** A policy holder who is not insured carries none. */
  private readonly orgAddress = computed(() => this.reducedInsuredPerson().address ?? this.answer()?.address);
  protected readonly insuredPersonHTMLAddress = computed(() => createAddressHTMLString(this.orgAddress()));

  constructor() {
    // Also after a change of address, when what is known is forgotten.
    effect(() => {
      if (this.needsAddress()) {
        // Untracked, because readAddress reads the person before its first await. The effect would
        // otherwise depend on the record and call again with each renewal.
        untracked(() => void this.readAddress());
      }
    });
  }

  private async readAddress(): Promise<void> {
    const visit = this.dataOwner.startVisit();
    // Read before the await, so that the contract and the person number of the key belong to the
    // same record.
    const person = this.reducedInsuredPerson();
    // Falls back to the first contract when no ordinary one is found. The record must have at
    // least one contract here, or taking the numbers from it throws before the try block.
    const { contractNumber, personNumber } = this.contracts.findOrdinaryContract(person) ?? person.contracts[0]!;
    // Forgets an earlier answer, so that the row shows itself as reading again and does not
    // display the old address.
    this.answer.set(undefined);
    try {
      const address = await this.partnerHandler.getAddress(createPartnerKey(contractNumber, personNumber));
      // An answer that arrives when the visit is no longer current is neither shown nor cached.
      if (visit.isCurrent()) {
        this.answer.set({ address });
        // The input is read again because the record may have been renewed during the call, and
        // the address belongs with the present one.
        this.contracts.setCachedAddress(this.reducedInsuredPerson(), address);
      }
    } catch (error) {
      this.logger.log(InsuredPersonSelectorComponent.COMPONENT_NAME, 'Error while reading an address', error);
      // Ends the reading without an address, so a page that waits for this row can go on.
      this.answer.set({});
    }
  }

  protected selectPerson(): void {
    const person = this.reducedInsuredPerson();
    // Person number 0 in the first contract counts as the policy holder: 0 is tracked as SelectVN,
    // 1 as SelectVPE. This affects the tracking only; the emitted record is the same either way.
    const isPolicyHolder = person.contracts[0]?.personNumber === 0;
    this.webtrekk.trackAction(`${InsuredPersonSelectorComponent.COMPONENT_NAME}.${isPolicyHolder ? 'SelectVN' : 'SelectVPE'}`);
    this.onSelection.emit({ person });
  }
}
