/*
 * Shows a person's present name in a form and, after a confirmation, asks the insurer to change
 * the titles or the family name. The base class loads the name through `loadPresentData`, hands it
 * to `fillForm` and provides the frame for checking, confirming and sending. The form is tied to
 * the store through its path, so the store is emptied when a page is created and read again when
 * the user submits. The abort signal given to the request is passed on to both the card and the
 * sending.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { map } from 'rxjs';
import { createPartnerKey } from '../../../backend/contracts/partner-handler.service';
import { TitleListsService } from '../../../backend/contracts/title-lists.service';
import { NewPartnerName, PartnerName } from '../../../backend/customer/partner.model';
import { RequestTypeIds } from '../../../backend/submission/service-request.model';
import { HeltravaFormHelperService } from '../../../core/forms/heltrava-form-helper.service';
import { TEXTS } from '../../../core/texts/text-table';
import { ComboboxItemComponent } from '../../../ui/choices/combobox-item.component';
import { InputItemComponent } from '../../../ui/fields/input-item.component';
import { ChangeFormComponent } from '../change-form.component';
import { ChangeRequestPage } from '../change-request-page';
import { NameConfirmationModalPage } from './name-confirmation-modal.page';
import { PreAllocateNameDataInForm, ResetNameDataFormData } from './name-data.actions';
import { NameDataState } from './name-data.state';

/**
 * Angular's own `required` accepts a text of blanks. Here '  ' is trimmed to nothing and gives the
 * same `required` error, so the field can treat both alike.
 */
const isNotBlank: ValidatorFn = ({ value }) => (String(value).trim() ? null : { required: true });

/** Asks the insurer for new titles or another family name. */
@Component({
  selector: 'app-change-partner-name',
  imports: [ChangeFormComponent, ComboboxItemComponent, InputItemComponent],
  template: `
    <app-change-form
      titleId="title#ChangePartnerNamePageId"
      contentId="changePartnerNamePageId"
      [title]="title"
      [personName]="person.name"
      [form]="form"
      [formPath]="formPath"
      [submitLabel]="texts.submitChangesButton"
      [canEdit]="canEdit()"
      [canSubmit]="canEdit() && isComplete()"
      (submitted)="checkAndSelectNameData()"
      (backClicked)="back()"
    >
      <app-combobox-item
        #royalTitle
        id="royalTitleId"
        selectorId="royalTitleSelectorId"
        [label]="texts.labelRoyalTitle"
        [placeholder]="texts.labelRoyalTitlePlaceholder"
        [keyValueList]="titleLists.royalTitles"
        [control]="form.controls.adelstitel"
      />
      <app-combobox-item
        #academicTitle
        id="academicTitleId"
        selectorId="academicTitleSelectorId"
        [label]="texts.labelTitle"
        [placeholder]="texts.labelTitlePlaceholder"
        [keyValueList]="titleLists.academicTitles"
        [control]="form.controls.doktortitel"
      />
      <app-input-item
        disabled
        id="christianNameId"
        [label]="texts.labelChristianName"
        [placeholder]="texts.labelChristianName"
        [control]="form.controls.vorname"
      />
      <app-input-item
        id="familyNameId"
        autocapitalize="words"
        [label]="texts.labelFamilyName"
        [placeholder]="texts.labelFamilyName"
        [control]="form.controls.nachname"
      />
    </app-change-form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangePartnerNamePage extends ChangeRequestPage<PartnerName> {
  static readonly COMPONENT_NAME = 'ChangePartnerNamePage';

  private readonly formHelper = inject(HeltravaFormHelperService);
  protected readonly titleLists = inject(TitleListsService);
  private readonly royalTitle = viewChild.required<ComboboxItemComponent>('royalTitle');
  private readonly academicTitle = viewChild.required<ComboboxItemComponent>('academicTitle');
  private readonly textFields = viewChildren(InputItemComponent);
  private readonly insurance = this.person.contracts[0]!; // nobody is known without one
  /**
   * Built once from the first contract and used for both reading and changing, so the change goes
   * to the same person whose name was shown.
   */
  private readonly key = createPartnerKey(this.insurance.contractNumber, this.insurance.personNumber);

  protected readonly pageName = ChangePartnerNamePage.COMPONENT_NAME;
  /**
   * Path of the form in the store; it has to match the place that the actions and the selector of
   * the name state work on.
   */
  protected readonly formPath = 'nameData.changeNameDataForm';
  protected readonly texts = TEXTS.changePartnerName;
  protected readonly title = this.texts.pageTitle;
  /**
   * The controls bear the names of the insurer's fields, so the form's value can be sent as it is.
   * Titles have no validator, because an empty one means that the person has none.
   */
  protected readonly form = new FormGroup({
    adelstitel: new FormControl('', { nonNullable: true }),
    doktortitel: new FormControl('', { nonNullable: true }),
    vorname: new FormControl('', { nonNullable: true, validators: Validators.required }),
    nachname: new FormControl('', { nonNullable: true, validators: isNotBlank }),
  });
  /**
   * False until the form reports its first status, so the button stays blocked before the name is
   * filled in.
   */
  protected readonly isComplete = toSignal(this.form.statusChanges.pipe(map(status => status === 'VALID')), { initialValue: false });

  constructor() {
    super();
    // The store outlives the page; without this, the input of an earlier visit could show up in
    // the new form.
    this.store.dispatch(new ResetNameDataFormData());
  }

  protected loadPresentData(): Promise<PartnerName> {
    return this.partnerHandler.getName(this.key);
  }

  /**
   * Needs a rendered view, since both comboboxes are required view children and reading them
   * earlier throws an error.
   */
  protected fillForm({ adelstitel, doktortitel, vorname, nachname }: PartnerName): void {
    // Missing parts become empty strings, which the controls expect: a null family name would turn
    // into the text 'null' in `isNotBlank` and pass as filled in.
    const name = { adelstitel: adelstitel ?? '', doktortitel: doktortitel ?? '', vorname: vorname ?? '', nachname: nachname ?? '' };
    // The lists get the person's titles before the comboboxes are set, so that a title can be
    // offered even if it is not among the usual ones.
    this.titleLists.offer(name);
    this.store.dispatch(new PreAllocateNameDataInForm(name));
    this.royalTitle().updateValue(name.adelstitel);
    this.academicTitle().updateValue(name.doktortitel);
  }

  protected async checkAndSelectNameData(): Promise<void> {
    // The return key can submit the form while the button is disabled, so the condition is checked
    // here again.
    if (!this.canEdit()) {
      return;
    }
    if (this.formHelper.checkValidityOfForm(this.form)) {
      await this.runRequest(signal => this.changeName(signal));
    } else {
      // Makes each text field show its own error, for instance when the family name was emptied
      // and no field has been left yet.
      this.textFields().forEach(field => field.handleError());
    }
  }

  private async changeName(signal: AbortSignal): Promise<void> {
    // Taken before the card opens: what is sent is the name at the time of the submit, whatever
    // happens to the form in the store afterwards.
    const newName = this.store.selectSnapshot(NameDataState.changeNameDataFormModel);
    // Without consent the method simply ends; nothing is sent and no error is raised.
    if (await this.showNameDataSelection(signal)) {
      await this.submitChangeNameData(newName, signal);
    }
  }

  private showNameDataSelection(signal: AbortSignal): Promise<boolean> {
    this.webtrekk.trackAction(`${this.pageName}.ShowEditedName`);
    // Receives the loaded name for comparison. The edited one is not passed in here.
    return this.isConfirmed({ component: NameConfirmationModalPage, inputs: { orgNameData: this.presentData() } }, signal);
  }

  private submitChangeNameData(newName: NewPartnerName, signal: AbortSignal): Promise<void> {
    const { key } = this;
    const send = () => this.partnerHandler.changeName(newName, key);
    // A name concerns one person, so the list holds a single change. Its `data` is the very object
    // that `send` transmits, and the two must stay the same: a later comparison with the insurer's
    // list of requests goes by `data`.
    return this.send(
      {
        changes: [{ permissionId: RequestTypeIds.NAME_CHANGE, key, data: newName, send }],
        success: this.texts.nameChanged,
        // Counted after the insurer has accepted the change, whereas the card is counted as soon
        // as it is about to open.
        onSuccess: () => this.webtrekk.trackAction(`${this.pageName}.SubmitNameChanges`),
      },
      signal,
    );
  }
}
