import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { Logger } from '../../core/logging/logger';
import { plainText } from '../../core/texts/markup';
import { BackButtonType } from '../headers/back-button-type';
import { TextHeaderComponent } from '../headers/text-header.component';
import { TenantPictureComponent } from '../picture/tenant-picture.component';
import { TourStepDirective } from '../tour/tour-step.directive';

/** From here on, in px, the header is solid. */
const SCROLLED = 5;

/** How far down in a photograph the first head or sail begins, and the last foot ends. */
interface Figure {
  head: number;
  feet: number;
}

/** A wide window shows only a strip of them, from the head on, and the words below the feet. */
const PHOTOGRAPHS = {
  GirlWithRedJacket: { head: 135, feet: 273 },
  KidWithRedJacket: { head: 170, feet: 272 },
  DadAndSon: { head: 135, feet: 272 },
  GirlOnMountain: { head: 88, feet: 221 },
  YoungManInRedJacketWalkingWithMobile: { head: 122, feet: 258 },
  WomanWithRedScarfMakingVideoCallOutdoor: { head: 165, feet: 267 },
  GuyWithKid: { head: 113, feet: 271 },
  ShotPut: { head: 130, feet: 262 },
  Boot: { head: 125, feet: 0 },
};

export type PictureName = keyof typeof PHOTOGRAPHS | 'KidWithRedJacketLight';

export type PartnerLogo = 'melvaraIcon' | 'brimsolaIcon' | 'fepoIcon' | 'qarnIcon' | 'lornaqIcon' | 'terravineIcon';

/** A whole page that begins with a photograph, which reaches up behind the header until the user scrolls. */
@Component({
  selector: 'app-pictured-background-header-page',
  imports: [IonContent, NgTemplateOutlet, TenantPictureComponent, TextHeaderComponent, TourStepDirective],
  templateUrl: './pictured-background-header-page.component.html',
  styleUrl: './pictured-background-header-page.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PicturedBackgroundHeaderPageComponent {
  static readonly COMPONENT_NAME = 'PicturedBackgroundHeaderPageComponent';

  private readonly logger = inject(Logger);
  private readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';

  readonly backButtonType = input<BackButtonType>('NONE');
  readonly pageTitle = input('');
  readonly pictureName = input<PictureName | ''>('');
  readonly logo = input(false, { transform: booleanAttribute });
  readonly menuIcon = input(true, { transform: booleanAttribute });
  readonly pageId = input('');
  readonly titleAlignment = input<'' | 'Left'>('');
  readonly preTitleOnPicture = input('');
  /** A missing value says that the title is still to come; an empty one, that there is none. */
  readonly titleOnPicture = input<string | undefined>('');
  readonly logoOnPicture = input<PartnerLogo | ''>('');
  readonly textOnPicture = input('');
  readonly handleBack = output<void>();

  protected readonly onTop = signal(true);
  /** With its logo, the sister brand never has a solid header. It leaves with the photograph, as nothing else is dark enough for it. */
  protected readonly scrollsHeader = computed(() => this.isOstrela && this.logo());
  /** "Light" is the same photograph without its darkening layer. */
  protected readonly photograph = computed(() => this.pictureName().replace(/Light$/, ''));
  protected readonly figure = computed<Figure | undefined>(() => PHOTOGRAPHS[this.photograph() as keyof typeof PHOTOGRAPHS]);
  protected readonly isDarkened = computed(() => this.photograph() === this.pictureName());
  protected readonly partner = computed(() => this.logoOnPicture().replace(/Icon$/, ''));
  /** The logo says whose page it is where no title does, neither here nor in the header. */
  protected readonly partnerName = computed(() => (this.titleOnPicture() || !this.onTop() ? '' : plainText(this.pageTitle())));
  protected readonly greeting = computed(() => `${this.preTitleOnPicture()} ${this.titleOnPicture() ?? ''}`);

  protected goBack(): void {
    this.logger.log(PicturedBackgroundHeaderPageComponent.COMPONENT_NAME, 'back clicked');
    this.handleBack.emit();
  }

  protected followScrolling(scrollTop: number): void {
    this.onTop.set(this.scrollsHeader() || scrollTop < SCROLLED);
  }
}
