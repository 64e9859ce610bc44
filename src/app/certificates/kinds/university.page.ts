/*
 * Shows one checkbox row for each person whom the helper returns for the university permission,
 * and requests certificates for those ticked. The persons are worked out once and become a nested
 * form: a group for each person, with an array of contracts inside. The template ties a person's
 * row to the first contract in that array, so the others cannot be ticked here. The requests are
 * built from the raw form value, and the same result decides whether the form can be submitted.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { RequestTypeIds } from '../../backend/submission/service-request.model';
import { escapeMarkup } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';
import { InfoBoxComponent } from '../../ui/info/info-box.component';
import { createPersonFormArray } from '../certificate-forms';
import { PreAllocatePersonsInCertificateUniversityForm } from '../certificate.actions';
import { CertificateFormPage, followForm } from '../parts/certificate-form-page';
import { CertificateFormComponent } from '../parts/certificate-form.component';
import { RequestInsuranceSelectorComponent } from '../parts/request-insurance-selector.component';
import { RequestSubtitleComponent } from '../parts/request-subtitle.component';
import { tickOnlyPerson } from '../parts/tick-only-row';

const { UNIVERSITY } = RequestTypeIds;

/** Asks for a certificate for the university. Of several contracts of a person the first one is enough for it. */
@Component({
  selector: 'app-university-page',
  imports: [CertificateFormComponent, InfoBoxComponent, RequestInsuranceSelectorComponent, RequestSubtitleComponent],
  template: `
    <app-certificate-form
      titleId="titleUniversityPageId"
      contentId="universityPageId"
      [title]="texts.universityPageTitle"
      [introduction]="texts.universityHeader"
      [form]="form"
      [formPath]="formPath"
      [isChoiceMissing]="!firstTime() && !anyPersonUniversityContractSelected()"
      [choiceMissingText]="texts.noPersonSelected"
      [canSubmit]="anyPersonUniversityContractSelected() && !actionInProgress()"
      (submitted)="submitData()"
      (backClicked)="back()"
    >
      <app-info-box spaceAbove [spaceBelow]="false" [hasBorder]="isLargeDevice" [title]="texts.pageHintTitle" [text]="texts.pageHintText" />
      <app-request-subtitle [text]="texts.universityCertificate" />
      @for (person of form.controls.persons.controls; track person) {
        <app-request-insurance-selector
          [hasIcon]="false"
          [text]="escapeMarkup(person.controls.realName.value)"
          [control]="person.controls.contracts.at(0).controls.selected"
          [isLast]="$last"
          (onChangeEvent)="onChange()"
        />
      }
    </app-certificate-form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UniversityPage extends CertificateFormPage {
  static readonly COMPONENT_NAME = 'UniversityPage';

  protected readonly pageName = UniversityPage.COMPONENT_NAME;
  protected readonly trackedKind = 'CertificateUniversity';
  protected readonly formName = 'university';
  protected readonly formPath = 'certificateState.certificateUniversityDataForm';

  protected readonly texts = TEXTS.university;
  /**
   * Templates reach only members of the class, so the imported function is made one. Names pass
   * through it because they are data and not mark-up.
   */
  protected readonly escapeMarkup = escapeMarkup;
  /**
   * Every person needs at least one contract, because the template reads the group at index 0.
   */
  private readonly persons = tickOnlyPerson(this.helper.getPersonData(this.healthContracts, [UNIVERSITY]));
  /**
   * The rows are drawn from this form and not from persons, so persons can stay private.
   */
  protected readonly form = new FormGroup({ persons: createPersonFormArray(this.persons) });
  /**
   * Builds the requests just to count them, so the button follows the same rule as the submit
   * itself. With nobody ticked the count has to be 0.
   */
  protected readonly anyPersonUniversityContractSelected = followForm(this.form, () => this.createServiceRequests().length > 0);

  constructor() {
    super();
    // Hands over the same persons the form was built from; both fields are set by the time super()
    // returns.
    this.store.dispatch(new PreAllocatePersonsInCertificateUniversityForm(this.persons));
  }

  /**
   * Passes on every person, ticked or not, and leaves it to the helper to pick the ticked ones.
   */
  protected createServiceRequests() {
    return this.helper.createServiceRequestsForPersons(UNIVERSITY, this.form.getRawValue().persons);
  }
}
