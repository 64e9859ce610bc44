/*
 * Shows one checkbox row for each contract that the helper returns for the insurance policy
 * permission and turns the ticked rows into service requests. The contract list is worked out
 * once, when the page is created. The form array is built from it, and the template pairs the two
 * by index, so their order has to match. Both the check behind the submit button and the building
 * of requests go through getSelectedContracts, so they agree on what counts as ticked.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { RequestTypeIds } from '../../backend/submission/service-request.model';
import { TEXTS } from '../../core/texts/text-table';
import { PreAllocateContractsInCertificateInsurancePolicyForm } from '../certificate.actions';
import { createContractFormArray } from '../certificate-forms';
import { CertificateFormComponent } from '../parts/certificate-form.component';
import { CertificateFormPage, followForm } from '../parts/certificate-form-page';
import { RequestInsuranceSelectorComponent } from '../parts/request-insurance-selector.component';
import { RequestSubtitleComponent } from '../parts/request-subtitle.component';
import { tickOnlyContract } from '../parts/tick-only-row';

const { INSURANCE_POLICY } = RequestTypeIds;

/** Asks for the insurance policy as it stands now. */
@Component({
  selector: 'app-insurance-policy-page',
  imports: [CertificateFormComponent, RequestInsuranceSelectorComponent, RequestSubtitleComponent],
  template: `
    <app-certificate-form
      titleId="titleInsurancePolicyPageId"
      contentId="insurancePolicyPageId"
      [title]="texts.insurancePolicyPageTitle"
      [introduction]="texts.insurancePolicyHeader"
      [form]="form"
      [formPath]="formPath"
      [isChoiceMissing]="!firstTime() && !isAnySelected()"
      [choiceMissingText]="texts.noContractSelected"
      [canSubmit]="isAnySelected() && !actionInProgress()"
      (submitted)="submitData()"
      (backClicked)="back()"
    >
      <app-request-subtitle [text]="texts.contract" />
      @for (contract of contracts; track $index) {
        <app-request-insurance-selector
          [title]="contract.name"
          [text]="contract.contractNumber"
          [control]="form.controls.contracts.at($index).controls.selected"
          [isLast]="$last"
          (onChangeEvent)="onChange()"
        />
      }
    </app-certificate-form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InsurancePolicyPage extends CertificateFormPage {
  static readonly COMPONENT_NAME = 'InsurancePolicyPage';

  protected readonly pageName = InsurancePolicyPage.COMPONENT_NAME;
  protected readonly trackedKind = 'CertificatePolicy';
  protected readonly formName = 'insurancePolicy';
  protected readonly formPath = 'certificateState.certificateInsurancePolicyDataForm';

  protected readonly texts = TEXTS.insurancePolicy;
  /**
   * The base class has been set up by now, so helper and healthContracts can be read. This has to
   * stand above form, since initializers run from top to bottom.
   */
  protected readonly contracts = tickOnlyContract(this.helper.getContractData(this.healthContracts, [INSURANCE_POLICY]));
  protected readonly form = new FormGroup({ contracts: createContractFormArray(this.contracts) });
  protected readonly isAnySelected = followForm(this.form, () => this.getSelectedContracts().length > 0);

  constructor() {
    super();
    // Initializers run as soon as super() returns, so contracts is already filled here.
    this.store.dispatch(new PreAllocateContractsInCertificateInsurancePolicyForm(this.contracts));
  }

  protected createServiceRequests() {
    // Number and name are read from the form and not from contracts, so each row's group has to
    // carry both.
    return this.getSelectedContracts().map(({ contractNumber, name }) =>
      this.helper.createServiceRequestForPermission({ permission: INSURANCE_POLICY, contractNumber, name }),
    );
  }

  private getSelectedContracts() {
    // getRawValue includes disabled controls, which value would leave out, so a ticked row counts
    // even if its control is disabled.
    return this.form.getRawValue().contracts.filter(({ selected }) => selected);
  }
}
