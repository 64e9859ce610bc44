/*
 * Checks which page leadOn opens for a set of wanted steps, and when it waits first. Navigations
 * are recorded in steps instead of being carried out. Two sources decide whether contracts count
 * as present: the store, filled by receiveContracts, and the persons signal, which a test sets
 * separately. After changing either, a test has to call flush before it looks at steps.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { HealthContract } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { SetUserRoles } from '../../core/app-state/app.actions';
import { MessageState } from '../../core/messages/message.state';
import { ToasterService } from '../../core/messages/toaster.service';
import { SetHealthContractsData, SetPostboxActivated, SetSelectedHealthContractNumber } from '../../core/user-state/user.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { ActivationCodeNavigationState } from './activation-code-navigation-state.model';
import { AfterActivationHandlerService } from './after-activation-handler.service';

/**
 * The cast allows for a contract with no more than the fields that matter here.
 */
const CONTRACT = { contractNumber: '1', expired: false } as HealthContract;
const TAB_PAGE = 'tab page';

describe('After the activation', () => {
  function start({ actions = [] as object[], hasContracts = true } = {}) {
    const steps: unknown[] = [];
    // An empty Map is truthy and counts as loaded persons, while undefined means that they have
    // not come yet.
    const persons = signal<unknown>(hasContracts ? new Map() : undefined);
    const { store } = startTestApp([
      { provide: HealthContractHandlerService, useValue: { getAllInsuredPersons: persons } },
      { provide: ToasterService, useValue: { withdrawToast: () => {} } },
      {
        provide: RoutingHandlerService,
        useValue: {
          // A page opened with state is recorded as a pair, one without as its bare path, so the
          // tables also check that no state is passed where none is expected.
          navigate: async ([page]: string[], { state }: { state?: object }) => steps.push(state ? [page, state] : page),
          navigateBackToTabPage: async () => steps.push(TAB_PAGE),
        },
      },
    ]);
    // With no contracts the selected number becomes '', so that none is selected.
    const receiveContracts = (...contracts: HealthContract[]) =>
      store.dispatch([new SetHealthContractsData(contracts), new SetSelectedHealthContractNumber(contracts[0]?.contractNumber ?? '')]);
    if (hasContracts) {
      receiveContracts(CONTRACT);
    }
    store.dispatch(actions);
    const page = new AbortController();
    const showWait = vi.fn();
    const flush = async () => {
      // toObservable emits from an effect, and effects run with the tick. Without it a waiting
      // leadOn would not learn of new contracts.
      TestBed.tick();
      await settle();
    };
    return {
      store,
      steps,
      persons,
      page,
      showWait,
      flush,
      receiveContracts,
      leadOn: async (wanted: ActivationCodeNavigationState) => {
        // Not awaited, as leadOn may stay pending until contracts come or the page is aborted.
        // Awaiting it would block the very test that has to deliver them.
        void TestBed.inject(AfterActivationHandlerService).leadOn(wanted, page.signal, showWait);
        await flush();
      },
    };
  }

  const everything: ActivationCodeNavigationState = {
    continueToEvkConsent: true,
    continueToDocumentConsent: true,
    continueToEgaConsent: true,
    continueToCertificate: true,
    continueToCertificateDispatcher: true,
    continueToContract: true,
    calledFromTabPage: true,
  };
  // Serves as input and as expected state: the consent page receives the remaining wishes without
  // its own, so that the chain can be taken up from there.
  const withoutEvk = { ...everything, continueToEvkConsent: false };
  const calledFromTabPage = { calledFromTabPage: true };
  const isActive = new SetPostboxActivated(true);

  // The rows take away one reason after another. An active postbox removes the document consent,
  // also from the state passed on; the role BKV skips it as well, which makes the next wanted page
  // the one that opens.
  it.each<{ wanted: ActivationCodeNavigationState; actions?: object[]; next: unknown }>([
    { wanted: everything, next: ['/consent-evk', withoutEvk] },
    { wanted: everything, actions: [isActive], next: ['/consent-evk', { ...withoutEvk, continueToDocumentConsent: false }] },
    { wanted: withoutEvk, next: ['/digital-document-consent', calledFromTabPage] },
    { wanted: withoutEvk, actions: [new SetUserRoles(['BKV'])], next: ['/tabs/health/ega-consent', calledFromTabPage] },
    { wanted: withoutEvk, actions: [isActive], next: ['/tabs/health/ega-consent', calledFromTabPage] },
    {
      wanted: { ...withoutEvk, continueToEgaConsent: false },
      actions: [isActive],
      next: '/tabs/contract/request-certificate',
    },
    { wanted: { continueToCertificateDispatcher: true }, next: '/tabs/contract/certificate-dispatcher' },
    { wanted: { continueToContract: true }, next: TAB_PAGE },
    { wanted: {}, next: TAB_PAGE },
  ])('the first wanted page opens that there is: $next', async ({ wanted, next, ...circumstances }) => {
    const { steps, showWait, leadOn } = start(circumstances);
    await leadOn(wanted);
    // The contracts were there from the start, so the page is not asked to show a wait.
    expect([steps, showWait.mock.calls]).toEqual([[next], []]);
  });

  it.each([
    { wanted: { continueToCertificate: true }, next: '/tabs/contract/request-certificate' },
    { wanted: { continueToContract: true }, next: TAB_PAGE },
  ])('$next waits for the contracts, and for their persons, without whom no page about them opens', async ({ wanted, next }) => {
    const { steps, persons, showWait, flush, leadOn, receiveContracts } = start({ hasContracts: false });
    await leadOn(wanted);
    receiveContracts(CONTRACT);
    await flush();
    // The contract alone does not end the wait, because its persons are still undefined. The page
    // was asked once to say what it waits for.
    expect([steps, showWait.mock.calls.length]).toEqual([[], 1]);
    persons.set(new Map());
    await flush();
    expect(steps).toEqual([next]);
  });

  it('somebody without contracts returns to the tab page', async () => {
    const { steps, flush, leadOn, receiveContracts } = start({ hasContracts: false });
    await leadOn({ continueToCertificate: true });
    // An empty list is an answer, too: it ends the wait, but there is no contract for a
    // certificate page to show.
    receiveContracts();
    await flush();
    expect(steps).toEqual([TAB_PAGE]);
  });

  it('contracts that do not come are spoken of, and take nobody along who has left the page', async () => {
    // Must come before leadOn, which starts the timer of the reminder.
    vi.useFakeTimers();
    const { store, steps, persons, page, flush, leadOn, receiveContracts } = start({ hasContracts: false });
    await leadOn({ continueToContract: true });
    // Exactly the longest wait, at which the reminder is due.
    vi.advanceTimersByTime(120_000);
    vi.useRealTimers();
    expect(store.selectSnapshot(MessageState.messageData)?.messageText).toContain('Vertragsdaten werden noch geladen');
    // The abort ends the wait as well. What arrives afterwards must not navigate, hence the empty
    // steps at the end.
    page.abort();
    receiveContracts(CONTRACT);
    persons.set(new Map());
    await flush();
    expect(steps).toEqual([]);
  });
});
