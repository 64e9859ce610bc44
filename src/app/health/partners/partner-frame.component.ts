import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ContactTexts, SlideRecord } from '../../core/texts/text-records.model';
import { ContactComponent } from '../../ui/contact/contact.component';
import {
  PartnerLogo,
  PictureName,
  PicturedBackgroundHeaderPageComponent,
} from '../../ui/pictured-page/pictured-background-header-page.component';
import { SlideImageType } from '../info-slider/info-slide.component';
import { InfoSliderComponent } from '../info-slider/info-slider.component';
import { AppStarterCardComponent } from '../../shell/starter-card/app-starter-card.component';
import { PartnerPage } from './partner-page';

/**
 * What all partner pages look like: a photograph with the partner's logo or name, the card that opens its app, web page
 * or telephone line, then slides, whatever else the page places inside, and how to reach the partner.
 */
@Component({
  selector: 'app-partner-frame',
  imports: [AppStarterCardComponent, ContactComponent, InfoSliderComponent, PicturedBackgroundHeaderPageComponent],
  templateUrl: './partner-frame.component.html',
  styleUrl: './partner-frame.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PartnerFrameComponent {
  readonly page = input.required<PartnerPage>();
  readonly picture = input.required<PictureName>();
  readonly logo = input<PartnerLogo | ''>('');
  /** In place of a logo */
  readonly name = input('');
  readonly starterType = input.required<'AppOrAppStore' | 'AppOrBrowser' | 'BrowserOnly' | 'Telephone'>();
  readonly slides = input<SlideRecord[]>([]);
  readonly slideImages = input<SlideImageType>('normal');
  readonly contact = input<ContactTexts>();

  protected readonly texts = computed(() => this.page().texts);
}
