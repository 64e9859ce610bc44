import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { Observable, firstValueFrom } from 'rxjs';
import { Logger } from '../../core/logging/logger';
import { SetContentForNewsCard } from '../../core/session-state/session.actions';
import { Markup } from '../../core/texts/markup';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { CmsReaderService } from './cms-reader.service';
import { CmsArticleResponse, CmsButtonMarker, CmsCollectionResponse } from './content.model';

/** One marker, not reaching over the beginning of the next. */
const INFO_BOX_MARKER = /<p>!!!((?:(?!<p>!!!)[^])*?)!!!<\/p>/gi;
const BUTTON_MARKER = /<p><<<[^>]*>>><\/p>/g;
const BUTTON_START = '<p><<<';
const BUTTON_END = '>>></p>';

/** Editors separate the two parts of a marker by "|". Without it there is only the second part. */
function splitMarker(marker: string): [first: string, second: string] {
  const separator = marker.indexOf('|');
  return [marker.slice(0, Math.max(separator, 0)), marker.slice(separator + 1)];
}

/**
 * Content for pages and services: reads it and puts in place what editors have marked in it. The result is
 * mark-up from outside, to be shown through `[innerHTML]`, which sanitises it.
 */
@Injectable({ providedIn: 'root' })
export class CmsReaderAdapterService {
  static readonly COMPONENT_NAME = 'CmsReaderAdapterService';

  readonly cmsReaderService = inject(CmsReaderService);
  private readonly store = inject(Store);
  private readonly logger = inject(Logger);
  private readonly textProvider = inject(TextProviderService);

  static isContentNodeAvailable(answer: CmsArticleResponse | null | undefined): boolean {
    return !!answer?.data?.content?.inetArticleByPath;
  }

  static isContentCollectionAvailable(answer: CmsCollectionResponse | null | undefined): boolean {
    return !!answer?.data?.content?.inetCollectionByPath;
  }

  async initialize(): Promise<void> {
    await this.checkInitialization();
    void this.initializeNews();
  }

  async checkInitialization(): Promise<void> {
    await this.cmsReaderService.checkInitialization();
  }

  /** Never fails. After a failed read the news stay as they were. */
  async initializeNews(): Promise<void> {
    try {
      const answer = await firstValueFrom(this.getCollectionContent('all-news'));
      this.store.dispatch(new SetContentForNewsCard(answer?.data?.content?.inetCollectionByPath?.teasableItems));
    } catch (error) {
      this.logger.log(CmsReaderAdapterService.COMPONENT_NAME, 'The news could not be read', error);
    }
  }

  getContent(pageId: string): Observable<CmsArticleResponse> {
    return this.cmsReaderService.getContent(pageId);
  }

  getCollectionContent(pageId: string): Observable<CmsCollectionResponse> {
    return this.cmsReaderService.getCollectionContent(pageId);
  }

  /** "<p>!!!title|text!!!</p>" becomes a box with an icon. */
  replaceInfoBoxMarker(html: string): string {
    return html.replace(INFO_BOX_MARKER, (_, marker: string) => {
      const [title, text] = splitMarker(marker);
      return this.textProvider.getText('cmsInfoBox', { infoBoxTitle: new Markup(title), infoBoxText: new Markup(text) }) ?? '';
    });
  }

  /** "<p><<<text|destination>>></p>" becomes a button below the text; only the first one does. */
  replaceButtonMarker(html: string): CmsButtonMarker {
    const start = html.indexOf(BUTTON_START);
    if (start < 0) {
      return { hasButton: false, buttonText: '', buttonDestination: '', textWithoutButtonMarker: html };
    }
    const end = html.indexOf(BUTTON_END, start);
    const [buttonText, buttonDestination] = splitMarker(end < 0 ? '' : html.slice(start + BUTTON_START.length, end));
    return { hasButton: true, buttonText, buttonDestination, textWithoutButtonMarker: html.replace(BUTTON_MARKER, '') };
  }

  /** Gives plain tables the look of the app's content tables. */
  formatTableTags(html: string): string {
    return html.replaceAll('<table>', '<table class="cmsTableClass">');
  }
}
