/**
 * A message without data, which NGXS knows by its type.
 */
export class ResetSelectContractNumberDataForm {
  static readonly type = '[SELCONTRACT]: ResetSelectContractNumberDataForm';
}
