import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { CmsReaderAdapterService } from '../../backend/content/cms-reader-adapter.service';
import { ContentCardReaderService } from '../../backend/content/content-card-reader.service';
import { CmsArticleResponse, ContentCard } from '../../backend/content/content.model';
import { Logger } from '../../core/logging/logger';
import { SetExplanation, SetStateType, SetText } from './processing-time.actions';

const TEXT = 'processingtimeforecast/text';
const EXPLANATION = 'processingtimeforecast/explanation';
/** What editors write as title of the text while nothing is late. */
const ON_TIME = 'OK';

/** Reads how long the insurer takes at present to handle documents. */
@Injectable({ providedIn: 'root' })
export class ProcessingTimeHandlerService {
  static readonly COMPONENT_NAME = 'ProcessingTimeHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly reader = inject(CmsReaderAdapterService);
  private readonly content = inject(ContentCardReaderService);

  /** Never fails. What cannot be read stays as it was, so pages need not wait for it. */
  async initializeProcessingTimeForecast(): Promise<void> {
    this.logger.log(ProcessingTimeHandlerService.COMPONENT_NAME, 'initializeProcessingTimeForecast called...');
    try {
      const card = await this.content.readCard(TEXT, 'plaintext');
      const explanation = await firstValueFrom(this.reader.getContent(EXPLANATION));
      this.keep(card, explanation);
    } catch (error) {
      this.logger.log(ProcessingTimeHandlerService.COMPONENT_NAME, 'The forecast could not be read', error);
    }
  }

  private keep(card: ContentCard | undefined, explanation: CmsArticleResponse): void {
    if (card) {
      this.store.dispatch(new SetText(card.text));
    }
    if (CmsReaderAdapterService.isContentNodeAvailable(explanation)) {
      this.store.dispatch(new SetExplanation(explanation));
    }
    // Without the article nobody has said that all is well.
    this.store.dispatch(new SetStateType(card?.title === ON_TIME ? 'OK' : 'DELAYED'));
  }
}
