import { Injectable, inject } from '@angular/core';
import { Logger } from '../logging/logger';
import { Markup, escapeMarkup } from './markup';
import { ComputedTextKey, TextKey } from './text-key';
import { VALDORIA_CMS_LINK_PROVIDER, VALDORIA_DEPREACTED_I18N_CONFIG } from './text-provider.config';

/** Values of a text's placeholders. They are plain text and get escaped, except where they say that they are mark-up. */
export type TextParameters = Record<string, string | number | boolean | Markup | null | undefined>;

/** Finds texts by their dotted key. What it gives is mark-up: show it with `[innerHTML]`. */
@Injectable({ providedIn: 'root' })
export class TextProviderService {
  static readonly COMPONENT_NAME = 'TextProviderService';

  private readonly config = inject(VALDORIA_DEPREACTED_I18N_CONFIG);
  private readonly linkProvider = inject(VALDORIA_CMS_LINK_PROVIDER, { optional: true });
  private readonly logger = inject(Logger);

  /** Nothing for an empty text; "__" and the key's end for one that is missing. */
  getText(key: TextKey | ComputedTextKey, params: TextParameters = {}): string | undefined {
    const segments = key.split('.');
    const entry = segments.reduce(entryOf, this.config.translationTexts);
    if (entry === undefined) {
      this.logger.log(TextProviderService.COMPONENT_NAME, 'The key', key, 'could not be found.');
      return this.config.translateKeyAsUndefined ? undefined : `__${segments.at(-1)}`;
    }
    return typeof entry === 'string' ? this.fill(entry, params)?.trim() : undefined;
  }

  insertProvidedReplaces(text: string, params: TextParameters): string {
    return Object.keys(params).reduce((result, name) => result.replaceAll(`{{${name}}}`, () => markupOf(params[name])), text);
  }

  /** An optional placeholder, "{{name?}}", leaves nothing behind when it has no value. */
  removeUnusedOptional(text: string, params: TextParameters): string {
    return text.replace(/\{\{(\w+)\?\}\}/g, (_, name) => markupOf(params[name]));
  }

  /** "{{flag ? 'one text' : 'another'}}" */
  insertConditionalTexts(text: string, params: TextParameters): string {
    const conditional = /\{\{\s*(\w+)\s*\?\s*'([\w\s|{}]*)'\s*:\s*'([\w\s|{}]*)'\s*\}\}/g;
    return text.replace(conditional, (_, flag, one, another) => (markupOf(params[flag]) ? one : another));
  }

  insertCmsLinks(text: string): string {
    return text.replace(/\{\{cmslink:(\w+)\}\}/g, (marker, id) => this.linkProvider?.getCmsLink(id) ?? marker);
  }

  private fill(text: string, params: TextParameters): string | undefined {
    const provided = this.removeUnusedOptional(this.insertProvidedReplaces(text, params), params);
    return this.insertCmsLinks(this.insertConditionalTexts(provided, params)) || undefined;
  }
}

/** A text that is met before the key's end is the answer to the whole key. */
function entryOf(value: unknown, segment: string): unknown {
  if (typeof value === 'object' && value !== null) {
    return Object.hasOwn(value, segment) ? (value as Record<string, unknown>)[segment] : undefined;
  }
  return typeof value === 'string' ? value : undefined;
}

/** Absent, empty, zero and false all count as empty. */
function markupOf(value: TextParameters[string]): string {
  if (value instanceof Markup) {
    return value.html;
  }
  return value ? escapeMarkup(String(value)) : '';
}
