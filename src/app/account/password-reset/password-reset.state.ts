/*
 * Keeps what the user types on the pages of the password reset. The form plugin writes into the
 * forms by their path, such as passwordReset.usernameDataForm, and PasswordResetHandlerService
 * reads their models when it builds a request. The actions empty a form or fill in the user name.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { FormState, untouchedForm, withValues } from '../../core/forms/form-state.model';
import {
  PreAllocateEmailInUsernameForm,
  ResetNewPasswordData,
  ResetResetPasswordNewDeviceData,
  ResetUnlockCodeData,
} from './password-reset.actions';

/** Who has forgotten the password on a device that is not registered proves to be the customer with these. */
export interface ResetPasswordNewDeviceData {
  insuranceNumber: string;
  firstName: string;
  lastName: string;
  dateOfBirth: string;
  /**
   * On an unregistered phone getAccount takes this as the account, unless it is already remembered
   * where a code has gone.
   */
  eMail: string;
}

/** The forms with which a forgotten password is replaced. Never stored: they hold the new one. */
export interface PasswordResetStateModel {
  unlockCodeDataForm: FormState<{ unlockCode: string }>;
  newPasswordDataForm: FormState<{ newPassword: string; newPasswordRepeat: string }>;
  usernameDataForm: FormState<{ username: string }>;
  /** Missing until its page has written it. */
  resetPasswordNewDeviceDataForm?: FormState<ResetPasswordNewDeviceData>;
}

type Context = StateContext<PasswordResetStateModel>;

/**
 * This constant and the next are both the default and the value after a reset, so an emptied form
 * equals one that was never filled in. The same object enters the state repeatedly and must not be
 * changed in place.
 */
const NO_UNLOCK_CODE = untouchedForm({ unlockCode: '' });
const NO_NEW_PASSWORD = untouchedForm({ newPassword: '', newPasswordRepeat: '' });

@State<PasswordResetStateModel>({
  name: 'passwordReset',
  defaults: {
    unlockCodeDataForm: NO_UNLOCK_CODE,
    newPasswordDataForm: NO_NEW_PASSWORD,
    usernameDataForm: untouchedForm({ username: '' }),
  },
})
@Injectable()
export class PasswordResetState {
  static readonly COMPONENT_NAME = 'PasswordResetState';

  @Selector() static unlockCodeDataForm(state: PasswordResetStateModel) {
    return state.unlockCodeDataForm;
  }
  @Selector() static unlockCodeDataFormModel(state: PasswordResetStateModel) {
    return state.unlockCodeDataForm.model;
  }
  @Selector() static newPasswordDataForm(state: PasswordResetStateModel) {
    return state.newPasswordDataForm;
  }
  @Selector() static newPasswordDataFormModel(state: PasswordResetStateModel) {
    return state.newPasswordDataForm.model;
  }
  @Selector() static usernameDataForm(state: PasswordResetStateModel) {
    return state.usernameDataForm;
  }
  @Selector() static usernameDataFormModel(state: PasswordResetStateModel) {
    return state.usernameDataForm.model;
  }
  @Selector() static resetPasswordNewDeviceDataForm(state: PasswordResetStateModel) {
    return state.resetPasswordNewDeviceDataForm;
  }
  @Selector() static resetPasswordNewDeviceDataFormModel(state: PasswordResetStateModel) {
    // Undefined before the page has written the form and after its reset, so callers need ?. as
    // well.
    return state.resetPasswordNewDeviceDataForm?.model;
  }

  @Action(ResetNewPasswordData) resetNewPassword(context: Context) {
    context.patchState({ newPasswordDataForm: NO_NEW_PASSWORD });
  }
  @Action(ResetUnlockCodeData) resetUnlockCode(context: Context) {
    context.patchState({ unlockCodeDataForm: NO_UNLOCK_CODE });
  }
  @Action(ResetResetPasswordNewDeviceData) resetNewDevice(context: Context) {
    // With the form gone, getAccount falls back to the stored address.
    context.patchState({ resetPasswordNewDeviceDataForm: undefined });
  }
  @Action(PreAllocateEmailInUsernameForm) setUsername(context: Context, { eMail }: PreAllocateEmailInUsernameForm) {
    // An empty address is a valid value: it removes a name given earlier, and getUsername then
    // turns to the login form.
    context.patchState({ usernameDataForm: withValues(context.getState().usernameDataForm, { username: eMail }) });
  }
}
