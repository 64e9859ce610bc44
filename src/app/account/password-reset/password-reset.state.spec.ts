/*
 * Checks the two states behind the password reset: that each reset action empties its own form and
 * leaves the others alone, and that the lock of the unlock code reaches the storage.
 */
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { settle, startTestApp } from '../../../testing/test-app';
import {
  PreAllocateEmailInUsernameForm,
  ResetNewPasswordData,
  ResetResetPasswordNewDeviceData,
  ResetUnlockCodeData,
} from './password-reset.actions';
import { PasswordResetState } from './password-reset.state';
import { SetUnlockCodeLocked } from './unlock-code-request.actions';

it('PasswordResetState empties one form at a time, and has none for a new device before its page opens', () => {
  const { store } = startTestApp([withNgxsFormPlugin()]);
  const newDevice = () => store.selectSnapshot(PasswordResetState.resetPasswordNewDeviceDataFormModel);
  // The three models share no key, so they can be merged into one object, and a single toEqual
  // also notices a change in a form that should have been left alone.
  const typed = () => ({
    ...store.selectSnapshot(PasswordResetState.unlockCodeDataFormModel),
    ...store.selectSnapshot(PasswordResetState.newPasswordDataFormModel),
    ...store.selectSnapshot(PasswordResetState.usernameDataFormModel),
  });
  expect(newDevice()).toBeUndefined();
  const values = {
    unlockCodeDataForm: { unlockCode: '12345678' },
    newPasswordDataForm: { newPassword: 'Winter2026', newPasswordRepeat: 'Winter2026' },
    resetPasswordNewDeviceDataForm: { eMail: 'mara@example.org' },
  };
  // The form plugin writes each value as the model of the form at that path, and creates the form
  // for the new device, which has no default.
  Object.entries(values).forEach(([form, value]) => store.dispatch(new UpdateFormValue({ path: `passwordReset.${form}`, value })));
  store.dispatch(new PreAllocateEmailInUsernameForm('mara@example.org'));

  store.dispatch(new ResetUnlockCodeData());
  expect(typed()).toEqual({ unlockCode: '', ...values.newPasswordDataForm, username: 'mara@example.org' });
  store.dispatch(new ResetNewPasswordData());
  expect(typed()).toEqual({ unlockCode: '', newPassword: '', newPasswordRepeat: '', username: 'mara@example.org' });
  expect(newDevice()).toEqual({ eMail: 'mara@example.org' });
  store.dispatch(new ResetResetPasswordNewDeviceData());
  // Removed and not just emptied, so the state is again as it was before the page opened.
  expect(newDevice()).toBeUndefined();
});

it('UnlockCodeRequestState stores that the last code is void', async () => {
  const { store, storage } = startTestApp();
  store.dispatch(new SetUnlockCodeLocked(true));
  await settle();
  expect(storage.entries.get('unlockCodeRequest')).toBe('{"unlockCodeLocked":true}');
});
