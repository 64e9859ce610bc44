/*
 * Describes a partner page by data alone: the frame draws it from the inputs and from the texts of
 * the page passed to it. Slides use the `picture` image type here instead of the frame's default,
 * `normal`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { PartnerFrameComponent } from './partner-frame.component';
import { PartnerPage } from './partner-page';

/** The insurer's initiative for more movement. */
@Component({
  selector: 'app-fepo-page',
  imports: [PartnerFrameComponent],
  template: `
    <app-partner-frame
      picture="DadAndSon"
      logo="fepoIcon"
      starterType="BrowserOnly"
      slideImages="picture"
      [page]="this"
      [slides]="slides"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FepoPage extends PartnerPage {
  static readonly COMPONENT_NAME = 'FepoPage';

  /**
   * Sent by the inherited `ionViewWillEnter` each time the page is entered.
   */
  readonly pageName = FepoPage.COMPONENT_NAME;
  readonly texts = TEXTS.fepo;
  protected readonly slides = TEXTS.infoSliders.infoSlidersForFepoPage;
}
