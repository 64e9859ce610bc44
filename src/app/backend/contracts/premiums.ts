import { HealthContract } from './contracts.model';

/** Premiums are read apart from the contracts. Those of a former list are shown until they are read again. */
export function withFormerPremiums(contracts: HealthContract[], formerContracts: HealthContract[] = []): HealthContract[] {
  const formerPremiums = new Map(
    formerContracts.flatMap(({ contractNumber, insuredParties = [] }) =>
      insuredParties.map(({ personNumber, beitragVpMonatlich }) => [`${contractNumber}/${personNumber}`, beitragVpMonatlich]),
    ),
  );
  return contracts.map(contract => ({
    ...contract,
    insuredParties: contract.insuredParties?.map(party => ({
      ...party,
      beitragVpMonatlich: party.beitragVpMonatlich ?? formerPremiums.get(`${contract.contractNumber}/${party.personNumber}`),
    })),
  }));
}
