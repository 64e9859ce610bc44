/*
 * Forms the root of the app: the start view, the side menu, the outlet for the pages, and the
 * toasts and loading overlay above them. Its constructor sets the brand on the document, installs
 * the click handling for the whole page and then begins the start-up without waiting for it. Until
 * a page covers it, the start view shows a spinner, or the failure text once the start-up reports
 * that it failed.
 */
import { ChangeDetectionStrategy, Component, DOCUMENT, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { HELTRAVA_CONFIG } from './core/config/level-config';
import { errorKeys } from './core/errors/error-keys';
import { Logger } from './core/logging/logger';
import { PageOutletDirective } from './core/navigation/pages-in-sight';
import { UrlOpenerService } from './core/platform/url-opener.service';
import { AppInitializationHandlerService } from './core/start-up/app-initialization-handler.service';
import { TEXTS } from './core/texts/text-table';
import { SideMenuComponent } from './menu/side-menu/side-menu.component';
import { openLinksOutside } from './shell/navigation/outer-links';
import { ignoreSecondClicksOnNewPages } from './shell/navigation/second-clicks';
import { LoadingOverlayComponent } from './ui/loading/loading-overlay.component';
import { TenantPictureComponent } from './ui/picture/tenant-picture.component';
import { SideMenuService } from './ui/side-menu/side-menu.service';
import { ToastOutletComponent } from './ui/toasts/toast-outlet.component';

@Component({
  selector: 'app-root',
  imports: [
    IonApp,
    IonRouterOutlet,
    LoadingOverlayComponent,
    PageOutletDirective,
    SideMenuComponent,
    TenantPictureComponent,
    ToastOutletComponent,
  ],
  template: `
    <ion-app>
      <div class="start-view">
        <app-tenant-picture path="brand/sign" />
        @if (startUp.hasFailed()) {
          <p class="globalFontRegular_17" [innerHTML]="failureText"></p>
        } @else {
          <div class="start-spinner" role="img" [attr.aria-label]="pleaseWait" [style.--waited]="waited"></div>
        }
        <!-- The status pages need their pictures when nothing more can be loaded. -->
        <div hidden><app-tenant-picture path="illustrations/server-error" /><app-tenant-picture path="illustrations/maintenance" /></div>
      </div>
      @if (isMenuNeeded()) {
        <app-side-menu />
      }
      <ion-router-outlet id="main-content" [swipeGesture]="false" />
      <app-toast-outlet />
      <app-loading-overlay />
    </ion-app>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppComponent {
  static readonly COMPONENT_NAME = 'AppComponent';

  protected readonly startUp = inject(AppInitializationHandlerService);
  /**
   * Taken off its service and called in the template, so the menu is created only once it is
   * needed.
   */
  protected readonly isMenuNeeded = inject(SideMenuService).isNeeded;
  protected readonly pleaseWait = TEXTS.pleaseWait;
  /**
   * Bound to `innerHTML`, so that markup in the text takes effect; Angular sanitizes it.
   */
  protected readonly failureText = errorKeys.errorStartingApp;
  /** Since the page was opened, which has shown the same sign until now. */
  protected readonly waited = `${performance.now()}ms`;

  constructor() {
    const document = inject(DOCUMENT);
    // The colours of the brand hang on it.
    document.documentElement.dataset['tenant'] = inject(HELTRAVA_CONFIG).tenant;
    // Both helpers work on the document and not on a component, so they are installed once, before
    // the start-up begins.
    ignoreSecondClicksOnNewPages(document);
    const urlOpener = inject(UrlOpenerService);
    openLinksOutside(document, url => urlOpener.openInExternalBrowser(url));
    // Fetched here because `inject` works only while the component is being constructed, no longer
    // in the callback below.
    const logger = inject(Logger);
    // Comes last, when brand and click handling are in place. A constructor cannot wait, so the
    // template follows the progress through `startUp`.
    void this.startUp.initializeApp().then(() => logger.log(AppComponent.COMPONENT_NAME, 'App initialized'));
  }
}
