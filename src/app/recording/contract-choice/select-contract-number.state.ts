/*
 * Holds the form data of the contract choice: the contracts offered, the selected radio and the
 * fields for an adviser's customer. One action turns backend contracts into selectable ones, the
 * other puts back the empty values. Both go through setValues, which starts from the current form
 * state, and the page reads the result through the model selector.
 */
import { Injectable, Injector, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { HealthContract, InsuredParty } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { untouchedForm, withValues } from '../../core/forms/form-state.model';
import { getContractName } from './contract-names';
import * as Choice from './select-contract-number.actions';
import { SelectContractNumberData, SelectContractNumberStateModel } from './select-contract-number.model';
import { toSelectableContract } from './selectable-contracts';

type Context = StateContext<SelectContractNumberStateModel>;

/**
 * Lists each field, selectedPerson too, because reset hands over this object as the values to set.
 */
const NO_DATA: SelectContractNumberData = {
  contracts: [],
  expiredContracts: [],
  selectedPerson: undefined,
  vBCustomerContractNumber: '',
  vBCustomerChristianName: '',
  vBCustomerFamilyName: '',
};

/** The contracts and persons among which the user chooses before recording. */
@State<SelectContractNumberStateModel>({
  name: 'selectContractNumberState',
  defaults: { selectContractNumberDataForm: untouchedForm(NO_DATA) },
})
@Injectable()
export class SelectContractNumberState {
  static readonly COMPONENT_NAME = 'SelectContractNumberState';

  static readonly getContractName = getContractName;

  /**
   * The contract handler is fetched through this when a name is needed, so creating the state does
   * not yet create the handler.
   */
  private readonly injector = inject(Injector);

  @Selector() static selectContractNumberState(state: SelectContractNumberStateModel) {
    return state;
  }
  @Selector() static selectContractNumberDataForm(state: SelectContractNumberStateModel) {
    return state.selectContractNumberDataForm;
  }
  @Selector() static selectContractNumberDataFormModel(state: SelectContractNumberStateModel) {
    return state.selectContractNumberDataForm.model;
  }

  @Action(Choice.ResetSelectContractNumberDataForm) reset(context: Context) {
    this.setValues(context, NO_DATA);
  }
  @Action(Choice.PreAllocateDataInSelectContractNumberDataForm)
  preAllocate(context: Context, { contracts, expiredContracts }: Choice.PreAllocateDataInSelectContractNumberDataForm) {
    // Active contracts get their names looked up, expired ones keep those in the contract.
    // Selection and customer fields are not among the values set.
    this.setValues(context, {
      contracts: contracts.map(contract => toSelectableContract(contract, party => this.nameInLetters(contract, party))),
      expiredContracts: expiredContracts.map(contract => toSelectableContract(contract)),
    });
  }

  /** With the titles, which contracts leave out. */
  private nameInLetters({ contractNumber }: HealthContract, { personNumber, insuredPerson }: InsuredParty): string {
    const persons = this.injector.get(HealthContractHandlerService);
    // Without known persons the second call is left out and the result is undefined.
    const known = persons.getAllInsuredPersons() && persons.getReducedPerson(contractNumber, personNumber);
    // An empty name counts as unknown too: "Dr. Mara Albrecht" is taken when found, while "" gives
    // way to the name in the contract.
    return known?.name || insuredPerson.name;
  }

  private setValues(context: Context, values: Partial<SelectContractNumberData>): void {
    context.patchState({ selectContractNumberDataForm: withValues(context.getState().selectContractNumberDataForm, values) });
  }
}
