import { HealthContract, PartnerAddress, ReducedPerson } from '../../../backend/contracts/contracts.model';
import { InsuredPersons, isInsuredAs } from '../../../backend/contracts/insured-persons';
import { PartnerKey, createPartnerKey } from '../../../backend/contracts/partner-handler.service';

/** Whose address changes, and as whom the insurer knows this person. */
export interface Mover {
  /** As the app shows it. */
  name: string;
  key: PartnerKey;
}

const FIELDS = ['strasse', 'adresszusatz', 'plz', 'ort', 'laenderkennzeichen'] as const;

/** All fields of the form and no other. What the insurer leaves out is empty. */
export function completeAddress(address: Partial<PartnerAddress>): Required<PartnerAddress> {
  const entries = FIELDS.map(field => [field, address[field] ?? '']);
  return Object.fromEntries(entries) as Required<PartnerAddress>;
}

/** The contract through which a person's address is read and changed. Those of company schemes know none. */
export function findOrdinaryInsurance({ contracts }: ReducedPerson, allContracts: readonly HealthContract[]) {
  return contracts.find(({ contractNumber }) =>
    allContracts.some(contract => contract.contractNumber === contractNumber && !contract.bkvContract),
  );
}

/**
 * Who lives with the policy holder of this contract, and moves along. Relatives are known by their number in it, else
 * through a contract of their own.
 */
export function findRelativesAtAddress(
  address: PartnerAddress,
  contractNumber: string,
  persons: InsuredPersons | undefined,
  allContracts: readonly HealthContract[],
): Mover[] {
  return [...(persons?.keys() ?? [])]
    .filter(person => !isInsuredAs(person, contractNumber, 0) && person.address && isSameAddress(person.address, address))
    .flatMap(person => {
      const insurance =
        person.contracts.find(contract => contract.contractNumber === contractNumber) ?? findOrdinaryInsurance(person, allContracts);
      return insurance ? { name: person.name, key: createPartnerKey(insurance.contractNumber, insurance.personNumber) } : [];
    });
}

function isSameAddress(a: PartnerAddress, b: PartnerAddress): boolean {
  return FIELDS.every(field => (a[field] ?? '') === (b[field] ?? ''));
}
