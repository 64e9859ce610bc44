/*
 * Renders the heading of one contract: date of birth and name if there is a name, then the
 * contract number. The person and the number are signal inputs and may change later, but the
 * choice between the person's picture and the partner block is made once, at construction. Name
 * and date go in through innerHTML, so entities in them are rendered as characters, while the
 * number is interpolated as plain text.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Store } from '@ngxs/store';
import { ReducedPerson } from '../../backend/contracts/contracts.model';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { UserState } from '../../core/user-state/user.state';
import { PersonPictureComponent } from '../../ui/picture/person-picture.component';

/** Who is insured, and in which contract. Customers of an exclusive partner see who advises them, too. */
@Component({
  selector: 'app-insured-person-contract-title',
  imports: [PersonPictureComponent, TranslatePipe],
  template: `
    @let person = reducedPerson();
    @if (!showDistributionPartnerLogo) {
      <app-person-picture alt="mannoderfrau" [sex]="person?.sex ?? ''" />
    }
    <div class="text">
      @if (person?.name) {
        <p class="date globalFontBold_12" [innerHTML]="person?.dateOfBirth"></p>
        <h2 class="globalFontRegular_22" [innerHTML]="person?.name"></h2>
      }
      <p class="globalFontRegular_14">
        <span [innerHTML]="'contract.contractNumberSpace' | translate"></span><b>{{ contractNumber() }}</b>
      </p>
    </div>
    @if (showDistributionPartnerLogo) {
      <div class="partner">
        <span class="globalFontRegular_14" [innerHTML]="'zelvTexts.consultationBy' | translate"></span>
        <img src="assets/pictures/partners/zelv-logo.svg" alt="Zelv" height="32" />
      </div>
    }
  `,
  styleUrl: './insured-person-contract-title.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InsuredPersonContractTitleComponent {
  /** Missing, or without a name, for a contract that has ended. */
  readonly reducedPerson = input<ReducedPerson>();
  readonly contractNumber = input<string>();

  /**
   * A plain boolean, not a signal: toggle and store are read once, so a change of the distribution
   * channel does not reach a title that is already on screen. Both conditions must hold; with the
   * toggle off, && stops before the store is read.
   */
  protected readonly showDistributionPartnerLogo =
    inject(FeatureToggleService).featureEnabled('distributionPartnerInfo') &&
    inject(Store).selectSnapshot(UserState.isContractDistributionChannelExclusive);
}
