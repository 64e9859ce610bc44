import { Injectable, Signal, computed, inject } from '@angular/core';
import { ConsentTextReaderService } from '../../backend/content/consent-text-reader.service';
import { ContentCard } from '../../backend/content/content.model';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { TEXTS } from '../../core/texts/text-table';

const texts = TEXTS.consentEVK;
const { defaults } = texts;

/** Only the editors' texts are `suppressable`. */
export type ConsentText = Pick<ContentCard, 'title' | 'text' | 'suppressable'>;

/** What the page says about the consent to contract documents by e-mail: the editors' texts, and others until they arrive. */
@Injectable()
export class EvkTexts {
  private readonly reader = inject(ConsentTextReaderService);
  private readonly channel = this.reader.getChannel();
  private readonly defaultConsent = {
    ...defaults.consent,
    text: inject(TextProviderService).getText('consentEVK.defaults.consent.text', { insurer: texts.insurer }) ?? '',
  };

  readonly consent = this.read(texts[`evkText1_${this.channel}`], this.defaultConsent);
  /** Its title leads to `secureMail`. */
  readonly information = this.read(texts[`evkText2_${this.channel}`], defaults.information, 'title');
  readonly secureMail = this.read(texts[`valdoriaGroup_${this.channel}`], defaults.secureMail);
  readonly revocation = this.read(texts.widerruf, defaults.revocation);

  private read(path: string, words: { title: string; text: string }, needed?: 'title'): Signal<ConsentText> {
    const article = this.reader.read(path, needed);
    const byDefault = { ...words, suppressable: false };
    return computed(() => article() ?? byDefault);
  }
}
