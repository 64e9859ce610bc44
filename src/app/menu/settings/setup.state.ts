/*
 * Holds the models of three settings forms in the store, each with the form plugin's status around
 * it. Actions that fill in a value merge it into one form's model and leave its other fields
 * alone; the two reset actions put back a whole untouched form. Selectors offer either the
 * complete form state or just its model. The five switches here are copies: changing them does not
 * change the app state, for which the page dispatches separate actions.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { FormState, untouchedForm, withValues } from '../../core/forms/form-state.model';
import * as Setup from './setup.actions';

/** The settings page's working copy of the preferences, which the app state keeps. */
export interface Presets {
  eMailPreset: boolean;
  biometricLoginPreset: boolean;
  automaticBarcodePreset: boolean;
  autoSnappingPreset: boolean;
  /** An adviser sends documents for customers. */
  vBSubmissionPreset: boolean;
  /** The adviser's code while it is being entered. */
  vBCode: string;
}

/**
 * The new e-mail address and password are each held twice, as first entry and repetition; nothing
 * in this state compares them.
 */
export interface ChangeUsernamePasswordData {
  newEMail: string;
  newEMailRepeat: string;
  newPassword: string;
  newPasswordRepeat: string;
  currentPassword: string;
}

/** The forms of the settings. Never stored: they hold passwords. */
export interface SetupStateModel {
  presetsForm: FormState<Presets>;
  changeUsernamePasswordDataForm: FormState<ChangeUsernamePasswordData>;
  checkPasswordDataForm: FormState<{ password: string }>;
}

type Context = StateContext<SetupStateModel>;

/**
 * Serves both as the start state and as the source for the resets. The same objects are put back
 * into the store, so they must never be changed in place.
 */
const EMPTY: SetupStateModel = {
  presetsForm: untouchedForm({
    eMailPreset: false,
    biometricLoginPreset: false,
    automaticBarcodePreset: false,
    autoSnappingPreset: false,
    vBSubmissionPreset: false,
    vBCode: '',
  }),
  changeUsernamePasswordDataForm: untouchedForm({
    newEMail: '',
    newEMailRepeat: '',
    newPassword: '',
    newPasswordRepeat: '',
    currentPassword: '',
  }),
  checkPasswordDataForm: untouchedForm({ password: '' }),
};

/**
 * The name is the first part of form paths such as "setup.presetsForm"; renaming it would cut the
 * forms off from their state.
 */
@State<SetupStateModel>({ name: 'setup', defaults: EMPTY })
@Injectable()
export class SetupState {
  static readonly COMPONENT_NAME = 'SetupState';

  /**
   * Inside a state class, a selector without arguments receives this state's own slice, not the
   * whole store.
   */
  @Selector() static presetsForm(state: SetupStateModel) {
    return state.presetsForm;
  }
  /**
   * The model selectors leave out dirty, status and errors, for readers who need only the values.
   */
  @Selector() static presetsFormModel(state: SetupStateModel) {
    return state.presetsForm.model;
  }
  @Selector() static changeUsernamePasswordDataForm(state: SetupStateModel) {
    return state.changeUsernamePasswordDataForm;
  }
  @Selector() static changeUsernamePasswordDataFormModel(state: SetupStateModel) {
    return state.changeUsernamePasswordDataForm.model;
  }
  @Selector() static changeUsernamePasswordDataFormNewUsername(state: SetupStateModel) {
    return state.changeUsernamePasswordDataForm.model.newEMail;
  }
  @Selector() static changeUsernamePasswordDataFormNewPassword(state: SetupStateModel) {
    return state.changeUsernamePasswordDataForm.model.newPassword;
  }
  @Selector() static changeUsernamePasswordDataFormCurrentPassword(state: SetupStateModel) {
    return state.changeUsernamePasswordDataForm.model.currentPassword;
  }
  @Selector() static checkPasswordDataForm(state: SetupStateModel) {
    return state.checkPasswordDataForm;
  }
  @Selector() static checkPasswordDataFormModel(state: SetupStateModel) {
    return state.checkPasswordDataForm.model;
  }

  @Action(Setup.PreAllocateEmailPresetInSetupForm)
  setEMailPreset(context: Context, { value }: Setup.PreAllocateEmailPresetInSetupForm) {
    this.fillPresets(context, { eMailPreset: value });
  }
  @Action(Setup.PreAllocateBiometricLoginPresetInSetupForm)
  setBiometricLoginPreset(context: Context, { value }: Setup.PreAllocateBiometricLoginPresetInSetupForm) {
    this.fillPresets(context, { biometricLoginPreset: value });
  }
  /**
   * Has the same effect on the form as the action above, but its payload is named
   * `biometricLoginPreset` instead of `value`.
   */
  @Action(Setup.SetBiometricLoginPresetForSetup)
  followBiometricLogin(context: Context, { biometricLoginPreset }: Setup.SetBiometricLoginPresetForSetup) {
    this.fillPresets(context, { biometricLoginPreset });
  }
  @Action(Setup.PreAllocateAutomaticBarcodePresetInSetupForm)
  setAutomaticBarcodePreset(context: Context, { value }: Setup.PreAllocateAutomaticBarcodePresetInSetupForm) {
    this.fillPresets(context, { automaticBarcodePreset: value });
  }
  @Action(Setup.PreAllocateAutoSnappingPresetInSetupForm)
  setAutoSnappingPreset(context: Context, { value }: Setup.PreAllocateAutoSnappingPresetInSetupForm) {
    this.fillPresets(context, { autoSnappingPreset: value });
  }
  @Action(Setup.PreAllocateVBSubmissionPresetInSetupForm)
  setVBSubmissionPreset(context: Context, { value }: Setup.PreAllocateVBSubmissionPresetInSetupForm) {
    this.fillPresets(context, { vBSubmissionPreset: value });
  }
  /**
   * Changes only the code; the adviser switch beside it keeps its value.
   */
  @Action(Setup.PreAllocateVBCodeInSetupForm) setVBCode(context: Context, { value }: Setup.PreAllocateVBCodeInSetupForm) {
    this.fillPresets(context, { vBCode: value });
  }

  @Action(Setup.PreAllocateCurrentPasswordInSetupForm)
  setCurrentPassword(context: Context, { value }: Setup.PreAllocateCurrentPasswordInSetupForm) {
    // The current form is read first, so a new e-mail address or password already typed survives
    // when the current password is filled in.
    const form = context.getState().changeUsernamePasswordDataForm;
    context.patchState({ changeUsernamePasswordDataForm: withValues(form, { currentPassword: value }) });
  }
  /**
   * Replaces the form as a whole, so the passwords go together with the dirty mark, status and
   * errors. Clearing the model alone would leave old errors on empty fields.
   */
  @Action(Setup.ResetChangeUsernamePasswordData) resetChangeForm(context: Context) {
    context.patchState({ changeUsernamePasswordDataForm: EMPTY.changeUsernamePasswordDataForm });
  }

  @Action(Setup.PreAllocatePasswordInCheckPasswordForm)
  setPasswordToCheck(context: Context, { value }: Setup.PreAllocatePasswordInCheckPasswordForm) {
    // The same merge as for the current password, but into the separate form for checking a
    // password.
    context.patchState({ checkPasswordDataForm: withValues(context.getState().checkPasswordDataForm, { password: value }) });
  }
  /**
   * Leaves the form for changing e-mail address and password untouched; that one has its own
   * reset.
   */
  @Action(Setup.ResetCheckPasswordData) resetCheckForm(context: Context) {
    context.patchState({ checkPasswordDataForm: EMPTY.checkPasswordDataForm });
  }

  /**
   * `patchState` replaces `presetsForm` as a whole, so `withValues` has to carry over the presets
   * not named. With `{ eMailPreset: true }`, the other switches and `vBCode` stay as they were.
   * The state is read afresh on each call, so the five actions the page dispatches together add up
   * instead of overwriting one another.
   */
  private fillPresets(context: Context, values: Partial<Presets>): void {
    context.patchState({ presetsForm: withValues(context.getState().presetsForm, values) });
  }
}
