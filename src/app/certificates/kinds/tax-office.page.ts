/*
 * Lets the user tick contracts and enter one year, then builds a request for each ticked contract
 * with that same year. Contracts come from the helper by permission, get a common name and feed
 * both the form and the store action. Ticking a contract is enough to enable the submit button;
 * the year is checked by a validator on the whole form group and complained about through
 * showWhatIsMissing. The hint on full coverage is worked out separately from the rows, so it can
 * appear when there is no contract to tick and the form is left out.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { RequestTypeIds } from '../../backend/submission/service-request.model';
import { ValidationService } from '../../core/forms/validation.service';
import { TEXTS } from '../../core/texts/text-table';
import { InfoBoxComponent } from '../../ui/info/info-box.component';
import { createContractFormArray } from '../certificate-forms';
import { PreAllocateContractsInCertificateTaxOfficeForm } from '../certificate.actions';
import { CertificateContract } from '../certificate.model';
import { CertificateFormPage, followForm } from '../parts/certificate-form-page';
import { CertificateFormComponent } from '../parts/certificate-form.component';
import { RequestInputDateComponent } from '../parts/request-input-date.component';
import { RequestInsuranceSelectorComponent } from '../parts/request-insurance-selector.component';
import { RequestSubtitleComponent } from '../parts/request-subtitle.component';
import { tickOnlyContract } from '../parts/tick-only-row';

const { TAX_OFFICE } = RequestTypeIds;

/** Asks for the contributions of a year. Those of full coverage are reported to the tax office without being asked for. */
@Component({
  selector: 'app-tax-office-page',
  imports: [
    CertificateFormComponent,
    InfoBoxComponent,
    RequestInputDateComponent,
    RequestInsuranceSelectorComponent,
    RequestSubtitleComponent,
  ],
  template: `
    <app-certificate-form
      titleId="titleTaxOfficePageId"
      contentId="taxOfficePageId"
      [title]="texts.taxOfficePageTitle"
      [introduction]="texts.taxOfficeHeader"
      [form]="form"
      [formPath]="formPath"
      [hasForm]="contracts.length > 0"
      [isChoiceMissing]="!firstTime() && !isAnySelected()"
      [choiceMissingText]="texts.noContractSelected"
      [canSubmit]="isAnySelected() && !actionInProgress()"
      (submitted)="submitData()"
      (backClicked)="back()"
    >
      @if (hasFullInsurance) {
        <app-info-box
          spaceAbove
          textIsUL
          [spaceBelow]="false"
          [hasBorder]="isLargeDevice"
          [title]="texts.pageHintTitle"
          [text]="texts.hintTextVkvInfo"
        />
      }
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
      <app-request-input-date afterRows type="year" [text]="texts.certificateYear" [date]="form.controls.certificateYear" />
    </app-certificate-form>
  `,
  styles: `
    app-request-input-date {
      margin: 16px 16px 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TaxOfficePage extends CertificateFormPage {
  static readonly COMPONENT_NAME = 'TaxOfficePage';

  protected readonly pageName = TaxOfficePage.COMPONENT_NAME;
  /**
   * Part of the tracked action, after the page name: "TaxOfficePage.CertificateTaxOffice.Request".
   */
  protected readonly trackedKind = 'CertificateTaxOffice';
  protected readonly formName = 'taxOffice';
  protected readonly formPath = 'certificateState.certificateTaxOfficeDataForm';

  protected readonly texts = TEXTS.taxOffice;
  /**
   * Looks at all of healthContracts and not at the filtered list below, so the hint does not
   * depend on the permission.
   */
  protected readonly hasFullInsurance = this.helper.hasFullInsurance(this.healthContracts);
  /**
   * Renaming comes before the form is built, so the rows, the form and the store action all get
   * the same name.
   */
  protected readonly contracts = tickOnlyContract(this.helper.getContractData(this.healthContracts, [TAX_OFFICE]).map(asSupplementary));
  /**
   * The validator sits on the group and finds its control by name, so "certificateYear" has to
   * match the key of the control. inject works here because initializers run in an injection
   * context.
   */
  protected readonly form = new FormGroup(
    { contracts: createContractFormArray(this.contracts), certificateYear: new FormControl<string | undefined>('', { nonNullable: true }) },
    inject(ValidationService).validate5YearsInThePast('certificateYear'),
  );
  /**
   * The year plays no part in this: a ticked contract with an empty year still gives one request
   * and therefore true.
   */
  protected readonly isAnySelected = followForm(this.form, () => this.createServiceRequests().length > 0);
  /**
   * Undefined until the view has been created, hence the optional call in showWhatIsMissing.
   */
  private readonly yearRow = viewChild(RequestInputDateComponent);

  constructor() {
    super();
    this.store.dispatch(new PreAllocateContractsInCertificateTaxOfficeForm(this.contracts));
  }

  /**
   * One year serves all ticked contracts. Ticking A and D with 2024 gives two requests, both dated
   * 01.01.2024. No name is passed, and the finished request carries null for it.
   */
  protected createServiceRequests() {
    const { contracts, certificateYear: date } = this.form.getRawValue();
    return contracts
      .filter(({ selected }) => selected)
      .map(({ contractNumber }) => this.helper.createServiceRequestForPermission({ permission: TAX_OFFICE, contractNumber, date }));
  }

  /**
   * Makes the year field show its error, since the year can be missing or out of range while the
   * button is enabled.
   */
  protected override showWhatIsMissing(): void {
    this.yearRow()?.handleFieldError();
  }
}

/** Full coverage needs no request, so what is asked for here is the rest of a contract. */
function asSupplementary(contract: CertificateContract): CertificateContract {
  // Copies the contract, so the object from the helper keeps its own name. As all rows now share
  // one name, the contract number tells them apart.
  return { ...contract, name: TEXTS.requestCertificate.ZV };
}
