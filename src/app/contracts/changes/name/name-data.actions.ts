/*
 * The two NGXS actions for the name form: one fills its model, the other restores the defaults.
 */
import { NewPartnerName } from '../../../backend/customer/partner.model';

export class PreAllocateNameDataInForm {
  static readonly type = '[NAMEDATA]: PreAllocateNameDataInForm';
  constructor(readonly value: NewPartnerName) {}
}
export class ResetNameDataFormData {
  static readonly type = '[NAMEDATA]: ResetNameDataFormData';
}
