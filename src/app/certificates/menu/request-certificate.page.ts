/*
 * Shows the kinds of certificates a user may request, or a way to the FAQ when there are none.
 * While the page is built it takes one snapshot of the requestable types from the store and
 * filters a fixed list of kinds by it; the template then passes the result to the menu frame. A
 * chosen entry goes to the inherited `open`, which tracks it and navigates. The page does not
 * follow later changes in the store.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { RequestTypeIds } from '../../backend/submission/service-request.model';
import * as RoutePaths from '../../core/navigation/route-paths';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { SupportTopicService } from '../../menu/support/support-topic.service';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { TertiaryButtonComponent } from '../../ui/buttons/tertiary-button.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { InfoBoxComponent } from '../../ui/info/info-box.component';
import { NewSubtitleComponent } from '../../ui/text-blocks/new-subtitle.component';
import { CertificateHelper } from '../certificate.helper';
import { MenuEntry, MenuFrameComponent } from './menu-frame.component';
import { MenuPage } from './menu-page';

/**
 * A menu entry together with the request types behind it, of which one is enough for the entry to
 * be offered. The entries below have a `page` and no `link`, so the inherited `open` stays within
 * the app for them.
 */
type Kind = MenuEntry & { ids: string[] };

const texts = TEXTS.requestCertificate;

/**
 * Stands outside the list because `getKinds` recognises it by reference. If the list held a copy
 * instead, the exception for full insurance would no longer apply.
 */
const TAX_OFFICE: Kind = {
  ids: [RequestTypeIds.TAX_OFFICE],
  itemId: 'itemTaxOffice',
  label: texts.taxOffice,
  icon: 'coins-duotone',
  iconText: 'Münzstapel',
  trackedAs: 'TaxOffice',
  page: RoutePaths.TAX_OFFICE_ROUTE_URL,
};

/** Each is offered when the contracts allow one of its certificates. */
const KINDS: Kind[] = [
  {
    ids: [RequestTypeIds.EMPLOYER_SUBSIDY, RequestTypeIds.EMPLOYER_PAID_CONTRIBUTIONS, RequestTypeIds.EMPLOYER_PROVISIONAL],
    itemId: 'itemEmployer',
    label: texts.employer,
    icon: 'briefcase-duotone',
    iconText: 'Aktentasche',
    trackedAs: 'Employer',
    page: RoutePaths.EMPLOYER_ROUTE_URL,
  },
  TAX_OFFICE,
  {
    ids: [RequestTypeIds.UNIVERSITY],
    itemId: 'itemUniversity',
    label: texts.university,
    icon: 'graduation-cap-duotone',
    iconText: 'Doktorhut',
    trackedAs: 'University',
    page: RoutePaths.UNIVERSITY_ROUTE_URL,
  },
  {
    ids: [RequestTypeIds.ABROAD],
    itemId: 'itemAbroad',
    label: texts.abroad,
    icon: 'globe-hemisphere-west-duotone',
    iconText: 'Weltkugel',
    trackedAs: 'Abroad',
    page: RoutePaths.ABROAD_ROUTE_URL,
  },
  {
    ids: [RequestTypeIds.INSURANCE_POLICY],
    itemId: 'itemInsurancePolicy',
    label: texts.insurancePolicy,
    icon: 'shield-check-duotone',
    iconText: 'Versicherungsschein',
    trackedAs: 'InsurancePolicy',
    page: RoutePaths.INSURANCE_POLICY_ROUTE_URL,
  },
  {
    ids: [RequestTypeIds.VALDORIA_CARD],
    itemId: 'itemValdoriaCard',
    label: texts.valdoriaCard,
    icon: 'credit-card-duotone',
    iconText: 'Karte',
    trackedAs: 'ValdoriaCard',
    page: RoutePaths.VALDORIA_CARD_ROUTE_URL,
  },
];

/** Lists the kinds of certificates that the user's contracts allow. */
@Component({
  selector: 'app-request-certificate',
  imports: [
    ButtonRowContainerComponent,
    IconComponent,
    InfoBoxComponent,
    MenuFrameComponent,
    NewSubtitleComponent,
    TertiaryButtonComponent,
  ],
  template: `
    <app-menu-frame
      titleId="titleRequestCertificatePageId"
      contentId="requestCertificatePageId"
      [title]="texts.requestCertificatePageTitle"
      [question]="texts.certificateToAdd"
      [entries]="kinds"
      (chosen)="open($event)"
      (backClicked)="backButtonClicked()"
    >
      @if (isAnyRequestable) {
        <app-info-box hasBorder [title]="texts.pageHintTitle" [text]="texts.pageHintText" />
      } @else {
        <app-new-subtitle indented [centered]="false" [text]="texts.noCertificateAvailable" />
        <app-button-row-container indented>
          <app-tertiary-button hasIcon [label]="texts.helpNoCertificateAvailable" (onClickEvent)="navigateToFAQ()">
            <app-icon name="arrow-right" />
          </app-tertiary-button>
        </app-button-row-container>
      }
    </app-menu-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestCertificatePage extends MenuPage {
  /**
   * A literal and not the `name` of the class, which a minifier may change; the tracked names
   * begin with it.
   */
  static readonly COMPONENT_NAME = 'RequestCertificatePage';

  /**
   * Field initialisers run from top to bottom, and those below already use the store and the
   * helper. Moving these injections beneath them would break the page as it is created.
   */
  private readonly store = inject(Store);
  private readonly helper = inject(CertificateHelper);
  private readonly supportTopic = inject(SupportTopicService);

  protected readonly pageName = RequestCertificatePage.COMPONENT_NAME;
  protected readonly texts = texts;
  /**
   * Read once, so the list and the choice between hint and FAQ button rest on the same state for
   * as long as this instance lives.
   */
  private readonly requestableCertificateTypes = this.store.selectSnapshot(UserState.requestableCertificateTypes);
  /**
   * Speaks of types, not of entries: with the ids 15 and 23 alone it is true while `kinds` stays
   * empty, and the page shows the hint above no items.
   */
  protected readonly isAnyRequestable = this.requestableCertificateTypes.length > 0;
  /**
   * Without a requestable type `getKinds` is not even asked. Someone with full insurance but no
   * permission therefore gets an empty list, without the tax office.
   */
  protected readonly kinds = this.isAnyRequestable ? this.getKinds() : [];

  /** Full coverage is a matter for the tax office also without an id of its own. */
  private getKinds(): Kind[] {
    // Contracts that are not in the store yet count as none, which leaves just the ids to decide.
    const hasFullInsurance = this.helper.hasFullInsurance(this.store.selectSnapshot(UserState.healthContractsData) ?? []);
    // Filtering keeps the order of `KINDS`, whatever the order of the permissions. With the ids 20
    // and 999 and full insurance, the tax office comes first although its own id 22 is missing.
    return KINDS.filter(
      kind => (kind === TAX_OFFICE && hasFullInsurance) || kind.ids.some(id => this.requestableCertificateTypes.includes(id)),
    );
  }

  /**
   * Selects the topic and waits until the handler knows that the FAQ is called from a route, and
   * navigates last, so the FAQ page finds both in place. If that wait fails, there is no
   * navigation. With `replaceUrl` the FAQ takes the place of this page in the history.
   */
  protected async navigateToFAQ(): Promise<void> {
    // Serves twice: as the topic to select and as the end of the tracked action,
    // "RequestCertificatePage.serviceRequestDetails".
    const id = 'serviceRequestDetails';
    this.webtrekk.trackAction(`${this.pageName}.${id}`);
    this.supportTopic.select(id, 'present');
    await this.routingHandler.setFaqPageCalledFromRoute();
    await this.routingHandler.navigate([RoutePaths.SUPPORT_FAQ_ROUTE_URL], { replaceUrl: true });
  }
}
