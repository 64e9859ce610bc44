import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { answerInTime } from '../frame/answer-in-time';
import { CmsReaderAdapterService } from './cms-reader-adapter.service';
import { CmsTextToContentcardPipe } from './cms-text-to-contentcard.pipe';
import { CmsArticleResponse, ContentCard, ContentCardCollection } from './content.model';

/** Articles of the content service as the cards that pages show. */
@Injectable({ providedIn: 'root' })
export class ContentCardReaderService {
  static readonly COMPONENT_NAME = 'ContentCardReaderService';

  private readonly reader = inject(CmsReaderAdapterService);
  private readonly contentCards = inject(CmsTextToContentcardPipe);

  /** Nothing when there is no such article. Fails when it cannot be read. */
  async readCard(path: string, kind?: 'text' | 'plaintext'): Promise<ContentCard | undefined> {
    return this.cardOf(await firstValueFrom(this.reader.getContent(path)), kind);
  }

  /** Those of a collection. None when there is no such collection. Fails when it cannot be read, or not in time. */
  async readCards(path: string): Promise<ContentCard[]> {
    return (await this.readCollection(path))?.cards ?? [];
  }

  /** Nothing when there is no such collection. Fails when it cannot be read, or not in time. */
  async readCollection(path: string): Promise<ContentCardCollection | undefined> {
    const answer = await answerInTime(this.reader.getCollectionContent(path));
    const collection = answer?.data?.content?.inetCollectionByPath;
    return collection ? this.contentCards.transformCollection(collection) : undefined;
  }

  /** That of an answer which is there already. */
  cardOf(answer: CmsArticleResponse | null, kind?: 'text' | 'plaintext'): ContentCard | undefined {
    if (!CmsReaderAdapterService.isContentNodeAvailable(answer)) {
      return undefined;
    }
    const card = this.contentCards.transform(answer, kind);
    if (!card) {
      throw new Error('The content service gave something else than an article');
    }
    return card;
  }
}
