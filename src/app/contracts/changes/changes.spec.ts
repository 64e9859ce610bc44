/*
 * Opens the two change pages with a real store and form, and plays a user who types, submits,
 * confirms on a card or leaves. The card, the insurer's partner calls and the timeline are
 * replaced by functions whose promises the test settles, so it can look at the page between any
 * two steps. `open` prepares the store before the page is created and returns the handles for all
 * this. The address tests cover the family order, failures and leaving; the name tests cover
 * titles and the check for an empty field.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { of } from 'rxjs';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { PartnerAddress, ReducedPerson } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { PartnerHandlerService } from '../../backend/contracts/partner-handler.service';
import { ServiceRequestAdapterService } from '../../backend/submission/service-request-adapter.service';
import { ServiceRequestHandlerService } from '../../certificates/service-request-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { MessageState } from '../../core/messages/message.state';
import { CardModal, CardModalService } from '../../core/overlay/card-modal.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { SetHealthContractsData, SetSelectedReducedPerson } from '../../core/user-state/user.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { RequestFormPage } from '../../shell/form-pages/request-form-page';
import { PreAllocateAddressInForm, ResetAddressFormData } from './address/address.actions';
import { AddressState } from './address/address.state';
import { ChangeAddressPage } from './address/change-address.page';
import { ChangePartnerNamePage } from './name/change-partner-name.page';

const HOME: PartnerAddress = { strasse: 'Waldstr. 5', adresszusatz: '', plz: '20095', ort: 'Hamburg', laenderkennzeichen: 'D' };
const NEW_HOME = { ...HOME, strasse: 'Seestr. 1' };

/**
 * The contract's name equals the person's, and everybody lives at HOME, so the tests tell people
 * apart by name and person number.
 */
const insuredBy = (name: string, contracts: ReducedPerson['contracts']): ReducedPerson => {
  return { name, contractName: name, dateOfBirth: '', sex: '2', contracts, address: HOME };
};
const KATHARINA = insuredBy('Katharina', [{ contractNumber: 'A', personNumber: 0 }]);
const FLORIAN = insuredBy('Florian', [{ contractNumber: 'A', personNumber: 1 }]);
const COMPANY_SCHEME = { contractNumber: 'BKV', personNumber: 5 };
/**
 * The company scheme comes first on purpose: an address change must pass it over and use contract
 * A with number 2, while the name page takes the first contract and number 5.
 */
const ELLA = insuredBy('Ella', [COMPANY_SCHEME, { contractNumber: 'A', personNumber: 2 }]);

interface Answer {
  accept: () => void;
  refuse: () => void;
}

/** A page for one of them, with an insurer whose answers the test gives. */
async function open(page: Type<RequestFormPage>, insurer: Partial<PartnerHandlerService>, person = KATHARINA) {
  const answers: Answer[] = [];
  // Serves both address and name changes. Each call stays pending and puts its own pair of answers
  // at the end of the queue, so the number of calls shows how far the sending has come.
  const change = vi.fn(
    (..._request: unknown[]) =>
      new Promise<void>((accept, fail) => {
        // Has the shape of a failed HTTP call with the insurer's error code in its body; the code
        // 150 is what the tests later look for in the message.
        const refuse = () => fail(new HttpErrorResponse({ status: 500, error: { ErrorCode: '150' } }));
        answers.push({ accept, refuse });
      }),
  );
  // Does nothing until a card is open. Each new card replaces it with the function that settles
  // that card's promise.
  let closeCard: (role?: string) => void = () => {};
  const openCard = vi.fn((_card: CardModal) => new Promise<string | undefined>(resolve => (closeCard = resolve)));
  const showRequestsInTimeline = vi.fn(async (_signal: AbortSignal) => {});
  // The map's order decides the order of the relatives on the page and in the requests: Florian,
  // then Ella.
  const persons = new Map([KATHARINA, FLORIAN, ELLA].map(person => [person, []]));
  const { store } = startTestAppWithBackend([
    withNgxsFormPlugin(),
    provideIonic({ useSetInputAPI: true }),
    { provide: WebtrekkService, useValue: { trackAction: () => {}, trackPage: () => {} } },
    { provide: RoutingHandlerService, useValue: {} },
    { provide: SideMenuService, useValue: { prepare: () => {} } },
    { provide: CardModalService, useValue: { open: openCard } },
    { provide: ServiceRequestHandlerService, useValue: { showRequestsInTimeline } },
    { provide: ServiceRequestAdapterService, useValue: { readServiceRequestsForTenant: () => of([]) } },
    { provide: PartnerHandlerService, useValue: { changeAddress: change, changeName: change, ...insurer } },
  ]);
  const contracts = TestBed.inject(HealthContractHandlerService);
  vi.spyOn(contracts, 'getAllInsuredPersons').mockReturnValue(persons);
  const clearCachedAddresses = vi.spyOn(contracts, 'clearCachedAddresses');
  // Has to come before the component is created, since the name page reads the person's first
  // contract while its fields are being initialised.
  store.dispatch([
    new SetHealthContractsData([{ contractNumber: 'BKV', bkvContract: true }, { contractNumber: 'A' }]),
    new SetSelectedReducedPerson(person),
  ]);
  const fixture = TestBed.createComponent(page);
  const element: HTMLElement = fixture.nativeElement;
  element.classList.add('ion-page');
  await fixture.whenStable();
  // In the app Ionic's router outlet calls this hook; there is no outlet here, so the test does
  // it, then waits for the data to be loaded and shown.
  fixture.componentInstance.ionViewWillEnter();
  await fixture.whenStable();
  // Lets pending promises run first and waits for Angular's rendering after that, so the checks
  // see the result of both.
  const drawn = () => settle().then(() => fixture.whenStable());
  const field = (id: string) => element.querySelector<HTMLInputElement>(`#${id}`)!;
  return {
    store,
    element,
    change,
    openCard,
    clearCachedAddresses,
    showRequestsInTimeline,
    drawn,
    field,
    // Setting the value alone goes unnoticed by Angular's forms; they listen for the input event.
    type: (id: string, text: string) => {
      field(id).value = text;
      field(id).dispatchEvent(new Event('input'));
    },
    canSubmit: () => !element.querySelector<HTMLIonButtonElement>('#submitButtonId')!.disabled,
    isWaiting: () => TestBed.inject(LoadingService).isShown(),
    message: () => store.selectSnapshot(MessageState.messageData),
    leave: () => element.dispatchEvent(new Event('ionViewWillLeave')),
    // Goes to the form itself and not to the button, as the return key does. So a submit also
    // reaches the page while the button is disabled.
    submit: async () => {
      element.querySelector('form')!.dispatchEvent(new Event('submit'));
      await drawn();
    },
    closeCard: async (role?: string) => {
      closeCard(role);
      await drawn();
    },
    // Settles the oldest open call and fails loudly when none is waiting.
    answer: async (how: keyof Answer) => {
      answers.shift()![how]();
      await drawn();
    },
  };
}

describe('ChangeAddressPage', () => {
  // The address check finds nothing to object to, so a submit leads straight to the card.
  const openForm = (person?: ReducedPerson) => open(ChangeAddressPage, { checkAddress: async () => undefined }, person);

  async function confirm(page: Awaited<ReturnType<typeof openForm>>): Promise<void> {
    await page.submit();
    await page.closeCard('acceptChanges');
  }

  it('checks what was typed last, and sends the confirmed address for the whole family, one after the other', async () => {
    const checkAddress = vi.fn(async () => ({ vorschlaege: [NEW_HOME], errorCode: 'ADRESSE_001' as const }));
    const page = await open(ChangeAddressPage, { checkAddress });
    expect(page.element.textContent).toContain('Personen wird ebenfalls geändert:FlorianElla');
    page.type('streetId', 'Seestr.');
    await page.submit();
    // The second submit comes while the first is still busy with its card and must not cause
    // another check.
    await page.submit();
    expect(checkAddress).toHaveBeenCalledExactlyOnceWith({ ...HOME, strasse: 'Seestr.' });
    expect(page.openCard.mock.lastCall?.[0].inputs).toEqual({ userName: 'Katharina', vpNames: ['Florian', 'Ella'] });

    // Plays the choice made on the card, which writes the chosen address into the form's state
    // before it closes.
    page.store.dispatch(new PreAllocateAddressInForm({ ...NEW_HOME, laenderkennzeichen: 'A' }));
    await page.closeCard('acceptChanges');
    expect([page.field('streetId').value, page.field('countryId').value]).toEqual(['Seestr. 1', 'Österreich']);
    // The requests for Florian and Ella are still to come. They must carry the confirmed address
    // and not the emptied form.
    page.store.dispatch(new ResetAddressFormData()); // the next visit has begun
    await page.answer('accept');
    // One answer releases one further request: after the first there are two calls, after the
    // second three, and the third answer completes the order.
    expect(page.change).toHaveBeenCalledTimes(2);
    await page.answer('accept');
    await page.answer('accept');
    const confirmed = { ...NEW_HOME, laenderkennzeichen: 'A' };
    // Contract A is used for all three, also for Ella, whose first contract is the company scheme.
    // The policy holder's key has no person number.
    expect(page.change.mock.calls).toEqual([
      [confirmed, { contractId: 'A', role: 'VN' }, 'Katharina'],
      [confirmed, { contractId: 'A', role: 'VPE', personNumber: '1' }, 'Florian'],
      [confirmed, { contractId: 'A', role: 'VPE', personNumber: '2' }, 'Ella'],
    ]);
    expect(page.message()).toMatchObject({ toastType: 'Success' });
    expect(page.clearCachedAddresses).toHaveBeenCalledOnce();
    expect(page.showRequestsInTimeline).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ aborted: false }));
  });

  it('takes nobody along with a child, and sends nothing when the card was closed', async () => {
    const page = await openForm(ELLA);
    await page.submit();
    expect(page.openCard.mock.lastCall?.[0].inputs).toEqual({ userName: 'Ella', vpNames: [] });
    expect(page.canSubmit()).toBe(false);
    await page.closeCard('backButtonClicked');
    // The button is blocked while the card is open and comes back once it is dismissed without
    // consent.
    expect(page.canSubmit()).toBe(true);
    expect(page.change).not.toHaveBeenCalled();
  });

  it('stops at the first refusal, tells it on the page and lets the user try again', async () => {
    const page = await openForm();
    await confirm(page);
    expect(page.isWaiting()).toBe(true);
    await page.answer('accept');
    await page.answer('refuse');
    await vi.waitUntil(page.canSubmit);
    expect(page.element.querySelector('[role=alert]')!.textContent).toContain('Fehlercode 150');
    // Katharina's change was accepted and Florian's refused, so there are two calls and none for
    // Ella.
    expect([page.isWaiting(), page.change.mock.calls.length]).toEqual([false, 2]);
    expect(page.showRequestsInTimeline).not.toHaveBeenCalled();
    // A partly successful order counts as a failure here: neither the cache nor the timeline is
    // touched.
    expect(page.clearCachedAddresses).not.toHaveBeenCalled();
  });

  it('tells those who have left the page, and leads nobody away', async () => {
    const page = await openForm(ELLA);
    await confirm(page);
    page.leave();
    await page.answer('accept');
    expect(page.message()).toMatchObject({ toastType: 'Success' });
    expect(page.clearCachedAddresses).toHaveBeenCalledOnce();
    // The success message and the cleared cache do not depend on the page being open. The aborted
    // signal is what lets the timeline call know that the user has gone elsewhere.
    expect(page.showRequestsInTimeline).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ aborted: true }));
  });

  it('tells those who have left the page also of a failure', async () => {
    const page = await openForm(ELLA);
    await confirm(page);
    page.leave();
    await page.answer('refuse');
    await vi.waitUntil(page.message);
    // With the page gone, the failure appears as a message that names the form and the person,
    // since the user can no longer see either.
    expect(page.message()).toMatchObject({ toastType: 'Error', messageText: expect.stringMatching(/^<b>Adresse ändern: Ella<.*150/) });
  });

  it('offers the entered address also when the check has failed, unless the page was left meanwhile', async () => {
    // Holds the reject function of the latest check, so the test can let it fail before or after
    // the page is left.
    let fail: (error: Error) => void = () => {};
    const page = await open(ChangeAddressPage, { checkAddress: () => new Promise((_, reject) => (fail = reject)) }, ELLA);
    const checkError = () => page.store.selectSnapshot(AddressState.getAddressCheckError);
    await page.submit();
    page.leave();
    fail(new Error('TIMEOUT'));
    await page.drawn();
    // After leaving, the failed check opens no card and leaves no error in the state.
    expect([page.openCard.mock.calls.length, checkError()]).toEqual([0, undefined]);
    await page.submit();
    fail(new Error('TIMEOUT'));
    await page.drawn();
    // While the page is in use, the same failure opens the card, with an error code that marks the
    // address as unchecked.
    expect([page.openCard.mock.calls.length, checkError()]).toEqual([1, 'ADRESSE_999']);
  });

  it.each([
    { when: 'the address cannot be read', contractNumber: 'A', calls: 1 },
    { when: 'the person is insured by a company scheme alone', contractNumber: 'BKV', calls: 0 },
  ])('lets nobody go on when $when', async ({ contractNumber, calls }) => {
    // Without an address in the user's data the page has to ask for one. For contract A it tries
    // once and fails; for the company scheme it does not even ask.
    const person = { ...ELLA, contracts: [{ contractNumber, personNumber: 7 }], address: undefined };
    const getAddress = vi.fn(async () => Promise.reject(new Error('998')));
    const page = await open(ChangeAddressPage, { getAddress }, person);
    await page.submit();
    expect([getAddress.mock.calls.length, page.canSubmit(), page.openCard.mock.calls.length]).toEqual([calls, false, 0]);
    // The waiting display must come to an end as well, although the page stays blocked.
    await vi.waitUntil(() => !page.isWaiting());
  });
});

describe('ChangePartnerNamePage', () => {
  const name = { adelstitel: 'von', doktortitel: 'Dr.', vorname: 'Ella', nachname: 'Sommer', geburtsdatum: '', geschlecht: 'W' };

  it("offers the person's own title, and sends the name that was confirmed", async () => {
    const getName = vi.fn(async () => name);
    const page = await open(ChangePartnerNamePage, { getName }, ELLA);
    const key = { contractId: 'BKV', role: 'VPE', personNumber: '5' };
    expect(getName).toHaveBeenCalledExactlyOnceWith(key);
    expect([page.field('royalTitleId').value, page.field('academicTitleId').value]).toEqual(['von', 'Dr.']);
    page.field('academicTitleId').click();
    await page.drawn();
    // The first option is the empty title, which is why `doktortitel` is expected as an empty
    // string below.
    page.element.querySelector<HTMLElement>('[role=option]')!.click();
    page.type('familyNameId', 'Winter');
    await page.submit();
    // The card receives the name as it was loaded, not the one just typed.
    expect(page.openCard.mock.lastCall?.[0].inputs).toEqual({ orgNameData: name });
    await page.closeCard('acceptChanges');
    // Only the four form fields are sent; date of birth and sex stay out although they were
    // loaded.
    const newName = { adelstitel: 'von', doktortitel: '', vorname: 'Ella', nachname: 'Winter' };
    expect(page.change).toHaveBeenCalledExactlyOnceWith(newName, key);
  });

  it('says what is missing when the return key finds an empty family name', async () => {
    const page = await open(ChangePartnerNamePage, { getName: async () => name });
    // The present name has to be loaded first, because the page ignores a submit until it can be
    // edited.
    await vi.waitUntil(page.canSubmit);
    page.type('familyNameId', '');
    await page.submit();
    await vi.waitUntil(() => page.element.textContent.includes('Dieses Feld darf nicht leer sein'));
    expect([page.canSubmit(), page.openCard.mock.calls.length]).toEqual([false, 0]);
  });
});
