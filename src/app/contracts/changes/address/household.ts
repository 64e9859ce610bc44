import { PartnerAddress, ReducedPerson } from '../../../backend/contracts/contracts.model';
import { isInsuredAs } from '../../../backend/contracts/insured-persons';
import { PartnerKey, createPartnerKey } from '../../../backend/contracts/partner-handler.service';

/** Whose address changes, and as whom the insurer knows this person. */
export interface Mover {
  /** As the app shows it. */
  name: string;
  key: PartnerKey;
}

type Insurance = ReducedPerson['contracts'][number];

const FIELDS = ['strasse', 'adresszusatz', 'plz', 'ort', 'laenderkennzeichen'] as const;

/** All fields of the form and no other. What the insurer leaves out is empty. */
export function completeAddress(address: Partial<PartnerAddress>): Required<PartnerAddress> {
  const entries = FIELDS.map(field => [field, address[field] ?? '']);
  return Object.fromEntries(entries) as Required<PartnerAddress>;
}

export function createMover({ name }: ReducedPerson, { contractNumber, personNumber }: Insurance): Mover {
  return { name, key: createPartnerKey(contractNumber, personNumber) };
}

/**
 * Who lives with the policy holder of this contract, and moves along. Relatives are known by their number in it, else
 * through a contract of their own.
 */
export function findRelativesAtAddress(
  address: PartnerAddress,
  contractNumber: string,
  persons: Iterable<ReducedPerson>,
  findOwnContract: (person: ReducedPerson) => Insurance | undefined,
): Mover[] {
  return [...persons]
    .filter(person => !isInsuredAs(person, contractNumber, 0) && person.address && isSameAddress(person.address, address))
    .flatMap(person => {
      const insurance = person.contracts.find(contract => contract.contractNumber === contractNumber) ?? findOwnContract(person);
      return insurance ? createMover(person, insurance) : [];
    });
}

function isSameAddress(a: PartnerAddress, b: PartnerAddress): boolean {
  return FIELDS.every(field => (a[field] ?? '') === (b[field] ?? ''));
}
