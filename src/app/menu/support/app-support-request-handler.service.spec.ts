/*
 * Checks the request that the support handler builds, and how a failed sending reaches the caller.
 * The form, device id, topic and logs go into the store through actions, and the service reads
 * them back from there; only the phone is replaced by fixed data. The comparisons cover the whole
 * request, so a part that nobody asked for makes them fail.
 */
import { TestBed } from '@angular/core/testing';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { SetDeviceId } from '../../core/app-state/app.actions';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { phoneForSupport, phoneInformation } from '../../../testing/phone-information';
import { settle, startTestApp } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { AppSupportRequestHandlerService } from './app-support-request-handler.service';
import { ContactForm, SupportState } from './support.state';

describe('AppSupportRequestHandlerService', () => {
  function start(form: Partial<ContactForm> = {}, topic?: string) {
    const { store } = startTestApp([withNgxsFormPlugin(), { provide: DeviceInfoWrapperService, useValue: phoneInformation }]);
    // The action replaces the whole model, so the given fields are laid over the initial ones.
    // Without that the untouched fields would be missing, and the text would read "undefined".
    const value = { ...store.selectSnapshot(SupportState.contactFormModel), ...form };
    store.dispatch([new UpdateFormValue({ path: 'support.contactForm', value }), new SetDeviceId('d1')]);
    if (topic) {
      store.dispatch(new SetSelectedSupportTopic({ id: topic }));
    }
    return { store, service: TestBed.inject(AppSupportRequestHandlerService) };
  }

  // The last row has both a scope in the form and a selected topic: the scope wins. With neither,
  // the topic falls back to "general".
  it.each([
    { form: {}, topic: undefined, named: 'general' },
    { form: {}, topic: 'appSupport', named: 'appSupport' },
    { form: { contactScope: 'Postfach' }, topic: 'submissionDetails', named: 'Postfach' },
  ])('names "$named" as the topic, and sends nothing that was not asked for', async ({ form, topic, named }) => {
    const { service } = start(form, topic);
    expect(await service.createAppSupportRequestData(false, false)).toEqual({ topic: named, text: 'E-Mail: \nVertragsnummer(n): \n' });
  });

  it('sends the message with the phone and the logs', async () => {
    const { store, service } = start({ email: 'mara@example.org', contractNumber: '1; 2', concern: 'Hilfe', mobileNumber: '0170' });
    store.dispatch(new AddLogStatement('VISITED_PAGE', '[/tabs/home]'));
    expect(await service.createAppSupportRequestData(true, true)).toEqual({
      topic: 'general',
      text: 'E-Mail: mara@example.org\nVertragsnummer(n): 1; 2\nHilfe',
      phoneNumber: '0170',
      appClientConfiguration: { ...phoneForSupport.appClientConfiguration, deviceId: 'd1' },
      additionalClientData: phoneForSupport.additionalClientData,
      logs: [expect.stringContaining('] - [VISITED_PAGE] - [/tabs/home]')],
    });
    // The key has to be gone, not just undefined, which toEqual would let pass.
    expect(await service.getAppClientConfiguration(false)).not.toHaveProperty('deviceId');
  });

  it('leaves a failure to the page', async () => {
    const { backend } = startTestAppWithBackend();
    const sending = TestBed.inject(AppSupportRequestHandlerService).sendAppSupportRequest(false, false);
    // The expectation is attached before the backend answers, so that the rejection already has a
    // handler. The request itself goes out only after the data are gathered, hence the settling
    // before expectOne.
    const failure = expect(sending).rejects.toMatchObject({ status: 503 });
    await settle();
    backend
      .expectOne(({ method, url }) => method === 'POST' && url.endsWith('/app-support-requests'))
      .flush('', { status: 503, statusText: 'x' });
    await failure;
  });
});
