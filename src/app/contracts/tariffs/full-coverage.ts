import { Tariff } from '../../backend/contracts/contracts.model';

/** Full coverage may come without a type; its name then begins with "ST". */
export function isFullCoverage({ type, name }: Tariff): boolean {
  return type === 'VV' || (!type && name.startsWith('ST'));
}
