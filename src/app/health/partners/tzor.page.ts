/*
 * Sets up the partner frame with a name in place of a logo and with slides of the `picture` type.
 * The name is the `title` of the texts, where other pages without a logo use `teaserPageTitle`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { PartnerFrameComponent } from './partner-frame.component';
import { PartnerPage } from './partner-page';

/** The foundation that aids athletes, which the insurer sponsors. */
@Component({
  selector: 'app-tzor-page',
  imports: [PartnerFrameComponent],
  template: `
    <app-partner-frame
      picture="ShotPut"
      starterType="BrowserOnly"
      slideImages="picture"
      [name]="texts.title"
      [page]="this"
      [slides]="slides"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TzorPage extends PartnerPage {
  static readonly COMPONENT_NAME = 'TzorPage';

  /**
   * Independent of the starter card, which counts this partner as `TZOR`.
   */
  readonly pageName = TzorPage.COMPONENT_NAME;
  readonly texts = TEXTS.tzor;
  protected readonly slides = TEXTS.infoSliders.infoSlidersForTzorPage;
}
