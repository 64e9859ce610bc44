/*
 * Holds what the customer has entered on the registration pages as one NGXS state, each step as a
 * form state with its values under model. Pages bind their forms to its parts by path, as the
 * terms consent does with consentAppForm, while UserRegistrationHandlerService reads the models as
 * snapshots when it builds its requests. Three actions change it from code: one presets the
 * biometric login, one empties the passwords and one puts the forms back to their defaults. The
 * consentEvkForm stands apart: it has no default, and the reset leaves it as it is.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { FormState, untouchedForm, withValues } from '../../core/forms/form-state.model';
import { ForgetRegistrationPassword, ResetRegistrationForms, SetBiometricLoginPresetForAccountData } from './user-registration.actions';

/**
 * createLoginDto trims eMail and password when it reads them, so the entries in here may still
 * have spaces around them.
 */
interface AccountData {
  eMail: string;
  eMailRepeat: string;
  password: string;
  passwordRepeat: string;
  biometricLoginPreset: boolean;
}

/**
 * The steps in which an account is opened, and the consents that are asked for later too. Who comes back finds the
 * earlier entries, until the account is open or the app is closed. Never stored: they hold the password.
 */
export interface UserRegistrationStateModel {
  userDataForm: FormState<{ insuranceNumber: string; firstName: string; lastName: string; dateOfBirth: string }>;
  accountDataForm: FormState<AccountData>;
  consentAppForm: FormState<{ consentAppAccepted: boolean }>;
  consentNpsForm: FormState<{ consentNpsAccepted: boolean }>;
  /** Missing until its page has written it. */
  consentEvkForm?: FormState<{ consentEvkAccepted: boolean }>;
}

/**
 * Serves as the defaults and as the patch of the reset, so a form that is added here is also
 * emptied when the registration ends.
 */
const EMPTY: UserRegistrationStateModel = {
  userDataForm: untouchedForm({ insuranceNumber: '', firstName: '', lastName: '', dateOfBirth: '' }),
  accountDataForm: untouchedForm({ eMail: '', eMailRepeat: '', password: '', passwordRepeat: '', biometricLoginPreset: false }),
  consentAppForm: untouchedForm({ consentAppAccepted: false }),
  consentNpsForm: untouchedForm({ consentNpsAccepted: false }),
};

/**
 * The name is the first part of form paths such as 'userRegistration.consentAppForm'. Whoever
 * renames it must change those strings too, as the compiler does not connect them.
 */
@State<UserRegistrationStateModel>({ name: 'userRegistration', defaults: EMPTY })
@Injectable()
export class UserRegistrationState {
  static readonly COMPONENT_NAME = 'UserRegistrationState';

  @Selector() static userDataForm(state: UserRegistrationStateModel) {
    return state.userDataForm;
  }
  @Selector() static userDataFormModel(state: UserRegistrationStateModel) {
    return state.userDataForm.model;
  }
  @Selector() static accountDataForm(state: UserRegistrationStateModel) {
    return state.accountDataForm;
  }
  @Selector() static accountDataFormModel(state: UserRegistrationStateModel) {
    return state.accountDataForm.model;
  }
  @Selector() static consentAppForm(state: UserRegistrationStateModel) {
    return state.consentAppForm;
  }
  @Selector() static consentAppFormModel(state: UserRegistrationStateModel) {
    return state.consentAppForm.model;
  }
  @Selector() static consentNpsForm(state: UserRegistrationStateModel) {
    return state.consentNpsForm;
  }
  @Selector() static consentNpsFormModel(state: UserRegistrationStateModel) {
    return state.consentNpsForm.model;
  }
  @Selector() static consentEvkForm(state: UserRegistrationStateModel) {
    return state.consentEvkForm;
  }
  /**
   * Undefined until the form exists, so callers must tell "not asked yet" from a consent that was
   * declined.
   */
  @Selector() static consentEvkFormModel(state: UserRegistrationStateModel) {
    return state.consentEvkForm?.model;
  }

  @Action(SetBiometricLoginPresetForAccountData)
  setBiometricLoginPreset(
    context: StateContext<UserRegistrationStateModel>,
    { biometricLoginPreset }: SetBiometricLoginPresetForAccountData,
  ) {
    // patchState replaces accountDataForm as a whole. The present form therefore goes through
    // withValues: a patch with the preset alone would lose the e-mail address and the passwords.
    context.patchState({ accountDataForm: withValues(context.getState().accountDataForm, { biometricLoginPreset }) });
  }

  @Action(ForgetRegistrationPassword) forgetPassword(context: StateContext<UserRegistrationStateModel>) {
    const { accountDataForm } = context.getState();
    // Both fields go together, since a repeat that was left behind would still hold the password.
    context.patchState({ accountDataForm: withValues(accountDataForm, { password: '', passwordRepeat: '' }) });
  }
  @Action(ResetRegistrationForms) resetForms(context: StateContext<UserRegistrationStateModel>) {
    // patchState merges only the top level: the four forms in EMPTY are replaced, and a
    // consentEvkForm that has been written survives because EMPTY has no such key. With setState
    // it would be lost.
    context.patchState(EMPTY);
  }
}
