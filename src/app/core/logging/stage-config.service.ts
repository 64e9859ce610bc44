import { HttpClient } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BaseLogger } from './base-logger';
import { VALDORIA_CORE_CONFIG } from './core-configuration';

export interface CmsServiceConfig {
  /** Scheme and host of the content service, without a trailing slash. */
  hostname: string;
  servicenamearticle: string;
  servicenamecollection: string;
  /** Path prefix of the app's content tree. */
  content: string;
  imagehost: string;
}

/** The optional file beside the page that says which stage it serves. */
export interface StageSettings {
  stage: string;
  tenant: string;
  stageLogLevel: number;
  features: Record<string, unknown>;
  cmsServiceConfig: CmsServiceConfig;
}

@Injectable({ providedIn: 'root' })
export class StageConfigService {
  private static readonly COMPONENT_NAME = '@ValdoriaCore/StageConfigService';

  private readonly config = inject(VALDORIA_CORE_CONFIG);
  private readonly baseLogger = inject(BaseLogger);
  // Looked up when a file is read: the request interceptors log, and the logger needs this service.
  private readonly injector = inject(Injector);
  private settingsPromise?: Promise<StageSettings>;

  async getSettings(force = false): Promise<StageSettings> {
    const http = this.injector.get(HttpClient, null, { optional: true });
    if (!http) {
      this.logError('HttpClient is missing. Please add the HTTP module to the imports of the app module.');
      throw new Error('HttpClient is missing');
    }
    const url = this.config.runtimeEnvironmentUrl;
    if (!url) {
      this.logError('No runtimeEnvironmentUrl specified. Did you add the necessary config to ValdoriaCoreModule.forRoot()?');
      throw new Error('No URL specified in Configuration');
    }
    if (!this.settingsPromise || force) {
      this.settingsPromise = this.read(http, url);
    }
    return this.settingsPromise;
  }

  private async read(http: HttpClient, url: string): Promise<StageSettings> {
    try {
      const settings = await firstValueFrom(http.get<StageSettings | null>(url));
      if (!settings) {
        throw new Error('The stage settings are empty');
      }
      return settings;
    } catch (error) {
      this.logError('Something went wrong while retrieving the Configuration.', error);
      throw error;
    }
  }

  private logError(...values: unknown[]): void {
    this.baseLogger.error(StageConfigService.COMPONENT_NAME, ...values);
  }
}
