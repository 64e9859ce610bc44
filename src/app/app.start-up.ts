/*
 * Gives the start-up code of the core the parts that depend on this app's features: which stored
 * states to load, which services to start and whether the app version is still supported. The
 * members only describe or offer this work, and each service is handed over as a name for the log
 * with a function that starts it.
 */
import { Injectable, Injector, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { documentStates } from './app.states';
import { AppVersionCheckAdapterService } from './backend/app-support/app-version-check-adapter.service';
import { LoadAppState } from './core/app-state/app.actions';
import { APP_STATE_KEY } from './core/app-state/app.state';
import { FeatureToggleService } from './core/config/feature-toggle.service';
import { levelConfig } from './core/config/level-config';
import { StageConfigService } from './core/logging/stage-config.service';
import { LoadLogsState } from './core/logs/logs.actions';
import { DeviceInfoWrapperService } from './core/platform/device-info-wrapper.service';
import { SetCmsHostName, SetOcpStage } from './core/session-state/session.actions';
import { SessionState } from './core/session-state/session.state';
import { StartUpParts, StartUpService } from './core/start-up/start-up-parts';
import { LoadEyecatchersState } from './notices/eyecatchers.actions';
import { LoadToBeSentSubmissionState } from './submission/queue/to-be-sent-submissions.actions';
import { TO_BE_SENT_SUBMISSIONS_KEY } from './submission/queue/to-be-sent-submissions.state';
import { LoadUnsentSubmissionState } from './submission/unsent/unsent-submissions.actions';
import { UNSENT_SUBMISSIONS_KEY } from './submission/unsent/unsent-submissions.state';
import { LoadFilterState } from './timeline/filter/timeline-filter.actions';

/** What start-up loads and starts. Each feature adds its stored state here, and its services in `app.feature-services.ts`. */
@Injectable({ providedIn: 'root' })
export class AppStartUpParts extends StartUpParts {
  /**
   * Services are fetched through the injector when their start function runs, so creating this
   * class creates none of them. Unlike inject, get also works after an await.
   */
  private readonly injector = inject(Injector);

  override readonly loadActions = [
    LoadAppState,
    LoadUnsentSubmissionState,
    LoadToBeSentSubmissionState,
    LoadLogsState,
    LoadEyecatchersState,
    LoadFilterState,
  ];
  /**
   * Logs, eyecatchers and the filter are loaded too but are left out here.
   */
  override readonly keysWorthAnAlert = [APP_STATE_KEY, UNSENT_SUBMISSIONS_KEY, TO_BE_SENT_SUBMISSIONS_KEY];
  override readonly lastingStates = documentStates;

  override services(): StartUpService[] {
    return [
      { logName: 'featureToggleService', start: () => this.injector.get(FeatureToggleService).initialize() },
      { logName: 'deviceInfoWrapperService', start: () => this.startDeviceInformation() },
    ];
  }

  /**
   * The import keeps the feature services out of the code loaded with this class. They receive the
   * injector because no injection context is left after the await.
   */
  override async loadFeatureServices(): Promise<StartUpService[]> {
    return (await import('./app.feature-services')).featureServices(this.injector);
  }

  /** The web mailbox may serve another stage than the one that it was built for; its settings file says which. */
  private async startDeviceInformation(): Promise<void> {
    // Awaited first, so that isBrowser below is read after the device information has been set up.
    await this.injector.get(DeviceInfoWrapperService).initialize();
    const store = this.injector.get(Store);
    if (levelConfig.useStageConfig && store.selectSnapshot(SessionState.isBrowser)) {
      // If the settings cannot be read, the promise rejects and neither stage nor host name is
      // set.
      const { stage, cmsServiceConfig } = await this.injector.get(StageConfigService).getSettings();
      store.dispatch([new SetOcpStage(stage), new SetCmsHostName(cmsServiceConfig.hostname)]);
    }
  }

  override isAppVersionSupported(): Promise<boolean> {
    return this.injector.get(AppVersionCheckAdapterService).isAppVersionSupported();
  }
}
