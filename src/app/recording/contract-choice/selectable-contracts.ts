/*
 * Turns a backend contract into the texts and persons of one entry of the choice, with a
 * replaceable way to name a person.
 */
import { HealthContract, InsuredParty } from '../../backend/contracts/contracts.model';
import { getContractName, getContractTariffInfo } from './contract-names';
import { SelectableContract } from './select-contract-number.model';

/** A contract with its persons, as the choice offers them. */
export function toSelectableContract(
  { contractNumber, insuredParties = [] }: HealthContract,
  nameOf = ({ insuredPerson }: InsuredParty) => insuredPerson.name,
): SelectableContract {
  // Persons keep the order of the insured parties, as a selection refers to them by place. A
  // contract without parties gets an empty list.
  return {
    contractNumber,
    contractName: getContractName(insuredParties),
    contractTariffInfo: getContractTariffInfo(insuredParties),
    persons: insuredParties.map(party => ({
      name: nameOf(party),
      dateOfBirth: party.insuredPerson.dateOfBirth,
      sex: party.insuredPerson.geschlecht,
    })),
  };
}
