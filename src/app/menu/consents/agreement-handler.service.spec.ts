import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { MessageState } from '../../core/messages/message.state';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SetAuthLevel, SetDseConsentNeeded, SetHealthContractsData } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { AgreementHandlerService } from './agreement-handler.service';

describe('AgreementHandlerService', () => {
  function start() {
    const { store, backend } = startTestAppWithBackend();
    store.dispatch([new UserLoggedIn(), new SetDseConsentNeeded(true)]);
    return {
      store,
      service: TestBed.inject(AgreementHandlerService),
      markAsOutdated: vi.spyOn(TestBed.inject(HealthContractHandlerService), 'markContractsAsOutdated'),
      request: (method: string) => backend.expectOne(request => request.method === method && /protected.*\/dse$/.test(request.url)),
      isNeeded: () => store.selectSnapshot(UserState.dseConsentNeeded),
      isGiven: () => store.selectSnapshot(UserState.dseConsentGiven),
      toast: () => store.selectSnapshot(MessageState.messageData)?.messageText,
    };
  }

  it('gives the consent to the data-protection statement, which changes the contracts', async () => {
    const { service, request, isNeeded, isGiven, toast, markAsOutdated } = start();
    const giving = service.setDseAgreement();
    expect([isNeeded(), isGiven(), markAsOutdated.mock.calls.length]).toEqual([true, false, 0]);
    request('POST').flush({});
    expect(await giving).toBe(true);
    expect([isNeeded(), isGiven(), markAsOutdated.mock.calls.length]).toEqual([false, true, 1]);
    expect(toast()).toMatch(/^Ihre Einwilligung wurde übermittelt/);

    const reading = service.updateDseAgreementNeeded();
    request('GET').flush({ consentDseNeeded: true });
    await reading;
    expect([isNeeded(), isGiven()]).toEqual([true, true]);
  });

  it('asks at every login, and again at a higher level, whether the consent is missing', async () => {
    const { store, service, request, isNeeded, toast } = start();
    void service.initialize();
    void service.initialize();
    request('GET').flush({ consentDseNeeded: false });
    await settle();
    expect(isNeeded()).toBe(false);
    store.dispatch(new SetAuthLevel('1'));
    request('GET').flush('', { status: 500, statusText: 'Internal Server Error' });
    store.dispatch(new UserLoggedOut());
    store.dispatch(new UserLoggedIn());
    request('GET').flush({ consentDseNeeded: true });
    await settle();
    expect([isNeeded(), toast()]).toEqual([true, undefined]);
  });

  it('learns from the contracts that the consent is missing', async () => {
    const { store, service, request, isNeeded } = start();
    const scheme = { contractNumber: 'A', bkvContract: true, permissions: [{ id: '23' }] };
    void service.initialize();
    request('GET').flush({ consentDseNeeded: false });
    await settle();
    store.dispatch(new SetHealthContractsData([scheme]));
    expect(isNeeded()).toBe(false);
    store.dispatch(new SetAuthLevel('2'));
    expect(isNeeded()).toBe(true);
  });

  it('leaves a failure to whoever asked', async () => {
    const { service, request, isNeeded, toast } = start();
    const giving = expect(service.setDseAgreement()).rejects.toMatchObject({ status: 500 });
    request('POST').flush('', { status: 500, statusText: 'Internal Server Error' });
    await giving;
    expect([isNeeded(), toast()]).toEqual([true, undefined]);
  });

  it('drops what arrives after a logout', async () => {
    const { store, service, request, isNeeded, toast } = start();
    void service.setDseAgreement();
    void service.updateDseAgreementNeeded();
    store.dispatch(new UserLoggedOut());
    request('POST').flush({});
    request('GET').flush({ consentDseNeeded: false });
    await settle();
    expect([isNeeded(), toast()]).toEqual([true, undefined]);
  });
});
