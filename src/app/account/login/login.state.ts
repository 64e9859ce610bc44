/*
 * Holds the two login forms in the store, one for address and password and one for the code. Pages
 * select either a whole form state or just its model. The actions change single values: those for
 * address and password go through fillAccountData, the one for the code patches its own form, so
 * that resetting one form does not touch the other.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { untouchedForm, withValues } from '../../core/forms/form-state.model';
import { PreAllocateEmailInLoginForm, ResetLoginForm, ResetLoginTanForm, SetPasswordInLoginForm } from './login.actions';
import { LoginAccountData, LoginStateModel } from './login.model';

type Context = StateContext<LoginStateModel>;

@State<LoginStateModel>({
  name: 'login',
  defaults: {
    loginAccountDataForm: untouchedForm({ eMail: '', password: '' }),
    loginTanDataForm: untouchedForm({ tan: '' }),
  },
})
@Injectable()
export class LoginState {
  static readonly COMPONENT_NAME = 'LoginState';

  @Selector() static loginAccountDataForm(state: LoginStateModel) {
    return state.loginAccountDataForm;
  }
  @Selector() static loginAccountDataFormModel(state: LoginStateModel) {
    return state.loginAccountDataForm.model;
  }
  @Selector() static loginTanDataForm(state: LoginStateModel) {
    return state.loginTanDataForm;
  }
  @Selector() static loginTanDataFormModel(state: LoginStateModel) {
    return state.loginTanDataForm.model;
  }

  @Action(ResetLoginForm) resetLoginForm(context: Context) {
    this.fillAccountData(context, { eMail: '', password: '' });
  }
  @Action(PreAllocateEmailInLoginForm) setEMail(context: Context, { eMail }: PreAllocateEmailInLoginForm) {
    this.fillAccountData(context, { eMail });
  }
  @Action(SetPasswordInLoginForm) setPassword(context: Context, { password }: SetPasswordInLoginForm) {
    this.fillAccountData(context, { password });
  }
  @Action(ResetLoginTanForm) resetLoginTanForm(context: Context) {
    context.patchState({ loginTanDataForm: withValues(context.getState().loginTanDataForm, { tan: '' }) });
  }

  /**
   * patchState replaces the form state as a whole, so withValues has to start from the current
   * one. With { password: '' } the password is emptied while the address and the form's dirty
   * flag, status and errors stay.
   */
  private fillAccountData(context: Context, values: Partial<LoginAccountData>): void {
    context.patchState({ loginAccountDataForm: withValues(context.getState().loginAccountDataForm, values) });
  }
}
