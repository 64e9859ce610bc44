/*
 * Configures the partner frame for a telephone line instead of an app or web page, so that its
 * starter card leads to a `tel:` address. An info card is placed inside the frame and appears
 * after the slides.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { InfoCardComponent } from '../info-cards/info-card.component';
import { PartnerFrameComponent } from './partner-frame.component';
import { PartnerPage } from './partner-page';

/** The insurer's health telephone, answered day and night. */
@Component({
  selector: 'app-health-phone-page',
  imports: [InfoCardComponent, PartnerFrameComponent],
  template: `
    <app-partner-frame
      picture="YoungManInRedJacketWalkingWithMobile"
      starterType="Telephone"
      [name]="texts.teaserPageTitle"
      [page]="this"
      [slides]="slides"
    >
      <app-info-card [caption]="texts.teaserCaption" [text]="texts.teaserText" />
    </app-partner-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HealthPhonePage extends PartnerPage {
  static readonly COMPONENT_NAME = 'HealthPhonePage';

  /**
   * The starter card counts its taps under a name of its own, `HealthPhone`, not under this one.
   */
  readonly pageName = HealthPhonePage.COMPONENT_NAME;
  readonly texts = TEXTS.healthPhone;
  protected readonly slides = TEXTS.infoSliders.infoSlidersForHealthPhonePage;
}
