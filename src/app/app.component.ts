import { ChangeDetectionStrategy, Component, DOCUMENT, inject } from '@angular/core';
import { IonApp, IonRouterOutlet } from '@ionic/angular';
import { HELTRAVA_CONFIG } from './core/config/level-config';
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
    // The colours of the brand hang on it.
    inject(DOCUMENT).documentElement.dataset['tenant'] = inject(HELTRAVA_CONFIG).tenant;
    const logger = inject(Logger);
    inject(AppInitializationHandlerService)
      .initializeApp()
      .then(() => logger.log(AppComponent.COMPONENT_NAME, 'App initialized'));
  }
}
