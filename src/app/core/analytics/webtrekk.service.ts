import { Injectable, inject } from '@angular/core';
import { HELTRAVA_CONFIG, LevelConfig } from '../config/level-config';
import { Logger } from '../logging/logger';
import { PageTracker } from './page-tracker';

/** Reports page views and user actions by name. User data never belongs into a name. */
@Injectable({ providedIn: 'root' })
export class WebtrekkService {
  static readonly COMPONENT_NAME = 'WebtrekkService';

  private readonly levelConfig = inject(HELTRAVA_CONFIG);
  private readonly logger = inject(Logger);
  private webtrekkConfigModel?: LevelConfig['webtrekk'];
  private wtPage?: PageTracker;

  /** To be called each time a page becomes visible. */
  trackPage(name: string): void {
    this.track(name, 'page');
  }

  /** An action belongs to the page reported last; without one it is not reported. */
  trackAction(name: string): void {
    this.track(name);
  }

  /** Never fails: what the user does goes on, whether or not it can be reported. */
  track(name: string, kind: 'page' | 'link' = 'link'): void {
    this.logger.log(WebtrekkService.COMPONENT_NAME, 'track', name, kind);
    try {
      this.report(name, kind);
    } catch (error) {
      this.logger.error(WebtrekkService.COMPONENT_NAME, error);
    }
  }

  /** Callers that may come before the first page ask this first. */
  isInitialized(): boolean {
    return this.wtPage !== undefined;
  }

  private report(name: string, kind: 'page' | 'link'): void {
    const config = this.config();
    if (!name) {
      this.logger.error(WebtrekkService.COMPONENT_NAME, 'no key to track is provided!');
      return;
    }
    if (!config.enabled) {
      return;
    }
    const id = config.webtrekkContentIDPrefix + name;
    if (kind === 'page') {
      this.wtPage = new PageTracker({
        contentId: id,
        linkTrack: 'standard',
        trackId: config.webtrekkTrackID,
        trackDomain: config.webtrekkTrackDomain,
        cookie: '3',
        forceHTTPS: '1',
      });
      this.wtPage.sendPage();
    } else if (this.wtPage) {
      this.wtPage.sendAction(id);
    } else {
      throw new Error(`No Tracking page for link tracking available! linkId is: ${name}`);
    }
  }

  private config(): LevelConfig['webtrekk'] {
    if (!this.webtrekkConfigModel) {
      this.webtrekkConfigModel = this.levelConfig.webtrekk;
      this.logger.log(WebtrekkService.COMPONENT_NAME, 'settings', this.webtrekkConfigModel);
    }
    return this.webtrekkConfigModel;
  }
}
