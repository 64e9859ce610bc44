import { FormState } from '../../core/forms/form-state.model';

export interface LoginAccountData {
  eMail: string;
  password: string;
}

export interface LoginTanData {
  /** The six-digit code from the e-mail. */
  tan: string;
}

/** The forms of the login pages. Never stored: they hold the password. */
export interface LoginStateModel {
  loginAccountDataForm: FormState<LoginAccountData>;
  loginTanDataForm: FormState<LoginTanData>;
}
