/*
 * Passes the partner frame its picture, logo, slides and contact texts, while the texts of title
 * and starter card reach it through `page`. Everything that reacts to the user is inherited.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { PartnerFrameComponent } from './partner-frame.component';
import { PartnerPage } from './partner-page';

/** The service that guides through questions of care. */
@Component({
  selector: 'app-terravine-page',
  imports: [PartnerFrameComponent],
  template: `
    <app-partner-frame
      picture="KidWithRedJacketLight"
      logo="terravineIcon"
      starterType="AppOrBrowser"
      [page]="this"
      [slides]="slides"
      [contact]="texts.terravineContact"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TerravinePage extends PartnerPage {
  static readonly COMPONENT_NAME = 'TerravinePage';

  readonly pageName = TerravinePage.COMPONENT_NAME;
  /**
   * Has to offer at least what `PartnerTexts` demands; further entries such as `terravineContact`
   * stay visible to the template through the inferred type.
   */
  readonly texts = TEXTS.terravine;
  protected readonly slides = TEXTS.infoSliders.infoSlidersForTerravinePage;
}
