/*
 * Keeps the two forms of the device registration in the store, from where the handler service
 * reads the account data and the code for its requests. Forms are written by paths such as
 * deviceRegistration.tanDataForm, so the name of the state and those of its forms must stay in
 * step with them. The actions preset single values or empty both forms.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { FormState, untouchedForm, withValues } from '../../core/forms/form-state.model';
import {
  PresetUsernameForAccountUserData,
  ResetDeviceRegistrationState,
  SetBiometricLoginPresetForTanRedeem,
} from './device-registration.actions';

/** The forms with which an account comes to a new phone. Never stored: they hold the password. */
export interface DeviceRegistrationStateModel {
  accountUserDataForm: FormState<{ insuranceNumber: string; eMail: string; password: string }>;
  tanDataForm: FormState<{ tan: string; biometricLoginPreset: boolean }>;
}

type Context = StateContext<DeviceRegistrationStateModel>;

/**
 * Both the start and the target of a reset. The same object is used each time, so it must not be
 * changed in place.
 */
const EMPTY: DeviceRegistrationStateModel = {
  accountUserDataForm: untouchedForm({ insuranceNumber: '', eMail: '', password: '' }),
  tanDataForm: untouchedForm({ tan: '', biometricLoginPreset: false }),
};

@State<DeviceRegistrationStateModel>({ name: 'deviceRegistration', defaults: EMPTY })
@Injectable()
export class DeviceRegistrationState {
  static readonly COMPONENT_NAME = 'DeviceRegistrationState';

  @Selector() static accountUserDataForm(state: DeviceRegistrationStateModel) {
    return state.accountUserDataForm;
  }
  @Selector() static accountUserDataFormModel(state: DeviceRegistrationStateModel) {
    return state.accountUserDataForm.model;
  }
  @Selector() static tanDataForm(state: DeviceRegistrationStateModel) {
    return state.tanDataForm;
  }
  @Selector() static tanDataFormModel(state: DeviceRegistrationStateModel) {
    return state.tanDataForm.model;
  }

  @Action(SetBiometricLoginPresetForTanRedeem)
  setBiometricLoginPreset(context: Context, { biometricLoginPreset }: SetBiometricLoginPresetForTanRedeem) {
    // patchState replaces only this form; the account data stay as they are.
    context.patchState({ tanDataForm: withValues(context.getState().tanDataForm, { biometricLoginPreset }) });
  }
  @Action(PresetUsernameForAccountUserData) presetUsername(context: Context, { username }: PresetUsernameForAccountUserData) {
    context.patchState({ accountUserDataForm: withValues(context.getState().accountUserDataForm, { eMail: username }) });
  }
  @Action(ResetDeviceRegistrationState) reset(context: Context) {
    // Drops the typed password and code as well.
    context.setState(EMPTY);
  }
}
