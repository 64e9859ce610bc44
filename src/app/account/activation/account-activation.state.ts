/*
 * Keeps two forms in one NGXS state, so that their values can be read and changed from outside the
 * pages that show them. The form plugin writes what is entered under the path of each form,
 * actions clear the code or preset the consents, and selectors hand out either a whole form or its
 * model. Each action replaces one form and leaves the other as it is.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { FormState, untouchedForm, withValues } from '../../core/forms/form-state.model';
import { ClearForm, PresetConsentInForm } from './account-activation.actions';

/** The activation code from the letter, and the consents that are asked for after it and in the menu. */
export interface AccountActivationStateModel {
  accountActivationForm: FormState<{ activationCode: string }>;
  consentDocumentsForm: FormState<{ consentDocumentsAccepted: boolean; consentDseAccepted: boolean }>;
}

type Context = StateContext<AccountActivationStateModel>;

/**
 * Serves both as the state at the start and as the source for clearing the code.
 */
const EMPTY: AccountActivationStateModel = {
  accountActivationForm: untouchedForm({ activationCode: '' }),
  consentDocumentsForm: untouchedForm({ consentDocumentsAccepted: false, consentDseAccepted: false }),
};

@State<AccountActivationStateModel>({ name: 'accountActivation', defaults: EMPTY })
@Injectable()
export class AccountActivationState {
  static readonly COMPONENT_NAME = 'AccountActivationState';

  @Selector() static accountActivationForm(state: AccountActivationStateModel) {
    return state.accountActivationForm;
  }
  @Selector() static accountActivationFormModel(state: AccountActivationStateModel) {
    return state.accountActivationForm.model;
  }
  @Selector() static consentDocumentsForm(state: AccountActivationStateModel) {
    return state.consentDocumentsForm;
  }
  @Selector() static consentDocumentsFormModel(state: AccountActivationStateModel) {
    return state.consentDocumentsForm.model;
  }

  /**
   * Puts back the whole untouched form, not just an empty code.
   */
  @Action(ClearForm) clearForm(context: Context) {
    context.patchState({ accountActivationForm: EMPTY.accountActivationForm });
  }
  @Action(PresetConsentInForm)
  presetConsent(context: Context, { consentDocumentsGiven, consentDseGiven }: PresetConsentInForm) {
    const given = { consentDocumentsAccepted: consentDocumentsGiven, consentDseAccepted: consentDseGiven };
    // Builds on the current form and overwrites both consents, so a false also takes back a tick
    // set before.
    context.patchState({ consentDocumentsForm: withValues(context.getState().consentDocumentsForm, given) });
  }
}
