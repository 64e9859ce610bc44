/*
 * Offers the active and the expired contracts with their persons as radios and answers with the
 * one chosen. While it is constructed, the page sends the contracts of the user state to the form
 * state and builds its form from the snapshot that comes back. From then on a choice is a string
 * of list letter, contract place and person place. A choice enables submitting and may bring up
 * the consent modal; submitting turns the string back into names and looks the contract up again
 * for its tariff facts.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, afterNextRender, inject, signal } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { HealthContract } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { TariffHelper } from '../../contracts/tariffs/tariff.helper';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { escapeMarkup } from '../../core/texts/markup';
import { UserState } from '../../core/user-state/user.state';
import { RecordSubmissionHandlerService } from '../capture/record-submission-handler.service';
import { ContractInputRadioComponent } from '../parts/contract-input-radio.component';
import { ContractNumberTitleComponent } from '../parts/contract-number-title.component';
import { NewSubtitleLinkComponent } from '../parts/new-subtitle-link.component';
import { PersonInputRadioComponent } from '../parts/person-input-radio.component';
import { QUESTION_FORM_PARTS, QuestionFormPage } from '../parts/question-form-page';
import { PreAllocateDataInSelectContractNumberDataForm } from './select-contract-number.actions';
import { ContractPersonSelectionValue, ContractSelectionResult, SelectableContract } from './select-contract-number.model';
import { SelectContractNumberState } from './select-contract-number.state';

/**
 * Has the shape of a contract choice, but its place 999 stands for no row, so it must be caught
 * before readSelection looks it up.
 */
const CUSTOMER: ContractPersonSelectionValue = 'x;999;0';
/**
 * The first person of the first active contract.
 */
const ONLY_PERSON: ContractPersonSelectionValue = 'v;0;0';
/** After so long in sight the page itself has opened, so that another one that the choice opens lies above it. */
const MILLIS_UNTIL_PRESELECTION = 100;

/** Asks for which contract and which person documents are. */
@Component({
  selector: 'app-select-contract-number-modal',
  imports: [
    ...QUESTION_FORM_PARTS,
    ContractInputRadioComponent,
    ContractNumberTitleComponent,
    IonRadioGroup,
    NewSubtitleLinkComponent,
    PersonInputRadioComponent,
  ],
  templateUrl: './select-contract-number-modal.page.html',
  styleUrl: '../parts/question-form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectContractNumberModalPage extends QuestionFormPage<'onStartProcessClicked' | 'onCustomerSubmissionClicked'> {
  static readonly COMPONENT_NAME = 'SelectContractNumberModalPage';

  private readonly formBuilder = inject(NonNullableFormBuilder);
  private readonly contractHandler = inject(HealthContractHandlerService);
  private readonly submissionHandler = inject(RecordSubmissionHandlerService);
  private readonly tariffHelper = inject(TariffHelper);
  private readonly urlOpener = inject(UrlOpenerService);
  private readonly webtrekk = inject(WebtrekkService);

  protected readonly name = SelectContractNumberModalPage.COMPONENT_NAME;
  protected readonly escapeMarkup = escapeMarkup;
  protected readonly customer = CUSTOMER;
  protected readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';
  /**
   * Toggle and role are read once, on construction; a later change of either does not reach an
   * open page.
   */
  protected readonly askForCustomerSubmission =
    inject(FeatureToggleService).featureEnabled('vBSubmission') && this.store.selectSnapshot(AppState.userIsVB);

  protected readonly formPath = 'selectContractNumberState.selectContractNumberDataForm';
  /**
   * Has to stand below formBuilder and above lists: field initializers run in order, initForm uses
   * the builder, and lists reads the finished form.
   */
  protected readonly form = this.initForm();
  /**
   * The letter and the place of a row are the first two parts of a selection value, so the rows
   * must keep the order of the form arrays.
   */
  protected readonly lists = [
    { letter: 'v', contracts: this.form.getRawValue().contracts },
    { letter: 'x', contracts: this.form.getRawValue().expiredContracts },
  ];

  protected readonly canSubmitForm = signal(false);
  /** "v" or "x" and the place of the contract whose info is open. */
  protected readonly showInfoIndex = signal('');

  constructor() {
    super();
    // Taken here because inject needs the injection context of the constructor, while the callback
    // below runs later.
    const destroyRef = inject(DestroyRef);
    // Not before the form is bound to the store, which fills it once more.
    afterNextRender(() => {
      const preselection = setTimeout(() => this.selectOnlyPerson(), MILLIS_UNTIL_PRESELECTION);
      // If the page goes within the 100 ms, nothing is selected any more and no consent modal
      // opens for it.
      destroyRef.onDestroy(() => clearTimeout(preselection));
    });
  }

  protected infoToggled(id: string): void {
    // The id of the open info closes it, another id takes its place, so at most one is open.
    this.showInfoIndex.update(open => (open === id ? '' : id));
  }

  protected selectionChanged(selection: ContractPersonSelectionValue): void {
    if (selection) {
      this.canSubmitForm.set(true);
    }
    // An adviser's customer has no contract in the lists whose consent could be checked.
    if (selection && selection !== CUSTOMER) {
      this.openBkvDseIfNecessary(selection);
    }
  }

  protected onStartProcessClicked(): void {
    const selection = this.form.controls.selectedPerson.value;
    if (!this.isAnswered(!!selection)) {
      return;
    }
    // Has to branch off before getResult, which needs a row of the form. The customer's answer
    // therefore carries no result.
    if (selection === CUSTOMER) {
      this.answer('onCustomerSubmissionClicked');
    } else {
      this.answer('onStartProcessClicked', this.getResult(selection));
    }
  }

  protected goToDamage(): void {
    this.webtrekk.trackAction(`${this.name}.SchadenMelden`);
    void this.urlOpener.openInExternalBrowser(this.texts.selectContractNumber.otherDivisionURL);
  }

  private initForm() {
    // The handler of this action runs synchronously, so the snapshot on the next line already
    // holds these contracts. Reading first would build the form from the previous ones.
    this.store.dispatch(new PreAllocateDataInSelectContractNumberDataForm(this.getContracts('v'), this.getContracts('x')));
    const { contracts, expiredContracts } = this.store.selectSnapshot(SelectContractNumberState.selectContractNumberDataFormModel);
    // The names match SelectContractNumberData, as the form is bound to that state under formPath.
    // The arrays are built with a group for each contract, because a FormArray does not grow when
    // values are patched into it.
    return this.formBuilder.group({
      contracts: this.formBuilder.array(contracts.map(contract => this.createContractGroup(contract))),
      expiredContracts: this.formBuilder.array(expiredContracts.map(contract => this.createContractGroup(contract))),
      selectedPerson: '',
      vBCustomerContractNumber: '',
      vBCustomerChristianName: '',
      vBCustomerFamilyName: '',
    });
  }

  /** Documents can also be for several persons of a contract. */
  private createContractGroup({ persons, ...contractTexts }: SelectableContract) {
    // Goes to the end so that the places of the real persons stay as they are: with two persons,
    // "v;0;0" and "v;0;1" are theirs and "v;0;2" means several.
    const somePersons = { name: this.texts.somePersons, dateOfBirth: '', sex: 'x' };
    const rows = persons.length > 1 ? [...persons, somePersons] : persons;
    return this.formBuilder.group({ ...contractTexts, persons: this.formBuilder.array(rows.map(row => this.formBuilder.control(row))) });
  }

  private selectOnlyPerson(): void {
    // Two are taken to tell one contract from more. Expired contracts do not count here, so they
    // do not prevent the preselection.
    const [contract, another] = this.getContracts('v');
    // A value already in the field, from the store or the user, is kept.
    if (!another && contract?.insuredParties?.length === 1 && !this.form.controls.selectedPerson.value) {
      this.form.controls.selectedPerson.setValue(ONLY_PERSON);
      // Takes the same way as a choice by hand, so the form can be submitted and consent is asked
      // for.
      this.selectionChanged(ONLY_PERSON);
    }
  }

  private openBkvDseIfNecessary(selection: ContractPersonSelectionValue): void {
    // Consent that has been given ends this before any contract is looked up.
    if (this.store.selectSnapshot(UserState.dseConsentGiven)) {
      return;
    }
    const { contractNumber } = this.readSelection(selection);
    const contracts = this.getContracts('v').filter(contract => contract.contractNumber === contractNumber);
    if (this.contractHandler.hasContractsThatNeedDseAcceptance(contracts)) {
      void this.submissionHandler.showBkvDseModal(true);
    }
  }

  private getResult(selection: ContractPersonSelectionValue): ContractSelectionResult {
    // Name and number come from the form, so they are there even if the contract is no longer
    // found below.
    const { list, contractName, contractNumber, persons, personIndex } = this.readSelection(selection);
    // The contracts may have been read again since the page opened.
    const contract = this.getContracts(list).find(candidate => candidate.contractNumber === contractNumber);
    // The row for several persons has no insured party at its place, so the facts are then asked
    // for with undefined, as they are for a contract that was not found.
    return {
      selectedContractType: contractName,
      selectedContractNumber: contractNumber,
      selectedPerson: persons[personIndex]!.name,
      ...this.tariffHelper.getFactsForSubmission(contract?.insuredParties?.[personIndex]),
    };
  }

  /**
   * "x;1;0" gives the second expired contract and person place 0. The value must come from a row
   * of this form, as the assertion hides a missing contract from the compiler.
   */
  private readSelection(selection: ContractPersonSelectionValue) {
    const [list, contractIndex, personIndex] = selection.split(';');
    const { contracts, expiredContracts } = this.form.getRawValue();
    const contract = (list === 'v' ? contracts : expiredContracts)[Number(contractIndex)]!;
    return { ...contract, list, personIndex: Number(personIndex) };
  }

  private getContracts(list: string | undefined): HealthContract[] {
    // Any letter but "v" reads the expired contracts. Data not there yet becomes an empty list,
    // which callers can map, filter and destructure.
    return this.store.selectSnapshot(list === 'v' ? UserState.healthContractsData : UserState.expiredHealthContractsData) ?? [];
  }
}
