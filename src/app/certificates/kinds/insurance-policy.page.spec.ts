import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { startTestApp } from '../../../testing/test-app';
import { HealthContract } from '../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { SetHealthContractsData } from '../../core/user-state/user.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { RequestResult, ServiceRequestHandlerService } from '../service-request-handler.service';
import { InsurancePolicyPage } from './insurance-policy.page';

const contract = (contractNumber: string): HealthContract => ({ contractNumber, expired: false, permissions: [{ id: '14' }] });

describe('InsurancePolicyPage', () => {
  async function open(...numbers: string[]) {
    const trackAction = vi.fn();
    let answer: (result: RequestResult) => void = () => {};
    const createAllServiceRequests = vi.fn(() => new Promise<RequestResult>(resolve => (answer = resolve)));
    const handleReturnValue = vi.fn(async (_result: RequestResult, _form: string, _signal: AbortSignal) => {});
    const { store } = startTestApp([
      withNgxsFormPlugin(),
      provideIonic({ useSetInputAPI: true }),
      { provide: WebtrekkService, useValue: { trackAction, trackPage: () => {} } },
      { provide: RoutingHandlerService, useValue: {} },
      { provide: SideMenuService, useValue: { prepare: () => {} } },
      { provide: ServiceRequestHandlerService, useValue: { createAllServiceRequests, handleReturnValue } },
    ]);
    store.dispatch(new SetHealthContractsData(numbers.map(contract)));
    const fixture = TestBed.createComponent(InsurancePolicyPage);
    const element: HTMLElement = fixture.nativeElement;
    element.classList.add('ion-page');
    await fixture.whenStable();
    return {
      trackAction,
      createAllServiceRequests,
      handleReturnValue,
      element,
      isWaiting: () => TestBed.inject(LoadingService).isShown(),
      canSubmit: () => !element.querySelector<HTMLIonButtonElement>('#submitButtonId')!.disabled,
      tick: async (row: number) => {
        element.querySelectorAll<HTMLInputElement>('input[type=checkbox]')[row]!.click();
        await fixture.whenStable();
      },
      submit: () => element.querySelector('form')!.dispatchEvent(new Event('submit')),
      answerWith: async (result: RequestResult) => {
        answer(result);
        await fixture.whenStable();
      },
    };
  }

  it('has the only contract ticked, and complains only when the user has unticked it', async () => {
    const page = await open('A');
    expect([page.canSubmit(), page.element.textContent]).toEqual([true, expect.not.stringContaining('Bitte wählen')]);
    await page.tick(0);
    expect([page.canSubmit(), page.element.textContent]).toEqual([false, expect.stringContaining('Bitte wählen Sie eine Versicherung')]);
    page.submit();
    expect(page.createAllServiceRequests).not.toHaveBeenCalled();
  });

  it('sends what is ticked at this moment, and once for an impatient user', async () => {
    const page = await open('A', 'B', 'C');
    expect(page.canSubmit()).toBe(false);
    await page.tick(0);
    await page.tick(2);
    page.submit();
    page.submit();
    expect(page.createAllServiceRequests).toHaveBeenCalledExactlyOnceWith(
      ['A', 'C'].map(contractId => ({
        permissionId: '14',
        requestData: { date: expect.stringMatching(/^01\.\d\d\.\d{4}$/), contractId, personNumber: null, name: 'Zusatzversicherung' },
      })),
    );
    expect(page.isWaiting()).toBe(true);
    await page.answerWith(false);
    expect(page.handleReturnValue).toHaveBeenCalledExactlyOnceWith(false, 'insurancePolicy', expect.objectContaining({ aborted: false }));
    page.submit();
    expect(page.createAllServiceRequests).toHaveBeenCalledTimes(2);
  });

  it('says that the page was left when the answer comes later', async () => {
    const page = await open('A');
    page.submit();
    page.element.dispatchEvent(new Event('ionViewWillLeave'));
    await page.answerWith(true);
    expect(page.handleReturnValue.mock.lastCall?.[2].aborted).toBe(true);
  });
});
