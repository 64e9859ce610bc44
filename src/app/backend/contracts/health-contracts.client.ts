/*
 * Describes the answers of two GET calls, one for contracts and one for premiums, and ties each
 * call to its description. The descriptions are built from the inside out, benefit into tariff,
 * tariff into party, party into contract, so each constant must stand above the one that uses it.
 */
import { listOf, number, record, text } from '../frame/answer-shape';
import { RestClient } from '../frame/rest-client';
import { Benefit, ContractPermission, HealthContract, InsuredParty, MonthlyPremium, Tariff } from './contracts.model';

/**
 * Missing and empty differ: for a company scheme `mustAcceptBkvDse` passes over a contract whose
 * permissions are undefined, while `[]` counts as needing no consent.
 */
const permissions = listOf(record<ContractPermission>({ id: text }));

const benefit = record<Benefit>(
  {},
  { description: text, value: text, information: text, imageDisplayType: text, linkTarget: text, linkTitel: text },
);

const tariff = record<Tariff>(
  { name: text },
  {
    alternativeName: text,
    type: text,
    label: text,
    deductible: number,
    monthlyPremium: number,
    yearlyPremium: number,
    payment: number,
    tariffDocuments: listOf(record({ type: text, filename: text })),
    benefitCategories: listOf(record({ key: text, label: text, benefits: listOf(benefit) }, { badge: text })),
  },
);

/**
 * Person number 0 is valid: `createPartnerKey` turns it into the policy holder, so test for
 * presence and not for truthiness.
 */
const party = record<InsuredParty>(
  {
    personNumber: number,
    insuredPerson: record({ name: text, dateOfBirth: text, geschlecht: text }, { beginPerson: text }),
  },
  { tariffList: listOf(tariff), permissions, beitragVpMonatlich: number },
);

const contract = record<HealthContract>(
  { contractNumber: text },
  { permissions, insuredParties: listOf(party, 'personNumber'), monthlyPremiumTotal: number },
);

const premium = record<MonthlyPremium>({ personNumber: number }, { beitragVpMonatlich: number });

export class HealthContractsClient extends RestClient {
  /** Expired contracts always come with the others, whatever is asked for. */
  readonly getContracts = this.operation<[tenant: string, loadExpiredContracts?: boolean], HealthContract[]>({
    name: 'getContracts',
    method: 'GET',
    path: '{tenant}/health-contracts?loadExpiredContracts=true',
    parameters: ['tenant', 'loadExpiredContracts?'],
    isList: true,
    answer: listOf(contract, 'contractNumber'),
  });

  /**
   * `contractId` fills the path and `persons` goes into the query: for contract A the path ends in
   * `health-contracts/A`.
   */
  readonly getContractDetails = this.operation<[tenant: string, contractId: string, persons: number[]], MonthlyPremium[]>({
    name: 'getContractDetails',
    method: 'GET',
    path: '{tenant}/health-contracts/{contractId}',
    parameters: ['tenant', 'contractId', 'persons'],
    query: ['persons'],
    isList: true,
    answer: listOf(premium, 'personNumber'),
  });
}
