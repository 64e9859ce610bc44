/*
 * Shows the side menu and keeps the little state that belongs to the view: which group is open.
 * Entries and logout come from the menu handler, whose signals keep the page current. Since the
 * page is not made anew for each opening, whatever has to be fresh is done in ionViewWillEnter:
 * clearing the mark, adjusting the notch and tracking the visit.
 */
import { ChangeDetectionStrategy, Component, DOCUMENT, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { IconComponent } from '../../ui/icon/icon.component';
import { CLOSE_GROUPS_BUTTON_ID, markItemAsSelected } from '../../ui/side-menu/side-menu';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { MenuPageTopicHandlerService } from '../topics/menu-page-topic-handler.service';
import { GroupToggle, MenuDividerComponent } from './parts/menu-divider.component';
import { LOGOUT_ID, MenuHandlerService } from './menu-handler.service';
import { MenuHeaderComponent } from './parts/menu-header.component';
import { MenuItemComponent } from './parts/menu-item.component';
import { ZelvLogoComponent } from './parts/zelv-logo.component';

/** Their cameras reach further down into the screen than the system says. */
const MODELS_WITH_DEEP_NOTCH = /^Pixel [67]/;

/** What the side menu shows. Once made, it exists to the end of the app. */
@Component({
  selector: 'app-menu-page',
  imports: [IonContent, IconComponent, MenuDividerComponent, MenuHeaderComponent, MenuItemComponent, TranslatePipe, ZelvLogoComponent],
  templateUrl: './menu.page.html',
  styleUrl: './menu.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuPage implements ViewWillEnter {
  /**
   * Also the name under which the visit is tracked.
   */
  static readonly COMPONENT_NAME = 'MenuPage';

  protected readonly handler = inject(MenuHandlerService);
  protected readonly sideMenu = inject(SideMenuService);
  private readonly topics = inject(MenuPageTopicHandlerService);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly document = inject(DOCUMENT);

  /**
   * Module constants are out of reach for a template, so this one and the next are exposed as
   * fields.
   */
  protected readonly closeGroupsButtonId = CLOSE_GROUPS_BUTTON_ID;
  protected readonly logoutId = LOGOUT_ID;
  /** At most one group is open. */
  protected readonly openGroupId = signal('');

  ionViewWillEnter(): void {
    // Takes away a mark left from the last time the menu was used.
    markItemAsSelected('');
    this.leaveRoomForNotch();
    this.webtrekk.trackPage(MenuPage.COMPONENT_NAME);
  }

  /**
   * Here isOpen is the state asked for, not the present one. Opening supportGroupId while
   * settingsGroupId is open replaces the id, which closes the other group.
   */
  protected openCloseMenuGroup({ itemId, isOpen }: GroupToggle): void {
    this.openGroupId.set(isOpen ? itemId : '');
  }

  protected closeMenuGroups(): void {
    this.openGroupId.set('');
  }

  /** Its groups close with it. */
  protected closeMenuOverlay(): void {
    void this.topics.closeMenuOverlay();
  }

  /** Not when the page is created: the phone does not know its model yet. */
  private leaveRoomForNotch(): void {
    // "Pixel 7 Pro" matches and gets 10px; "Pixel 8" does not and gets 0px.
    const hasDeepNotch = MODELS_WITH_DEEP_NOTCH.test(this.deviceInfo.getDeviceModel());
    this.document.documentElement.style.setProperty('--notch-inset-top', hasDeepNotch ? '10px' : '0px');
  }
}
