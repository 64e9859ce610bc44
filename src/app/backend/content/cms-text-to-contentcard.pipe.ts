/*
 * Turns the node of an answer into a card, first by the wanted kind and then by the type of the
 * node. A missing node, an error and a lost network become fixed texts; articles and collections
 * go through the text preparation, where order counts. `transform` unpacks an answer for
 * `transformArticle`, which `transformCollection` calls for each of its items too. Pictures are
 * found by their title, and their addresses start with the host name that the reader knows. Apart
 * from the date formatter, made on first use, nothing is kept between calls.
 */
import { Injectable, Pipe, PipeTransform, inject } from '@angular/core';
import { parseDate } from '../../core/common/dates';
import { once } from '../../core/common/once';
import { Logger } from '../../core/logging/logger';
import { TEXTS } from '../../core/texts/text-table';
import { CmsReaderService } from './cms-reader.service';
import { CmsArticleResponse, CmsContentNode, CmsNodePicture, CmsPicture, ContentCard, ContentCardCollection } from './content.model';

/** Not made before it is needed: that takes longer than all the rest of this file. */
const germanDate = once(() => new Intl.DateTimeFormat('de', { day: 'numeric', month: 'long', year: 'numeric' }));
const WITHOUT_LINK = { additionalContentLink: '', additionalContentLinkText: '' };

/** A card that stands in for content. */
function fixedCard(title: string, text: string, contentId = ''): ContentCard {
  return { title, text, contentId, modificationDate: '', suppressable: false, backgroundImage: '' };
}

/**
 * Turns articles and collections of the content service into the cards that pages show. Texts are mark-up from
 * outside: show them through `[innerHTML]`, which sanitises them. It drops data attributes, so whatever they
 * say is turned into real ones here.
 */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'cmstextToContentcard' })
export class CmsTextToContentcardPipe implements PipeTransform {
  static readonly COMPONENT_NAME = 'CmsTextToContentcardPipe';

  private readonly logger = inject(Logger);
  private readonly reader = inject(CmsReaderService);

  transform(answer: CmsArticleResponse | null | undefined, kind = 'text'): ContentCard | undefined {
    return this.transformArticle(answer?.data?.content?.inetArticleByPath, kind);
  }

  /** The kinds are "text", "plaintext" and "CMArticle", the teaser. Nodes that are no content give no card. */
  transformArticle(node: CmsContentNode | null | undefined, kind = 'text'): ContentCard | undefined {
    this.logger.log(CmsTextToContentcardPipe.COMPONENT_NAME, 'transformArticle', node?.id, kind);
    // Null and undefined are treated alike, so an answer without an article gives the loading card
    // too. Whoever must tell the two apart has to look at the answer first.
    if (!node) {
      return fixedCard(TEXTS.loadingCmsContentTitle, TEXTS.loadingCmsContent);
    }
    switch (kind) {
      case 'CMArticle':
        // The teaser goes out as it came, without `prepareText`, with an empty `contentId` and
        // whatever the type of the node.
        return { ...fixedCard(node.title ?? '', node.teaserText ?? ''), ...WITHOUT_LINK };
      case 'text':
        return this.transformTypeText(node);
      case 'plaintext':
        return this.transformTypePlainText(node);
      default:
        return fixedCard(`type ${kind} not supported`, String(node.id));
    }
  }

  transformCollection(node: CmsContentNode): ContentCardCollection {
    if (node.type !== 'CMCollection') {
      return { title: '', cards: [] };
    }
    const items = node.teasableItems ?? [];
    const cards = items.map(item => this.transformArticle(item)).filter(card => card !== undefined);
    // An empty collection stays empty. Three items of unknown type give 0 cards out of 3, and so
    // the one fixed card.
    const noCards = items.length > 0 && cards.length === 0;
    return {
      title: this.getPlainText(node.detailText ?? ''),
      cards: noCards ? [fixedCard('no cards found', 'no cards found')] : cards,
    };
  }

  transformTypeText(node: CmsContentNode): ContentCard | undefined {
    const contentId = String(node.id);
    switch (node.type) {
      case 'ERROR': {
        const text = TEXTS.cmsContentNotFound1 + contentId + TEXTS.cmsContentNotFound2;
        return { ...fixedCard(TEXTS.cmsContentNotFoundTitle, text, contentId), ...WITHOUT_LINK };
      }
      case 'NO_NETWORK':
        return { ...fixedCard(TEXTS.cmsNoNetworkTitle, TEXTS.cmsNoNetwork, contentId), ...WITHOUT_LINK };
      case 'CMArticle':
      case 'CMCollection':
        return this.createContentCard(node, contentId);
      default:
        // Passed on as it is: `transformCollection` filters it out, `cardOf` in the card reader
        // throws.
        return undefined;
    }
  }

  transformTypePlainText(node: CmsContentNode): ContentCard | undefined {
    const card = this.transformTypeText(node);
    // Tags go after the preparation, so escaped ones go as well: `&lt;b&gt;Hi&lt;/b&gt;` ends as
    // `Hi`. Entities such as `&nbsp;` stay.
    return card && { ...card, text: this.getPlainText(card.text) };
  }

  getPlainText(html: string): string {
    return html.replace(/<[^>]*>/g, '');
  }

  getImageWithTitle(node: CmsContentNode, title: string): string {
    return this.findPicture(node, title)?.imageUrl ?? '';
  }

  getImageAltTag(node: CmsContentNode, title: string): string {
    return this.findPicture(node, title)?.alt ?? '';
  }

  getPicturesFromArticle(pictures: readonly CmsNodePicture[]): CmsPicture[] {
    return pictures.flatMap(({ name = '', title = '', alt = '', data }) =>
      data?.uri ? { name, title, alt, imageUrl: this.reader.cmsHostName + data.uri } : [],
    );
  }

  private createContentCard(node: CmsContentNode, contentId: string): ContentCard {
    // `suppressable: true` marks real content; `ConsentTextReaderService.load` refuses a card
    // without it.
    return {
      title: node.title ?? '',
      text: this.prepareText(node),
      contentId,
      modificationDate: this.formatModificationDate(node.modificationDate),
      suppressable: true,
      backgroundImage: this.getImageWithTitle(node, 'background'),
      segment: node.segment ?? '',
      icon: this.getImageWithTitle(node, 'icon'),
      prefetchedIcon: '',
      alt: this.getImageAltTag(node, 'icon'),
      ...(node.pictures?.length ? { pictures: this.getPicturesFromArticle(node.pictures) } : {}),
      ...WITHOUT_LINK,
    };
  }

  /** The order matters: markers such as "<p><<<" exist only once the escaped brackets are turned back. */
  private prepareText(node: CmsContentNode): string {
    if (!node.detailText) {
      return ' ';
    }
    // `data-uritemplate="/pic/7/{cropName}/x"` first becomes `src="HOST/pic/7/{cropName}/x"` and
    // then `src="HOST/pic/7"`. The old `data-src` goes before that.
    const text = node.detailText
      .replace(/ data-src="[^"]*"/g, '')
      .replace(/ data-uritemplate="([^"]*)"/g, (_, uri: string) => ` src="${this.reader.cmsHostName}${uri}"`)
      .replace(/="([^"]*?)\/\{cropName[^"]*"/g, '="$1"')
      .replaceAll('&gt;', '>')
      .replaceAll('&lt;', '<')
      .replace(/&amp;(shy|nbsp|rarr);/g, '&$1;');
    return text.includes('poster=') ? this.addPosterAddress(text, this.getImageWithTitle(node, 'poster')) : text;
  }

  private addPosterAddress(text: string, address: string): string {
    // The address is put right after the opening quote, so `poster=""` becomes `poster="ADDRESS"`.
    // It comes from a function because `replace` would interpret a `$` in a plain string.
    return text.replace(/ poster="/g, () => ` poster="${address}`);
  }

  private formatModificationDate(text: string | undefined): string {
    const date = text && parseDate(text, 'YYYY-MM-DD');
    return date ? germanDate().format(date) : '';
  }

  private findPicture({ pictures = [] }: CmsContentNode, title: string): CmsPicture | undefined {
    // Pictures without an address are already gone here, so a match has one; of two with the same
    // title the first wins.
    return this.getPicturesFromArticle(pictures).find(picture => picture.title === title);
  }
}
