import { HealthContract, InsuredParty, ReducedPerson, Tariff } from '../../backend/contracts/contracts.model';
import { isFullCoverage } from '../../contracts/tariffs/full-coverage';
import { escapeMarkup } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';

const { VV: FULL_COVERAGE, ZV: SUPPLEMENTARY } = TEXTS.requestCertificate;
const MOST_ITEMS = 5;

/** Nothing for a tariff that comes without a type. */
function nameOfType({ type }: Tariff): string | undefined {
  return type && TEXTS.requestCertificate[type];
}

/** The kind of cover that a party has; a supplementary one without a name of its own is just that. */
function nameOfCover({ tariffList }: InsuredParty): string {
  if (!tariffList) {
    return TEXTS.recordSubmission.expiredContract;
  }
  if (tariffList.some(isFullCoverage)) {
    return FULL_COVERAGE;
  }
  const [tariff] = tariffList;
  return (tariffList.length === 1 && tariff && nameOfType(tariff)) || SUPPLEMENTARY;
}

/** Full cover of one party names the whole contract; otherwise the parties have to agree. */
export function getContractName(parties: InsuredParty[] | undefined): string {
  const names = new Set((parties ?? []).map(nameOfCover));
  const [name] = names;
  return names.has(FULL_COVERAGE) ? FULL_COVERAGE : (names.size === 1 && name) || SUPPLEMENTARY;
}

export function getContractNameForParty({ contractNumber, insuredParties }: HealthContract, person: ReducedPerson): string {
  const personNumber = person.contracts.find(contract => contract.contractNumber === contractNumber)?.personNumber;
  return getContractName(insuredParties?.filter(party => party.personNumber === personNumber));
}

function describeTariff(tariff: Tariff): string {
  const type = nameOfType(tariff) ?? (isFullCoverage(tariff) ? FULL_COVERAGE : undefined);
  return [type, escapeMarkup(tariff.name)].filter(Boolean).join(' ');
}

/** A list in mark-up of what the contract holds. */
export function getContractTariffInfo(parties: InsuredParty[] | undefined): string {
  const { infoBoxStart, infoBoxEnd } = TEXTS.recordSubmission.selectContractNumber;
  const items = [...new Set((parties ?? []).flatMap(({ tariffList }) => tariffList ?? []).map(describeTariff))];
  const shown = items.length > MOST_ITEMS ? [...items.slice(0, MOST_ITEMS - 1), ' ...'] : items;
  return infoBoxStart + shown.join('</li><li>') + infoBoxEnd;
}
