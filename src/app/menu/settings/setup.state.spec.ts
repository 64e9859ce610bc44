/*
 * Runs setup actions against the store of a test app and compares the whole setup state before and
 * after. Comparing everything, not just the changed field, also catches an action that touches a
 * neighbouring form.
 */
import { startTestApp } from '../../../testing/test-app';
import * as Setup from './setup.actions';
import { SetupStateModel } from './setup.state';

describe('SetupState', () => {
  // Each row holds an action, the form it should change and the model values expected afterwards.
  it.each<[object, keyof SetupStateModel, object]>([
    [new Setup.PreAllocateEmailPresetInSetupForm(true), 'presetsForm', { eMailPreset: true }],
    [new Setup.PreAllocateBiometricLoginPresetInSetupForm(true), 'presetsForm', { biometricLoginPreset: true }],
    [new Setup.SetBiometricLoginPresetForSetup(true), 'presetsForm', { biometricLoginPreset: true }],
    [new Setup.PreAllocateAutomaticBarcodePresetInSetupForm(true), 'presetsForm', { automaticBarcodePreset: true }],
    [new Setup.PreAllocateAutoSnappingPresetInSetupForm(true), 'presetsForm', { autoSnappingPreset: true }],
    [new Setup.PreAllocateVBSubmissionPresetInSetupForm(true), 'presetsForm', { vBSubmissionPreset: true }],
    [new Setup.PreAllocateVBCodeInSetupForm('VB'), 'presetsForm', { vBCode: 'VB' }],
    [new Setup.PreAllocateCurrentPasswordInSetupForm('secret'), 'changeUsernamePasswordDataForm', { currentPassword: 'secret' }],
    [new Setup.PreAllocatePasswordInCheckPasswordForm('secret'), 'checkPasswordDataForm', { password: 'secret' }],
  ])('changes only the value meant: %o', (action, slice, values) => {
    // A new app for each row, so no row sees the values of an earlier one.
    const { store } = startTestApp();
    const before: SetupStateModel = store.snapshot().setup;
    store.dispatch(action);
    // Everything outside the named values must equal the earlier state, including the form's own
    // dirty, status and errors.
    expect(store.snapshot().setup).toEqual({
      ...before,
      [slice]: { ...before[slice], model: { ...before[slice].model, ...values } },
    });
  });

  it('forgets typed passwords and what was known of the typing', () => {
    const { store } = startTestApp();
    const before: SetupStateModel = store.snapshot().setup;
    // Differs from an untouched form, so a reset that cleared only the model would fail.
    const typed = { dirty: true, status: 'INVALID', errors: { password: { required: true } } };
    // `reset` replaces the entire store state, hence the spread that keeps the other slices.
    store.reset({
      ...store.snapshot(),
      setup: {
        ...before,
        changeUsernamePasswordDataForm: { ...typed, model: { newPassword: 'secret' } },
        checkPasswordDataForm: { ...typed, model: { password: 'secret' } },
      },
    });
    store.dispatch([new Setup.ResetChangeUsernamePasswordData(), new Setup.ResetCheckPasswordData()]);
    // The fresh state serves as the expected result: both forms must return to their defaults.
    expect(store.snapshot().setup).toEqual(before);
  });
});
