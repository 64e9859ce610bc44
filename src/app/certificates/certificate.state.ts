/*
 * Keeps the six forms for requesting certificates in one NGXS state. Selectors hand out either a
 * whole form or its model alone. The action handlers reset a form, fill it with persons or
 * contracts, or move a selection, and they all pass their new values to one private method, which
 * logs them, merges them into the named form and patches the state. The selection for a stay
 * abroad works on the persons already stored, so that form has to be filled first for it to have
 * an effect.
 */
import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { FormState, untouchedForm, withValues } from '../core/forms/form-state.model';
import { Logger } from '../core/logging/logger';
import * as Certificates from './certificate.actions';
import { CertificateStateModel, ContractsData, PersonsData, TaxOfficeData } from './certificate.model';

type Context = StateContext<CertificateStateModel>;
/**
 * Limits the names that can be passed to change, so a misspelled form does not compile.
 */
type FormName = keyof CertificateStateModel;

/**
 * Serves as the starting model and again as the values of a reset. Three forms share this one
 * object, so it must not be modified in place.
 */
const NO_PERSONS: PersonsData = { persons: [] };
/**
 * Shared in the same way by the employer and the insurance policy form.
 */
const NO_CONTRACTS: ContractsData = { contracts: [] };
/**
 * The year is listed although it is undefined. A reset merges these values over the current model,
 * so without the key an old year such as '2025' would remain.
 */
const EMPTY_TAX_OFFICE: TaxOfficeData = { contracts: [], certificateYear: undefined };

/** The forms with which certificates are requested. They live until they are sent or given up, or the app is closed. */
@State<CertificateStateModel>({
  name: 'certificateState',
  defaults: {
    certificateAbroadDataForm: untouchedForm(NO_PERSONS),
    certificateEmployerDataForm: untouchedForm(NO_CONTRACTS),
    certificateValdoriaCardDataForm: untouchedForm(NO_PERSONS),
    certificateInsurancePolicyDataForm: untouchedForm(NO_CONTRACTS),
    certificateTaxOfficeDataForm: untouchedForm(EMPTY_TAX_OFFICE),
    certificateUniversityDataForm: untouchedForm(NO_PERSONS),
  },
})
@Injectable()
export class CertificateState {
  /**
   * Written out as a string, so log entries keep the name when a build shortens class names.
   */
  static readonly COMPONENT_NAME = 'CertificateState';

  private readonly logger = inject(Logger);

  @Selector() static certificateState(state: CertificateStateModel) {
    return state;
  }
  /**
   * Gives the form with its status, such as dirty, while the selector after it gives the values
   * alone; the other forms have the same pair.
   */
  @Selector() static certificateAbroadDataForm(state: CertificateStateModel) {
    return state.certificateAbroadDataForm;
  }
  @Selector() static certificateAbroadDataFormModel(state: CertificateStateModel) {
    return state.certificateAbroadDataForm.model;
  }
  @Selector() static certificateEmployerDataForm(state: CertificateStateModel) {
    return state.certificateEmployerDataForm;
  }
  @Selector() static certificateEmployerDataFormModel(state: CertificateStateModel) {
    return state.certificateEmployerDataForm.model;
  }
  @Selector() static certificateValdoriaCardDataForm(state: CertificateStateModel) {
    return state.certificateValdoriaCardDataForm;
  }
  @Selector() static certificateValdoriaCardDataFormModel(state: CertificateStateModel) {
    return state.certificateValdoriaCardDataForm.model;
  }
  @Selector() static certificateInsurancePolicyDataForm(state: CertificateStateModel) {
    return state.certificateInsurancePolicyDataForm;
  }
  @Selector() static certificateInsurancePolicyDataFormModel(state: CertificateStateModel) {
    return state.certificateInsurancePolicyDataForm.model;
  }
  @Selector() static certificateTaxOfficeDataForm(state: CertificateStateModel) {
    return state.certificateTaxOfficeDataForm;
  }
  @Selector() static certificateTaxOfficeDataFormModel(state: CertificateStateModel) {
    return state.certificateTaxOfficeDataForm.model;
  }
  @Selector() static certificateUniversityDataForm(state: CertificateStateModel) {
    return state.certificateUniversityDataForm;
  }
  @Selector() static certificateUniversityDataFormModel(state: CertificateStateModel) {
    return state.certificateUniversityDataForm.model;
  }

  /**
   * Merges the empty model over the current one and leaves the form's status as it is, so a dirty
   * form stays dirty. The other resets work the same way.
   */
  @Action(Certificates.ResetCertificateAbroadForm) resetCertificateAbroadForm(context: Context) {
    this.change(context, 'certificateAbroadDataForm', NO_PERSONS);
  }
  @Action(Certificates.ResetCertificateEmployerForm) resetCertificateEmployerForm(context: Context) {
    this.change(context, 'certificateEmployerDataForm', NO_CONTRACTS);
  }
  @Action(Certificates.ResetCertificateValdoriaCardForm) resetCertificateValdoriaCardForm(context: Context) {
    this.change(context, 'certificateValdoriaCardDataForm', NO_PERSONS);
  }
  @Action(Certificates.ResetCertificateInsurancePolicyForm) resetCertificateInsurancePolicyForm(context: Context) {
    this.change(context, 'certificateInsurancePolicyDataForm', NO_CONTRACTS);
  }
  /**
   * Needs its own empty model: NO_CONTRACTS would compile here too, but would leave the year in
   * place.
   */
  @Action(Certificates.ResetCertificateTaxOfficeForm) resetCertificateTaxOfficeForm(context: Context) {
    this.change(context, 'certificateTaxOfficeDataForm', EMPTY_TAX_OFFICE);
  }
  @Action(Certificates.ResetCertificateUniversityForm) resetCertificateUniversityForm(context: Context) {
    this.change(context, 'certificateUniversityDataForm', NO_PERSONS);
  }

  /**
   * The selected flags come with the persons handed over, so a row ticked in advance arrives in
   * the store ticked.
   */
  @Action(Certificates.PreAllocatePersonsInCertificateAbroadForm)
  preAllocatePersonsInCertificateAbroadForm(context: Context, { persons }: Certificates.PreAllocatePersonsInCertificateAbroadForm) {
    this.change(context, 'certificateAbroadDataForm', { persons });
  }
  @Action(Certificates.PreAllocateContractsInCertificateEmployerForm)
  preAllocateContractsInCertificateEmployerForm(
    context: Context,
    { contracts }: Certificates.PreAllocateContractsInCertificateEmployerForm,
  ) {
    this.change(context, 'certificateEmployerDataForm', { contracts });
  }
  @Action(Certificates.PreAllocatePersonsInCertificateValdoriaCardForm)
  preAllocatePersonsInCertificateValdoriaCardForm(
    context: Context,
    { persons }: Certificates.PreAllocatePersonsInCertificateValdoriaCardForm,
  ) {
    this.change(context, 'certificateValdoriaCardDataForm', { persons });
  }
  @Action(Certificates.PreAllocateContractsInCertificateInsurancePolicyForm)
  preAllocateContractsInCertificateInsurancePolicyForm(
    context: Context,
    { contracts }: Certificates.PreAllocateContractsInCertificateInsurancePolicyForm,
  ) {
    this.change(context, 'certificateInsurancePolicyDataForm', { contracts });
  }
  /**
   * Passes the contracts alone, which keeps a year that was already entered.
   */
  @Action(Certificates.PreAllocateContractsInCertificateTaxOfficeForm)
  preAllocateContractsInCertificateTaxOfficeForm(
    context: Context,
    { contracts }: Certificates.PreAllocateContractsInCertificateTaxOfficeForm,
  ) {
    this.change(context, 'certificateTaxOfficeDataForm', { contracts });
  }
  @Action(Certificates.PreAllocatePersonsInCertificateUniversityForm)
  preAllocatePersonsInCertificateUniversityForm(context: Context, { persons }: Certificates.PreAllocatePersonsInCertificateUniversityForm) {
    this.change(context, 'certificateUniversityDataForm', { persons });
  }

  /**
   * Leaves the person with a single selected contract. With contract 2 selected and contractIndex
   * 0, contract 1 becomes selected and contract 2 is cleared. A personIndex that fits nobody
   * changes no person, but a contractIndex that fits no contract clears all of that person's
   * selections.
   */
  @Action(Certificates.SetSelectionOfAbroadContract)
  setSelectionOfAbroadContract(context: Context, { personIndex, contractIndex }: Certificates.SetSelectionOfAbroadContract) {
    // Builds new arrays and objects, since NGXS state must not be changed in place.
    const persons = context.getState().certificateAbroadDataForm.model.persons.map((person, index) => {
      // Compares places and not contract numbers, so the rows in the store must be in the same
      // order as those the indices were taken from.
      const contracts = person.contracts.map((contract, place) => ({ ...contract, selected: place === contractIndex }));
      return index === personIndex ? { ...person, contracts } : person;
    });
    this.change(context, 'certificateAbroadDataForm', { persons });
  }

  /**
   * The type parameter ties the values to the model of the named form, so persons cannot be
   * written into a form that holds contracts.
   */
  private change<Name extends FormName>(context: Context, name: Name, values: Partial<CertificateStateModel[Name]['model']>): void {
    // The exact model type is given up here; the signature has already checked that the values fit
    // the name.
    const form: FormState<object> = context.getState()[name];
    // Logged before the patch, while form.model still holds the old values, so the entry shows
    // both new and old.
    this.logger.log(CertificateState.COMPONENT_NAME, name, values, form.model);
    // The computed key patches this form only, and the other five keep their objects.
    context.patchState({ [name]: withValues(form, values) });
  }
}
