/*
 * Picks a tariff's top benefits for the slider and runs the explanation of a tapped one. The tap
 * arrives as a BenefitInformation, opens the card and waits for the role with which it closes.
 * Only TO_ALL_BENEFITS leads on, and then as an output with the tariff's name, so the parent
 * decides where to go.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { Tariff } from '../../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { oneAtATime } from '../../../core/common/one-at-a-time';
import { followSteps } from '../../../core/navigation/page-steps';
import { CardModalService } from '../../../core/overlay/card-modal.service';
import { plainText } from '../../../core/texts/markup';
import { TariffChoice } from '../tariff-header.component';
import { BenefitInformationModalPage, TO_ALL_BENEFITS } from './benefit-information-modal.page';
import { BenefitInformation } from './top-benefit-slide.component';
import { TopBenefitSliderComponent } from './top-benefit-slider.component';

/** What a tariff is best at. Each benefit explains itself in a card, which leads on to all benefits. */
@Component({
  selector: 'app-top-benefits',
  imports: [TopBenefitSliderComponent],
  template: `<app-top-benefit-slider [benefits]="getTopBenefits()" (onShowInformationClick)="onShowInformation($event)" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TopBenefitsComponent {
  private readonly webtrekk = inject(WebtrekkService);
  private readonly cardModal = inject(CardModalService);
  private readonly startStep = followSteps();
  private readonly oneAtATime = oneAtATime();

  readonly tariff = input.required<Tariff>();
  readonly onNavigateToAllBenefitsClicked = output<TariffChoice>();

  /**
   * Without categories, or without one whose key is 'TOP', the list is empty and the slider draws
   * nothing.
   */
  protected readonly getTopBenefits = computed(() => this.tariff().benefitCategories?.find(({ key }) => key === 'TOP')?.benefits ?? []);

  protected async onShowInformation(benefit: BenefitInformation): Promise<void> {
    // Drops a second tap while the first is still being handled. The tracking sits inside the
    // guarded part, so a double tap counts once.
    await this.oneAtATime(() => this.showInformation(benefit));
  }

  private async showInformation({ information, imageId, title }: BenefitInformation): Promise<void> {
    this.webtrekk.trackAction('MainContractPage.TopBenefits.ShowDetails');
    const inputs = { informationText: information, informationImageId: imageId };
    // Taken before the card opens, so that it covers the whole time of waiting for an answer.
    const signal = this.startStep();
    // The title is mark-up, but the name of the card needs plain text.
    const role = await this.cardModal.open({ component: BenefitInformationModalPage, inputs, name: plainText(title) }, signal);
    // The step may have been aborted while the card was open; a late answer must then no longer
    // lead anywhere.
    if (role === TO_ALL_BENEFITS && !signal.aborted) {
      this.navigateToAllBenefits();
    }
  }

  private navigateToAllBenefits(): void {
    this.onNavigateToAllBenefitsClicked.emit({ tariffName: this.tariff().name });
  }
}
