import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { EGA_CONSENT_ROUTE_URL } from '../../core/navigation/route-paths';
import { TEXTS } from '../../core/texts/text-table';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { PicturedBackgroundHeaderPageComponent } from '../../ui/pictured-page/pictured-background-header-page.component';
import { ExternalLinkComponent } from '../info-cards/external-link.component';
import { InfoSliderComponent } from '../info-slider/info-slider.component';
import { AppStarterCardComponent } from '../../shell/starter-card/app-starter-card.component';
import { EgaHandlerService } from './ega-handler.service';
import { InfoVideoComponent } from './info-video.component';

/** Says what the electronic health record is good for, and leads to its terms. */
@Component({
  selector: 'app-ega-onboarding-page',
  imports: [AppStarterCardComponent, ExternalLinkComponent, InfoSliderComponent, InfoVideoComponent, PicturedBackgroundHeaderPageComponent],
  templateUrl: './ega-onboarding.page.html',
  styles: `
    .blocks {
      display: grid;
      gap: var(--app-space-16);
      padding-bottom: var(--app-space-32);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EgaOnboardingPage implements ViewDidEnter, ViewWillEnter {
  static readonly COMPONENT_NAME = 'EgaOnboardingPage';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly healthRecord = inject(EgaHandlerService);
  protected readonly routingHandler = inject(RoutingHandlerService);

  protected readonly texts = TEXTS.egaOnboarding;
  protected readonly egaOnboardingTexts = TEXTS.egaOnboarding.appStarterCardTexts;
  protected readonly infoModels1 = TEXTS.infoSliders.infoSliders1ForEgaOnboardingPage;
  protected readonly infoModels2 = TEXTS.infoSliders.infoSliders2ForEgaOnboardingPage;

  /** Not while the page moves in: a player that gets its film then reports a failure to the app with every frame. */
  protected readonly videoURL = signal('');

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(EgaOnboardingPage.COMPONENT_NAME);
  }

  ionViewDidEnter(): void {
    this.videoURL.set(this.texts.teaserVideoURL);
  }

  /** Nobody is to read and accept the terms of a record that does not open here. */
  protected async startRegister(): Promise<void> {
    this.webtrekk.trackAction(`${EgaOnboardingPage.COMPONENT_NAME}.EgaConsent`);
    if (await this.healthRecord.canOpenRecordHere()) {
      await this.routingHandler.navigate([EGA_CONSENT_ROUTE_URL], { replaceUrl: true });
    }
  }
}
