/*
 * Shows the selected contract and person from the store and sees to it that the premiums get
 * loaded. There are two triggers: entering the page reads them behind an overlay, and an effect
 * reads them silently when the store's flag says they are not loaded. Neither uses a returned
 * value; the view follows the store through signals. Whoever arrives without a selected contract
 * is sent on to the contract route after the page has been entered.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { followSteps } from '../../core/navigation/page-steps';
import { CONTRACT_ROUTE_URL, TARIFF_DETAILS_ROUTE_URL } from '../../core/navigation/route-paths';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { TEXTS } from '../../core/texts/text-table';
import { SetSelectedTariffName } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { DisclaimerComponent } from '../../ui/contact/disclaimer.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { TopBenefitsComponent } from './benefits/top-benefits.component';
import { ContractDashboardComponent } from './contract-dashboard.component';
import { InsuredPersonContractTitleComponent } from './insured-person-contract-title.component';
import { TariffChoice, TariffHeaderComponent } from './tariff-header.component';

/** The selected contract as it is for the selected person: the premiums, and the tariffs with what they are best at. */
@Component({
  selector: 'app-main-contract',
  imports: [
    ContractDashboardComponent,
    DisclaimerComponent,
    InsuredPersonContractTitleComponent,
    IonContent,
    NewHeadlineComponent,
    TariffHeaderComponent,
    TextHeaderComponent,
    TopBenefitsComponent,
  ],
  templateUrl: './main-contract.page.html',
  styleUrl: './main-contract.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainContractPage implements ViewWillEnter, ViewDidEnter {
  static readonly COMPONENT_NAME = 'MainContractPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly contracts = inject(HealthContractHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly loadingStep = inject(LoadingStepService);
  /**
   * Called once per piece of work; what it returns is tied to the page's stay on screen, so the
   * overlay goes when the page is left.
   */
  private readonly startStep = followSteps();

  protected readonly texts = TEXTS.contract;
  protected readonly selectedContract = this.store.selectSignal(UserState.selectedHealthContractData);
  protected readonly selectedInsuredParty = this.store.selectSignal(UserState.selectedInsuredParty);
  private readonly numberOfActiveContracts = this.store.selectSignal(UserState.numberOfHealthContractsData);
  protected readonly hasActiveContracts = computed(() => this.numberOfActiveContracts() > 0);
  /**
   * Both signals are read up front, so a change of either one recomputes the person even while the
   * other is still missing. Without a contract or a party the result is undefined, which the title
   * accepts.
   */
  protected readonly reducedPerson = computed(() => {
    const [contract, party] = [this.selectedContract(), this.selectedInsuredParty()];
    return contract && party && this.contracts.getPersonOfParty(contract.contractNumber, party);
  });

  private readonly arePremiumsLoaded = this.store.selectSignal(UserState.additionalHealthContractDataLoaded);

  constructor() {
    // Contracts that are read anew while the page is open come without premiums, too.
    effect(() => {
      // Reading the flag here makes it a dependency: the effect runs again when the flag changes,
      // for instance from true to false as new contracts arrive.
      if (!this.arePremiumsLoaded()) {
        // Signals that are read on the way to the request must not become dependencies, or the
        // effect would start further reads when they change.
        void untracked(() => this.readPremiums());
      }
    });
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(MainContractPage.COMPONENT_NAME);
    void this.waitForPremiums();
  }

  ionViewDidEnter(): void {
    // The history entry is replaced, so going back does not lead to this page without a contract
    // again.
    if (!this.selectedContract()) {
      // Somebody has come by the browser's own buttons.
      void this.routingHandler.navigate([CONTRACT_ROUTE_URL], { replaceUrl: true }, true);
    }
  }

  private async waitForPremiums(): Promise<void> {
    // Without a contract the page is about to be left, and with premiums at hand an overlay would
    // just flicker.
    if (this.selectedContract() && !this.arePremiumsLoaded()) {
      const endOverlay = this.loadingStep.showOverlay(this.startStep());
      await this.readPremiums();
      // Comes after the read, so that the overlay stays until the premiums have been dealt with.
      await endOverlay();
    }
  }

  /**
   * Hands over the whole list of contracts, not just the selected one. The effect and the entering
   * page may both get here while the flag is still false.
   */
  private readPremiums(): Promise<void> {
    return this.contracts.readAdditionalHealthContractData(this.store.selectSnapshot(UserState.healthContractsData));
  }

  protected back(): void {
    void this.routingHandler.navigateBack();
  }

  protected navigateToAllBenefits({ tariffName }: TariffChoice): void {
    this.webtrekk.trackAction(`${MainContractPage.COMPONENT_NAME}.TariffDetailsPage`);
    // The choice has to be in the store before the navigation starts, as the route itself says
    // nothing about the tariff.
    this.store.dispatch(new SetSelectedTariffName(tariffName));
    void this.routingHandler.navigate([TARIFF_DETAILS_ROUTE_URL], { replaceUrl: true });
  }
}
