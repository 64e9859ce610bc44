/*
 * Turns filter entries into the labels of buttons and chips. States and types are looked up in the
 * text table, contract numbers get the name of their contract in front, and other values are shown
 * as they are. The result is used as mark-up, so values that do not come from the text table are
 * escaped here.
 */
import { Injectable, computed, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { escapeMarkup } from '../../../core/texts/markup';
import { computedTextKey } from '../../../core/texts/text-key';
import { TextProviderService } from '../../../core/texts/text-provider.service';
import { TEXTS } from '../../../core/texts/text-table';
import { UserState } from '../../../core/user-state/user.state';
import { withoutLeadingZeros } from '../../../postbox/rules/references';
import { SelectContractNumberState } from '../../../recording/contract-choice/select-contract-number.state';
import { FilterEntry } from '../timeline-filter.model';

/** How the filter names its values, as mark-up. */
@Injectable({ providedIn: 'root' })
export class FilterLabelsService {
  private readonly store = inject(Store);
  private readonly texts = inject(TextProviderService);
  private readonly contracts = this.store.selectSignal(UserState.healthContractsData);
  private readonly expiredContracts = this.store.selectSignal(UserState.expiredHealthContractsData);

  /**
   * Keys have no leading zeros, and lookups must strip them too. Expired contracts come last and
   * would replace a running one with the same number. The map is built anew only when one of the
   * two lists changes.
   */
  private readonly contractNames = computed(() => {
    const contracts = [...(this.contracts() ?? []), ...(this.expiredContracts() ?? [])];
    return new Map(
      contracts.map(({ contractNumber, insuredParties }) => [
        withoutLeadingZeros(contractNumber),
        SelectContractNumberState.getContractName(insuredParties),
      ]),
    );
  });

  /** Among the values of its category. */
  labelInCategory(entry: FilterEntry): string {
    return entry.type === 'VBCustomer' && !entry.value ? TEXTS.filter.allCustomers : this.label(entry);
  }

  /** Among selected values of all categories. */
  labelOfSelected(entry: FilterEntry): string {
    if (entry.type !== 'VBCustomer') {
      return this.label(entry);
    }
    // A chip stands apart from its category, so a customer needs the prefix: "Fremdeinreichung:
    // Ida".
    return entry.value ? TEXTS.filter.ofCustomer + this.label(entry) : TEXTS.filter.allOfCustomers;
  }

  private label({ type, value }: FilterEntry): string {
    if (type === 'EntryState' || type === 'EntryType') {
      return this.texts.getText(computedTextKey('filtervalue', value)) ?? '';
    }
    // Without a known contract the bare number is shown; with one, "123" becomes
    // "Vollversicherung: 123".
    const name = type === 'ContractNumber' ? this.contractNames().get(withoutLeadingZeros(value)) : undefined;
    return name ? `${name}: ${escapeMarkup(value)}` : escapeMarkup(value);
  }
}
