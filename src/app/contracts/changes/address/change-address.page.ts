/*
 * Lets the user edit the address the insurer has, has the new one checked, and sends it for
 * everybody who moves. The base class loads the present address and hands it to fillForm, which
 * fills the form through the store and looks for relatives at the same address. Submitting runs
 * the check, puts its result into the store, opens the confirmation card and, once that is
 * accepted, sends one change for each mover. The store is the link between page and card: each
 * step reads the address from there, and an aborted signal keeps a visit that has ended from
 * writing its check result over a later one.
 */
import { ChangeDetectionStrategy, Component, computed, signal, viewChild } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { PartnerAddress, ReducedPerson } from '../../../backend/contracts/contracts.model';
import { countryCodes } from '../../../backend/contracts/countries';
import { AddressCheckResult } from '../../../backend/customer/partner.model';
import { RequestTypeIds } from '../../../backend/submission/service-request.model';
import { escapeMarkup } from '../../../core/texts/markup';
import { TEXTS } from '../../../core/texts/text-table';
import { ComboboxItemComponent } from '../../../ui/choices/combobox-item.component';
import { InputItemComponent } from '../../../ui/fields/input-item.component';
import { InfoBoxComponent } from '../../../ui/info/info-box.component';
import { ChangeFormComponent } from '../change-form.component';
import { ChangeRequestPage } from '../change-request-page';
import { AddressConfirmationModalPage } from './address-confirmation-modal.page';
import { PreAllocateAddressInForm, ResetAddressFormData, SetAddressCheckError, SetAddressSuggestions } from './address.actions';
import { AddressState } from './address.state';
import { Mover, completeAddress, createMover, findRelativesAtAddress } from './household';

/**
 * A function, so that each field gets a control of its own. Being non-nullable, a control that is
 * reset goes back to '' and not to null.
 */
const createControl = () => new FormControl('', { nonNullable: true });

/** Asks the insurer for a new address. With the policy holder move all who live with him or her. */
@Component({
  selector: 'app-change-address',
  imports: [ChangeFormComponent, ComboboxItemComponent, InfoBoxComponent, InputItemComponent],
  template: `
    <app-change-form
      titleId="title#ChangeAddressPageId"
      contentId="changeAddressPageId"
      [title]="title"
      [personName]="person.name"
      [form]="form"
      [formPath]="formPath"
      [submitLabel]="texts.submitChangesButton"
      [canEdit]="canEdit()"
      [canSubmit]="canEdit()"
      (submitted)="checkAndSelectAddress()"
      (backClicked)="back()"
    >
      <app-input-item
        id="streetId"
        autocapitalize="words"
        [label]="texts.labelStreet"
        [placeholder]="texts.labelStreet"
        [control]="form.controls.strasse"
      />
      <app-input-item
        id="addressExtensionId"
        autocapitalize="words"
        [label]="texts.labelAddressExtension"
        [placeholder]="texts.labelAddressExtensionPlaceholder"
        [control]="form.controls.adresszusatz"
      />
      <app-input-item id="zipCodeId" [label]="texts.labelZipCode" [placeholder]="texts.labelZipCode" [control]="form.controls.plz" />
      <app-input-item
        id="townId"
        autocapitalize="words"
        [label]="texts.labelTown"
        [placeholder]="texts.labelTown"
        [control]="form.controls.ort"
      />
      <app-combobox-item
        canSearch
        id="countryId"
        selectorId="countrySelectorId"
        [label]="texts.labelCountry"
        [placeholder]="texts.labelCountry"
        [keyValueList]="countries"
        [control]="form.controls.laenderkennzeichen"
      />
      @if (hint(); as hint) {
        <app-info-box hasBorder onDarkGround type="attention" [text]="hint" />
      }
    </app-change-form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangeAddressPage extends ChangeRequestPage<PartnerAddress> {
  static readonly COMPONENT_NAME = 'ChangeAddressPage';

  /** As they were when this person was selected: their addresses may be forgotten at any time. */
  private readonly insuredPersons = [...(this.contracts.getAllInsuredPersons()?.keys() ?? [])];
  /**
   * Relies on person and contracts, which the base class has set by then. Without a mover no
   * address is loaded, so the form never becomes editable.
   */
  private readonly mover = this.findMover();
  /**
   * Stays empty unless the mover is the policy holder. Whoever is listed here appears in the hint
   * and on the card, and gets a change request too.
   */
  private readonly relatives = signal<Mover[]>([]);
  /**
   * Can be read only once the view exists; before that, a required query throws.
   */
  private readonly country = viewChild.required(ComboboxItemComponent);

  protected readonly pageName = ChangeAddressPage.COMPONENT_NAME;
  protected readonly formPath = 'address.changeAddressDataForm';
  protected readonly texts = TEXTS.changeAddress;
  protected readonly title = this.texts.pageTitle;
  protected readonly countries = countryCodes;
  /**
   * The names of the controls must be those of the address fields, since the form binding matches
   * the model in the store to the controls by name.
   */
  protected readonly form = new FormGroup({
    strasse: createControl(),
    adresszusatz: createControl(),
    plz: createControl(),
    ort: createControl(),
    laenderkennzeichen: createControl(),
  });
  protected readonly hint = computed(() => {
    // The names are plain text but end up between line breaks in mark-up, so they are escaped. For
    // two relatives the result is the plural text, then each name on its own line.
    const names = this.relatives().map(({ name }) => escapeMarkup(name));
    const hint = names.length === 1 ? this.texts.additionalPerson : this.texts.additionalPersons;
    // False when nobody moves along, and the template then leaves out the box.
    return names.length > 0 && [hint, ...names].join('<br/>');
  });

  constructor() {
    super();
    // The store outlives the page. Without this, the address and check result of an earlier visit
    // would show up in the new form.
    this.store.dispatch(new ResetAddressFormData());
  }

  override ionViewWillEnter(): void {
    const { address } = this.person;
    // An address that is already known is shown before the base class is called, which loads only
    // while there is no present data. The other way round, a needless request would start. The
    // mover is tested because fillForm depends on it.
    if (address && this.mover && !this.presentData()) {
      this.show(completeAddress(address));
    }
    super.ionViewWillEnter();
  }

  /** Nobody without an ordinary contract: the insurer could not be asked for this person. */
  private findMover(): Mover | undefined {
    const contract = this.contracts.findOrdinaryContract(this.person);
    return contract && createMover(this.person, contract);
  }

  protected async loadPresentData(): Promise<PartnerAddress | undefined> {
    const address = this.mover && (await this.partnerHandler.getAddress(this.mover.key));
    return address && completeAddress(address);
  }

  protected fillForm(address: PartnerAddress): void {
    // There is a mover whenever this runs: ionViewWillEnter tests for one, and loadPresentData
    // yields no address without one.
    const { key } = this.mover!;
    if (key.role === 'VN') {
      const findContract = (person: ReducedPerson) => this.contracts.findOrdinaryContract(person);
      // Compares with the address the insurer has, not with what the user types later, so editing
      // the form does not change who moves along.
      this.relatives.set(findRelativesAtAddress(address, key.contractId, this.insuredPersons, findContract));
    }
    this.store.dispatch(new PreAllocateAddressInForm(address));
    this.country().updateValue(address.laenderkennzeichen);
  }

  protected async checkAndSelectAddress(): Promise<void> {
    // False while there is no present data or another action is running, so submitting again in
    // the meantime starts nothing.
    if (this.canEdit()) {
      await this.runRequest(signal => this.changeAddress(signal));
    }
  }

  private async changeAddress(signal: AbortSignal): Promise<void> {
    const { vorschlaege, errorCode } = await this.checkAddress();
    if (signal.aborted) {
      return; // what the store holds now may be of a later visit
    }
    // Both values are written even when the check returns neither: an earlier code such as
    // 'ADRESSE_999' must give way to '', and old suggestions to an empty list. This happens before
    // the card opens, as the card reads them only once.
    this.store.dispatch([new SetAddressSuggestions((vorschlaege ?? []).map(completeAddress)), new SetAddressCheckError(errorCode ?? '')]);
    if (await this.showAddressSelection(signal)) {
      await this.submitChangeAddress(signal);
    }
  }

  /** Without an answer the user can still confirm what he or she has entered. */
  private async checkAddress(): Promise<Partial<AddressCheckResult>> {
    try {
      // The await belongs inside the try: returning the bare promise would let a rejection pass by
      // the catch below.
      return (await this.partnerHandler.checkAddress(this.getAddressOfForm())) ?? {};
    } catch (error) {
      this.logger.log(this.pageName, 'Error while checking the address', error);
      return { errorCode: 'ADRESSE_999' };
    }
  }

  private showAddressSelection(signal: AbortSignal): Promise<boolean> {
    this.webtrekk.trackAction(`${this.pageName}.ShowSelectedAddress`);
    // The keys must match the names of the modal's inputs.
    const inputs = { userName: this.person.name, vpNames: this.relatives().map(({ name }) => name) };
    return this.isConfirmed({ component: AddressConfirmationModalPage, inputs }, signal);
  }

  private async submitChangeAddress(signal: AbortSignal): Promise<void> {
    // Taken once for everybody: a later visit writes its own address into the store
    const address = this.getAddressOfForm();
    // The confirmed address may be a suggestion with another country than the one entered, so the
    // combobox is brought into line.
    this.country().updateValue(address.laenderkennzeichen);
    // The selected person comes first, then the relatives. With two relatives there are three
    // changes, and the tracked action ends in ".3".
    const movers = [this.mover!, ...this.relatives()];
    const changes = movers.map(({ key, name }) => ({
      permissionId: RequestTypeIds.ADDRESS_CHANGE,
      key,
      data: address,
      // Building the list sends nothing yet; the request starts when this function is called.
      send: () => this.partnerHandler.changeAddress(address, key, name),
    }));
    await this.send(
      {
        changes,
        success: this.texts.addressChanged,
        // The base class calls this only after sending has succeeded. The cached addresses are
        // outdated from then on, and a failed attempt leaves them as they are.
        onSuccess: () => {
          this.contracts.clearCachedAddresses();
          this.webtrekk.trackAction(`${this.pageName}.SubmitAddressChanges.${movers.length}`);
        },
      },
      signal,
    );
  }

  private getAddressOfForm(): PartnerAddress {
    return this.store.selectSnapshot(AddressState.changeAddressDataFormModel);
  }
}
