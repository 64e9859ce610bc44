/*
 * Offers two ways on, address and name, which both end in the same selection page and differ in
 * the process handed over as navigation state. The address leads on at once. The name does so on a
 * phone, while in the browser user data and names are read anew first, behind an overlay. A signal
 * that belongs to the running read keeps impatient taps from starting more and stops the
 * navigation if the page is left.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { Logger } from '../../core/logging/logger';
import { followSteps } from '../../core/navigation/page-steps';
import { CHANGE_PARTNER_SELECTION_ROUTE_URL } from '../../core/navigation/route-paths';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SelectionItemComponent } from '../../ui/buttons/selection-item.component';
import { FeaturetoggleComponent } from '../../ui/feature-toggle/featuretoggle.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { PartnerProcessNavigationState } from './partner-process.model';

/** Asks what is to be changed: the address or the name. Whoever can change only one of them does not see it. */
@Component({
  selector: 'app-change-partner-data-dispatcher',
  imports: [FeaturetoggleComponent, IconComponent, IonContent, NewHeadlineComponent, SelectionItemComponent, TextHeaderComponent],
  template: `
    <app-text-header
      backButtonType="MANUAL_BACK"
      pageId="title#changePartnerDataDispatcherPageId"
      [pageTitle]="texts.dispatcherPageTitle"
      (manualBackButtonClickedEvent)="back()"
    />
    <ion-content>
      <div class="column">
        <app-new-headline indented [text]="texts.headline" />
        <app-featuretoggle feature="changeAddress">
          <app-selection-item hasIcon isFirst [label]="texts.changeAddressTitle" (onClickEvent)="goToChangeAddressPage()">
            <app-icon name="mailbox-duotone" [size]="32" />
          </app-selection-item>
        </app-featuretoggle>
        <app-featuretoggle feature="changeName">
          <app-selection-item hasIcon [label]="texts.changeNameTitle" (onClickEvent)="goToChangeNamePage()">
            <app-icon name="user-duotone" [size]="32" />
          </app-selection-item>
        </app-featuretoggle>
      </div>
    </ion-content>
  `,
  styleUrl: './selection-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangePartnerDataDispatcherPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'ChangePartnerDataDispatcherPage';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly loadingStep = inject(LoadingStepService);
  private readonly account = inject(AccountHandlerService);
  private readonly contracts = inject(HealthContractHandlerService);
  private readonly startStep = followSteps();

  protected readonly texts = TEXTS.partnerData;
  /** Phones learn of a new name that holds from now on; the mailbox asks. */
  private readonly mayBeOutdated = this.store.selectSnapshot(SessionState.isBrowser);
  /** Ends when the page is left. */
  private runningRead?: AbortSignal;

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(ChangePartnerDataDispatcherPage.COMPONENT_NAME);
  }

  protected back(): void {
    void this.routingHandler.navigateBack();
  }

  protected goToChangeAddressPage(): void {
    this.leadOn('changeAddress', 'ChangeAddressPage');
  }

  /**
   * A tap counts if no read is known or the known one was given up: undefined becomes true through
   * ??, an aborted signal gives true, and a live one gives false, so the tap is dropped without a
   * word.
   */
  protected async goToChangeNamePage(): Promise<void> {
    // Kept as a function because it is either called directly or handed over to run after the
    // read.
    const leadOn = () => this.leadOn('changePartnerName', 'ChangeNamePage');
    if (!this.mayBeOutdated) {
      leadOn();
    } else if (this.runningRead?.aborted ?? true) {
      // Set before the first await, so a second tap right after this one already finds the running
      // read.
      const signal = (this.runningRead = this.startStep());
      // The signal goes along so that leadOn does not run once the page has been left, even if the
      // answer still arrives.
      await this.loadingStep.loadAndShow('', () => this.readNames(), leadOn, { signal });
      // Clears the way for the next tap; otherwise the finished read, whose signal was not
      // aborted, would block the button for as long as the page stays.
      this.runningRead = undefined;
    }
  }

  /** When that fails the persons known before are good enough. */
  private async readNames(): Promise<void> {
    // The error ends here on purpose: the caller sees a normal finish and leads on, with the names
    // that are already stored.
    try {
      // One after the other, not side by side. If the user data cannot be read, the names are not
      // asked for either.
      await this.account.getUserData();
      await this.contracts.cacheAllInsuredPersons();
    } catch (error) {
      this.logger.log(ChangePartnerDataDispatcherPage.COMPONENT_NAME, 'Error while reading names anew', error);
    }
  }

  /**
   * The type of the parameter is taken from the navigation state, so a process that the state does
   * not allow is a compile error here.
   */
  private leadOn(selectedProcess: PartnerProcessNavigationState['selectedProcess'], trackedAs: string): void {
    const state: PartnerProcessNavigationState = { selectedProcess };
    this.webtrekk.trackAction(`${ChangePartnerDataDispatcherPage.COMPONENT_NAME}.${trackedAs}`);
    // The history entry of this page is replaced, and the choice travels in the state rather than
    // in the address.
    void this.routingHandler.navigate([CHANGE_PARTNER_SELECTION_ROUTE_URL], { replaceUrl: true, state: { ...state } });
  }
}
