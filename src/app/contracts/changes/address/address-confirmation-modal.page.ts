/*
 * Lets the user confirm an address on a card: the one entered, or one of the suggestions in the
 * store. Address, suggestions and error code are read from the store once, when the modal is
 * created, so they must be there before it opens. A choice stays in a signal until it is
 * confirmed. Confirming writes it into the form's model and then closes the card with
 * 'acceptChanges', the result on which the opening page goes on.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { Store } from '@ngxs/store';
import { PartnerAddress } from '../../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { TEXTS } from '../../../core/texts/text-table';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../../ui/buttons/secondary-button.component';
import { CardModalComponent } from '../../../ui/card-modal/card-modal.component';
import { InfoBoxComponent } from '../../../ui/info/info-box.component';
import { FieldValidationMessageComponent } from '../../../ui/messages/field-validation-message.component';
import { AddressSelectorComponent } from './address-selector.component';
import { PreAllocateAddressInForm } from './address.actions';
import { AddressState } from './address.state';

/** Says what the check of the entered address has found. The address that the user confirms here becomes that of the form. */
@Component({
  selector: 'app-address-confirmation-modal',
  imports: [
    AddressSelectorComponent,
    CardModalComponent,
    FieldValidationMessageComponent,
    InfoBoxComponent,
    PrimaryButtonComponent,
    SecondaryButtonComponent,
  ],
  templateUrl: './address-confirmation-modal.page.html',
  styleUrl: './address-confirmation-modal.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressConfirmationModalPage {
  static readonly COMPONENT_NAME = 'AddressConfirmationModalPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);

  readonly userName = input('');
  /** Of those who move along. */
  readonly vpNames = input<readonly string[]>([]);

  protected readonly texts = TEXTS.changeAddress;
  protected readonly abortTitle = TEXTS.abortTitle;

  protected readonly enteredAddress = this.store.selectSnapshot(AddressState.changeAddressDataFormModel);
  /**
   * Fields are initialised in the order they are declared: this one needs enteredAddress above it,
   * and outcome below needs both suggestions and errorCode.
   */
  protected readonly suggestions = this.mergeAdressZusatzIntoSuggestions(this.enteredAddress.adresszusatz);
  protected readonly errorCode = this.store.selectSnapshot(AddressState.getAddressCheckError);
  protected readonly outcome = this.describeOutcome();

  private readonly chosenAddress = signal<PartnerAddress | undefined>(undefined);
  /**
   * With suggestions the user has to pick an address first. Without them there is nothing to pick,
   * and the entered address stands.
   */
  protected readonly canSubmit = computed(() => this.suggestions.length === 0 || !!this.chosenAddress());

  /** The place among the suggestions, -1 for the entered address. */
  protected selectAddress(address: PartnerAddress, index: number): void {
    this.webtrekk.trackAction(`${AddressConfirmationModalPage.COMPONENT_NAME}.selectAddress.${index}`);
    this.chosenAddress.set(address);
  }

  protected submitChangeAddress(card: CardModalComponent): void {
    if (!this.canSubmit()) {
      return;
    }
    const address = this.chosenAddress();
    // Without a choice the store simply keeps the entered address. A chosen one has to be written
    // before the card closes, because the page reads the address from the store once the card is
    // confirmed.
    if (address) {
      this.store.dispatch(new PreAllocateAddressInForm(address));
    }
    card.close('acceptChanges');
  }

  protected getErrorText(): string {
    // The wider type allows a key put together at run time. 'ADRESSE_999' leads to
    // checkAddressError_ADRESSE_999, and a code without a text of its own falls back to that same
    // text.
    const texts: Record<string, string | undefined> = this.texts;
    return texts[`checkAddressError_${this.errorCode}`] ?? this.texts.checkAddressError_ADRESSE_999;
  }

  private describeOutcome(): string {
    if (this.errorCode) {
      return this.texts.checkAddressError_OK_withoutAlternative;
    }
    return this.suggestions.length > 0 ? this.texts.checkAddressError_OK_withAlternative : '';
  }

  /** The insurer knows houses, not who lives at the back of them. */
  private mergeAdressZusatzIntoSuggestions(adresszusatz: string | undefined): PartnerAddress[] {
    const suggestions = this.store.selectSnapshot(AddressState.getAddressSuggestions);
    // Copies each suggestion, because objects held by the store must not be changed. If the user
    // entered "Hinterhaus", each copy carries "Hinterhaus", whatever extension the suggestion had.
    return adresszusatz ? suggestions.map(suggestion => ({ ...suggestion, adresszusatz })) : suggestions;
  }
}
