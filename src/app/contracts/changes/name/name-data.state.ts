/*
 * Keeps the name form in the NGXS store, where pages can read it through the selectors, either as
 * the whole form or as its model alone. One action fills the model, the other puts the defaults
 * back.
 */
import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { NewPartnerName } from '../../../backend/customer/partner.model';
import { FormState, untouchedForm } from '../../../core/forms/form-state.model';
import { Logger } from '../../../core/logging/logger';
import { PreAllocateNameDataInForm, ResetNameDataFormData } from './name-data.actions';

interface NameDataStateModel {
  changeNameDataForm: FormState<NewPartnerName>;
}

type Context = StateContext<NameDataStateModel>;

/**
 * Serves as the initial state and as the target of a reset, so both give the same empty form.
 */
const DEFAULTS: NameDataStateModel = {
  changeNameDataForm: untouchedForm({ adelstitel: '', doktortitel: '', vorname: '', nachname: '' }),
};

/** What the user enters while somebody gets a new name. Each visit of the page begins anew. */
@State<NameDataStateModel>({ name: 'nameData', defaults: DEFAULTS })
@Injectable()
export class NameDataState {
  static readonly COMPONENT_NAME = 'NameDataState';

  private readonly logger = inject(Logger);

  @Selector() static changeNameDataForm(state: NameDataStateModel) {
    return state.changeNameDataForm;
  }
  @Selector() static changeNameDataFormModel(state: NameDataStateModel) {
    return state.changeNameDataForm.model;
  }

  @Action(PreAllocateNameDataInForm) preAllocateNameDataInForm(context: Context, { value }: PreAllocateNameDataInForm) {
    this.logger.log(NameDataState.COMPONENT_NAME, 'preAllocateNameDataInForm', value);
    // Exchanges the model only; the spread keeps the form's other fields. A new object is built
    // because NGXS state must not be mutated in place.
    context.patchState({ changeNameDataForm: { ...context.getState().changeNameDataForm, model: value } });
  }
  @Action(ResetNameDataFormData) resetNameDataFormData(context: Context) {
    this.logger.log(NameDataState.COMPONENT_NAME, 'resetNameDataFormData');
    // Replaces the whole state, so whatever else the form holds goes together with the names.
    context.setState(DEFAULTS);
  }
}
