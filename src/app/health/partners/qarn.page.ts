/*
 * Combines the partner frame and its slides with an external link that also offers contact by
 * mail. The contact texts go to that link, not to the frame's `contact` input, so no separate
 * contact block appears. Its tracking id names the taps counted there, as in
 * `ExternalLinkComponent.QarnContact.mailClicked`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { ExternalLinkComponent } from '../info-cards/external-link.component';
import { PartnerFrameComponent } from './partner-frame.component';
import { PartnerPage } from './partner-page';

/** The app with symptom check, specialists and online doctor. */
@Component({
  selector: 'app-qarn-page',
  imports: [ExternalLinkComponent, PartnerFrameComponent],
  template: `
    <app-partner-frame picture="KidWithRedJacket" logo="qarnIcon" starterType="AppOrBrowser" [page]="this" [slides]="slides">
      <app-external-link
        showMailContact
        [text]="contact.title"
        [buttonText]="contact.text"
        [link]="texts.needMoreInformationLink"
        [trekkingId]="contact.trekkingId"
        [mailLabel]="contact.mailLabel"
        [mailAddress]="contact.mailAddress"
        [mailSubject]="contact.mailSubject"
      />
    </app-partner-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QarnPage extends PartnerPage {
  static readonly COMPONENT_NAME = 'QarnPage';

  readonly pageName = QarnPage.COMPONENT_NAME;
  readonly texts = TEXTS.qarn;
  protected readonly slides = TEXTS.infoSliders.infoSlidersForQarnPage;
  /**
   * Kept as a field of its own for the template; the address of the link still comes from `texts`,
   * one level higher.
   */
  protected readonly contact = TEXTS.qarn.qarnContact;
}
