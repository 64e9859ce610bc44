/*
 * Reads one fixed article of the knowledge base and shows it in an overlay. A caller first reads
 * the card, and then hands it back to open it, together with the signal of its own page. A failed
 * read is logged and ends as undefined, so callers need no error handling for it.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { ContentCardReaderService } from '../../backend/content/content-card-reader.service';
import { ContentCard } from '../../backend/content/content.model';
import { Logger } from '../../core/logging/logger';
import { SetSelectedContentFor1x1, SetSelectedContentTitleFor1x1 } from '../../core/session-state/session.actions';
import { TEXTS } from '../../core/texts/text-table';
import { KnowledgeOverlayService } from '../../shell/navigation/knowledge-overlay.service';

const ARTICLE = 'pauschalleistung/005vvpauschalleistungen';

/** What the insurance knowledge base says of tariffs with a flat-rate benefit. */
@Injectable({ providedIn: 'root' })
export class FlatrateArticleService {
  static readonly COMPONENT_NAME = 'FlatrateArticleService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly content = inject(ContentCardReaderService);
  private readonly knowledge = inject(KnowledgeOverlayService);

  /** Nothing when it cannot be shown. */
  async read(): Promise<ContentCard | undefined> {
    try {
      // The await is needed here: a promise returned without it would reject outside this try, and
      // the error would reach the caller.
      return await this.content.readCard(ARTICLE);
    } catch (error) {
      this.logger.log(FlatrateArticleService.COMPONENT_NAME, 'Article could not be read', error);
      return undefined;
    }
  }

  /** Above the page that asks for it, which stays and gives the signal. */
  async open(article: ContentCard, pageBelow: AbortSignal): Promise<void> {
    // Title and card go into the session state before the overlay opens, so they are there when
    // its page starts.
    this.store.dispatch([new SetSelectedContentTitleFor1x1(TEXTS.overview1x1.pageTitle), new SetSelectedContentFor1x1(article)]);
    await this.knowledge.open('contract/detail-1x1', pageBelow, article.title);
  }
}
