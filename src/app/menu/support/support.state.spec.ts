import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { startTestApp } from '../../../testing/test-app';
import { SetUserRoles } from '../../core/app-state/app.actions';
import { SetIsBrowser, SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { SupportTopicHelper } from './support-topic.helper';
import { ClearForm, PreAllocateEmailAndContractNumber, SetContactScope } from './support.actions';
import { SupportState } from './support.state';

describe('The support area', () => {
  it('fills the contact form around what the user has written, until it is cleared', () => {
    const { store } = startTestApp([withNgxsFormPlugin()]);
    const form = () => store.selectSnapshot(SupportState.contactForm);
    const before = form();
    const typed = { ...before.model, concern: 'Eine Frage', mobileNumber: '0170 1' };
    store.dispatch([
      new SetSelectedSupportTopic({ id: 'postbox' }),
      new UpdateFormValue({ path: 'support.contactForm', value: typed }),
      new PreAllocateEmailAndContractNumber('mara@example.org', '1; 2'),
      new SetContactScope('Postfach'),
    ]);
    expect(form().model).toEqual({ ...typed, email: 'mara@example.org', contractNumber: '1; 2', contactScope: 'Postfach' });
    store.dispatch(new ClearForm());
    expect(form()).toEqual(before);
    expect(store.selectSnapshot(SessionState.selectedSupportTopic)).toEqual({ id: 'postbox' });
  });

  it('finds the questions and answers of a topic', () => {
    const { store } = startTestApp();
    const helper = TestBed.inject(SupportTopicHelper);
    store.dispatch(new SetIsBrowser(true));
    expect(helper.createTopic('postbox')).toEqual({ id: 'postbox', cmsId: 'faqsupport/003-postfach-faq' });
    for (const roles of [['BKV'], ['BKV', 'PKV']]) {
      store.dispatch(new SetUserRoles(roles));
      expect(helper.createTopicForPlatform('postbox').cmsId).toBe('faqsupportwebpostfach/003-postfach-faq');
    }
    expect(helper.createTopic('feedback').cmsId).toBeUndefined();
  });
});
