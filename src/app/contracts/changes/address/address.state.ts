/*
 * Holds the address form together with the result of the last address check, so that the page and
 * the confirmation card can share them. The form model is filled by the form binding as the user
 * types, and by an action when an address is loaded or confirmed. Suggestions and error code are
 * written after a check and read as snapshots by the card. A reset brings all of it back to the
 * defaults.
 */
import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { PartnerAddress } from '../../../backend/contracts/contracts.model';
import { FormState, untouchedForm } from '../../../core/forms/form-state.model';
import { Logger } from '../../../core/logging/logger';
import { PreAllocateAddressInForm, ResetAddressFormData, SetAddressCheckError, SetAddressSuggestions } from './address.actions';

interface AddressStateModel {
  /**
   * The page binds its form by the path 'address.changeAddressDataForm', so this property and the
   * name of the state can only be renamed together with that path.
   */
  changeAddressDataForm: FormState<PartnerAddress>;
  /** What the last check takes for the address that was meant. */
  addressSuggestions: PartnerAddress[];
  /** Empty or missing when the last check has found nothing wrong. */
  addressCheckError?: string;
}

type Context = StateContext<AddressStateModel>;

const DEFAULTS: AddressStateModel = {
  changeAddressDataForm: untouchedForm({ strasse: '', plz: '', ort: '', laenderkennzeichen: '', adresszusatz: '' }),
  addressSuggestions: [],
};

/** What the user enters while somebody moves, and what the insurer says about it. Each visit of the page begins anew. */
@State<AddressStateModel>({ name: 'address', defaults: DEFAULTS })
@Injectable()
export class AddressState {
  static readonly COMPONENT_NAME = 'AddressState';

  private readonly logger = inject(Logger);

  @Selector() static changeAddressDataForm(state: AddressStateModel) {
    return state.changeAddressDataForm;
  }
  @Selector() static changeAddressDataFormModel(state: AddressStateModel) {
    return state.changeAddressDataForm.model;
  }
  @Selector() static getAddressSuggestions(state: AddressStateModel) {
    return state.addressSuggestions;
  }
  @Selector() static getAddressCheckError(state: AddressStateModel) {
    return state.addressCheckError;
  }

  @Action(PreAllocateAddressInForm) preAllocateAddressInForm(context: Context, { value }: PreAllocateAddressInForm) {
    this.log('preAllocateAddressInForm', value);
    // Only the model is replaced, as a whole; the spread keeps whatever else the form state
    // records.
    context.patchState({ changeAddressDataForm: { ...context.getState().changeAddressDataForm, model: value } });
  }
  @Action(ResetAddressFormData) resetAddressFormData(context: Context) {
    this.log('resetAddressFormData');
    // Replaces the whole state instead of patching it. DEFAULTS has no addressCheckError, so a
    // patch with it would leave the code of an earlier check in place.
    context.setState(DEFAULTS);
  }
  @Action(SetAddressSuggestions) setAddressSuggestions(context: Context, { value }: SetAddressSuggestions) {
    this.log('setAddressSuggestions', value);
    // Takes the place of the earlier suggestions, so an empty list clears them.
    context.patchState({ addressSuggestions: value });
  }
  @Action(SetAddressCheckError) setAddressCheckResult(context: Context, { value }: SetAddressCheckError) {
    this.log('setAddressCheckResult', value);
    context.patchState({ addressCheckError: value });
  }

  private log(...values: unknown[]): void {
    this.logger.log(AddressState.COMPONENT_NAME, ...values);
  }
}
