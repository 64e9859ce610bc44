/*
 * Closes or leaves pages that stand either in a modal above the menu or on a route of their own.
 * The flag isCalledFromMenu decides between the two: modals are dismissed here, while pages go
 * back through the routing handler.
 */
import { Injectable, inject } from '@angular/core';
import { ModalController, PopoverController } from '../../core/overlay/overlay-controllers';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { RoutingHandlerService } from './routing-handler.service';

/** What the header buttons of the menu's and the support area's pages do. They are opened above the menu or as pages. */
@Injectable({ providedIn: 'root' })
export class MenuHelper {
  private readonly modalController = inject(ModalController);
  private readonly sideMenu = inject(SideMenuService);
  private readonly routingHandler = inject(RoutingHandlerService);

  async onCloseButtonClickedEvent(isCalledFromMenu: boolean): Promise<void> {
    await (isCalledFromMenu ? this.closeMenuAndAllOverlays() : this.routingHandler.navigateBackToTabPage());
  }

  async onNavigationButtonClickedEvent(route: string): Promise<void> {
    // Overlays and menu go first, otherwise they would still cover the page that comes next.
    await this.closeMenuAndAllOverlays();
    await this.routingHandler.navigate([route], { replaceUrl: true });
  }

  async onManualBackButtonClickedEvent(isCalledFromMenu: boolean): Promise<void> {
    if (isCalledFromMenu) {
      // Closes the topmost modal only; the menu and other modals stay.
      await this.modalController.dismiss(undefined, 'backToMenu');
    } else {
      await this.routingHandler.navigateBack();
    }
  }

  async closeMenuAndAllOverlays(): Promise<void> {
    await this.closeAllOverlays();
    await this.sideMenu.close();
  }

  closeAllOverlays(): Promise<void> {
    return closeAllOf(this.modalController);
  }
}

/** Topmost first, until none is left or one refuses. */
export async function closeAllOf(controller: ModalController | PopoverController): Promise<void> {
  // A refused dismiss leaves the same overlay on top, so without this flag the loop would not end.
  let isClosed = true;
  for (let top = await controller.getTop(); top && isClosed; top = await controller.getTop()) {
    isClosed = await top.dismiss();
  }
}
