import { CertificateContract, CertificatePerson } from '../certificate.model';

// Where there is nothing to choose, the only row is ticked from the start.

export function tickOnlyContract(contracts: CertificateContract[]): CertificateContract[] {
  return contracts.length === 1 ? contracts.map(contract => ({ ...contract, selected: true })) : contracts;
}

export function tickOnlyPerson(persons: CertificatePerson[]): CertificatePerson[] {
  return persons.length === 1 ? persons.map(person => ({ ...person, contracts: tickOnlyContract(person.contracts) })) : persons;
}

/** Only where it is the one certificate of the one contract. */
export function tickOnlyCertificate(contracts: CertificateContract[]): CertificateContract[] {
  const isOnlyOne = contracts.flatMap(({ certificates }) => certificates).length === 1;
  return contracts.map(contract => ({
    ...contract,
    certificates: contract.certificates.map(certificate => ({ ...certificate, selected: isOnlyOne })),
  }));
}
