import { Injectable, Signal, inject, signal } from '@angular/core';
import { Store } from '@ngxs/store';
import { ContentCardReaderService } from '../../../backend/content/content-card-reader.service';
import { ContentCard } from '../../../backend/content/content.model';
import { Logger } from '../../../core/logging/logger';
import { TEXTS } from '../../../core/texts/text-table';
import { UserState } from '../../../core/user-state/user.state';

const CHANNELS = ['B', 'D', 'E'] as const;

/** What the editors say about the consent to surveys and advertising. Each text comes when it has been read, or never. */
@Injectable()
export class NpsTexts {
  static readonly COMPONENT_NAME = 'NpsTexts';

  private readonly logger = inject(Logger);
  private readonly content = inject(ContentCardReaderService);
  /** Who looks after the customer is named in the texts. */
  private readonly channel = this.findChannel(inject(Store).selectSnapshot(UserState.distributionChannel));

  readonly consent = this.read(TEXTS.consentNPS[`npsText1_${this.channel}`]);
  readonly explanation = this.read(TEXTS.consentNPS[`npsText2_${this.channel}`]);
  readonly group = this.read(TEXTS.consentNPS[`valdoriaGroup_${this.channel}`]);
  readonly revocation = this.read(TEXTS.consentNPS.widerruf);

  private findChannel(known?: string): (typeof CHANNELS)[number] {
    return CHANNELS.find(channel => channel === known) ?? 'B';
  }

  private read(path: string): Signal<ContentCard | undefined> {
    const card = signal<ContentCard | undefined>(undefined);
    this.content.readCard(path, 'text').then(
      // A card that stands in for a missing article is nothing that anybody could consent to.
      article => card.set(article?.suppressable && article.text.trim() ? article : undefined),
      error => this.logger.log(NpsTexts.COMPONENT_NAME, 'The text could not be read', path, error),
    );
    return card;
  }
}
