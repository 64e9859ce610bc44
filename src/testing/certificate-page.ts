/*
 * Opens a certificate page in the test app and returns handles to tick its boxes, submit its form
 * and decide when and how the request is answered. The request service, tracking, routing and the
 * side menu are replaced, while the store and the loading service stay as they are. A typical test
 * ticks, submits, looks at the waiting state and then calls `answerWith`.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { HealthContract } from '../app/backend/contracts/contracts.model';
import { NewServiceRequest } from '../app/backend/submission/service-request.model';
import { RequestResult, ServiceRequestHandlerService } from '../app/certificates/service-request-handler.service';
import { WebtrekkService } from '../app/core/analytics/webtrekk.service';
import { LoadingService } from '../app/core/overlay/loading.service';
import { provideIonic } from '../app/core/overlay/provide-ionic';
import { SetHealthContractsData } from '../app/core/user-state/user.actions';
import { RoutingHandlerService } from '../app/shell/navigation/routing-handler.service';
import { SideMenuService } from '../app/ui/side-menu/side-menu.service';
import { startTestApp } from './test-app';

/** A page for a kind of certificate, with the insurer's answers in the hands of the test. */
export async function openCertificatePage(page: Type<unknown>, contracts: HealthContract[]) {
  const trackAction = vi.fn();
  // Does nothing until a request has been made. Each call of `createAllServiceRequests` puts its
  // own resolver here, so with two calls open only the later one can be answered.
  let answer: (result: RequestResult) => void = () => {};
  const createAllServiceRequests = vi.fn((_requests: NewServiceRequest[]) => new Promise<RequestResult>(resolve => (answer = resolve)));
  // Resolves at once and does nothing; a test looks at the arguments it was called with.
  const handleReturnValue = vi.fn(async (_result: RequestResult, _form: string, _signal: AbortSignal) => {});
  const { store } = startTestApp([
    withNgxsFormPlugin(),
    provideIonic({ useSetInputAPI: true }),
    { provide: WebtrekkService, useValue: { trackAction, trackPage: () => {} } },
    { provide: RoutingHandlerService, useValue: {} },
    { provide: SideMenuService, useValue: { prepare: () => {} } },
    { provide: ServiceRequestHandlerService, useValue: { createAllServiceRequests, handleReturnValue } },
  ]);
  // Comes before the page is created, so that the contracts are in the store when the page first
  // reads it.
  store.dispatch(new SetHealthContractsData(contracts));
  const fixture = TestBed.createComponent(page);
  const element: HTMLElement = fixture.nativeElement;
  // Ionic's outlet usually gives a page this class; here no outlet is involved, so it is set by
  // hand.
  element.classList.add('ion-page');
  await fixture.whenStable();
  const whenStable = () => fixture.whenStable();
  // Looks the boxes up anew on each call, so boxes that were added or redrawn since are found.
  const boxes = () => [...element.querySelectorAll<HTMLInputElement>('input[type=checkbox]')];
  return {
    trackAction,
    createAllServiceRequests,
    handleReturnValue,
    element,
    whenStable,
    isWaiting: () => TestBed.inject(LoadingService).isShown(),
    canSubmit: () => !element.querySelector<HTMLIonButtonElement>('#submitButtonId')!.disabled,
    ticks: () => boxes().map(({ checked }) => checked),
    // Rows count from zero in document order: `tick(2)` clicks the third box. A second click on
    // the same row takes the tick away.
    tick: async (row: number) => {
      boxes()[row]!.click();
      await whenStable();
    },
    // Sends the event straight to the form, also while the button is disabled; `canSubmit` is the
    // way to check the button. It doesn't wait, so the open request can be observed.
    submit: () => element.querySelector('form')!.dispatchEvent(new Event('submit')),
    answerWith: async (result: RequestResult) => {
      answer(result);
      await whenStable();
    },
  };
}
