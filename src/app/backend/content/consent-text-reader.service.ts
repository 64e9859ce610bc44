import { Injectable, Signal, inject, signal } from '@angular/core';
import { Store } from '@ngxs/store';
import { Logger } from '../../core/logging/logger';
import { UserState } from '../../core/user-state/user.state';
import { ContentCardReaderService } from './content-card-reader.service';
import { ContentCard } from './content.model';

const CHANNELS = ['B', 'D', 'E'] as const;

/** What the editors say about a consent. */
@Injectable({ providedIn: 'root' })
export class ConsentTextReaderService {
  static readonly COMPONENT_NAME = 'ConsentTextReaderService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly content = inject(ContentCardReaderService);

  /**
   * The texts name who looks after the customer, so there is one for each distribution channel. The channel's letter ends
   * its key in the text table.
   */
  getChannel(): (typeof CHANNELS)[number] {
    const known = this.store.selectSnapshot(UserState.distributionChannel);
    return CHANNELS.find(channel => channel === known) ?? 'B';
  }

  /** The text comes when it has been read, or never. Without the needed part it is nothing to show. */
  read(path: string, needed?: 'title' | 'text'): Signal<ContentCard | undefined> {
    const card = signal<ContentCard | undefined>(undefined);
    this.load(path, needed).then(
      article => card.set(article),
      error => this.logger.log(ConsentTextReaderService.COMPONENT_NAME, 'The text could not be read', path, error),
    );
    return card.asReadonly();
  }

  /** For a page that cannot do without. Fails when there is no such text. */
  async load(path: string, needed: 'title' | 'text' = 'text'): Promise<ContentCard> {
    const article = await this.content.readCard(path, 'text');
    // A card that stands in for a missing article is nothing that anybody could consent to.
    if (!article?.suppressable || !article[needed].trim()) {
      throw new Error('There is no such text');
    }
    return article;
  }
}
