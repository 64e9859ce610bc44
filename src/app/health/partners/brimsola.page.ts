/*
 * Hands the shared partner frame a picture, a logo, slides and contact texts, and itself as
 * `page`, from which the frame reads the remaining texts. Taps on a social-media slide end in the
 * inherited `infoSliderClicked`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { PartnerFrameComponent } from './partner-frame.component';
import { PartnerPage } from './partner-page';

/** The programme that rewards a healthier life. */
@Component({
  selector: 'app-brimsola-page',
  imports: [PartnerFrameComponent],
  template: `
    <app-partner-frame
      picture="GirlOnMountain"
      logo="brimsolaIcon"
      starterType="AppOrBrowser"
      [page]="this"
      [slides]="slides"
      [contact]="texts.brimsolaContact"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BrimsolaPage extends PartnerPage {
  static readonly COMPONENT_NAME = 'BrimsolaPage';

  /**
   * Doubles as the prefix of counted taps, as in `BrimsolaPage.socialmedia.1`, so a new name
   * changes the analytics too.
   */
  readonly pageName = BrimsolaPage.COMPONENT_NAME;
  readonly texts = TEXTS.brimsola;
  protected readonly slides = TEXTS.infoSliders.infoSlidersForBrimsolaPage;
}
