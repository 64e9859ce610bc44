import { Injectable, computed, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { ContentCardReaderService } from '../backend/content/content-card-reader.service';
import { ContentCard, ContentCardCollection } from '../backend/content/content.model';
import { DataOwnerService } from '../core/data-owner/data-owner.service';
import { Logger } from '../core/logging/logger';
import { SetContentFor1x1, SetSubContentFor1x1 } from '../core/session-state/session.actions';
import { SessionState } from '../core/session-state/session.state';
import { CoverageService } from '../core/user-state/coverage.service';

const TOPICS = '1x1/sammlungsinhalt';
/** The one that people need while they record documents. */
const SUBMITTING = '002richtigeinreichen';

/** Two letters in its segment limit a card to full or to supplementary coverage. */
const FULL_COVERAGE_BY_LETTERS: Partial<Record<string, boolean>> = { vv: true, zv: false };

export interface KnowledgeTopic {
  card: ContentCard;
  /** Those for the user's coverage. Missing until they have been read. */
  articles?: ContentCardCollection;
}

/**
 * What the editors explain about the insurance: topics, each with its articles. All that has been read is kept for the
 * next visit, until somebody else signs in. What is for another coverage is left out only when it is shown: whose coverage
 * becomes known later keeps the list, and finds more in it.
 */
@Injectable({ providedIn: 'root' })
export class KnowledgeBaseService {
  static readonly COMPONENT_NAME = 'KnowledgeBaseService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly content = inject(ContentCardReaderService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly isFullCoverage = inject(CoverageService).isFullCoverage;

  private readonly collection = this.store.selectSignal(SessionState.content1x1);
  private readonly articles = this.store.selectSignal(SessionState.subContent1x1);
  readonly topics = computed<KnowledgeTopic[]>(() =>
    (this.collection()?.cards ?? [])
      .map((card, index) => ({ card, articles: this.selectArticles(card, this.articles()?.[index]) }))
      // One for the other coverage keeps its title.
      .filter(({ card }) => this.isForUser(card) || this.isFullCoverage() !== undefined),
  );
  readonly topicsOfSubmitting = computed(() => this.topics().filter(({ card }) => card.segment === SUBMITTING));

  /** Never fails. What comes after the page was left, or for somebody else, changes nothing. */
  async readMissing(topics: () => KnowledgeTopic[], stay: AbortSignal): Promise<void> {
    const visit = this.dataOwner.startVisit();
    const isAwaited = () => !stay.aborted && visit.isCurrent();
    const read = (path: string, keep: (collection: ContentCardCollection) => void) => this.read(path, isAwaited, keep);

    if (!this.collection()?.cards.length) {
      await read(TOPICS, collection => this.store.dispatch(new SetContentFor1x1(collection)));
    }
    const missing = topics().filter(({ articles }) => !articles);
    await Promise.all(missing.map(({ card }) => read(`1x1/${card.segment}`, collection => this.keepArticles(card, collection))));
  }

  private async read(path: string, isAwaited: () => boolean, keep: (collection: ContentCardCollection) => void): Promise<void> {
    try {
      const collection = await this.content.readCollection(path);
      if (!collection) {
        throw new Error('There is no such collection');
      }
      if (isAwaited()) {
        // Some cards only say that there is no content.
        keep({ ...collection, cards: collection.cards.filter(({ suppressable }) => suppressable) });
      }
    } catch (error) {
      this.logger.log(KnowledgeBaseService.COMPONENT_NAME, 'Could not be read', path, error);
    }
  }

  private keepArticles(topic: ContentCard, articles: ContentCardCollection): void {
    const all = this.collection()?.cards.map((card, index) => (card === topic ? articles : this.articles()?.[index]));
    this.store.dispatch(new SetSubContentFor1x1(all));
  }

  private selectArticles(topic: ContentCard, read: ContentCardCollection | undefined): ContentCardCollection | undefined {
    if (!topic.segment || !this.isForUser(topic)) {
      return { title: topic.title, cards: [] };
    }
    return read && { title: read.title.trim() || topic.title, cards: read.cards.filter(card => this.isForUser(card)) };
  }

  private isForUser({ segment = '' }: ContentCard): boolean {
    const isForFullCoverage = FULL_COVERAGE_BY_LETTERS[segment.slice(3, 5).toLowerCase()];
    return isForFullCoverage === undefined || isForFullCoverage === this.isFullCoverage();
  }
}
