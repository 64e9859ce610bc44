/*
 * Pins down how the pipe turns content nodes into cards, from plain field mapping through
 * placeholder cards to collections. The last part sends text through the pipe, the adapter's
 * replacements and Angular's sanitiser, in the way a page would show it. No content is fetched:
 * the nodes are given directly and the host name is set by hand.
 */
import { SecurityContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DomSanitizer } from '@angular/platform-browser';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { CmsReaderAdapterService } from './cms-reader-adapter.service';
import { CmsTextToContentcardPipe } from './cms-text-to-contentcard.pipe';
import { CmsContentNode } from './content.model';

/**
 * The pictures are told apart by title, not by name: background, icon and poster each end up in a
 * different place.
 */
const article: CmsContentNode = {
  id: 47,
  type: 'CMArticle',
  title: 'Neu',
  teaserText: 'Kurz',
  detailText: '<p>Lang</p>',
  segment: 'news',
  modificationDate: '2026-03-05',
  pictures: [
    { name: 'b', title: 'background', alt: '', data: { uri: '/b.jpg' } },
    { name: 'i', title: 'icon', alt: 'Brief', data: { uri: '/i.png' } },
    { name: 'p', title: 'poster', alt: '', data: { uri: '/p.jpg' } },
  ],
};

describe('CmsTextToContentcardPipe', () => {
  afterEach(() => vi.restoreAllMocks());

  function start() {
    startTestAppWithBackend();
    const adapter = TestBed.inject(CmsReaderAdapterService);
    // Initialization does not run here, so without this line the picture addresses would lack
    // their host.
    adapter.cmsReaderService.cmsHostName = 'https://content.example';
    return { adapter, pipe: TestBed.inject(CmsTextToContentcardPipe) };
  }

  it('makes a card of an article', () => {
    const card = start().pipe.transform({ data: { content: { inetArticleByPath: article } } });
    expect(card).toEqual({
      title: 'Neu',
      text: '<p>Lang</p>',
      contentId: '47',
      modificationDate: '5. März 2026',
      suppressable: true,
      backgroundImage: 'https://content.example/b.jpg',
      segment: 'news',
      icon: 'https://content.example/i.png',
      prefetchedIcon: '',
      alt: 'Brief',
      pictures: expect.arrayContaining([{ name: 'i', title: 'icon', alt: 'Brief', imageUrl: 'https://content.example/i.png' }]),
      additionalContentLink: '',
      additionalContentLinkText: '',
    });
  });

  // The columns after the node are the requested kind and the expected title, text and content id.
  // For an unknown kind the id 47 moves into the text and contentId stays empty, whereas an empty
  // detailText yields a single space.
  it.each([
    ['while it loads', undefined, 'text', 'Lade Inhalt', 'Inhalt wird geladen', ''],
    ['as teaser', article, 'CMArticle', 'Neu', 'Kurz', ''],
    ['of a kind unknown here', article, 'video', 'type video not supported', '47', ''],
    ['not found', { id: 'x', type: 'ERROR' }, 'text', 'Oops', 'Der gesuchte Inhalt x konnte nicht gefunden werden.', 'x'],
    ['without network', { id: 'x', type: 'NO_NETWORK' }, 'text', 'Es besteht keine Verbindung zum Internet', expect.any(String), 'x'],
    ['as plain text', { ...article, detailText: '<p>a <b>b</b></p>' }, 'plaintext', 'Neu', 'a b', '47'],
    ['without text', { ...article, detailText: '' }, 'text', 'Neu', ' ', '47'],
  ])('shows content %s', (_, node, kind, title, text, contentId) => {
    expect(start().pipe.transformArticle(node, kind)).toMatchObject({ title, text, contentId });
  });

  // The icon has no uri, so it is missing from the list and the icon field is empty. The second
  // picture has no name, title or alt, and these become empty strings.
  it('leaves out pictures without an address', () => {
    const pictures = [{ title: 'icon' }, { data: { uri: '/a.jpg' } }];
    const card = start().pipe.transformArticle({ ...article, pictures });
    expect(card).toMatchObject({ icon: '', pictures: [{ name: '', title: '', alt: '', imageUrl: 'https://content.example/a.jpg' }] });
  });

  it('gives no card for what is no content', () => {
    const { pipe } = start();
    expect(pipe.transformArticle({ id: 1, type: 'CMVideo' })).toBeUndefined();
    expect(pipe.transformArticle({ id: 1, type: 'CMVideo' }, 'plaintext')).toBeUndefined();
  });

  // A video among articles is skipped. If skipping leaves nothing, one card says "no cards found",
  // but an empty list gives no card at all. A node of another type yields neither title nor cards,
  // even when it has items.
  it.each([
    ['its articles', 'CMCollection', [article, { id: 1, type: 'CMVideo' }], 'Alle Themen', ['Neu']],
    ['nothing it can show', 'CMCollection', [{ id: 1, type: 'CMVideo' }], 'Alle Themen', ['no cards found']],
    ['no items', 'CMCollection', [], 'Alle Themen', []],
    ['no collection', 'CMArticle', [article], '', []],
  ])('makes cards of %s', (_, type, teasableItems, title, cards) => {
    const collection = start().pipe.transformCollection({ id: 2, type, detailText: '<p>Alle <i>Themen</i></p>', teasableItems });
    expect(collection.title).toBe(title);
    expect(collection.cards.map(card => card.title)).toEqual(cards);
  });

  /** What the user sees of a text, by the very sanitiser of `[innerHTML]`. */
  function show(detailText: string): HTMLElement {
    const { adapter, pipe } = start();
    const { text } = pipe.transformTypeText({ ...article, detailText })!;
    // The table class is added before the info box is inserted, so the box's own mark-up is not
    // touched by it.
    const html = adapter.replaceInfoBoxMarker(adapter.formatTableTags(text));
    const page = document.createElement('div');
    page.innerHTML = TestBed.inject(DomSanitizer).sanitize(SecurityContext.HTML, html)!;
    return page;
  }

  // The picture address is cut before the first placeholder: "/pic/{cropName}/{width}.jpg" becomes
  // "/pic" below the host. The empty poster is filled from the article's poster picture, while the
  // film's src stays relative. Reading innerHTML back also normalises the mark-up, hence the added
  // tbody and controls="".
  it.each([
    [
      'a picture',
      '<img data-src="/small.jpg" data-uritemplate="/pic/{cropName}/{width}.jpg" alt="Arzt" />',
      '<img src="https://content.example/pic" alt="Arzt">',
    ],
    [
      'a film with its poster',
      '<video controls poster="" src="/film.mp4"></video>',
      '<video controls="" poster="https://content.example/p.jpg" src="/film.mp4"></video>',
    ],
    [
      'a table',
      '<table><tr><td colspan="2">a</td></tr></table>',
      '<table class="cmsTableClass"><tbody><tr><td colspan="2">a</td></tr></tbody></table>',
    ],
    [
      'classes and links',
      '<a class="link" target="_blank" href="https://partner.example">a</a>',
      '<a class="link" target="_blank" href="https://partner.example">a</a>',
    ],
    ['special characters', 'Ver&amp;shy;trag&amp;nbsp;a &amp;rarr; b', 'Ver\u00adtrag&nbsp;a → b'],
    ['escaped tags', '&lt;b&gt;wichtig&lt;/b&gt;', '<b>wichtig</b>'],
  ])('keeps %s', (_, detailText, shown) => {
    expect(show(detailText).innerHTML).toBe(shown);
  });

  // Escaped tags turn into real ones on the way, so the escaped script has to be removed by the
  // sanitiser just like the event handlers.
  it('keeps an info box, and nothing that could run', () => {
    // Angular's sanitiser warns on the console in development mode when it strips something; the
    // spy keeps the test output quiet.
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    const page = show(
      '<p>!!!Achtung|<i onclick="x()">Text</i> &lt;script&gt;x()&lt;/script&gt;!!!</p><img data-uritemplate="/a" onerror="x()" />',
    );
    // The script goes together with its content; trim removes the space that stood before it.
    expect(page.querySelector('.infoTableClass .infoText')?.innerHTML.trim()).toBe('<i>Text</i>');
    expect(page.querySelector('.infoTableClass .infoIcon')).not.toBeNull();
    expect(page.innerHTML).not.toMatch(/script|onerror|onclick/);
  });
});
