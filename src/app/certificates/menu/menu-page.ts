import { Directive, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { markItemAsSelected } from '../../ui/side-menu/side-menu';
import { MenuEntry } from './menu-frame.component';

/** A page that only asks where to go. */
@Directive()
export abstract class MenuPage implements ViewWillEnter {
  protected readonly webtrekk = inject(WebtrekkService);
  protected readonly routingHandler = inject(RoutingHandlerService);
  protected readonly urlOpener = inject(UrlOpenerService);

  /** Its name in the analytics. */
  protected abstract readonly pageName: string;

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(this.pageName);
  }

  protected backButtonClicked(): void {
    void this.routingHandler.navigateBack();
  }

  /** The page stays behind the system's browser, so there the mark goes by itself. */
  protected open(entry: MenuEntry): void {
    const leavesApp = 'link' in entry;
    markItemAsSelected(`#${entry.itemId}`, leavesApp);
    this.webtrekk.trackAction(`${this.pageName}.${entry.trackedAs}`);
    if (leavesApp) {
      void this.urlOpener.openInExternalBrowser(entry.link);
    } else {
      void this.routingHandler.navigate([entry.page], { replaceUrl: true });
    }
  }
}
