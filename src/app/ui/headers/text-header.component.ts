import { ChangeDetectionStrategy, Component, afterNextRender, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngxs/store';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { SessionState } from '../../core/session-state/session.state';
import { IconComponent } from '../icon/icon.component';
import { TenantPictureComponent } from '../picture/tenant-picture.component';
import { SideMenuService } from '../side-menu/side-menu.service';
import { TourStepDirective } from '../tour/tour-step.directive';
import { BackButtonType } from './back-button-type';

const WIDTH_OF_SMALL_PHONES = 360;

/**
 * The coloured header of tab and menu pages. Over a photograph it can be transparent. The host page answers its events;
 * by itself it only opens and closes the side menu.
 */
@Component({
  selector: 'app-text-header',
  imports: [IconComponent, TenantPictureComponent, TourStepDirective],
  templateUrl: './text-header.component.html',
  styleUrls: ['./header.css', './text-header.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextHeaderComponent {
  private readonly menu = inject(SideMenuService);
  private readonly isMenuOpen = inject(Store).selectSignal(SessionState.isMenuOpen);
  private readonly isOpenedAboveMenu = this.isMenuOpen();
  private readonly opensMenuFromTabBar = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';

  readonly backButtonType = input<BackButtonType>();
  readonly headerType = input<'MENU_HEADER' | 'CLOSABLE_HEADER' | 'NO_BUTTON_HEADER'>('MENU_HEADER');
  readonly menuIcon = input(true, { transform: booleanAttribute });
  readonly pageTitle = input('');
  readonly pageId = input('');
  readonly transparent = input(false, { transform: booleanAttribute });
  readonly logo = input(false, { transform: booleanAttribute });
  readonly positionClass = input<'' | 'positionAbsolute' | 'positionPopUp'>('');
  readonly visible = input(true, { transform: booleanAttribute });
  readonly manualBackButtonClickedEvent = output<void>();
  readonly closeButtonClickedEvent = output<void>();

  protected readonly titleFont = window.innerWidth <= WIDTH_OF_SMALL_PHONES ? 'globalFontRegular_17' : 'globalFontMedium_20';
  protected readonly isTransparent = computed(() => this.transparent() && (this.opensMenuFromTabBar || !this.isMenuOpen()));
  /**
   * Where the tab bar opens the menu, only a button that closes the page remains: above the menu, and where no back
   * arrow leads out of the page.
   */
  protected readonly endButton = computed(() => {
    const needsCloseButton = this.isOpenedAboveMenu || this.backButtonType() !== 'MANUAL_BACK';
    const hasButton = !this.opensMenuFromTabBar || (this.headerType() === 'CLOSABLE_HEADER' && needsCloseButton);
    return this.menuIcon() && hasButton ? this.headerType() : undefined;
  });

  constructor() {
    afterNextRender(() => this.menu.prepare());
  }

  protected async toggleMenu(): Promise<void> {
    await ((await this.menu.isOpen()) ? this.menu.close() : this.menu.open());
  }
}
