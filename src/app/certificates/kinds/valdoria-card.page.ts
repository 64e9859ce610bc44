/*
 * Offers the contracts of each person for ticking and requests a new card for the ticked ones. The
 * persons come from the helper by permission, are turned into a nested form and are announced to
 * the store. The template hands the form array of persons to a child component, which draws the
 * rows and reports changes. Counting the requests that the current form would give decides on the
 * submit button and on the text for a missing choice.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { RequestTypeIds } from '../../backend/submission/service-request.model';
import { TEXTS } from '../../core/texts/text-table';
import { InfoBoxComponent } from '../../ui/info/info-box.component';
import { createPersonFormArray } from '../certificate-forms';
import { PreAllocatePersonsInCertificateValdoriaCardForm } from '../certificate.actions';
import { CertificateFormPage, followForm } from '../parts/certificate-form-page';
import { CertificateFormComponent } from '../parts/certificate-form.component';
import { ContractsOfPersonsComponent } from '../parts/contracts-of-persons.component';
import { tickOnlyPerson } from '../parts/tick-only-row';

const { VALDORIA_CARD } = RequestTypeIds;

/** Asks for new member cards, one for each contract of a person. */
@Component({
  selector: 'app-valdoria-card-page',
  imports: [CertificateFormComponent, ContractsOfPersonsComponent, InfoBoxComponent],
  template: `
    <app-certificate-form
      titleId="titleValdoriaCardPageId"
      contentId="valdoriaCardPageId"
      [title]="texts.valdoriaCardPageTitle"
      [introduction]="texts.valdoriaCardHeader"
      [form]="form"
      [formPath]="formPath"
      [isChoiceMissing]="!firstTime() && !anyCardSelected()"
      [choiceMissingText]="texts.noContractSelected"
      [canSubmit]="anyCardSelected() && !actionInProgress()"
      (submitted)="submitData()"
      (backClicked)="back()"
    >
      <!-- Here the box belongs to the rows, not above the introduction. -->
      <app-info-box ngProjectAs="rows" [title]="texts.pageHintTitle" [text]="texts.pageHintText" />
      <app-contracts-of-persons [persons]="form.controls.persons" (changed)="onChange()" />
    </app-certificate-form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ValdoriaCardPage extends CertificateFormPage {
  static readonly COMPONENT_NAME = 'ValdoriaCardPage';

  protected readonly pageName = ValdoriaCardPage.COMPONENT_NAME;
  protected readonly trackedKind = 'CertificateValdoriaCard';
  protected readonly formName = 'valdoriaCard';
  protected readonly formPath = 'certificateState.certificateValdoriaCardDataForm';

  protected readonly texts = TEXTS.valdoriaCard;
  /**
   * Stands above form because the form array is built from it, and below nothing but inherited
   * members it depends on.
   */
  private readonly persons = tickOnlyPerson(this.helper.getPersonData(this.healthContracts, [VALDORIA_CARD]));
  /**
   * The child component gets this very array of controls, so a tick made there shows up in the raw
   * value read below.
   */
  protected readonly form = new FormGroup({ persons: createPersonFormArray(this.persons) });
  /**
   * Uses createServiceRequests itself, so what enables the button cannot differ from what is sent.
   */
  protected readonly anyCardSelected = followForm(this.form, () => this.createServiceRequests().length > 0);

  constructor() {
    super();
    this.store.dispatch(new PreAllocatePersonsInCertificateValdoriaCardForm(this.persons));
  }

  /**
   * The raw value holds unticked contracts too; the helper has to leave them out, or
   * anyCardSelected would be true without a tick.
   */
  protected createServiceRequests() {
    return this.helper.createServiceRequestsForPersons(VALDORIA_CARD, this.form.getRawValue().persons);
  }
}
