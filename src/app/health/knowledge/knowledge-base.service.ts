import { Injectable, computed, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { Subject, skip, switchMap } from 'rxjs';
import { ContentCardReaderService } from '../../backend/content/content-card-reader.service';
import { ContentCard, ContentCardCollection } from '../../backend/content/content.model';
import { AppState } from '../../core/app-state/app.state';
import { isDefined } from '../../core/common/helpers';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { SetContentFor1x1, SetSubContentFor1x1 } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';

const TOPICS = '1x1/sammlungsinhalt';
/** The one that people need while they record documents. */
const SUBMITTING = '002richtigeinreichen';

export interface KnowledgeTopic {
  card: ContentCard;
  /** Those for the user's coverage. Missing until they have been read. */
  articles?: ContentCardCollection;
}

/**
 * What the editors explain about the insurance: topics, each with its articles. What has been read is kept for the next
 * visit, until the coverage changes or somebody else signs in.
 */
@Injectable({ providedIn: 'root' })
export class KnowledgeBaseService {
  static readonly COMPONENT_NAME = 'KnowledgeBaseService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly content = inject(ContentCardReaderService);
  private readonly dataOwner = inject(DataOwnerService);

  private readonly collection = this.store.selectSignal(SessionState.content1x1);
  private readonly articles = this.store.selectSignal(SessionState.subContent1x1);
  readonly topics = computed<KnowledgeTopic[]>(
    () => this.collection()?.cards.map((card, index) => ({ card, articles: this.articles()?.[index] })) ?? [],
  );
  readonly topicsOfSubmitting = computed(() => this.topics().filter(({ card }) => card.segment === SUBMITTING));

  private readonly forgotten = new Subject<void>();
  /** The coverage has changed: what was read before is gone. */
  readonly forgotten$ = this.forgotten.asObservable();

  constructor() {
    this.store
      .select(AppState.isFullCoverage)
      .pipe(
        skip(1),
        switchMap(() => this.store.dispatch([new SetContentFor1x1(), new SetSubContentFor1x1()])),
      )
      .subscribe(this.forgotten);
  }

  /** Gives the paths of what could not be read. What comes after the page was left, or for somebody else, changes nothing. */
  async readMissing(topics: () => KnowledgeTopic[], stay: AbortSignal): Promise<string[]> {
    const visit = this.dataOwner.startVisit();
    const isFullCoverage = this.store.selectSnapshot(AppState.isFullCoverage);
    const isAwaited = () => !stay.aborted && visit.isCurrent() && isFullCoverage === this.store.selectSnapshot(AppState.isFullCoverage);
    const read = (path: string, keep: (collection: ContentCardCollection) => void) => this.read(path, isAwaited, keep);

    if (this.topics().length === 0) {
      await read(TOPICS, collection => this.keepTopics(collection));
    }
    const missing = topics().filter(({ articles }) => !articles);
    const failures = await Promise.all(
      missing.map(({ card }) => read(`1x1/${card.segment}`, collection => this.keepArticles(card, collection))),
    );
    if (!isAwaited()) {
      return [];
    }
    return topics().length > 0 ? failures.filter(isDefined) : [TOPICS];
  }

  /** Gives the path when it has failed. */
  private async read(
    path: string,
    isAwaited: () => boolean,
    keep: (collection: ContentCardCollection) => void,
  ): Promise<string | undefined> {
    try {
      const { title, cards } = await this.content.readCollection(path);
      if (isAwaited()) {
        // Some cards only say that there is no content.
        keep({ title, cards: cards.filter(({ suppressable }) => suppressable) });
      }
      return undefined;
    } catch (error) {
      this.logger.log(KnowledgeBaseService.COMPONENT_NAME, 'Could not be read', path, error);
      return path;
    }
  }

  private keepTopics(collection: ContentCardCollection): void {
    const articles = collection.cards.map(card => (card.segment && this.isForUser(card) ? undefined : { title: card.title, cards: [] }));
    this.store.dispatch([new SetSubContentFor1x1(articles), new SetContentFor1x1(collection)]);
  }

  private keepArticles(topic: ContentCard, { title, cards }: ContentCardCollection): void {
    const articles = { title: title.trim() || topic.title, cards: cards.filter(card => this.isForUser(card)) };
    this.store.dispatch(new SetSubContentFor1x1(this.topics().map(other => (other.card === topic ? articles : other.articles))));
  }

  /** Two letters in the segment limit a card to full ("vv") or to supplementary ("zv") coverage. */
  private isForUser({ segment = '' }: ContentCard): boolean {
    const otherCoverage = this.store.selectSnapshot(AppState.isFullCoverage) ? 'zv' : 'vv';
    return segment.slice(3, 5).toLowerCase() !== otherCoverage;
  }
}
