/*
 * Reads two content cards and publishes them in one signal, so a reader of `articles` gets both or
 * neither. A failure is logged and shown by `hasFailed`, after which `load` can be called again.
 */
import { Injectable, inject, signal } from '@angular/core';
import { ConsentTextReaderService } from '../../backend/content/consent-text-reader.service';
import { ContentCard } from '../../backend/content/content.model';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { Logger } from '../../core/logging/logger';

const TERMS = 'stoerer/ega-consent1';
const REVOCATION = 'stoerer/ega-consent2';

/** What somebody agrees to who wants the health record: all of it, so a part alone is not shown. */
@Injectable()
export class EgaTerms {
  static readonly COMPONENT_NAME = 'EgaTerms';

  private readonly logger = inject(Logger);
  private readonly reader = inject(ConsentTextReaderService);

  readonly articles = signal<{ terms: ContentCard; revocation: ContentCard } | undefined>(undefined);
  readonly hasFailed = signal(false);

  /** Never fails. */
  async load(): Promise<void> {
    // Reset first, so a new attempt does not look failed while it is still running.
    this.hasFailed.set(false);
    try {
      // Both reads start together, and the first rejection rejects the pair. One time limit
      // therefore covers both.
      const texts = Promise.all([this.reader.load(TERMS), this.reader.load(REVOCATION)]);
      const [terms, revocation] = await answerInTime(texts);
      this.articles.set({ terms, revocation });
    } catch (error) {
      this.logger.log(EgaTerms.COMPONENT_NAME, 'The terms could not be read', error);
      this.hasFailed.set(true);
    }
  }
}
