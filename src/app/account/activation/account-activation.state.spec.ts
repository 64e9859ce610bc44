/*
 * Runs the real state in a test app with the form plugin, fills both forms through actions and
 * compares the models that the selectors return. The second comparison shows that clearing the
 * code leaves the consents alone.
 */
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { startTestApp } from '../../../testing/test-app';
import { ClearForm, PresetConsentInForm } from './account-activation.actions';
import { AccountActivationState } from './account-activation.state';

it('presets the consents, and forgets the activation code without them', () => {
  const { store } = startTestApp([withNgxsFormPlugin()]);
  const models = () => [
    store.selectSnapshot(AccountActivationState.accountActivationFormModel),
    store.selectSnapshot(AccountActivationState.consentDocumentsFormModel),
  ];
  // The path joins the name of the state and the property of the form; renaming either breaks it.
  store.dispatch([
    new UpdateFormValue({ path: 'accountActivation.accountActivationForm', value: { activationCode: '12345678' } }),
    new PresetConsentInForm(true, false),
  ]);
  const consents = { consentDocumentsAccepted: true, consentDseAccepted: false };
  expect(models()).toEqual([{ activationCode: '12345678' }, consents]);
  store.dispatch(new ClearForm());
  expect(models()).toEqual([{ activationCode: '' }, consents]);
});
