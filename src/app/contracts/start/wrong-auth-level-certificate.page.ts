/*
 * Fits the shared activation hint page to certificates and forms. Template, styles and imports are
 * those of the hint pages, while the fields here supply name, title and texts, and getDestination
 * says where to go on.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { TEXTS } from '../../core/texts/text-table';
import { ACTIVATION_HINT_PARTS, ActivationHintPage } from './activation-hint-page';

/** Instead of certificates and forms. */
@Component({
  selector: 'app-wrong-auth-certificate-level',
  imports: ACTIVATION_HINT_PARTS,
  templateUrl: './activation-hint-page.html',
  styleUrl: './activation-hint-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WrongAuthLevelCertificatePage extends ActivationHintPage {
  static readonly COMPONENT_NAME = 'WrongAuthLevelCertificatePage';

  private readonly contracts = inject(HealthContractHandlerService);

  protected readonly pageName = WrongAuthLevelCertificatePage.COMPONENT_NAME;
  protected readonly titleId = 'title#WrongAuthLevelCertPageId';
  protected readonly pageTitle = TEXTS.requestCertificate.certificatePageTitle;
  protected readonly notRegistered = TEXTS.requestCertificate.notRegistered;
  protected readonly hint = TEXTS.hints.certificate;

  /** The menu has more to offer than certificates to those who can change their bank account. */
  protected getDestination() {
    // Asked again at each call. The second flag is the negation of the first, so just one of them
    // is true: whoever can change the bank account gets the dispatcher, everybody else the
    // certificate page itself.
    const continueToCertificateDispatcher = this.contracts.canChangeBankAccount();
    return { continueToCertificateDispatcher, continueToCertificate: !continueToCertificateDispatcher };
  }
}
