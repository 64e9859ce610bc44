/*
 * Turns health contracts into rows that the user can tick, and ticked rows into service requests.
 * Permissions decide what is offered: those of the insured party for rows by person, those of the
 * contract for rows by contract. On the way back each request gets its date from the kind of
 * certificate, the entered value or the current day. The helper keeps no state of its own and asks
 * the contract handler only for the name by which a person is known.
 */
import { Injectable, inject } from '@angular/core';
import { ContractPermission, HealthContract, InsuredParty, Tariff } from '../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../backend/contracts/health-contract-handler.service';
import { formatDate } from '../core/common/dates';
import { NewServiceRequest, RequestTypeIds } from '../backend/submission/service-request.model';
import { TEXTS } from '../core/texts/text-table';
import { CertificateContract, CertificateEntry, CertificatePerson } from './certificate.model';

/**
 * Texts for display only; whether a tariff is full coverage is decided by its type.
 */
const { VV: FULL_COVERAGE, ZV: SUPPLEMENTARY } = TEXTS.requestCertificate;

/** What the user has entered for one certificate. */
interface CertificateRequest {
  permission: string;
  contractNumber: string;
  /** Not for certificates of a whole contract. */
  personNumber?: number;
  name?: string;
  /** "DD.MM.YYYY", or a year alone. */
  date?: string;
}

/** Which certificates the contracts allow, as rows to tick, and the requests that come of them. */
@Injectable({ providedIn: 'root' })
export class CertificateHelper {
  static readonly COMPONENT_NAME = 'CertificateHelper';

  private readonly healthContracts = inject(HealthContractHandlerService);

  /** One row for each real person who may have one of the certificates, whichever contracts allow it. */
  getPersonData(contracts: HealthContract[], ids: readonly string[]): CertificatePerson[] {
    // A Map keeps the order of first insertion, and setting a key again does not move it. Persons
    // thus stay in the order in which they first turn up with a permission.
    const persons = new Map<string, CertificatePerson>();
    for (const contract of contracts) {
      for (const party of contract.insuredParties ?? []) {
        if (hasAnyMatchingPermission(party.permissions, ids)) {
          const { name, dateOfBirth } = party.insuredPerson;
          // Built from the name in the contract, not the known name. The date of birth keeps
          // namesakes apart.
          const key = `${name} ${dateOfBirth}`;
          // The known name is looked up once, through the first contract that allows a
          // certificate; later contracts only add rows.
          const person = persons.get(key) ?? { name, realName: this.getRealName(contract, party), contracts: [] };
          persons.set(key, { ...person, contracts: [...person.contracts, createPersonRow(contract, party, ids)] });
        }
      }
    }
    return [...persons.values()];
  }

  /**
   * Here the permissions of the contract count, not those of its parties. The person number 0
   * stands for the contract as a whole and becomes null in the request.
   */
  getContractData(contracts: HealthContract[], ids: readonly string[]): CertificateContract[] {
    return contracts
      .filter(({ permissions }) => hasAnyMatchingPermission(permissions, ids))
      .map(({ contractNumber, insuredParties = [], permissions }) => ({
        name: hasFullCoverage(insuredParties) ? FULL_COVERAGE : SUPPLEMENTARY,
        contractNumber,
        personNumber: 0,
        selected: false,
        certificates: getCertificateData(permissions, ids),
      }));
  }

  hasFullInsurance(contracts: HealthContract[]): boolean {
    return contracts.some(({ insuredParties = [] }) => hasFullCoverage(insuredParties));
  }

  createServiceRequestForPermission(request: CertificateRequest): NewServiceRequest {
    const { permission, contractNumber, personNumber, name } = request;
    // When there is no date, the key is left out of the request instead of being sent as
    // undefined.
    const date = getDate(request);
    return {
      permissionId: permission,
      requestData: {
        ...(date && { date }),
        contractId: contractNumber,
        personNumber: personNumber ? String(personNumber) : null,
        name: name || null,
      },
    };
  }

  /** One for each ticked contract. */
  createServiceRequestsForPersons(permission: string, persons: CertificatePerson[]): NewServiceRequest[] {
    // The request carries the known name, not the one in the contract. No date is passed on, so
    // this suits only kinds whose date comes from the current day or that have none. Without a
    // ticked contract the list is empty.
    return persons.flatMap(({ realName: name, contracts }) =>
      contracts
        .filter(({ selected }) => selected)
        .map(({ contractNumber, personNumber }) =>
          this.createServiceRequestForPermission({ permission, contractNumber, personNumber, name }),
        ),
    );
  }

  private getRealName({ contractNumber }: HealthContract, party: InsuredParty): string {
    // An empty known name falls back to the one in the contract as well, hence || and not ??.
    return this.healthContracts.getPersonOfParty(contractNumber, party).name || party.insuredPerson.name;
  }
}

function createPersonRow({ contractNumber }: HealthContract, party: InsuredParty, ids: readonly string[]): CertificateContract {
  return {
    name: getContractNameForPermission(party.tariffList),
    contractNumber,
    personNumber: party.personNumber,
    selected: false,
    certificates: getCertificateData(party.permissions, ids),
  };
}

function hasAnyMatchingPermission(permissions: ContractPermission[] | undefined, ids: readonly string[]): boolean {
  // Missing permissions count as none.
  return !!permissions?.some(({ id }) => ids.includes(id));
}

/** In the order of the ids. */
function getCertificateData(permissions: ContractPermission[] | undefined, ids: readonly string[]): CertificateEntry[] {
  // Going through the ids and not the permissions gives the wanted order, and lists a certificate
  // once even if the permission occurs twice.
  return ids
    .filter(permission => hasAnyMatchingPermission(permissions, [permission]))
    .map(permission => ({ permission, selected: false, stringValue: '', numberValue: undefined, date: undefined }));
}

function hasFullCoverage(parties: InsuredParty[]): boolean {
  return parties.some(({ tariffList }) => tariffList?.some(({ type }) => type === 'VV'));
}

/** A single tariff gives its own label. */
function getContractNameForPermission(tariffs: Tariff[] = []): string {
  // Checked first, so one full tariff decides the name however many others there are.
  if (tariffs.some(({ type }) => type === 'VV')) {
    return FULL_COVERAGE;
  }
  // No tariff, several tariffs or an empty label all end in the general name.
  return (tariffs.length === 1 && tariffs[0]?.label) || SUPPLEMENTARY;
}

/** From which day on, or for which year, a certificate of this kind holds. */
function getDate({ permission, date }: CertificateRequest): string | undefined {
  // The day in the device's time zone, which matters around the turn of a month or year.
  const today = new Date();
  switch (permission) {
    case RequestTypeIds.UNIVERSITY:
    case RequestTypeIds.ABROAD:
      return `01.01.${today.getFullYear()}`;
    case RequestTypeIds.INSURANCE_POLICY:
      // The first of next month. Month 12 rolls over: on 15 December 2026 this gives 01.01.2027.
      // Day 1 is fixed because keeping a 31 could skip a short month.
      return formatDate(new Date(today.getFullYear(), today.getMonth() + 1, 1), 'DD.MM.YYYY');
    case RequestTypeIds.TAX_OFFICE:
    case RequestTypeIds.TAX_OFFICE_FULL_COVERAGE:
    case RequestTypeIds.EMPLOYER_PAID_CONTRIBUTIONS:
      // The entry has to be a year alone here: "2024" becomes "01.01.2024".
      return `01.01.${date}`;
    case RequestTypeIds.EMPLOYER_PROVISIONAL:
    case RequestTypeIds.EMPLOYER_SUBSIDY:
      // The entry is a full date already and goes out unchanged.
      return date;
    default:
      return undefined;
  }
}
