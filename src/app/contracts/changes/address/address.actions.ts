import { PartnerAddress } from '../../../backend/contracts/contracts.model';

export class PreAllocateAddressInForm {
  static readonly type = '[ADDRESS]: PreAllocateAddressInForm';
  constructor(readonly value: PartnerAddress) {}
}
/** The form, and with it what the check has said. */
export class ResetAddressFormData {
  static readonly type = '[ADDRESS]: ResetAddressFormData';
}
export class SetAddressSuggestions {
  static readonly type = '[ADDRESS]: SetAddressSuggestions';
  constructor(readonly value: PartnerAddress[]) {}
}
/** Empty for a good address. */
export class SetAddressCheckError {
  static readonly type = '[ADDRESS]: SetAddressCheckError';
  constructor(readonly value: string) {}
}
