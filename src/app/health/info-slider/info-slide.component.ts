import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { plainText } from '../../core/texts/markup';
import { SlideRecord } from '../../core/texts/text-records.model';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { NoLineLinkButtonComponent } from '../../ui/buttons/no-line-link-button.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { SLIDE_ICONS, SLIDE_NETWORKS, SLIDE_SIGNS } from './slide-pictures';

export type SlideImageType = 'normal' | 'large' | 'picture';

/** What was tapped: a card and, on a social-media card, the number of the network, counted from 1. */
export interface SlideClick {
  slideId: string;
  data?: number;
}

/** A card that says one thing about a service. Social-media cards leave it to the page to open a network. */
@Component({
  selector: 'app-info-slide',
  imports: [IconComponent, NoLineLinkButtonComponent, TenantPictureComponent, UnbrokenPipe],
  templateUrl: './info-slide.component.html',
  styleUrl: './info-slide.component.css',
  host: {
    class: 'swiper-slide',
    '[class.with-picture]': 'imageType() === "picture"',
    '(click)': 'onCardClicked()',
    // So that the link of one card can be told from that of another
    '[attr.role]': 'infoModel().linkText ? "group" : null',
    '[attr.aria-label]': 'infoModel().linkText ? name() : null',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoSlideComponent {
  private readonly urlOpener = inject(UrlOpenerService);

  readonly infoModel = input.required<SlideRecord>();
  readonly imageType = input<SlideImageType>('normal');
  readonly onClickEvent = output<SlideClick>();

  private readonly isSocialmedia = computed(() => this.infoModel().slideId.startsWith('socialmedia-'));
  private readonly hasThreeIcons = computed(() => this.infoModel().slideId === 'socialmedia-3');
  /** Only cards with icons have room for them. */
  protected readonly networks = computed(() =>
    this.isSocialmedia() && this.imageType() === 'normal' ? (SLIDE_NETWORKS[this.infoModel().imageDisplayType] ?? []) : [],
  );
  protected readonly name = computed(() => plainText(this.infoModel().headerText));
  protected readonly hasImage = computed(() => !this.isSocialmedia() || this.imageType() === 'large');
  protected readonly icon = computed(() => SLIDE_ICONS[this.infoModel().imageDisplayType]);
  protected readonly sign = computed(() => SLIDE_SIGNS[this.infoModel().imageDisplayType]);

  /** A tap on anything inside counts, too. */
  protected onCardClicked(): void {
    const { slideId } = this.infoModel();
    if (!this.hasThreeIcons()) {
      this.onClickEvent.emit(this.isSocialmedia() ? { slideId, data: 1 } : { slideId });
    }
  }

  protected onSocialmediaClicked(network: number): void {
    if (this.hasThreeIcons()) {
      this.onClickEvent.emit({ slideId: this.infoModel().slideId, data: network });
    }
  }

  protected openLink(): void {
    void this.urlOpener.openInExternalBrowser(this.infoModel().linkURL ?? '');
  }
}
