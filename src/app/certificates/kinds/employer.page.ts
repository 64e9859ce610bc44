/*
 * Offers the certificates meant for an employer under each contract and requests every ticked one
 * with its own date. The offered rows are prepared once and fill both the form and the store, and
 * the template then draws them from the form's current values. Ticks decide which dates are
 * checked, so the validators are attached at the start and again after each change of a tick.
 * Submitting needs at least one ticked certificate and a valid form.
 */
import { ChangeDetectionStrategy, Component, inject, viewChildren } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { RequestTypeIds } from '../../backend/submission/service-request.model';
import { ValidationService } from '../../core/forms/validation.service';
import { TEXTS } from '../../core/texts/text-table';
import { createContractFormArray } from '../certificate-forms';
import { PreAllocateContractsInCertificateEmployerForm } from '../certificate.actions';
import { CertificateFormPage, followForm } from '../parts/certificate-form-page';
import { CertificateFormComponent } from '../parts/certificate-form.component';
import { RequestSubtitleComponent } from '../parts/request-subtitle.component';
import { tickOnlyCertificate } from '../parts/tick-only-row';
import { EmployerCertificateTexts, RequestEmployerComponent } from './request-employer.component';

/** In the order in which they are offered. */
const KINDS = new Map<string, EmployerCertificateTexts>([
  [RequestTypeIds.EMPLOYER_PAID_CONTRIBUTIONS, TEXTS.employer.nachweisCertificate],
  [RequestTypeIds.EMPLOYER_SUBSIDY, TEXTS.employer.erlangungCertificate],
  [RequestTypeIds.EMPLOYER_PROVISIONAL, TEXTS.employer.begCertificate],
]);

/** Asks for what an insured person hands to an employer, each certificate with its own date. */
@Component({
  selector: 'app-employer-page',
  imports: [CertificateFormComponent, RequestEmployerComponent, RequestSubtitleComponent],
  template: `
    <app-certificate-form
      titleId="titleEmployerPageId"
      contentId="employerPageId"
      [title]="texts.employerPageTitle"
      [introduction]="texts.employerHeader"
      [form]="form"
      [formPath]="formPath"
      [isChoiceMissing]="!firstTime() && !isAnySelected()"
      [choiceMissingText]="texts.noCertificateSelected"
      [canSubmit]="isAnySelected() && isValid() && !actionInProgress()"
      (submitted)="submitData()"
      (backClicked)="back()"
    >
      @for (contract of contracts(); track $index; let contractIndex = $index) {
        <app-request-subtitle [text]="contract.name + ' ' + contract.contractNumber" />
        @for (certificate of contract.certificates; track $index) {
          <app-request-employer
            [texts]="kinds.get(certificate.permission)!"
            [certificate]="form.controls.contracts.at(contractIndex).controls.certificates.at($index)"
            [isSelected]="certificate.selected"
            [isLast]="$last"
            (checkboxEvent)="onChange()"
          />
        }
      }
    </app-certificate-form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmployerPage extends CertificateFormPage {
  static readonly COMPONENT_NAME = 'EmployerPage';

  private readonly validation = inject(ValidationService);

  protected readonly pageName = EmployerPage.COMPONENT_NAME;
  protected readonly trackedKind = 'CertificateEmployer';
  protected readonly formName = 'employer';
  protected readonly formPath = 'certificateState.certificateEmployerDataForm';

  protected readonly texts = TEXTS.employer;
  protected readonly kinds = KINDS;
  /**
   * The keys of KINDS choose what is offered and set the order of the rows. A contract that allows
   * none of them does not appear.
   */
  private readonly offered = tickOnlyCertificate(this.helper.getContractData(this.healthContracts, [...KINDS.keys()]));
  protected readonly form = new FormGroup({ contracts: createContractFormArray(this.offered) });
  /**
   * Each reading yields new objects, so the template tracks rows by index; tracking by object
   * would rebuild them on every change. The same index also finds the matching control in the
   * form.
   */
  protected readonly contracts = followForm(this.form, () => this.form.getRawValue().contracts);
  /**
   * Looks only at ticks, so a ticked certificate without a date already counts as a choice; its
   * date is left to isValid.
   */
  protected readonly isAnySelected = followForm(this.form, () => this.createServiceRequests().length > 0);
  /**
   * form.valid is a plain property, whose change alone would not refresh a page with OnPush.
   */
  protected readonly isValid = followForm(this.form, () => this.form.valid);
  private readonly rows = viewChildren(RequestEmployerComponent);

  /**
   * The validators must be in place from the beginning, because a sole certificate is ticked in
   * advance. Without them its empty date would pass as valid.
   */
  constructor() {
    super();
    this.attachValidators();
    this.store.dispatch(new PreAllocateContractsInCertificateEmployerForm(this.offered));
  }

  /**
   * A tick changes which dates count, so the validators have to be set anew.
   */
  protected override onChange(): void {
    super.onChange();
    this.attachValidators();
  }

  /**
   * Goes through the contracts and, within each, through the kinds. With 19 and 21 ticked for A
   * and 19 for C, the result is A with 19, A with 21, C with 19. Dates are passed on unchecked,
   * since isAnySelected calls this for unfinished forms too.
   */
  protected createServiceRequests() {
    return this.form
      .getRawValue()
      .contracts.flatMap(({ contractNumber, certificates }) =>
        certificates
          .filter(({ selected }) => selected)
          .map(({ permission, date }) => this.helper.createServiceRequestForPermission({ permission, contractNumber, date })),
      );
  }

  /**
   * Each row decides for itself what to show; an unticked one stays without a message.
   */
  protected override showWhatIsMissing(): void {
    this.rows().forEach(row => row.handleError());
  }

  /** A date counts only while its certificate is ticked. */
  private attachValidators(): void {
    const certificates = this.form.controls.contracts.controls.flatMap(({ controls }) => controls.certificates.controls);
    for (const { permission, selected, date } of certificates.map(({ controls }) => controls)) {
      // A kind whose texts have the type 'year' gets the rule for years, and the others get the
      // one for full dates.
      const isYear = KINDS.get(permission.value)?.type === 'year';
      // The rules are handed over as functions and not called here, so Angular runs them later
      // without this service as their this.
      const rule = isYear ? this.validation.validateField5YearsInThePast : this.validation.validateOneYearPlusMinus;
      // null removes the rule, so a wrong date left in an unticked row cannot make the form
      // invalid.
      date.setValidators(selected.value ? rule : null);
      // setValidators does not check the current value again. This call does, and it passes the
      // result up to the whole form.
      date.updateValueAndValidity();
    }
  }
}
