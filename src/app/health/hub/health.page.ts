import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewWillEnter } from '@ionic/angular';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { FeatureName } from '../../core/config/feature-toggles';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { followSteps } from '../../core/navigation/page-steps';
import * as RoutePaths from '../../core/navigation/route-paths';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { MaintenanceHandlerService } from '../../shell/status-pages/maintenance-handler.service';
import { PicturedBackgroundHeaderPageComponent } from '../../ui/pictured-page/pictured-background-header-page.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { EgaHandlerService } from '../record/ega-handler.service';
import { CoverageService } from '../../core/user-state/coverage.service';
import { ImageNavigationCardComponent } from './image-navigation-card.component';
import { SingleNavigationCardComponent } from './single-navigation-card.component';
import { TripleNavigationCardComponent } from './triple-navigation-card.component';

type PartnerName = 'Qarn' | 'Brimsola' | 'Terravine' | 'Drevon' | 'Melvara' | 'Lornaq' | 'Tzor' | 'Fepo';

/** A card that leads to a service or partner. Its texts and its picture go by the name. */
function createOffer(name: PartnerName, isShown: boolean, open: () => void) {
  const texts = TEXTS.healthPage;
  return { title: texts[`teaser${name}Label`], text: texts[`teaser${name}Title`], picture: name.toLowerCase(), isShown, open };
}

/** The first page of the health tab leads to the insurer's health services and to its partners. */
@Component({
  selector: 'app-health-page',
  imports: [
    ImageNavigationCardComponent,
    NewHeadlineComponent,
    PicturedBackgroundHeaderPageComponent,
    SingleNavigationCardComponent,
    TripleNavigationCardComponent,
  ],
  templateUrl: './health.page.html',
  styleUrl: './health.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HealthPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'HealthPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly features = inject(FeatureToggleService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly maintenance = inject(MaintenanceHandlerService);
  private readonly loadingSteps = inject(LoadingStepService);
  private readonly record = inject(EgaHandlerService);
  private readonly beginStep = followSteps();
  /** The way into the record that the user is on. */
  private wayToRecord?: AbortSignal;

  protected readonly texts = TEXTS.healthPage;
  protected readonly tripleNavigationTexts = TEXTS.healthPage.tripleNavigation;
  protected readonly singleNavigationTexts = TEXTS.healthPage.singleNavigationHealthPhone;

  protected readonly coverage = inject(CoverageService);
  /** Whoever has gone to the health record is not, and leaves this page behind it: the menu would show name and address. */
  protected readonly isSignedIn = this.store.selectSignal(SessionState.userLoggedIn);
  private readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';
  protected readonly isFullCoverage = this.store.selectSignal(AppState.isFullCoverage);
  private readonly isDistributionChannelExclusive = this.store.selectSignal(UserState.isDistributionChannelExclusive);
  /** Decides on the headline above the offers. Not every offer counts for it. */
  protected readonly hasAnyOffer = computed(
    () =>
      !this.isOstrela ||
      this.isDistributionChannelExclusive() ||
      this.features.featureEnabled('drevon') ||
      (this.isFullCoverage() && (this.features.featureEnabled('melvara') || this.features.featureEnabled('terravine'))),
  );
  protected readonly offers = computed(() => {
    const has = (feature: FeatureName) => this.features.featureEnabled(feature);
    const isCoverageKnown = !this.coverage.isAwaited();
    return [
      createOffer('Qarn', !this.isOstrela, this.goToQarnPage),
      createOffer('Brimsola', this.isDistributionChannelExclusive(), this.goToBrimsolaPage),
      createOffer('Terravine', has('terravine'), this.goToTerravinePage),
      createOffer('Drevon', has('drevon'), this.goToDrevonPage),
      // Only the coverage decides whether Melvara is offered. The offers below wait for it, too, or it would push them down.
      createOffer('Melvara', isCoverageKnown && has('melvara') && this.isFullCoverage(), this.goToMelvaraPage),
      createOffer('Lornaq', isCoverageKnown && has('lornaq'), this.goToLornaqPage),
      createOffer('Tzor', isCoverageKnown && has('tzor'), this.goToTzorPage),
      createOffer('Fepo', isCoverageKnown && has('fepo'), this.goToFepoPage),
    ].filter(({ isShown }) => isShown);
  });

  constructor() {
    // Whoever presses the phone's back button while the health record is being opened does not want it any more.
    inject(EventEmitterService)
      .backButtonClicked.pipe(takeUntilDestroyed())
      .subscribe(() => this.beginStep());
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(HealthPage.COMPONENT_NAME);
  }

  /** By the position in the card with three ways. That with one has the number after them. */
  protected navigationCardClicked(index: number): void {
    [this.goToRecord, this.goToConsultationPage, this.goToHealthProgramsPage, this.goToHealthphonePage][index]?.();
  }

  private readonly goToRecord = () => {
    const hasRecord = this.store.selectSnapshot(AppState.isEgaRegistered);
    if (!this.isSignedIn()) {
      void this.routingHandler.navigate([RoutePaths.LOGIN_ROUTE_URL], { replaceUrl: true });
    } else if (hasRecord && this.store.selectSnapshot(UserState.authLevel2)) {
      void this.startEga();
    } else {
      void this.startEnableEga();
    }
  };

  protected startEga(): Promise<void> {
    return this.enterRecord('StartEga', async signal => {
      if ((await this.record.canOpenRecordHere()) && (await this.isRecordInService(signal))) {
        await this.record.startElectronicHealthRecord(signal);
      }
    });
  }

  /** Leads to the page that tells what the record is. */
  protected startEnableEga(): Promise<void> {
    return this.enterRecord('StartEgaRegistration', async signal => {
      if (await this.isRecordInService(signal)) {
        await this.routingHandler.navigate([RoutePaths.EGA_ONBOARDING_ROUTE_URL], { replaceUrl: true });
      }
    });
  }

  /** Further taps belong to the same wish, until the user leaves the page. */
  private async enterRecord(trackedAs: string, enter: (signal: AbortSignal) => Promise<void>): Promise<void> {
    if (this.wayToRecord && !this.wayToRecord.aborted) {
      return;
    }
    this.track(trackedAs);
    const way = (this.wayToRecord = this.beginStep());
    try {
      await enter(way);
    } finally {
      if (this.wayToRecord === way) {
        this.wayToRecord = undefined;
      }
    }
  }

  /** Only an announced maintenance is worth a question, and a wait. Then its page opens, or a message says what has failed. */
  private async isRecordInService(signal: AbortSignal): Promise<boolean> {
    let isInService = false;
    await this.loadingSteps.loadAndShow(
      '',
      () => this.maintenance.checkEgaMaintenanceError(),
      isUnderMaintenance => (isInService = !isUnderMaintenance),
      { signal, withOverlay: this.store.selectSnapshot(SessionState.egaMaintenanceError) },
    );
    return isInService;
  }

  protected readonly goToConsultationPage = () => this.leadTo(RoutePaths.HEALTH_CONSULTATION_ROUTE_URL, 'StartConsultationPage');
  protected readonly goToHealthProgramsPage = () => this.leadTo(RoutePaths.HEALTH_PROGRAMS_ROUTE_URL, 'StartHealthProgramsPage');
  protected readonly goToHealthphonePage = () => this.leadTo(RoutePaths.HEALTH_PHONE_ROUTE_URL, 'StartHealthPhonePage');
  private readonly goToQarnPage = () => this.leadTo(RoutePaths.QARN_ROUTE_URL, 'StartQarnPage');
  private readonly goToBrimsolaPage = () => this.leadTo(RoutePaths.BRIMSOLA_ROUTE_URL, 'StartBrimsolaPage');
  private readonly goToTerravinePage = () => this.leadTo(RoutePaths.TERRAVINE_ROUTE_URL, 'StartTerravinePage');
  private readonly goToDrevonPage = () => this.leadTo(RoutePaths.DREVON_ROUTE_URL, 'StartDrevonPage');
  private readonly goToMelvaraPage = () => this.leadTo(RoutePaths.MELVARA_ROUTE_URL, 'StartMelvaraPage');
  private readonly goToLornaqPage = () => this.leadTo(RoutePaths.LORNAQ_ROUTE_URL, 'StartLornaqPage');
  private readonly goToTzorPage = () => this.leadTo(RoutePaths.TZOR_ROUTE_URL, 'StartTzorPage');
  private readonly goToFepoPage = () => this.leadTo(RoutePaths.FEPO_ROUTE_URL, 'StartFepoPage');

  private leadTo(page: string, trackedAs: string): void {
    this.track(trackedAs);
    void this.routingHandler.navigate([page], { replaceUrl: true });
  }

  private track(action: string): void {
    this.webtrekk.trackAction(`${HealthPage.COMPONENT_NAME}.${action}`);
  }
}
