import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { LoginHandlerService } from '../../backend/account/login-handler.service';
import { HOME_ROUTE_URL, LOGIN_ROUTE_URL } from '../../core/navigation/route-paths';
import { LoadingService } from '../../core/overlay/loading.service';
import { SetAppMaintenanceCheckResult } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { AppInitializationHandlerService } from '../../core/start-up/app-initialization-handler.service';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { RoutingHandlerService } from '../navigation/routing-handler.service';

/** Texts of the page when its opener has some of its own. */
export interface MaintenancePageState {
  maintenanceTitle: string;
  maintenanceInfoText: string;
}

/** Maintenance announced by the backend, or a backend that cannot be reached. */
@Component({
  selector: 'app-maintenance',
  imports: [
    IonContent,
    NewPagetitleComponent,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    TenantPictureComponent,
    TranslatePipe,
  ],
  templateUrl: './maintenance.page.html',
  styleUrl: './status-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MaintenancePage {
  static readonly COMPONENT_NAME = 'MaintenancePage';

  private readonly store = inject(Store);
  private readonly texts = inject(TextProviderService);
  private readonly loading = inject(LoadingService);
  private readonly loginHandler = inject(LoginHandlerService);
  private readonly initialization = inject(AppInitializationHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);

  // Not followed: the page keeps its words although the session goes on.
  private readonly notice = signal(this.store.selectSnapshot(SessionState.getAppMaintenanceCheckResult));
  private readonly reason = this.store.selectSnapshot(SessionState.backendIsNotAvailableErrorCode);
  private readonly opener = this.routingHandler.getRoutingExtrasState<MaintenancePageState>();
  /** Not read once: the content service may answer only after the backend has failed and this page has opened. */
  private readonly hasNews = this.store.selectSignal(SessionState.hasContentForNewsCard);

  protected readonly isAppMaintenance = this.notice()?.type === 'app';
  protected readonly isOtherMaintenance = !!this.notice() && !this.isAppMaintenance;
  /** Only the page that the user wanted is closed. The rest of the app may work, so there is a page to return to. */
  protected readonly isPageRefused = !this.notice() && !!this.opener?.maintenanceTitle;
  protected readonly isBackendFailure = !this.notice() && !this.isPageRefused && this.reason !== undefined;
  protected readonly words = computed(() => this.chooseWords());
  private runningRetry?: Promise<void>;

  protected accept(): void {
    void this.routingHandler.navigate([HOME_ROUTE_URL], { replaceUrl: true });
  }

  /** When start-up takes longer than the overlay stays, a further tap joins it. */
  protected retryAppMaintenance(): Promise<void> {
    void this.loading.presentLoading();
    return (this.runningRetry ??= this.startAgain().finally(() => (this.runningRetry = undefined)));
  }

  private async startAgain(): Promise<void> {
    this.store.dispatch(new SetAppMaintenanceCheckResult());
    try {
      await this.loginHandler.logoutUser();
      await this.initialization.initializeApp();
    } finally {
      await this.loading.dismissLoading(true);
    }
    await this.routingHandler.navigate([LOGIN_ROUTE_URL], { replaceUrl: true });
    // When the maintenance still holds, the user stays on this page, which is not built anew: it takes over the new words itself.
    const notice = this.store.selectSnapshot(SessionState.getAppMaintenanceCheckResult);
    if (notice?.type === 'app') {
      this.notice.set(notice);
    }
  }

  private chooseWords(): { title: string; text: string } {
    const notice = this.notice();
    if (notice) {
      return { title: notice.title, text: notice.message };
    }
    if (this.opener?.maintenanceTitle) {
      return { title: this.opener.maintenanceTitle, text: this.opener.maintenanceInfoText };
    }
    // When the content service cannot be reached either, a firewall may be in the way.
    const isBlocked = this.isBackendFailure && !this.hasNews();
    const title = this.texts.getText(isBlocked ? 'maintenancePage.pageTitleMaintenanceOrFirewall' : 'maintenancePage.pageTitleMaintenance');
    const text = this.texts.getText(isBlocked ? 'maintenancePage.infoTextMaintenanceOrFirewall' : 'maintenancePage.infoTextMaintenance');
    return { title: title ?? '', text: this.isBackendFailure ? `${text} (${this.reason})` : (text ?? '') };
  }
}
