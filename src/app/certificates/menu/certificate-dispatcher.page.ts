/*
 * Builds the list of entries for the menu and passes it to the frame, which draws it and reports
 * the chosen entry back to open. The entry for certificates is always there, while the others
 * depend on a feature toggle and on the user's contracts. The list is made once, when the page is
 * created, so a later change of either does not alter an open menu.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { FIND_FORMS_ROUTE_URL, REQUEST_CERTIFICATE_ROUTE_URL } from '../../core/navigation/route-paths';
import { TEXTS } from '../../core/texts/text-table';
import { MenuEntry, MenuFrameComponent } from './menu-frame.component';
import { MenuPage } from './menu-page';

/** The menu of certificates and forms. */
@Component({
  selector: 'app-certificate-dispatcher',
  imports: [MenuFrameComponent],
  template: `
    <app-menu-frame
      titleId="titleRequestCertificatePageId"
      contentId="requestCertificatePageId"
      [title]="texts.certificateDispatcherPageTitle"
      [question]="texts.issue"
      [entries]="entries"
      (chosen)="open($event)"
      (backClicked)="backButtonClicked()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CertificateDispatcherPage extends MenuPage {
  static readonly COMPONENT_NAME = 'CertificateDispatcherPage';

  private readonly features = inject(FeatureToggleService);
  private readonly contracts = inject(HealthContractHandlerService);

  protected readonly pageName = CertificateDispatcherPage.COMPONENT_NAME;
  protected readonly texts = TEXTS.certificateDispatcher;
  /**
   * Has to come after features, contracts and texts, because createEntries reads all of them.
   */
  protected readonly entries = this.createEntries();

  private createEntries(): MenuEntry[] {
    // An entry has either a page inside the app, as here, or a link to a website, as bankAccount
    // has. The frame tracks rows by itemId, so each needs its own.
    const certificate = {
      itemId: 'itemCertificate',
      label: this.texts.requestCertificate,
      icon: 'list-checks-duotone',
      iconText: 'Checkliste',
      trackedAs: 'Certificate',
      page: REQUEST_CERTIFICATE_ROUTE_URL,
    };
    const forms = {
      itemId: 'itemForms',
      label: this.texts.findForms,
      icon: 'file-text-duotone',
      iconText: 'Formular',
      trackedAs: 'Forms',
      page: FIND_FORMS_ROUTE_URL,
    };
    const bankAccount = {
      itemId: 'itemBankAccount',
      label: this.texts.changeBankAccount,
      icon: 'bank-duotone',
      iconText: 'Formular',
      trackedAs: 'BankAccount',
      link: TEXTS.bankAccountDialog.changeBankAccountLink,
    };
    // An entry that does not apply adds an empty array and so leaves no gap: without the toggle
    // but with a changeable account, the menu shows certificate and bankAccount.
    return [
      certificate,
      ...(this.features.featureEnabled('forms') ? [forms] : []),
      ...(this.contracts.canChangeBankAccount() ? [bankAccount] : []),
    ];
  }
}
