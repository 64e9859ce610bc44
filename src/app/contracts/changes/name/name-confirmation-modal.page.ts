/*
 * Lets the user compare the former name with the newly entered one before the change is accepted.
 * The former name arrives as an input, the new one is read from the NGXS store, and both run
 * through the same createNameString, so they are written alike. The page changes nothing itself:
 * its button closes the card with the role 'acceptChanges'.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngxs/store';
import { PartnerHandlerService } from '../../../backend/contracts/partner-handler.service';
import { NewPartnerName } from '../../../backend/customer/partner.model';
import { TEXTS } from '../../../core/texts/text-table';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { CardModalComponent } from '../../../ui/card-modal/card-modal.component';
import { NameDataState } from './name-data.state';

/** Shows the former name and the new one. */
@Component({
  selector: 'app-name-confirmation-modal',
  imports: [CardModalComponent, PrimaryButtonComponent],
  template: `
    <app-card-modal #card [title]="texts.confirmName">
      <dl>
        <dt class="globalFontMedium_14">{{ texts.org }}</dt>
        <dd class="globalFontRegular_17">{{ formerName() }}</dd>
        <dt class="globalFontMedium_14">{{ texts.new }}</dt>
        <dd class="globalFontRegular_17">{{ newName }}</dd>
      </dl>
      <app-primary-button id="submitButtonId" [label]="texts.submitSelectionButton" (onClickEvent)="card.close('acceptChanges')" />
    </app-card-modal>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: auto 1fr;
      gap: 16px;
      align-items: baseline;
      margin: 8px 0 24px;
      color: var(--app-text-title);
    }
    dd {
      min-width: 0;
      margin: 0;
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NameConfirmationModalPage {
  private readonly partnerHandler = inject(PartnerHandlerService);

  readonly orgNameData = input.required<NewPartnerName>();

  protected readonly texts = TEXTS.changePartnerName;
  /**
   * Has to be computed: a required input has no value yet while the fields are initialised, and
   * reading it at that point would throw.
   */
  protected readonly formerName = computed(() => this.partnerHandler.createNameString(this.orgNameData()));
  /**
   * Read once, when the page is created. A snapshot does not follow later changes, so the form
   * model must be in the store before this card opens.
   */
  protected readonly newName = this.partnerHandler.createNameString(inject(Store).selectSnapshot(NameDataState.changeNameDataFormModel));
}
