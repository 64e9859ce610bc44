/*
 * Fills in and submits the form for an adviser's customer, then looks at what the closing modal
 * hands back, what the store keeps and which messages appear. Each test opens a fresh page through
 * the local open function, whose helpers send DOM events to the fields and the form and then wait
 * until the page is stable. The platform has to be in the store before the page opens, so it is
 * set in the before hook.
 */
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { openModalPage } from '../../../testing/modal-page';
import { SetIsIos } from '../../core/session-state/session.actions';
import { RequestCustomerSubmissionInputModalPage } from './request-customer-submission-input-modal.page';
import { SelectContractNumberState } from './select-contract-number.state';

describe('RequestCustomerSubmissionInputModalPage', () => {
  async function open(isIos = false) {
    const modal = await openModalPage(RequestCustomerSubmissionInputModalPage, {
      providers: [withNgxsFormPlugin()],
      before: store => store.dispatch(new SetIsIos(isIos)),
    });
    const { element, fixture } = modal;
    const fill = async (...texts: string[]) => {
      // Texts go to the inputs in document order: number, first name, family name. A missing text
      // empties its field.
      element.querySelectorAll('input').forEach((field, index) => {
        field.value = texts[index] ?? '';
        field.dispatchEvent(new Event('input'));
        field.dispatchEvent(new Event('blur'));
      });
      await fixture.whenStable();
    };
    const submit = async () => {
      // The event goes straight to the form, so it also arrives while the button is disabled.
      element.querySelector('form')!.dispatchEvent(new Event('submit'));
      await fixture.whenStable();
    };
    return { ...modal, fill, submit, canSubmit: () => !element.querySelector<HTMLIonButtonElement>('#submitButtonId')!.disabled };
  }

  it('hands back the number as it was typed and the name without needless blanks', async () => {
    const page = await open();
    await page.fill('123 456 789', ' Jonas ', ' von Berg ');
    expect(page.canSubmit()).toBe(true);
    await page.submit();
    const result = {
      selectedContractType: 'Fremdeinreichung',
      selectedContractNumber: '123 456 789',
      selectedPerson: 'Jonas von Berg',
      tariffTypes: [],
      submissionHasTariffWithTravel: false,
      submissionHasTariffWithFlatrateBenefit: false,
    };
    expect(page.dismissals).toEqual([[result, 'onStartProcessClicked']]);
    // The form's model keeps the blanks that the user typed; trimming happens just in the result.
    expect(page.store.selectSnapshot(SelectContractNumberState.selectContractNumberDataFormModel)).toEqual({
      vBCustomerContractNumber: '123 456 789',
      vBCustomerChristianName: ' Jonas ',
      vBCustomerFamilyName: ' von Berg ',
    });
  });

  it.each([
    { number: '440/12345678', isAccepted: true },
    { number: '12345', isAccepted: false, message: 'Die Versicherungsnummer entspricht nicht dem richtigen Format' },
    { number: '', isAccepted: false, message: 'Dieses Feld darf nicht leer sein' },
  ])('accepts the number "$number": $isAccepted', async ({ number, isAccepted, message }) => {
    const page = await open();
    await page.fill(number, 'Jonas', 'Berg');
    expect(page.canSubmit()).toBe(isAccepted);
    await page.submit();
    // Submitting a rejected number must leave the modal open, which shows that the handler checks
    // the form itself and does not rely on the disabled button.
    expect(page.dismissals).toHaveLength(isAccepted ? 1 : 0);
    if (message) {
      expect(page.element.textContent).toContain(message);
      expect(page.element.textContent).toContain('Bitte treffen Sie eine Auswahl');
    }
  });

  it.each([true, false])('gives the open info more room on iOS: %s', async isIos => {
    const page = await open(isIos);
    const hasRoom = () => page.element.querySelector('.spacer') !== null;
    // The first press opens the info and the second closes it, so the extra room has to go again
    // on iOS too.
    await page.press('Mehr erfahren');
    expect(hasRoom()).toBe(isIos);
    await page.press('Mehr erfahren');
    expect(hasRoom()).toBe(false);
  });
});
