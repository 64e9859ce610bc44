/*
 * Puts the info slider, the info card and the external link on one scrollable page, in several
 * variants. The class holds nothing but data: the template loops over the slider entries and hands
 * each one's texts to a slider, while cards and links get their inputs directly in the markup.
 * Nothing changes after construction, so OnPush has no later update to wait for.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TEXTS } from '../../app/core/texts/text-table';
import { ExternalLinkComponent } from '../../app/health/info-cards/external-link.component';
import { InfoCardComponent } from '../../app/health/info-cards/info-card.component';
import { InfoSliderComponent } from '../../app/health/info-slider/info-slider.component';
import { IconComponent } from '../../app/ui/icon/icon.component';

@Component({
  selector: 'app-information-sample',
  imports: [ExternalLinkComponent, IconComponent, InfoCardComponent, InfoSliderComponent, IonContent],
  template: `
    <ion-content>
      <h1 class="globalFontMedium_26">Information on a service</h1>
      @for (slider of sliders; track slider.label) {
        <app-info-slider [label]="slider.label" [infoModels]="slider.slides" [imageType]="slider.imageType ?? 'normal'" />
      }
      <app-info-card hasIcon caption="With an icon" text="The first step of several">
        <app-icon name="number-circle-one-duotone" [size]="40" />
      </app-info-card>
      <app-info-card caption="A list" title="Title" [bulletList]="points" />
      <app-external-link text="Benötigen Sie weitere Informationen?" buttonText="www.partner.example" link="" trekkingId="Sample" />
      <app-external-link
        text="Benötigen Sie weitere Informationen?"
        buttonText="www.partner.example"
        link=""
        trekkingId="Sample"
        showMailContact
        mailLabel="E-Mail"
      />
    </ion-content>
  `,
  styles: `
    h1 {
      margin: 32px 16px 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InformationSample {
  /**
   * The label is also the track key of the loop, so it must stay unique. An entry without
   * imageType gets 'normal' in the template: 'Lists' is drawn as 'normal', 'Photographs' as
   * 'picture'. Without "as const" the value would widen to string and no longer fit an input that
   * accepts certain literals.
   */
  protected readonly sliders = [
    { label: 'Four cards', slides: TEXTS.infoSliders.infoSlidersForMelvaraPage },
    { label: 'Lists', slides: TEXTS.infoSliders.infoSlidersForQarnPage },
    { label: 'Networks', slides: TEXTS.infoSliders.infoSlidersForBrimsolaPage },
    { label: 'Large images', slides: TEXTS.infoSliders.infoSliders2ForEgaOnboardingPage, imageType: 'large' as const },
    { label: 'Photographs', slides: TEXTS.infoSliders.infoSlidersForFepoPage, imageType: 'picture' as const },
  ];
  protected readonly points = TEXTS.kalvido.teaserInfoBulletPoints;
}
