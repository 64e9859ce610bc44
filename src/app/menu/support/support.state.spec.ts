/*
 * Runs SupportState together with the NGXS form plugin and reads the form through its selector
 * after the actions have been dispatched.
 */
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { startTestApp } from '../../../testing/test-app';
import { SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { ClearForm, PreAllocateEmailAndContractNumber, SetContactScope } from './support.actions';
import { SupportState } from './support.state';

it('fills the contact form around what the user has written, until it is cleared', () => {
  const { store } = startTestApp([withNgxsFormPlugin()]);
  const form = () => store.selectSnapshot(SupportState.contactForm);
  const before = form();
  const typed = { ...before.model, concern: 'Eine Frage', mobileNumber: '0170 1' };
  // The typed text goes in before the two presets, so a preset that replaced the whole model would
  // lose the concern and the mobile number.
  store.dispatch([
    new SetSelectedSupportTopic({ id: 'postbox' }),
    new UpdateFormValue({ path: 'support.contactForm', value: typed }),
    new PreAllocateEmailAndContractNumber('mara@example.org', '1; 2'),
    new SetContactScope('Postfach'),
  ]);
  expect(form().model).toEqual({ ...typed, email: 'mara@example.org', contractNumber: '1; 2', contactScope: 'Postfach' });
  store.dispatch(new ClearForm());
  // The whole form state is back, not just its model. The chosen topic stays, because it lives in
  // the session state.
  expect(form()).toEqual(before);
  expect(store.selectSnapshot(SessionState.selectedSupportTopic)).toEqual({ id: 'postbox' });
});
