import { PartnerAddress } from '../contracts/contracts.model';

/** "VN" policy holder, "VPE" insured person. */
export type PartnerRole = 'VN' | 'VPE';

export interface NewPartnerName {
  /** Noble title. */
  adelstitel?: string;
  /** Academic title. */
  doktortitel?: string;
  vorname: string;
  nachname: string;
}

export interface PartnerName extends NewPartnerName {
  geburtsdatum?: string;
  /** "M" male; anything else counts as female. */
  geschlecht?: string;
}

type AddressRemark = 'OK_withAlternative' | 'OK_withoutAlternative' | 'ADRESSE_001' | 'ADRESSE_002' | 'ADRESSE_003' | 'ADRESSE_999';

export interface AddressCheckResult {
  /** Addresses that were probably meant. */
  vorschlaege: PartnerAddress[];
  /** Empty when the address is good. */
  errorCode: AddressRemark | '';
}
