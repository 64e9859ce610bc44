import { Signal, inject, linkedSignal } from '@angular/core';
import { ReducedPerson } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';

/** Stays the same when the record is renewed: under a new name, or with the address that has been read. */
export function personId({ contracts: [first] }: ReducedPerson): string {
  return `${first?.contractNumber}/${first?.personNumber}`;
}

/**
 * The insured persons as they are known now. They keep the order that they had when the page opened, also when an address
 * arrives: nobody may change places under a finger.
 */
export function followInsuredPersons(): Signal<ReducedPerson[]> {
  const contracts = inject(HealthContractHandlerService);
  return linkedSignal<ReducedPerson[], ReducedPerson[]>({
    source: () => [...(contracts.getAllInsuredPersons()?.keys() ?? [])],
    computation: (persons, former) => inOrderOf(former?.value ?? [], persons),
  }).asReadonly();
}

/** Whoever is new comes last. */
function inOrderOf(former: ReducedPerson[], persons: ReducedPerson[]): ReducedPerson[] {
  const ids = former.map(personId);
  const place = (person: ReducedPerson) => (ids.includes(personId(person)) ? ids.indexOf(personId(person)) : ids.length);
  return [...persons].sort((a, b) => place(a) - place(b));
}
