/*
 * Builds a partner page without slides: an info card, the numbered steps and a link for more
 * information are placed inside the frame. The page's texts are a copy of the table's entry with
 * one address replaced, and both the frame and the steps read that copy.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { ExternalLinkComponent } from '../info-cards/external-link.component';
import { InfoCardComponent } from '../info-cards/info-card.component';
import { PartnerFrameComponent } from './partner-frame.component';
import { PartnerPage } from './partner-page';
import { PartnerStepsComponent } from './partner-steps.component';

/** The partner for seeing a doctor by video. */
@Component({
  selector: 'app-kalvido-page',
  imports: [ExternalLinkComponent, InfoCardComponent, PartnerFrameComponent, PartnerStepsComponent],
  template: `
    <app-partner-frame
      picture="WomanWithRedScarfMakingVideoCallOutdoor"
      starterType="AppOrAppStore"
      [name]="texts.teaserPageTitle"
      [page]="this"
    >
      <app-info-card [caption]="texts.teaserInfoTitle" [bulletList]="texts.teaserInfoBulletPoints" />
      <app-partner-steps [caption]="texts.teaserHowToCaption" [steps]="steps" />
      <app-external-link
        [text]="texts.needMoreInformationText"
        [buttonText]="texts.needMoreInformationButtonText"
        [link]="texts.needMoreInformationLink"
        [trekkingId]="texts.needMoreInformationTrekkingId"
      />
    </app-partner-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KalvidoPage extends PartnerPage {
  static readonly COMPONENT_NAME = 'KalvidoPage';

  /**
   * A getter in the class that starts with this name is not needed: `PartnerPage` reads the field
   * only when the page is entered or tapped, long after construction.
   */
  readonly pageName = KalvidoPage.COMPONENT_NAME;
  /** Its web page is for those who cannot install the app. */
  readonly texts = {
    ...TEXTS.kalvido,
    appStarterCardTexts: { ...TEXTS.kalvido.appStarterCardTexts, webLinkUrl: TEXTS.kalvido.needMoreInformationLink },
  };

  /**
   * Must stay below `texts`, since class fields are initialised from top to bottom. The three
   * entries become three cards, which with the info card above them makes four.
   */
  protected readonly steps = [this.texts.teaserHowToText1, this.texts.teaserHowToText2, this.texts.teaserHowToText3];
}
