import { openModalPage } from '../../../../testing/modal-page';
import { PartnerAddress } from '../../../backend/contracts/contracts.model';
import { provideIonic } from '../../../core/overlay/provide-ionic';
import { AddressConfirmationModalPage } from './address-confirmation-modal.page';
import { PreAllocateAddressInForm, SetAddressCheckError, SetAddressSuggestions } from './address.actions';
import { AddressState } from './address.state';

const ENTERED = { strasse: 'Seestr.', adresszusatz: 'Hinterhaus', plz: '20095', ort: 'Hamburg', laenderkennzeichen: 'D' };
/**
 * Leaves the extension empty, so that an extension in the confirmed address can only come from
 * what the user entered.
 */
const suggest = (strasse: string): PartnerAddress => ({ ...ENTERED, adresszusatz: '', strasse });

async function open(suggestions: PartnerAddress[], errorCode: string) {
  const page = await openModalPage(AddressConfirmationModalPage, {
    inputs: { userName: 'Katharina', vpNames: ['Ella <3'] },
    providers: [provideIonic({ useSetInputAPI: true })],
    before: store =>
      store.dispatch([new PreAllocateAddressInForm(ENTERED), new SetAddressSuggestions(suggestions), new SetAddressCheckError(errorCode)]),
  });
  // Queries on every call, so the list reflects the current rendering.
  const radios = () => [...page.element.querySelectorAll<HTMLInputElement>('input[type=radio]')];
  const close = vi.fn();
  const frame = document.createElement('ion-modal');
  Object.assign(frame, { dismiss: close });
  // The frame first takes the page's place and then takes the page in. The other way round, the
  // frame would have to replace its own child, which the DOM refuses with an error.
  page.element.replaceWith(frame);
  frame.append(page.element);
  return {
    ...page,
    close,
    radios,
    // One query for all selectors returns the texts in document order, which the expected arrays
    // rely on.
    texts: () =>
      [...page.element.querySelectorAll('app-info-box, legend, h2, app-field-validation-message')].map(part => part.textContent.trim()),
    canSubmit: () => !page.element.querySelector<HTMLIonButtonElement>('#submitButtonId')!.disabled,
    // Sends the event straight to the form, so the submit handler can be tried even while the
    // button is disabled.
    submit: () => page.element.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true })),
    choose: async (index: number) => {
      radios()[index]!.click();
      await page.fixture.whenStable();
    },
    confirmed: () => page.store.selectSnapshot(AddressState.changeAddressDataFormModel),
  };
}

const NOT_FOUND = 'Die eingegebene Adresse konnte leider nicht gefunden werden.';

describe('AddressConfirmationModalPage', () => {
  // Later tests in this window would take it for an open one.
  afterEach(() => document.querySelector('ion-modal')?.remove());

  // An empty code without suggestions is the confirmed address and the one case with a tick.
  // `NEW_CODE` stands for a code without a text of its own and gets the general message. With
  // suggestions, the heading depends on their number.
  it.each([
    { errorCode: '', found: [], texts: ['Neue Adresse', ''], hasTick: true },
    {
      errorCode: 'ADRESSE_003',
      found: [],
      texts: [NOT_FOUND, 'Neue Adresse', 'Die von Ihnen gewählte Kombination aus PLZ und Ort existiert nicht.'],
    },
    { errorCode: 'NEW_CODE', found: [], texts: [NOT_FOUND, 'Neue Adresse', 'Die Adresse konnte nicht automatisch geprüft werden.'] },
    {
      errorCode: '',
      found: ['Seestr. 1'],
      texts: [`${NOT_FOUND}Bitte wählen Sie eine der folgenden Adressen`, 'Alternativer Adressvorschlag', 'Ihre eingegebene Adresse'],
    },
    {
      errorCode: 'ADRESSE_001',
      found: ['Seestr. 1', 'Seestr. 2'],
      texts: [NOT_FOUND, 'Alternative Adressvorschläge (2)', 'Ihre eingegebene Adresse'],
    },
  ])('tells what the check has found: code "$errorCode" with $found', async ({ errorCode, found, texts, hasTick = false }) => {
    const page = await open(found.map(suggest), errorCode);
    expect(page.texts()).toEqual(texts);
    expect(page.element.querySelector('dl')!.textContent).toContain('Ella <3');
    expect(!!page.element.querySelector('.sign app-icon')).toBe(hasTick);
    expect(page.buttons().includes('Abbrechen')).toBe(!!errorCode);
    // Without suggestions there is nothing to choose, so submitting is possible at once; otherwise
    // it waits for a choice.
    expect(page.canSubmit()).toBe(found.length === 0);
  });

  it('confirms a suggestion with the extension that the user has entered', async () => {
    const page = await open([suggest('Seestr. 1'), suggest('Seestr. 2')], '');
    // Submitting before a choice must not close the modal. It leaves no tracked name either, as
    // the single entry expected at the end shows.
    page.submit();
    expect(page.close).not.toHaveBeenCalled();
    await page.choose(1);
    expect(page.canSubmit()).toBe(true);
    page.submit();
    // The street comes from the second suggestion, index 1, and `Hinterhaus` from the entry.
    expect(page.confirmed()).toEqual({ ...ENTERED, strasse: 'Seestr. 2' });
    expect(page.close).toHaveBeenCalledExactlyOnceWith(undefined, 'acceptChanges');
    expect(page.tracked).toEqual(['AddressConfirmationModalPage.selectAddress.1']);
  });

  it('confirms the entered address when the user knows better', async () => {
    const page = await open([suggest('Seestr. 1')], '');
    await page.choose(0);
    // With one suggestion at index 0, the radio button at index 1 is the entered address. It is
    // tracked as -1, and it must win over the suggestion chosen just before.
    await page.choose(1);
    page.submit();
    expect([page.confirmed(), page.tracked.at(-1)]).toEqual([ENTERED, 'AddressConfirmationModalPage.selectAddress.-1']);
  });
});
