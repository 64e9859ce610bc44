/*
 * Lists the contracts of the person selected in the store and opens the main contract page for the
 * one that is tapped. Person, contracts and question are computed from the contract handler, so a
 * renewed record, such as one with a new name, reaches the open page. Each row gets its contract
 * together with its index and gives back the index alone. The page turns that into the contract,
 * hands it to the handler and then navigates.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { MAIN_CONTRACT_ROUTE_URL } from '../../core/navigation/route-paths';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { TEXTS } from '../../core/texts/text-table';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { ContractInsuredPersonSelectorComponent } from './contract-insured-person-selector.component';

/** Asks which contract of the selected person is to be shown. Whoever has only one does not see it. */
@Component({
  selector: 'app-contract-contract-selection',
  imports: [ContractInsuredPersonSelectorComponent, IonContent, NewPagetitleComponent, TenantPictureComponent, TextHeaderComponent],
  template: `
    <app-text-header
      backButtonType="MANUAL_BACK"
      pageId="titleContractContractSelectionPageId"
      [pageTitle]="texts.contractContractSelectionPageTitle"
      (manualBackButtonClickedEvent)="back()"
    />
    <ion-content>
      <div class="column">
        <app-new-pagetitle smallTitle indented hasIllustration [text]="question() ?? ''">
          <app-tenant-picture path="illustrations/requested-document" />
        </app-new-pagetitle>
        @if (person(); as person) {
          @for (contract of contracts(); track contract.contractNumber) {
            <app-contract-insured-person-selector
              [contract]="contract"
              [contractIndex]="$index"
              [selectedReducedPerson]="person"
              [isLast]="$last"
              (onSelection)="onContractAndPersonSelection($event)"
            />
          }
        }
      </div>
    </ion-content>
  `,
  styleUrl: './selection-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractContractSelectionPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'ContractContractSelectionPage';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly textProvider = inject(TextProviderService);
  private readonly contractHandler = inject(HealthContractHandlerService);

  protected readonly texts = TEXTS.contract;
  /**
   * The template shows no rows as long as this yields nobody, because each row requires a person.
   */
  protected readonly person = computed(() => this.contractHandler.getSelectedInsuredPerson());
  /**
   * An empty list stands in when the handler knows no contracts, which keeps the loop in the
   * template and the lookup by index simple.
   */
  protected readonly contracts = computed(() => this.contractHandler.getContractsOfSelectedInsuredPerson() ?? []);
  /**
   * Recomputed when the person is renewed, so the name in the question follows. Without a person
   * the name passed on is undefined.
   */
  protected readonly question = computed(() => this.textProvider.getText('contract.contractSelection', { name: this.person()?.name }));

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(ContractContractSelectionPage.COMPONENT_NAME);
  }

  protected back(): void {
    void this.routingHandler.navigateBack();
  }

  /**
   * The index is the row's place in the same contracts signal that is read here. With contracts A
   * and B, a tap on the second row gives 1 and so selects B. An index from any other list would
   * pick the wrong contract, and the assertion would not notice one out of range.
   */
  protected onContractAndPersonSelection({ contractIndex }: { contractIndex: number }): void {
    // Has to come before the navigation, because the page that opens is meant to show the contract
    // selected here.
    this.contractHandler.selectContract(this.contracts()[contractIndex]!);
    void this.routingHandler.navigate([MAIN_CONTRACT_ROUTE_URL], { replaceUrl: true });
  }
}
