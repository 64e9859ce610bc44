/*
 * Lists, for each page below "/tabs/", the guards that are asked before it opens. The keys of the
 * table are also the source of `TabPath`, so the record of page loaders has to name exactly the
 * same paths: a page added here does not compile until it has a loader. Most pages ask only for a
 * signed-in user or for the health area, while selections, hints and the health record have guards
 * of their own that may redirect.
 */
import { Type } from '@angular/core';
import { CanActivate } from '@angular/router';
import { CertificatePageGuard } from '../guards/tabs/certificate-page.guard';
import { ChangePartnerDispatcherPageGuard } from '../guards/tabs/change-partner-dispatcher-page.guard';
import { ChangePartnerSelectionPageGuard } from '../guards/tabs/change-partner-selection-page.guard';
import { ContractContractSelectionPageGuard } from '../guards/tabs/contract-contract-selection-page.guard';
import { ContractPersonSelectionPageGuard } from '../guards/tabs/contract-person-selection-page.guard';
import { EgaAuthlevelPageGuard, EgaPageGuard, EgaTeaserPageGuard } from '../guards/tabs/ega-page.guards';
import { HealthPageGuard } from '../guards/tabs/health-page.guard';
import { LoggedInPageGuard } from '../guards/tabs/logged-in-page.guard';
import { SelectedPersonPageGuard } from '../guards/tabs/selected-person-page.guard';
import {
  WrongAuthLevelCertificatePageGuard,
  WrongAuthLevelHealthPageGuard,
  WrongAuthLevelPageGuard,
} from '../guards/tabs/wrong-auth-level-page.guards';

/**
 * Classes, not instances. Whoever asks them gets the instance from the injector, so guards can
 * inject services like any other class.
 */
type Guards = Type<CanActivate>[];

/**
 * `satisfies` checks the lists but keeps the literal keys. Annotated as a `Record<string,
 * Guards>`, the table would make `TabPath` accept any string, and a mistyped path would go
 * unnoticed. Many entries leave out `LoggedInPageGuard`, such as 'contract/change-address' with
 * only `SelectedPersonPageGuard`; the guards listed there must turn away signed-out users
 * themselves. On 'health/ega-consent' a missing record leads to the health page, and a record with
 * too low a level to the hint.
 */
const guards = {
  home: [LoggedInPageGuard],

  timeline: [LoggedInPageGuard],
  'timeline/timeline': [LoggedInPageGuard],
  'timeline/submission-document-overview': [LoggedInPageGuard],
  'timeline/submission-overview': [LoggedInPageGuard],
  'timeline/service-request-overview': [LoggedInPageGuard],
  'timeline/document-overview': [LoggedInPageGuard],

  contract: [LoggedInPageGuard],
  'contract/change-partner-data-dispatcher': [ChangePartnerDispatcherPageGuard],
  'contract/change-address': [SelectedPersonPageGuard],
  'contract/change-partner-name': [SelectedPersonPageGuard],
  'contract/wrong-auth-level': [WrongAuthLevelPageGuard],
  'contract/main-contract': [LoggedInPageGuard],
  'contract/tariff-details': [LoggedInPageGuard],
  'contract/change-partner-selection': [ChangePartnerSelectionPageGuard],
  'contract/contract-person-selection': [ContractPersonSelectionPageGuard],
  'contract/contract-contract-selection': [ContractContractSelectionPageGuard],
  'contract/certificate-dispatcher': [CertificatePageGuard],
  'contract/find-forms': [CertificatePageGuard],
  'contract/request-certificate': [CertificatePageGuard],
  'contract/abroad': [LoggedInPageGuard],
  'contract/employer': [LoggedInPageGuard],
  'contract/valdoria-card': [LoggedInPageGuard],
  'contract/insurance-policy': [LoggedInPageGuard],
  'contract/tax-office': [LoggedInPageGuard],
  'contract/university': [LoggedInPageGuard],
  'contract/wrong-auth-level-certificate': [WrongAuthLevelCertificatePageGuard],
  'contract/overview-1x1': [LoggedInPageGuard],
  'contract/detail-1x1': [LoggedInPageGuard],

  health: [HealthPageGuard],
  // Opened while the user is signed out in favour of the electronic health record.
  'health/ignore-loginstate': [],
  'health/kalvido': [HealthPageGuard],
  'health/brimsola': [HealthPageGuard],
  'health/tzor': [HealthPageGuard],
  'health/fepo': [HealthPageGuard],
  'health/melvara': [HealthPageGuard],
  'health/qarn': [HealthPageGuard],
  'health/lornaq': [HealthPageGuard],
  'health/terravine': [HealthPageGuard],
  'health/drevon': [HealthPageGuard],
  'health/health-phone': [HealthPageGuard],
  'health/ega-onboarding': [HealthPageGuard, EgaTeaserPageGuard],
  'health/ega-consent': [HealthPageGuard, EgaPageGuard, EgaAuthlevelPageGuard],
  'health/wrong-auth-level': [WrongAuthLevelHealthPageGuard],
  'health/programs': [HealthPageGuard],
  'health/consultation': [HealthPageGuard],
} satisfies Record<string, Guards>;

/** A page below "/tabs/". */
export type TabPath = keyof typeof guards;

/** Who decides whether a page opens. The first that refuses may lead elsewhere. */
export const TAB_GUARDS: Readonly<Record<TabPath, Guards>> = guards;
