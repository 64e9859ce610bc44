/*
 * Shows a logo and a list of steps in the partner frame, with neither slides nor contact texts,
 * for which the frame has defaults.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { PartnerFrameComponent } from './partner-frame.component';
import { PartnerPage } from './partner-page';
import { PartnerStepsComponent } from './partner-steps.component';

/** The partner for glasses, from the eye test to the finished pair. */
@Component({
  selector: 'app-lornaq-page',
  imports: [PartnerFrameComponent, PartnerStepsComponent],
  template: `
    <app-partner-frame picture="WomanWithRedScarfMakingVideoCallOutdoor" logo="lornaqIcon" starterType="BrowserOnly" [page]="this">
      <app-partner-steps [caption]="texts.teaserHowToCaption" [steps]="steps" />
    </app-partner-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LornaqPage extends PartnerPage {
  static readonly COMPONENT_NAME = 'LornaqPage';

  readonly pageName = LornaqPage.COMPONENT_NAME;
  readonly texts = TEXTS.lornaq;
  /**
   * Reads `this.texts`, so it has to follow that field. The order decides the icons: entries one
   * to four get the numbers, the fifth gets the tag. A sixth would find no icon.
   */
  protected readonly steps = [
    this.texts.teaserHowToText1,
    this.texts.teaserHowToText2,
    this.texts.teaserHowToText3,
    this.texts.teaserHowToText4,
    this.texts.teaserHowToText5,
  ];
}
