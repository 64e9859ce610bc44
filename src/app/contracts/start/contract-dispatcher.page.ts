/*
 * Shows the entry page of the contract tab and turns each tap into a tracked action followed by a
 * navigation. Session, user and feature toggles are read once, while the component is created, and
 * fix the texts and the icon; the marker for the new basics stays a live signal. The handlers for
 * taps all end in leadTo, which tracks first and then navigates. Two of them prepare shared state
 * before that, so their order of calls matters.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetInsurance1x1MarkerState } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import * as RoutePaths from '../../core/navigation/route-paths';
import { SetScrollPosition1x1, SetSelectedContentFor1x1 } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { SupportTopicService } from '../../menu/support/support-topic.service';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { FeaturetoggleComponent } from '../../ui/feature-toggle/featuretoggle.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { ImageNavigationItemComponent } from '../../ui/info/image-navigation-item.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';

/** The first page of the contract tab leads to its areas. Who may enter them, their pages decide. */
@Component({
  selector: 'app-contract-dispatcher',
  imports: [FeaturetoggleComponent, ImageNavigationItemComponent, IonContent, TenantPictureComponent, TextHeaderComponent],
  templateUrl: './contract-dispatcher.page.html',
  styles: `
    app-tenant-picture {
      width: 48px;
      height: 48px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractDispatcherPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'ContractDispatcherPage';

  /**
   * Class fields are initialised from top to bottom, and the fields below already read from the
   * store and the toggles. These injections have to stay above them.
   */
  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly features = inject(FeatureToggleService);
  private readonly supportTopic = inject(SupportTopicService);
  private readonly routingHandler = inject(RoutingHandlerService);

  protected readonly pageTitle = TEXTS.contract.mainContractPageTitle;
  protected readonly texts = TEXTS.contract.contractDispatcher;
  /**
   * A snapshot, as are the next two: a change of these values after creation does not reach this
   * instance.
   */
  private readonly isBrowser = this.store.selectSnapshot(SessionState.isBrowser);
  private readonly isUserBKV = this.store.selectSnapshot(AppState.isUserBKV);
  private readonly hasForms = this.features.featureEnabled('forms');

  /**
   * For a BKV user the toggles are not even asked, and the text is empty just as when nothing can
   * be changed.
   */
  protected readonly changePartnerDataText = this.isUserBKV ? '' : this.describeChanges();
  protected readonly certificateTitle = this.hasForms ? this.texts.certificateAndFormsTitle : this.texts.certificateTitle;
  protected readonly certificateText = this.hasForms ? this.texts.certificateAndFormsText : this.texts.certificateText;
  protected readonly certificateIcon = this.hasForms ? 'certificate-forms' : 'certificate';

  private readonly hasNewBasics = this.store.selectSignal(AppState.insurance1x1MarkerState);
  /**
   * The signal is read anew at each call, so a template that calls this follows the marker. In a
   * browser the result is empty whatever the marker says.
   */
  protected readonly badgeOfBasics = () => (!this.isBrowser && this.hasNewBasics() ? TEXTS.contractDispatcher.newBasics : '');

  /**
   * Ionic calls this at each entry, also when it shows a page again that it had kept, so repeated
   * visits are tracked too.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(ContractDispatcherPage.COMPONENT_NAME);
  }

  /** Empty when nothing can be changed. */
  private describeChanges(): string {
    const { changePartnerDataText, changePartnerDataTextNameOnly, changePartnerDataTextAddressOnly } = this.texts;
    // Two toggles give four outcomes. With the name off and the address on, for example, the text
    // for the address alone is returned; with both off, the empty string.
    const canChangeAddress = this.features.featureEnabled('changeAddress');
    if (this.features.featureEnabled('changeName')) {
      return canChangeAddress ? changePartnerDataText : changePartnerDataTextNameOnly;
    }
    return canChangeAddress ? changePartnerDataTextAddressOnly : '';
  }

  protected goToContractPage(): void {
    this.leadTo(RoutePaths.CONTRACT_PERSON_SELECTION_ROUTE_URL, 'MainContractPage');
  }

  protected goToChangePartnerDataDispatcherPage(): void {
    this.leadTo(RoutePaths.CHANGE_PARTNER_DATA_DISPATCHER_ROUTE_URL, 'ChangePartnerDispatcherPage');
  }

  protected goToRequestCertificatePage(): void {
    // Asked at the time of the tap, not at creation. Both targets are tracked under the same name.
    const hasMenu = this.routingHandler.hasCertificateMenu();
    this.leadTo(hasMenu ? RoutePaths.CERTIFICATE_DISPATCHER_ROUTE_URL : RoutePaths.REQUEST_CERTIFICATE_ROUTE_URL, 'RequestCertificate');
  }

  protected goToNewCustomerInfoPage(): void {
    this.routingHandler.clear1x1PageCalledFromRoute();
    // Sent before the navigation starts, together with a scroll position of 0 and no selected
    // content.
    this.store.dispatch([new SetInsurance1x1MarkerState(false), new SetScrollPosition1x1(0), new SetSelectedContentFor1x1()]);
    this.leadTo(RoutePaths.OVERVIEW_1X1_ROUTE_URL, 'NewCustomerInfo');
  }

  protected async goToContact(): Promise<void> {
    this.supportTopic.select('contract');
    // The navigation waits for this. Should it reject, leadTo is not reached, and the tap is
    // neither tracked nor followed.
    await this.routingHandler.setContactPageCalledFromRoute();
    this.leadTo(RoutePaths.SUPPORT_CONTACT2_ROUTE_URL, 'Contact');
  }

  private leadTo(page: string, trackedAs: string): void {
    this.webtrekk.trackAction(`${ContractDispatcherPage.COMPONENT_NAME}.${trackedAs}`);
    // The current history entry is replaced, so going back in the history does not return here.
    // Nobody waits for the navigation to end.
    void this.routingHandler.navigate([page], { replaceUrl: true });
  }
}
