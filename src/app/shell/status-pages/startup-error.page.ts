import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { concatMap, filter } from 'rxjs';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { HOME_ROUTE_URL, LOGIN_ROUTE_URL } from '../../core/navigation/route-paths';
import { AppStoreHandlerService } from '../../core/platform/app-store-handler.service';
import { SessionState } from '../../core/session-state/session.state';
import { AppInitializationHandlerService } from '../../core/start-up/app-initialization-handler.service';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { IconComponent } from '../../ui/icon/icon.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewSubtitleComponent } from '../../ui/text-blocks/new-subtitle.component';
import { RoutingHandlerService } from '../navigation/routing-handler.service';

/** Why the page was opened. */
export interface StartupErrorPageState {
  versionNotSupported?: boolean;
  noNetworkAvailable?: boolean;
  sslPinningError?: boolean;
}

/** Tells the user why the app cannot start: no network, a version that is too old, or an insecure connection. */
@Component({
  selector: 'app-startup-error',
  imports: [IonContent, IconComponent, NewPagetitleComponent, NewSubtitleComponent, TenantPictureComponent, TranslatePipe],
  templateUrl: './startup-error.page.html',
  styleUrl: './status-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StartupErrorPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'StartupErrorPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly appStore = inject(AppStoreHandlerService);
  private readonly initialization = inject(AppInitializationHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);

  protected readonly reason = signal(this.routingHandler.getRoutingExtrasState<StartupErrorPageState>() ?? {});
  private readonly isAndroid = this.store.selectSnapshot(SessionState.isAndroid);
  protected readonly hasStorePage = this.isAndroid || this.store.selectSnapshot(SessionState.isIos);
  protected readonly storeIcon = this.isAndroid ? 'google-play-logo-fill' : 'app-store-logo-fill';

  constructor() {
    // The other reasons do not go away while the app runs.
    if (this.reason().noNetworkAvailable) {
      this.leaveWhenNetworkReturns();
    }
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(StartupErrorPage.COMPONENT_NAME);
  }

  protected goToAppStore(): void {
    void this.appStore.goToAppStore();
  }

  private leaveWhenNetworkReturns(): void {
    this.store
      .select(SessionState.networkIsNotAvailableError)
      .pipe(
        filter(notAvailable => !notAvailable),
        // Each time: when the network goes again meanwhile, the way leads back to this very page.
        concatMap(() => this.goOn()),
        takeUntilDestroyed(inject(DestroyRef)),
      )
      .subscribe();
  }

  private async goOn(): Promise<void> {
    if (!this.reason().noNetworkAvailable) {
      return;
    }
    if (!this.store.selectSnapshot(SessionState.appInitialized)) {
      await this.initialization.initializeApp();
    }
    const isLoggedIn = this.store.selectSnapshot(SessionState.userLoggedIn);
    await this.routingHandler.navigate([isLoggedIn ? HOME_ROUTE_URL : LOGIN_ROUTE_URL], { replaceUrl: true });
    // When the version is refused now, the user stays on this page, which is not built anew: it takes over the new reason itself.
    if (this.store.selectSnapshot(SessionState.versionNotSupportedError)) {
      this.reason.set({ versionNotSupported: true });
    }
  }
}
