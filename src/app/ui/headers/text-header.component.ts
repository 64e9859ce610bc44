import { ChangeDetectionStrategy, Component, OnInit, booleanAttribute, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MenuController } from '@ionic/angular';
import { Store } from '@ngxs/store';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { SessionState } from '../../core/session-state/session.state';
import { IconComponent } from '../icon/icon.component';
import { TenantPictureComponent } from '../picture/tenant-picture.component';
import { APP_MENU_ID, markItemAsSelected } from '../side-menu/side-menu';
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
export class TextHeaderComponent implements OnInit {
  private readonly menu = inject(MenuController);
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
  private readonly showHeaderTransparent = signal(true);
  private ignoreMenuTransparency = false;
  private readonly tenantHidesButton = signal(false);

  protected readonly isTransparent = computed(() => this.transparent() && this.showHeaderTransparent());
  protected readonly endButton = computed(() => (this.menuIcon() && !this.tenantHidesButton() ? this.headerType() : undefined));

  constructor() {
    inject(Store)
      .select(SessionState.isMenuOpen)
      .pipe(takeUntilDestroyed())
      .subscribe(isOpen => this.showHeaderTransparent.set(!isOpen || this.ignoreMenuTransparency));
  }

  async ngOnInit(): Promise<void> {
    if (this.opensMenuFromTabBar) {
      const isMenuOpen = await this.menu.isOpen(APP_MENU_ID);
      this.tenantHidesButton.set(!(isMenuOpen && this.headerType() === 'CLOSABLE_HEADER'));
      this.ignoreMenuTransparency = true;
    }
  }

  protected async toggleMenu(): Promise<void> {
    const isOpen = await this.menu.isOpen(APP_MENU_ID);
    markItemAsSelected('');
    await (isOpen ? this.menu.close(APP_MENU_ID) : this.menu.open(APP_MENU_ID));
  }
}
