/*
 * Shows the explanation of one benefit in a card, with a picture, a text and a button that leads
 * to all benefits. The page does not navigate: the button closes the card with the role
 * TO_ALL_BENEFITS, and TopBenefitsComponent, which opens the card, compares the returned role with
 * the same constant.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { UnbrokenPipe } from '../../../core/texts/unbroken.pipe';
import { TertiaryButtonComponent } from '../../../ui/buttons/tertiary-button.component';
import { CardModalComponent } from '../../../ui/card-modal/card-modal.component';
import { IconComponent } from '../../../ui/icon/icon.component';
import { BenefitPictureComponent } from './benefit-picture.component';

/** The role with which the card closes for somebody who wants to see all benefits. */
export const TO_ALL_BENEFITS = 'navigateToAllBenefits';

/** Explains one benefit. */
@Component({
  selector: 'app-benefit-information-modal',
  imports: [BenefitPictureComponent, CardModalComponent, IconComponent, TertiaryButtonComponent, TranslatePipe, UnbrokenPipe],
  template: `
    <app-card-modal #card contentId="benefitInformationModal">
      <div class="box">
        <app-benefit-picture alt="logo" [imageId]="informationImageId()" />
        <div class="text globalFontRegular_16" [innerHTML]="informationText() | unbroken"></div>
        <app-tertiary-button
          hasIcon
          id="showQualityEyecatcherButtonId"
          [label]="'contract.toAllBenefits' | translate"
          (onClickEvent)="card.close(toAllBenefits)"
        >
          <app-icon name="arrow-right" />
        </app-tertiary-button>
      </div>
    </app-card-modal>
  `,
  styles: `
    .box {
      display: flex;
      flex-direction: column;
      gap: var(--app-space-16);
      box-sizing: border-box;
      min-height: 232px;
      padding: var(--app-space-16);
      border: 1px solid var(--app-border);
      border-radius: var(--app-radius);
    }
    app-benefit-picture {
      align-self: center;
    }
    .text {
      flex: 1;
      overflow-wrap: anywhere;
      hyphens: auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BenefitInformationModalPage {
  /**
   * The name under which the page is tracked. As a literal it stays the same when a build shortens
   * class names.
   */
  static readonly COMPONENT_NAME = 'BenefitInformationModalPage';

  private readonly webtrekk = inject(WebtrekkService);

  /**
   * A template reaches only the members of its class, so the constant needs a field here.
   */
  protected readonly toAllBenefits = TO_ALL_BENEFITS;

  /** Mark-up. */
  readonly informationText = input('');
  /**
   * An id for which BenefitPictureComponent has no icon leaves its 48 px place blank, and the text
   * below keeps its position.
   */
  readonly informationImageId = input('');

  /**
   * Ionic finds this lifecycle hook by its name. After a renaming the page would still work, but
   * its views would no longer be tracked.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(BenefitInformationModalPage.COMPONENT_NAME);
  }
}
