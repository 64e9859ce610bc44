import { ChangeDetectionStrategy, Component, DOCUMENT, ElementRef, inject, viewChild } from '@angular/core';
import { IonMenu } from '@ionic/angular/ion-menu';
import { Store } from '@ngxs/store';
import { SetMenuIsOpen } from '../../core/session-state/session.actions';
import { APP_MENU_ID } from '../../ui/side-menu/side-menu';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { MenuPage } from './menu.page';

/**
 * The frame in which the menu slides in, a dialog above the page. The toolkit closes it with the Escape key; where the
 * focus begins, stays and returns is settled here.
 */
@Component({
  selector: 'app-side-menu',
  imports: [IonMenu, MenuPage],
  template: `
    <ion-menu
      contentId="main-content"
      side="end"
      type="overlay"
      aria-label="Menü"
      [menuId]="menuId"
      [swipeGesture]="false"
      (ionWillOpen)="prepare()"
      (ionDidOpen)="enter()"
      (ionWillClose)="prepareToLeave()"
      (ionDidClose)="leave()"
    >
      <app-menu-page role="dialog" aria-modal="true" aria-label="Menü" tabindex="-1" />
    </ion-menu>
  `,
  styleUrl: './side-menu.component.css',
  host: { '(document:click)': 'remember($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SideMenuComponent {
  private readonly store = inject(Store);
  private readonly sideMenu = inject(SideMenuService);
  private readonly page = viewChild.required(MenuPage);
  private readonly pageElement = viewChild.required<MenuPage, ElementRef<HTMLElement>>(MenuPage, { read: ElementRef });

  private readonly document = inject(DOCUMENT);

  protected readonly menuId = APP_MENU_ID;
  private lastPressed?: EventTarget | null;
  private opener?: EventTarget | null;

  /** The toolkit takes the focus off the opener before it tells of the opening, and Safari gives buttons none. */
  protected remember({ target }: Event): void {
    this.lastPressed = target;
  }

  protected prepare(): void {
    this.opener = this.lastPressed;
    // Pages that are opened while the menu still slides in shut off only what can be used then, and give that free again.
    this.setPageInert(true);
    this.page().ionViewWillEnter();
  }

  protected enter(): void {
    this.store.dispatch(new SetMenuIsOpen(true));
    const page = this.pageElement().nativeElement;
    page.focus();
    page.closest('ion-menu')!.removeAttribute('tabindex'); // no stop of its own
  }

  /** The page can be used before the menu has gone: a navigation that closes the menu gives the focus to its new page. */
  protected prepareToLeave(): void {
    this.setPageInert(false);
    this.sideMenu.choose();
  }

  protected leave(): void {
    this.store.dispatch(new SetMenuIsOpen(false));
    // The toolkit holds the focus in the menu until all have heard of the closing.
    queueMicrotask(() => this.returnFocus());
  }

  private setPageInert(isInert: boolean): void {
    this.document.getElementById('main-content')!.inert = isInert;
  }

  private returnFocus(): void {
    if (this.opener instanceof Element && this.document.activeElement === this.document.body) {
      this.opener.closest<HTMLElement>('button, ion-button, a, [tabindex]')?.focus();
    }
  }
}
