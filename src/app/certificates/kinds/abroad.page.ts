/*
 * Lets the user choose one contract for each person and requests a certificate for a stay abroad
 * under it. The persons are prepared once and then live both in the reactive form and in the
 * store. A tick passes from the form to the store, where the person's other contracts are cleared,
 * and the result returns to the form, from which the requests are built.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { RequestTypeIds } from '../../backend/submission/service-request.model';
import { TEXTS } from '../../core/texts/text-table';
import { createPersonFormArray } from '../certificate-forms';
import { PreAllocatePersonsInCertificateAbroadForm, SetSelectionOfAbroadContract } from '../certificate.actions';
import { CertificateFormPage, followForm } from '../parts/certificate-form-page';
import { CertificateFormComponent } from '../parts/certificate-form.component';
import { ChangedRow, ContractsOfPersonsComponent } from '../parts/contracts-of-persons.component';
import { tickOnlyPerson } from '../parts/tick-only-row';

/**
 * The same kind filters the contracts on offer and marks the requests that are sent.
 */
const { ABROAD } = RequestTypeIds;

/** Asks for a certificate for a stay abroad, for each person under one contract. */
@Component({
  selector: 'app-abroad-page',
  imports: [CertificateFormComponent, ContractsOfPersonsComponent],
  template: `
    <app-certificate-form
      titleId="titleAbroadPageId"
      contentId="abroadPageId"
      [title]="texts.abroadPageTitle"
      [introduction]="texts.abroadHeader"
      [form]="form"
      [formPath]="formPath"
      [isChoiceMissing]="!firstTime() && !anyPersonContractSelected()"
      [choiceMissingText]="texts.noPersonContractSelected"
      [canSubmit]="anyPersonContractSelected() && !actionInProgress()"
      (submitted)="submitData()"
      (backClicked)="back()"
    >
      <app-contracts-of-persons [persons]="form.controls.persons" (changed)="contractSelectionChanged($event)" />
    </app-certificate-form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AbroadPage extends CertificateFormPage {
  static readonly COMPONENT_NAME = 'AbroadPage';

  protected readonly pageName = AbroadPage.COMPONENT_NAME;
  protected readonly trackedKind = 'CertificateAbroad';
  protected readonly formName = 'abroad';
  /**
   * The state's name and the key of the form in its model, joined by a dot. The compiler does not
   * check this string against either, so a renaming must be repeated here.
   */
  protected readonly formPath = 'certificateState.certificateAbroadDataForm';

  protected readonly texts = TEXTS.abroad;
  /**
   * The order of these fields matters, because the form is built from the persons and the next
   * field reads the form.
   */
  private readonly persons = tickOnlyPerson(this.helper.getPersonData(this.healthContracts, [ABROAD]));
  protected readonly form = new FormGroup({ persons: createPersonFormArray(this.persons) });
  /**
   * Counts the requests that would really be sent, so the button and the submission cannot
   * disagree about what is chosen.
   */
  protected readonly anyPersonContractSelected = followForm(this.form, () => this.createServiceRequests().length > 0);

  constructor() {
    super();
    // Gives the store the same rows as the form, so that an index means the same contract in both.
    this.store.dispatch(new PreAllocatePersonsInCertificateAbroadForm(this.persons));
  }

  /**
   * Unticking skips the rule, so a person can be left without a contract. Ticking B while A is
   * ticked clears A.
   */
  protected contractSelectionChanged({ personIndex, contractIndex }: ChangedRow): void {
    this.onChange();
    if (this.form.controls.persons.at(personIndex).controls.contracts.at(contractIndex).controls.selected.value) {
      // The rule works on the store's copy, and what it changes comes back into the form.
      this.store.dispatch(new SetSelectionOfAbroadContract(personIndex, contractIndex));
    }
  }

  protected createServiceRequests() {
    return this.helper.createServiceRequestsForPersons(ABROAD, this.form.getRawValue().persons);
  }
}
