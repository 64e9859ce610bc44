import { ReducedPerson } from '../../backend/contracts/contracts.model';

/** Stays the same when the record is renewed: under a new name, or with the address that has been read. */
export function personId({ contracts: [first] }: ReducedPerson): string {
  return `${first?.contractNumber}/${first?.personNumber}`;
}
