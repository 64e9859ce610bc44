/*
 * Offers a button for each question that comes before the first document and opens it as a modal.
 * The constants hold sample contracts and tariffs, and each entry of the questions joins a page
 * with the actions that bring the store into the right state. A click dispatches these actions and
 * then creates the modal. The store outlasts the modal, so a value that an entry does not set is
 * whatever was there before the click.
 */
import { ChangeDetectionStrategy, Component, Type, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { HealthContract, InsuredParty, Tariff } from '../../app/backend/contracts/contracts.model';
import { SetUserIsVB } from '../../app/core/app-state/app.actions';
import { ModalController } from '../../app/core/overlay/overlay-controllers';
import { SetAuthLevel, SetHealthContractsData } from '../../app/core/user-state/user.actions';
import { RequestCustomerSubmissionInputModalPage } from '../../app/recording/contract-choice/request-customer-submission-input-modal.page';
import { SelectContractNumberModalPage } from '../../app/recording/contract-choice/select-contract-number-modal.page';
import { ResetSelectContractNumberDataForm } from '../../app/recording/contract-choice/select-contract-number.actions';
import { SelectFlatrateBenefitOrNotModalPage } from '../../app/recording/flatrate/select-flatrate-benefit-or-not-modal.page';
import { RequestTravelInformationModalPage } from '../../app/recording/travel/request-travel-information-modal.page';
import { SelectTravelOrNotModalPage } from '../../app/recording/travel/select-travel-or-not-modal.page';
import { PreAllocateDataInTravelReceiptDataForm, SetKindOfReceipt } from '../../app/recording/travel/travel-receipt.actions';

/**
 * The one tariff here with a flat-rate benefit. It belongs to the family's first person and is
 * also the direct input of the question "Flat rate".
 */
const BEST: Tariff = {
  name: 'BestMed 300',
  type: 'VV',
  hasFlatrateBenefit: true,
  tariffDocuments: [{ type: 'T', filename: 'komfort-300-t.pdf' }],
};
const TEETH: Tariff = { name: 'Zahn Plus', type: 'ZS' };
const TRAVEL: Tariff = { name: 'Weltweit', type: 'RKV' };

/**
 * Everyone gets the same date of birth. Without tariffs the list is empty, not undefined, because
 * it is a rest parameter.
 */
function person(personNumber: number, name: string, geschlecht: string, ...tariffList: Tariff[]): InsuredParty {
  return { personNumber, insuredPerson: { name, dateOfBirth: '04.05.1984', geschlecht }, tariffList };
}

/**
 * Several people to choose from: the first has two tariffs, the others one each, and the third has
 * a name long enough to show how the page copes with little room.
 */
const FAMILY: HealthContract = {
  contractNumber: '412307856',
  expired: false,
  insuredParties: [
    person(0, 'Mara Albrecht', '2', BEST, TEETH),
    person(1, 'Jonas Albrecht', '1', TEETH),
    person(2, 'Friederike Charlotte Albrecht-von der Hohenstraße', '2', TEETH),
  ],
};
/**
 * Its number and person appear again as plain strings in the question "Journey", so a change here
 * has to be made there too.
 */
const JOURNEY: HealthContract = { contractNumber: '412307999', expired: false, insuredParties: [person(0, 'Mara Albrecht', '2', TRAVEL)] };
/** Asks for the data-protection consent. */
const COMPANY_SCHEME: HealthContract = {
  contractNumber: '412308112',
  expired: false,
  bkvContract: true,
  permissions: [{ id: '23' }],
  insuredParties: [person(0, 'Mara Albrecht', '2', TEETH)],
};
/**
 * The only expired contract. The spread must come first, so that undefined replaces the empty list
 * from person(); this is the case of a person with no tariff list at all.
 */
const ENDED: HealthContract = {
  contractNumber: '398112004',
  expired: true,
  insuredParties: [{ ...person(0, 'Mara Albrecht', '2'), tariffList: undefined }],
};

/** Opens each question as a capture run does. */
@Component({
  selector: 'app-capture-questions-sample',
  imports: [IonContent],
  template: `
    <ion-content class="ion-padding">
      <h1 class="globalFontMedium_26">Questions before the first document</h1>
      @for (question of questions; track question.title) {
        <p>
          <button type="button" class="globalFontRegular_17" (click)="open(question)">{{ question.title }}</button>
        </p>
      }
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CaptureQuestionsSample {
  private readonly store = inject(Store);
  private readonly modalController = inject(ModalController);

  /**
   * The actions are created once with the component, and a second click dispatches the same
   * objects again. The title is both the label and the track key, so it must be unique. "Flat
   * rate" needs no actions, since its tariff arrives as an input.
   */
  protected readonly questions: { title: string; page: Type<unknown>; actions: object[]; inputs?: Record<string, unknown> }[] = [
    {
      title: 'Contract and person',
      page: SelectContractNumberModalPage,
      actions: [new ResetSelectContractNumberDataForm(), new SetHealthContractsData([FAMILY, JOURNEY, COMPANY_SCHEME, ENDED])],
    },
    {
      title: 'Contract and person for an adviser',
      page: SelectContractNumberModalPage,
      actions: [new ResetSelectContractNumberDataForm(), new SetUserIsVB(true), new SetHealthContractsData([JOURNEY])],
    },
    { title: "Adviser's customer", page: RequestCustomerSubmissionInputModalPage, actions: [new ResetSelectContractNumberDataForm()] },
    { title: 'Flat rate', page: SelectFlatrateBenefitOrNotModalPage, actions: [], inputs: { tariff: BEST } },
    { title: 'Journey or not', page: SelectTravelOrNotModalPage, actions: [new SetAuthLevel('2'), new SetKindOfReceipt('')] },
    { title: 'Journey or not, before the activation', page: SelectTravelOrNotModalPage, actions: [new SetAuthLevel('1')] },
    {
      title: 'Journey',
      page: RequestTravelInformationModalPage,
      actions: [new SetKindOfReceipt('1'), new PreAllocateDataInTravelReceiptDataForm('412307999', 'Mara Albrecht', true)],
    },
    {
      title: 'Journey of an unknown person',
      page: RequestTravelInformationModalPage,
      actions: [new SetKindOfReceipt('1'), new PreAllocateDataInTravelReceiptDataForm('', '', false)],
    },
  ];

  /**
   * The parameter takes its type from the table itself, so a property added there is known here as
   * well.
   */
  protected async open({ page, actions, inputs }: (typeof this.questions)[number]): Promise<void> {
    // The actions start in the order of the array, so the form is reset before the contracts are
    // set. The result is not awaited: the modal finds the new state if the handlers work
    // synchronously.
    this.store.dispatch(actions);
    // The label goes onto the modal element itself, which gives screen readers a name for the
    // dialog whatever page is inside.
    const options = { cssClass: 'photoProcessScrollable', animated: false, htmlAttributes: { 'aria-label': 'Einreichen' } };
    // The inner await yields the modal, the outer one waits until it is presented. Neither waits
    // for the user's answer.
    await (await this.modalController.create({ component: page, componentProps: inputs, ...options })).present();
  }
}
