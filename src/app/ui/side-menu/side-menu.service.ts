import { Injectable, inject, signal } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { APP_MENU_ID, closeMenuGroups, markItemAsSelected } from './side-menu';

/** Opens and closes the app's side menu. */
@Injectable({ providedIn: 'root' })
export class SideMenuService {
  private readonly menuController = inject(MenuController);

  private readonly needed = signal(false);
  /** True from the first page on that can open the menu. Pages before it come sooner when no menu is made. */
  readonly isNeeded = this.needed.asReadonly();

  private opening?: Promise<boolean>;
  private choices = 0;

  /**
   * To be called for each tap on an entry, and by others who open what the entries stand for. That may take a while to load:
   * the answer tells whether it is still wanted, or something else was chosen or the menu closed meanwhile.
   */
  choose(): () => boolean {
    const choice = ++this.choices;
    return () => choice === this.choices;
  }

  prepare(): void {
    this.needed.set(true);
  }

  isOpen(): Promise<boolean> {
    return this.menuController.isOpen(APP_MENU_ID);
  }

  open(): Promise<boolean> {
    markItemAsSelected('');
    return (this.opening = this.menuController.open(APP_MENU_ID));
  }

  /** The next user of the menu finds it as it was at first: nothing marked, no group open. */
  async close(): Promise<boolean> {
    this.choose();
    markItemAsSelected('');
    closeMenuGroups();
    // A menu that is still sliding in would stay.
    await this.opening;
    return this.menuController.close(APP_MENU_ID);
  }
}
