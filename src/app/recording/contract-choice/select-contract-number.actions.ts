/*
 * Messages to the choice state: one empties its form data, the other brings the active and expired
 * contracts to fill it with.
 */
import { HealthContract } from '../../backend/contracts/contracts.model';

export class ResetSelectContractNumberDataForm {
  static readonly type = '[SELCONTRACT]: ResetSelectContractNumberDataForm';
}
export class PreAllocateDataInSelectContractNumberDataForm {
  static readonly type = '[SELCONTRACT]: PreAllocateDataInSelectContractNumberDataForm';
  constructor(
    readonly contracts: HealthContract[],
    readonly expiredContracts: HealthContract[],
  ) {}
}
