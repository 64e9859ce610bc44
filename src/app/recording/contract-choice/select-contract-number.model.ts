import { Tariff, TariffType } from '../../backend/contracts/contracts.model';
import { FormState } from '../../core/forms/form-state.model';

export interface SelectablePerson {
  name: string;
  dateOfBirth: string;
  /** "1" male, "2" female, "x" several persons */
  sex: string;
}

export interface SelectableContract {
  contractNumber: string;
  contractName: string;
  /** Mark-up. */
  contractTariffInfo: string;
  persons: SelectablePerson[];
}

/**
 * One radio of the choice: "v" for the active or "x" for the expired contracts, place of the contract, place of the
 * person, as in "v;0;0". "x;999;0" is an adviser's customer.
 */
export type ContractPersonSelectionValue = string;

export interface SelectContractNumberData {
  contracts: SelectableContract[];
  expiredContracts: SelectableContract[];
  selectedPerson?: ContractPersonSelectionValue | null;
  vBCustomerContractNumber: string;
  vBCustomerChristianName: string;
  vBCustomerFamilyName: string;
}

export interface SelectContractNumberStateModel {
  selectContractNumberDataForm: FormState<SelectContractNumberData>;
}

/** What the tariffs of an insured person decide about the questions before a submission. */
export interface FactsOfTariffs {
  tariffTypes: (TariffType | undefined)[];
  submissionHasTariffWithTravel: boolean;
  submissionHasTariffWithFlatrateBenefit: boolean;
  tariffWithFlatrateBenefit?: Tariff;
}

/** For whom a submission is. */
export interface ContractSelectionResult extends FactsOfTariffs {
  selectedContractType: string;
  selectedContractNumber: string;
  selectedPerson: string;
}
