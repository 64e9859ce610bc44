import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonApp, IonRouterOutlet } from '@ionic/angular';
import { Logger } from './core/logging/logger';
import { AppInitializationHandlerService } from './core/start-up/app-initialization-handler.service';
import { LoadingOverlayComponent } from './ui/loading/loading-overlay.component';
import { ToastOutletComponent } from './ui/toasts/toast-outlet.component';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet, LoadingOverlayComponent, ToastOutletComponent],
  template: `
    <ion-app>
      <ion-router-outlet id="main-content" [swipeGesture]="false" />
      <app-toast-outlet />
      <app-loading-overlay />
    </ion-app>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppComponent {
  static readonly COMPONENT_NAME = 'AppComponent';

  constructor() {
    const logger = inject(Logger);
    inject(AppInitializationHandlerService)
      .initializeApp()
      .then(() => logger.log(AppComponent.COMPONENT_NAME, 'App initialized'));
  }
}
