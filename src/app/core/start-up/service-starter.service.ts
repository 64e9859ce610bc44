import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngxs/store';
import { IdlePreloadingStrategy } from '../common/idle-preloading-strategy';
import { describeError } from '../errors/describe-error';
import { Logger } from '../logging/logger';
import { AddLogStatement } from '../logs/logs.actions';
import { firstPage } from '../navigation/first-page';
import { StartUpParts, StartUpService } from './start-up-parts';

/** Starts the services that run as long as the app does, each without waiting for the one before it. */
@Injectable({ providedIn: 'root' })
export class ServiceStarterService {
  static readonly COMPONENT_NAME = 'ServiceStarterService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly parts = inject(StartUpParts);
  private readonly idle = inject(IdlePreloadingStrategy);

  private features?: Promise<void>;

  start(): void {
    this.startAll(this.parts.services());
    this.features = undefined;
  }

  /** Fails when their file cannot be loaded; the next call then tries again. Otherwise they are started once for each `start`. */
  startFeatures(): Promise<void> {
    return (this.features ??= this.loadFeatures().catch(error => {
      this.features = undefined;
      throw error;
    }));
  }

  /** In a browser, which has to fetch their file first, nobody waits for them before a login. */
  async startFeaturesBehindFirstPage(): Promise<void> {
    await firstPage(this.router);
    await new Promise<void>(this.idle.getPreloadExecutor());
    if (!navigator.onLine) {
      // Some browsers remember the failure and never fetch the file again. The login will.
      return;
    }
    try {
      await this.startFeatures();
    } catch (error) {
      this.handleServiceInitializationError('Error while loading the feature services', error);
    }
  }

  async startService(logName: string, start: () => Promise<unknown>): Promise<void> {
    try {
      await start();
    } catch (error) {
      this.handleServiceInitializationError(`Error while initialize ${logName}`, error);
    }
  }

  private handleServiceInitializationError(text: string, error: unknown): void {
    this.store.dispatch(new AddLogStatement('EXCEPTION', `${text} - ${describeError(error)}`));
    this.logger.log(ServiceStarterService.COMPONENT_NAME, text, error);
  }

  private async loadFeatures(): Promise<void> {
    this.startAll(await this.parts.loadFeatureServices());
  }

  private startAll(services: StartUpService[]): void {
    services.forEach(({ logName, start }) => void this.startService(logName, start));
  }
}
