import { Injectable } from '@angular/core';
import { Selector, State } from '@ngxs/store';
import { FormState, untouchedForm } from '../../core/forms/form-state.model';

export interface EgaRegistrationStateModel {
  consentEgaForm: FormState<{ consentAccepted: boolean }>;
}

/** Whoever has accepted the terms of the health record need not do it twice, until the app is closed. */
@State<EgaRegistrationStateModel>({ name: 'egaRegistration', defaults: { consentEgaForm: untouchedForm({ consentAccepted: false }) } })
@Injectable()
export class EgaRegistrationState {
  static readonly COMPONENT_NAME = 'EgaRegistrationState';

  @Selector() static consentEgaForm(state: EgaRegistrationStateModel) {
    return state.consentEgaForm;
  }
  @Selector() static consentEgaFormModel(state: EgaRegistrationStateModel) {
    return state.consentEgaForm.model;
  }
}
