/*
 * Puts together what the app is bootstrapped with: change detection without zone.js, German as the
 * locale, error handling, Ionic, the router, the HTTP client and the NGXS store. It also connects
 * tokens that lower folders define with the classes and lists that higher ones supply, so that the
 * lower ones need not import them. Some of the work happens as soon as the module is loaded,
 * namely registering the locale and reading the level configuration; the address is reset later,
 * by an app initializer.
 */
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { Location, registerLocaleData } from '@angular/common';
import localeDe from '@angular/common/locales/de';
import {
  ApplicationConfig,
  ErrorHandler,
  LOCALE_ID,
  importProvidersFrom,
  inject,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
  provideZonelessChangeDetection,
} from '@angular/core';
import { RouteReuseStrategy, TitleStrategy, provideRouter, withPreloading } from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { withNgxsFormPlugin } from '@ngxs/form-plugin';
import { provideStore } from '@ngxs/store';
import { withNgxsResetPlugin } from 'ngxs-reset-plugin';
import { routes } from './app.routes';
import { AppStartUpParts } from './app.start-up';
import { ownersOfPapers, states, userBoundStates } from './app.states';
import { tabPages } from './app.tab-pages';
import { SessionKeepAliveAdapterService } from './backend/app-support/session-keep-alive-adapter.service';
import { PushTargets } from './backend/push/push-targets';
import { prefersReducedMotion } from './core/common/helpers';
import { IdlePreloadingStrategy } from './core/common/idle-preloading-strategy';
import { levelConfig } from './core/config/level-config';
import { OWNERS_OF_PAPERS, USER_BOUND_STATES } from './core/data-owner/data-owner.service';
import { ValdoriaCoreModule } from './core/logging/valdoria-core.module';
import { AppNavigator } from './core/navigation/app-navigator';
import { provideIonic } from './core/overlay/provide-ionic';
import { SessionKeepAlive } from './core/platform/session-keep-alive';
import { requestInterceptors } from './core/requests/request-interceptors';
import { GlobalErrorHandler } from './core/start-up/global-error-handler';
import { StartUpParts } from './core/start-up/start-up-parts';
import { TextProviderModule } from './core/texts/text-provider.module';
import { TEXTS } from './core/texts/text-table';
import { deviceProviders } from './device/device.providers';
import { PostboxPushTargets } from './postbox/postbox-push-targets';
import { PageNavigator } from './shell/navigation/page-navigator';
import { PageTitleStrategy } from './shell/navigation/page-title-strategy';
import { createPageTransition } from './shell/navigation/page-transition';
import { TAB_PAGES } from './shell/tabs/tab-pages';

// Angular ships only the data of en-US. Without this call, pipes that format dates or numbers
// would throw for the `LOCALE_ID` given below.
registerLocaleData(localeDe, 'de');

/**
 * Merged into the logging options only if `useStageConfig` is set. The time in the address differs
 * at each load of the app, so the browser does not answer with an old copy of the file.
 */
const stageSettings = {
  stageConfigLogLevelKey: 'stageLogLevel',
  runtimeEnvironmentUrl: `./assets/environment/environment.json?nocache=${Date.now()}`,
};

/**
 * Every run chooses its first page anew. An address left over from an earlier run (a reload, a bookmark) may name
 * a page whose reason is gone, or none at all.
 */
function beginWithFirstPage(): void {
  // Changes the address without navigating and without a new entry in the history. Initializers
  // run before the router's first navigation, which therefore finds `/`, whatever page the address
  // named before.
  inject(Location).replaceState('/');
}

/**
 * Order matters where initializers are concerned, as they are started in the order of this list.
 * The entries with `useExisting` hand out the instance that the class itself is injected as;
 * `useClass` would create a second one with its own state. In the store, `suppressErrors: false`
 * lets an error in a selector surface instead of turning into undefined, `injectContainerState:
 * false` gives selectors only the inputs they name, and `strictContentSecurityPolicy` keeps NGXS
 * from generating code at run time, which a strict policy would block.
 */
export const appConfig: ApplicationConfig = {
  providers: [
    provideZonelessChangeDetection(),
    { provide: LOCALE_ID, useValue: 'de' },
    { provide: ErrorHandler, useClass: GlobalErrorHandler },
    // Without them the handler hears nothing of timers, promises and streams that fail while nobody waits.
    provideBrowserGlobalErrorListeners(),
    importProvidersFrom(
      ValdoriaCoreModule.forRoot({ logLevel: levelConfig.logLevel, ...(levelConfig.useStageConfig ? stageSettings : {}) }),
      TextProviderModule.forRoot({ translationTexts: TEXTS }),
    ),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: TitleStrategy, useClass: PageTitleStrategy },
    provideIonic({
      mode: 'ios',
      animated: !prefersReducedMotion(),
      useSetInputAPI: true,
      innerHTMLTemplatesEnabled: true,
      hardwareBackButton: false,
      navAnimation: createPageTransition,
      focusManagerPriority: ['heading', 'content'],
    }),
    provideRouter(routes, withPreloading(IdlePreloadingStrategy)),
    provideHttpClient(withInterceptors(requestInterceptors)),
    provideStore(
      states,
      {
        developmentMode: !levelConfig.production,
        selectorOptions: { injectContainerState: false, suppressErrors: false },
        compatibility: { strictContentSecurityPolicy: true },
      },
      withNgxsResetPlugin(),
      withNgxsFormPlugin(),
    ),
    { provide: USER_BOUND_STATES, useValue: userBoundStates },
    { provide: OWNERS_OF_PAPERS, useValue: ownersOfPapers },
    ...deviceProviders,
    // After the device, whose preview reads its choice of a phone from the address.
    provideAppInitializer(beginWithFirstPage),
    // What lower folders need of higher ones
    { provide: AppNavigator, useExisting: PageNavigator },
    { provide: SessionKeepAlive, useExisting: SessionKeepAliveAdapterService },
    { provide: StartUpParts, useExisting: AppStartUpParts },
    { provide: PushTargets, useExisting: PostboxPushTargets },
    { provide: TAB_PAGES, useValue: tabPages },
  ],
};
