import { HealthContract, ReducedPerson } from './contracts.model';

/** The persons of the active contracts, in order, each with the contracts that insure them. */
export type InsuredPersons = ReadonlyMap<ReducedPerson, HealthContract[]>;

/** Contracts name their persons with or without titles, so one of the two names is enough. */
export function isSameReducedPerson(a: ReducedPerson, b: ReducedPerson): boolean {
  return (a.name === b.name || a.contractName === b.contractName) && a.dateOfBirth === b.dateOfBirth && a.sex === b.sex;
}

/** The present record of a person. Records are renewed, so one from earlier is no key of the map any more. */
export function findPerson(persons: InsuredPersons | undefined, person: ReducedPerson): ReducedPerson | undefined {
  return [...(persons?.keys() ?? [])].findLast(known => isSameReducedPerson(known, person));
}

export function isInsuredAs(person: ReducedPerson, contractNumber: string, personNumber: number): boolean {
  return person.contracts.some(contract => contract.contractNumber === contractNumber && contract.personNumber === personNumber);
}

export function findInsuredPerson(
  persons: InsuredPersons | undefined,
  contractNumber: string,
  personNumber: number,
): ReducedPerson | undefined {
  return [...(persons?.keys() ?? [])].find(person => isInsuredAs(person, contractNumber, personNumber));
}

/** A person who is there already gets the further contract, moves to the end and keeps the name. */
export function addInsurance(persons: InsuredPersons, person: ReducedPerson, contract: HealthContract): InsuredPersons {
  const known = findPerson(persons, person);
  if (!known) {
    return new Map(persons).set(person, [contract]);
  }
  const contracts = [...known.contracts, ...person.contracts];
  return replaceAtEnd(persons, known, { ...known, contracts }, [...persons.get(known)!, contract]);
}

/** A new map, so that whoever is walking through the former one comes to an end. */
export function replaceAtEnd(
  persons: InsuredPersons,
  former: ReducedPerson,
  person: ReducedPerson,
  contracts = persons.get(former)!,
): InsuredPersons {
  const others = new Map(persons);
  others.delete(former);
  return others.set(person, contracts);
}
