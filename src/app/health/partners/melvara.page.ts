/*
 * Supplies the partner frame with picture, logo, slides and contact texts. The page adds no
 * behaviour: entering, going back and taps on slides are handled by the base class.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { PartnerFrameComponent } from './partner-frame.component';
import { PartnerPage } from './partner-page';

/** The shop that sends diabetics their supplies. */
@Component({
  selector: 'app-melvara-page',
  imports: [PartnerFrameComponent],
  template: `
    <app-partner-frame
      picture="KidWithRedJacket"
      logo="melvaraIcon"
      starterType="BrowserOnly"
      [page]="this"
      [slides]="slides"
      [contact]="texts.melvaraContact"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MelvaraPage extends PartnerPage {
  static readonly COMPONENT_NAME = 'MelvaraPage';

  /**
   * Must be set in each page, because the base class declares it abstract and uses it for page
   * views and slide taps.
   */
  readonly pageName = MelvaraPage.COMPONENT_NAME;
  readonly texts = TEXTS.melvara;
  protected readonly slides = TEXTS.infoSliders.infoSlidersForMelvaraPage;
}
