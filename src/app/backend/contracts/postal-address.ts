import { escapeMarkup } from '../../core/texts/markup';
import { PartnerAddress } from './contracts.model';
import { countryCodes } from './countries';

/** The address as it stands on a letter, as mark-up. Germany goes without saying. */
export function createAddressHTMLString(address: Partial<PartnerAddress> | undefined): string {
  const { strasse, adresszusatz, plz, ort, laenderkennzeichen } = address ?? {};
  const country = laenderkennzeichen !== 'D' && countryCodes.find(({ key }) => key === laenderkennzeichen)?.value;
  const place = [plz, ort].filter(Boolean).join(' ');
  return [strasse, adresszusatz, place, country].flatMap(line => (line ? escapeMarkup(line) : [])).join('<br/>');
}
