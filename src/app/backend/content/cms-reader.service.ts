/*
 * Builds the addresses of articles and collections and fetches them over HTTP. The host is settled
 * on first use, from the level configuration or from the stage settings, and both base paths are
 * derived from it. A read waits for that step before it builds its address, so callers may
 * subscribe without preparing anything.
 */
import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, defer, of, switchMap } from 'rxjs';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { StageConfigService } from '../../core/logging/stage-config.service';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { CmsArticleResponse, CmsCollectionResponse } from './content.model';

/** Reads articles and collections of the content service. Nothing is kept: every read asks anew. */
@Injectable({ providedIn: 'root' })
export class CmsReaderService {
  static readonly COMPONENT_NAME = 'CmsReaderService';

  private readonly config = inject(HELTRAVA_CONFIG);
  private readonly http = inject(HttpClient);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);
  private readonly stageConfig = inject(StageConfigService);

  /** Pictures in the content are addressed below it. */
  cmsHostName = '';
  /**
   * Both base paths stay empty until initialize has run, so a path built earlier would lack host
   * and endpoint.
   */
  private articleBasePath = '';
  private collectionBasePath = '';
  private initialized = false;

  static getBasePath(host: string, endpointPath: string): string {
    return `${host}${endpointPath}${levelConfig.cmsServiceConfig.content}`;
  }

  async checkInitialization(): Promise<void> {
    if (!this.initialized) {
      await this.initialize();
    }
  }

  async initialize(): Promise<void> {
    const { servicenamearticle, servicenamecollection } = this.config.cmsServiceConfig;
    this.cmsHostName = await this.findHostName();
    this.articleBasePath = CmsReaderService.getBasePath(this.cmsHostName, servicenamearticle);
    this.collectionBasePath = CmsReaderService.getBasePath(this.cmsHostName, servicenamecollection);
    // Set last, so that a failed host lookup leaves it false and the next read tries again.
    this.initialized = true;
  }

  getContent(pageId: string): Observable<CmsArticleResponse> {
    // The path is passed as a function because the base path may not be known yet when this method
    // is called.
    return this.read(pageId, () => this.buildPath(pageId));
  }

  getCollectionContent(pageId: string): Observable<CmsCollectionResponse> {
    return this.read(pageId, () => this.buildCollectionPath(pageId));
  }

  buildPath(pageId: string): string {
    return `${this.articleBasePath}--${this.toPathName(pageId)}`;
  }

  buildCollectionPath(pageId: string): string {
    return `${this.collectionBasePath}--${this.toPathName(pageId)}`;
  }

  /** Only a stage of the web mailbox has a content service of its own. */
  private async findHostName(): Promise<string> {
    if (this.config.useStageConfig && (await this.deviceInfo.isBrowser())) {
      return (await this.stageConfig.getSettings()).cmsServiceConfig.hostname;
    }
    return this.config.cmsServiceConfig.hostname;
  }

  private read<Answer extends CmsArticleResponse | CmsCollectionResponse>(pageId: string, buildPath: () => string): Observable<Answer> {
    // The inner defer turns an exception from buildPath into a failure of the stream, where
    // catchError can see it.
    const request = defer(() => this.http.get<Answer>(buildPath())).pipe(
      catchError(failure => {
        // A failed request stays a failure for the caller, who can then tell a 404 from content
        // that is merely empty.
        if (failure instanceof HttpErrorResponse) {
          throw failure;
        }
        // The request could not even be started, for instance without a page id.
        return of({ errors: [{ message: pageId }] } as Answer);
      }),
    );
    // Initialization lies outside the catchError above, so its failure reaches the subscriber
    // unchanged.
    return defer(() => this.checkInitialization()).pipe(switchMap(() => request));
  }

  private toPathName(pageId: string): string {
    // Slashes become two hyphens and dots one: "forecast/text/4.1.0" gives
    // "forecast--text--4-1-0".
    return pageId.replaceAll('/', '--').replaceAll('.', '-');
  }
}
