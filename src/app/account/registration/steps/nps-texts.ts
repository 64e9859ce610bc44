/*
 * Reads the texts of the consent step, three of them in the wording for the channel that the
 * reader names. The channel is asked for once per instance, so these three belong together.
 */
import { Injectable, inject } from '@angular/core';
import { ConsentTextReaderService } from '../../../backend/content/consent-text-reader.service';
import { TEXTS } from '../../../core/texts/text-table';

/** What the editors say about the consent to surveys and advertising. */
@Injectable()
export class NpsTexts {
  /**
   * Must stay above the other fields: initialisers run from top to bottom, and each one below
   * needs the reader.
   */
  private readonly reader = inject(ConsentTextReaderService);
  private readonly channel = this.reader.getChannel();

  readonly consent = this.reader.read(TEXTS.consentNPS[`npsText1_${this.channel}`]);
  readonly explanation = this.reader.read(TEXTS.consentNPS[`npsText2_${this.channel}`]);
  readonly group = this.reader.read(TEXTS.consentNPS[`valdoriaGroup_${this.channel}`]);
  readonly revocation = this.reader.read(TEXTS.consentNPS.widerruf);
}
