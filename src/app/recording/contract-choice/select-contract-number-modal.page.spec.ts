/*
 * Drives the contract selection through its radio buttons and checks the offered lines, the answer
 * on closing, the consent request and the extras for advisers. Contracts and the adviser flag are
 * put into the store before the page opens, while the recording handler and the URL opener are
 * replaced by mocks whose calls can be counted. Radios are addressed by their position across all
 * contracts, so the order in which the page lists contracts and persons matters to nearly every
 * index below.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { openModalPage } from '../../../testing/modal-page';
import { HealthContract, Tariff } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { SetUserIsVB } from '../../core/app-state/app.actions';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { MessageState } from '../../core/messages/message.state';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SetDseConsentGiven, SetHealthContractsData } from '../../core/user-state/user.actions';
import { RecordSubmissionHandlerService } from '../capture/record-submission-handler.service';
import { SelectContractNumberModalPage } from './select-contract-number-modal.page';
import { SelectContractNumberState } from './select-contract-number.state';

const TEETH: Tariff = { name: 'Zahn Plus', type: 'ZS' };
const JOURNEY: Tariff = { name: 'Weltweit', type: 'RKV' };
const FLAT_RATE: Tariff = { name: 'Best', type: 'VV', hasFlatrateBenefit: true };

/**
 * Person numbers follow the order of the keys, starting at 0. The last argument is spread at the
 * end, so it can override the defaults, as ENDED does with expired.
 */
function contract(
  contractNumber: string,
  persons: Record<string, Tariff[] | undefined>,
  more: Partial<HealthContract> = {},
): HealthContract {
  const insuredParties = Object.entries(persons).map(([name, tariffList], personNumber) => {
    return { personNumber, insuredPerson: { name, dateOfBirth: '01.02.1980', geschlecht: '2' }, tariffList };
  });
  return { contractNumber, expired: false, insuredParties, ...more };
}

const FAMILY = contract('11111111', { 'Mara Albrecht': [FLAT_RATE, JOURNEY], 'Jonas Albrecht': [TEETH] });
/**
 * The scheme flag together with permission 23 is what makes the page ask for consent in the tests
 * below.
 */
const SCHEME = contract('22222222', { 'Mara Albrecht': [TEETH] }, { bkvContract: true, permissions: [{ id: '23' }] });
const ENDED = contract('33333333', { 'Mara Albrecht': undefined }, { expired: true });

describe('SelectContractNumberModalPage', () => {
  async function open(contracts: HealthContract[], { isAdviser = false, tenant = levelConfig.tenant } = {}) {
    const showBkvDseModal = vi.fn();
    const openInExternalBrowser = vi.fn();
    const modal = await openModalPage(SelectContractNumberModalPage, {
      providers: [
        withNgxsFormPlugin(),
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } },
        { provide: RecordSubmissionHandlerService, useValue: { showBkvDseModal } },
        { provide: UrlOpenerService, useValue: { openInExternalBrowser } },
      ],
      before: store => store.dispatch([new SetHealthContractsData(contracts), new SetUserIsVB(isAdviser)]),
    });
    const { element, fixture, store } = modal;
    // Queried anew on each call, so that the helpers see the radios as they are rendered at that
    // moment.
    const radios = () => [...element.querySelectorAll('ion-radio')];
    return {
      ...modal,
      showBkvDseModal,
      openInExternalBrowser,
      lines: () => [...element.querySelectorAll('h2, ion-radio')].map(line => line.textContent.trim()),
      choose: async (index: number) => {
        radios()[index]!.click();
        await fixture.whenStable();
      },
      // Gives the position of the radio whose value the group holds, or -1 when none matches.
      chosen: () => radios().findIndex(({ value }) => value === element.querySelector('ion-radio-group')!.value),
      // Sent to the form itself, so a test can submit although nothing has been chosen and the
      // button is disabled.
      submit: () => element.querySelector('form')!.dispatchEvent(new Event('submit')),
      canSubmit: () => !element.querySelector<HTMLIonButtonElement>('#submitButtonId')!.disabled,
      model: () => store.selectSnapshot(SelectContractNumberState.selectContractNumberDataFormModel),
    };
  }

  it('offers each person of the contracts, and several of them together', async () => {
    // The ended contract is handed in first but listed last. Only FAMILY has two persons, so only
    // it offers several of them together, and the ended contract has no info button.
    const page = await open([ENDED, FAMILY]);
    expect(page.tracked).toEqual(['SelectContractNumberModalPage']);
    expect(page.lines()).toEqual([
      'Vollversicherung 11111111',
      'Mara Albrecht',
      'Jonas Albrecht',
      'mehrere Personen',
      'Beendeter Vertrag 33333333',
      'Mara Albrecht',
    ]);
    expect(page.buttons().filter(name => name === 'Mehr erfahren')).toHaveLength(1);
    expect(page.canSubmit()).toBe(false);
  });

  // Expected both for several persons together and for an ended contract: neither answer carries
  // any tariff details.
  const nothingKnown = { tariffTypes: [], submissionHasTariffWithTravel: false, submissionHasTariffWithFlatrateBenefit: false };

  // With FAMILY and ENDED open, radios 0 and 1 are the two persons, 2 is several persons and 3 is
  // the person of the ended contract. The selection's middle number counts within running or ended
  // contracts separately, which is why the ended one is x;0;0 although it stands second.
  it.each([
    {
      index: 0,
      selection: 'v;0;0',
      result: {
        selectedPerson: 'Mara Albrecht',
        tariffTypes: ['VV', 'RKV'],
        submissionHasTariffWithTravel: true,
        submissionHasTariffWithFlatrateBenefit: true,
        tariffWithFlatrateBenefit: FLAT_RATE,
      },
    },
    { index: 2, selection: 'v;0;2', result: { selectedPerson: 'mehrere Personen', ...nothingKnown } },
    {
      index: 3,
      selection: 'x;0;0',
      result: {
        selectedContractType: 'Beendeter Vertrag',
        selectedContractNumber: '33333333',
        selectedPerson: 'Mara Albrecht',
        ...nothingKnown,
      },
    },
  ])('answers $selection with $result.selectedPerson at once, though the contracts were read again in another order', async expected => {
    const page = await open([FAMILY, ENDED]);
    await page.choose(expected.index);
    // After this, v;0 by position would mean SCHEME, as it now comes first among the running
    // contracts. The answer must still be about FAMILY, and it is submitted without waiting for
    // another rendering.
    page.store.dispatch(new SetHealthContractsData([SCHEME, ENDED, FAMILY]));
    page.submit();
    // Type and number default to those of FAMILY; the row of the ended contract overrides both.
    const result = { selectedContractType: 'Vollversicherung', selectedContractNumber: '11111111', ...expected.result };
    expect(page.dismissals).toEqual([[expect.objectContaining(result), 'onStartProcessClicked']]);
    expect(page.model().selectedPerson).toBe(expected.selection);
  });

  it('shows persons by the names that letters use', async () => {
    // The prototype is spied on because the page gets its service instance only inside open, so
    // this has to come first.
    const getReducedPerson = vi.spyOn(HealthContractHandlerService.prototype, 'getReducedPerson');
    const getAllInsuredPersons = vi.spyOn(HealthContractHandlerService.prototype, 'getAllInsuredPersons');
    getAllInsuredPersons.mockReturnValue(new Map());
    getReducedPerson.mockReturnValue({ name: 'Dr. Mara Albrecht', contractName: '', dateOfBirth: '', sex: '', contracts: [] });
    const page = await open([SCHEME, ENDED]);
    // The reduced name appears for the running contract, while the ended one keeps the name from
    // its own party.
    expect(page.lines()).toEqual(['Zahnschutz 22222222', 'Dr. Mara Albrecht', 'Beendeter Vertrag 33333333', 'Mara Albrecht']);
    vi.restoreAllMocks();
  });

  it('asks for the data-protection consent each time that a person of such a scheme is chosen, until it is given', async () => {
    const page = await open([FAMILY, SCHEME, { ...ENDED, bkvContract: true, permissions: [{ id: '23' }] }]);
    // Radio 3 belongs to SCHEME and is chosen twice, which gives two requests. Radio 4 is the
    // ended contract: it has the same flag and permission but asks for nothing.
    for (const index of [0, 3, 4, 3]) {
      await page.choose(index);
    }
    expect(page.showBkvDseModal.mock.calls).toEqual([[true], [true]]);
    page.store.dispatch(new SetDseConsentGiven(true));
    // Going to another person first makes the next click on radio 3 a real change, so the
    // unchanged count is due to the consent.
    await page.choose(0);
    await page.choose(3);
    expect(page.showBkvDseModal).toHaveBeenCalledTimes(2);
    expect(page.dismissals).toEqual([]);
  });

  it('tells what is missing when nothing is chosen', async () => {
    const page = await open([FAMILY]);
    page.submit();
    await page.fixture.whenStable();
    expect(page.element.querySelector('[role=alert]')?.textContent).toBe('Bitte treffen Sie eine Auswahl');
    expect(page.dismissals).toEqual([]);
    // The hint belongs to the page alone; no message goes through the store.
    expect(page.store.selectSnapshot(MessageState.messageData)).toBeUndefined();
  });

  it('preselects the only person of an adviser, who can also choose a customer', async () => {
    const page = await open([SCHEME], { isAdviser: true });
    // The preselection may come after the first rendering, hence the wait. It counts as a choice,
    // so it asks for consent just as a click would.
    await vi.waitFor(() => expect(page.chosen()).toBe(0));
    await page.fixture.whenStable();
    expect(page.canSubmit()).toBe(true);
    expect(page.showBkvDseModal).toHaveBeenCalledOnce();
    expect(page.lines().slice(2)).toEqual(['Fremdeinreichung', 'Kunde / anderer Vertrag']);

    await page.choose(1);
    page.submit();
    // The customer entry closes the modal without a result and under another role, as the
    // customer's data is still to be asked for.
    expect(page.dismissals).toEqual([[undefined, 'onCustomerSubmissionClicked']]);
    expect(page.showBkvDseModal).toHaveBeenCalledOnce();
  });

  it('offers no customers while that feature is off', async () => {
    // This turns off every toggle that is read through the method, not a single one, and is undone
    // at the end for the tests that follow.
    const featureEnabled = vi.spyOn(FeatureToggleService.prototype, 'featureEnabled').mockReturnValue(false);
    expect((await open([FAMILY], { isAdviser: true })).lines()).not.toContain('Fremdeinreichung');
    featureEnabled.mockRestore();
  });

  it('has one info open at a time', async () => {
    const page = await open([FAMILY, SCHEME]);
    const buttons = [...page.element.querySelectorAll<HTMLElement>('app-info-button button')];
    const press = async (index: number) => {
      buttons[index]!.click();
      await page.fixture.whenStable();
      return buttons.map(button => button.ariaExpanded);
    };
    // The presses run one after the other: the second info closes the first, and pressing it again
    // leaves both closed.
    expect([await press(0), await press(1), await press(1)]).toEqual([
      ['true', 'false'],
      ['false', 'true'],
      ['false', 'false'],
    ]);
  });

  it('leads to the page for other damages, which the sister brand does not have', async () => {
    const page = await open([FAMILY]);
    await page.press('Hier');
    expect(page.openInExternalBrowser).toHaveBeenCalledWith(expect.stringMatching(/^https:/));
    expect(page.tracked).toContain('SelectContractNumberModalPage.SchadenMelden');
    // Providers are fixed once the test bed has created its injector, so it must be reset before
    // the page can open with another tenant.
    TestBed.resetTestingModule();
    expect((await open([FAMILY], { tenant: 'OSTRELA' })).buttons()).not.toContain('Hier');
  });
});
