/*
 * Shows one tariff of the insured person selected in the store. Contract, tariff and party are
 * read once, when the page is created, and the template is drawn from these fixed values. The
 * benefit list reports a position by an event, and the page scrolls its content there. Without a
 * selected contract the content stays empty, and once the page has been entered the user is sent
 * on to the contract route.
 */
import { ChangeDetectionStrategy, Component, computed, inject, viewChild } from '@angular/core';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { prefersReducedMotion } from '../../core/common/helpers';
import { CONTRACT_ROUTE_URL } from '../../core/navigation/route-paths';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { AppStarterCardComponent } from '../../shell/starter-card/app-starter-card.component';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { DisclaimerComponent } from '../../ui/contact/disclaimer.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { InsuredPersonContractTitleComponent } from '../overview/insured-person-contract-title.component';
import { BenefitCategoryListComponent, ScrollPoint } from './benefit-category-list.component';
import { TariffDetailsHeaderComponent } from './tariff-details-header.component';

/**
 * In milliseconds, the unit in which scrollToPoint takes its duration.
 */
const SCROLL_TIME = 500;

/** One tariff of the selected person, with all its benefits. */
@Component({
  selector: 'app-tariff-details',
  imports: [
    AppStarterCardComponent,
    BenefitCategoryListComponent,
    DisclaimerComponent,
    InsuredPersonContractTitleComponent,
    IonContent,
    TariffDetailsHeaderComponent,
    TextHeaderComponent,
  ],
  template: `
    <app-text-header
      backButtonType="MANUAL_BACK"
      pageId="titleTariffDetailsPageId"
      [pageTitle]="texts.contractDetailsPageTitle"
      (manualBackButtonClickedEvent)="back()"
    />
    <ion-content>
      @if (contract) {
        <div class="column">
          <app-insured-person-contract-title [contractNumber]="contract.contractNumber" [reducedPerson]="reducedPerson()" />
          <app-tariff-details-header [tariff]="tariff" [isBkvContract]="!!contract.bkvContract" />
          @if (tariff?.benefitCategories?.length) {
            <app-benefit-category-list [tariff]="tariff!" (scrollToPointEvent)="scrollToPos($event)" />
          }
          <app-app-starter-card type="Help" [floating]="false" [texts]="texts.helpStarterCardTexts" />
          <app-disclaimer />
        </div>
      }
    </ion-content>
  `,
  styles: `
    ion-content {
      --padding-bottom: var(--app-space-40);
    }
    .column {
      max-width: var(--app-width-column);
      margin-inline: auto;
    }
    app-benefit-category-list {
      display: block;
      margin: 24px 16px 0;
    }
    app-app-starter-card,
    app-disclaimer {
      margin-top: var(--app-space-24);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TariffDetailsPage implements ViewWillEnter, ViewDidEnter {
  static readonly COMPONENT_NAME = 'TariffDetailsPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly contracts = inject(HealthContractHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);
  /**
   * Reading a required view child before the view exists throws. scrollToPos is safe from that, as
   * its event comes from inside the rendered content.
   */
  private readonly content = viewChild.required(IonContent);

  protected readonly texts = TEXTS.contract;
  /**
   * A snapshot does not follow the store: a selection made later leaves these values as they are.
   * The contract may be missing, so the template and ionViewDidEnter test for it.
   */
  protected readonly contract = this.store.selectSnapshot(UserState.selectedHealthContractData);
  protected readonly tariff = this.store.selectSnapshot(UserState.selectedTariff);
  private readonly party = this.store.selectSnapshot(UserState.selectedInsuredParty);
  /**
   * The lookup runs when the template first reads the value, not at construction. If contract or
   * party is missing, it is skipped and the missing value itself is the result.
   */
  protected readonly reducedPerson = computed(
    () => this.contract && this.party && this.contracts.getPersonOfParty(this.contract.contractNumber, this.party),
  );

  /**
   * Ionic calls this also when it shows a page again that it kept in its stack, so coming back
   * counts as a further page view. ngOnInit would run once per instance.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(TariffDetailsPage.COMPONENT_NAME);
  }

  /**
   * With replaceUrl the contract route takes this page's place in the browser history, so going
   * back does not end on the empty page again.
   */
  ionViewDidEnter(): void {
    if (!this.contract) {
      // Somebody has come by the browser's own buttons.
      void this.routingHandler.navigate([CONTRACT_ROUTE_URL], { replaceUrl: true }, true);
    }
  }

  protected back(): void {
    void this.routingHandler.navigateBack();
  }

  /**
   * Duration 0 jumps to the place at once for users who prefer reduced motion.
   */
  protected scrollToPos({ yOffset }: ScrollPoint): void {
    void this.content().scrollToPoint(0, yOffset, prefersReducedMotion() ? 0 : SCROLL_TIME);
  }
}
