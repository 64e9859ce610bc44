/*
 * Checks the way of a text from its dotted key to the screen: the walk through the table, the
 * filling of placeholders, the escaping of values and the display through `translate`. Some cases
 * run against the app's own table, others against a small one given to `useTexts`. Either way the
 * test app has to be started before anything is injected. One test is about types, and a last
 * block covers `plainText`.
 */
import { ChangeDetectionStrategy, Component, importProvidersFrom } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { Logger } from '../logging/logger';
import { Markup, plainText } from './markup';
import { TextKey, computedTextKey } from './text-key';
import { TextProviderConfiguration, VALDORIA_CMS_LINK_PROVIDER } from './text-provider.config';
import { TextProviderModule } from './text-provider.module';
import { TextParameters, TextProviderService } from './text-provider.service';
import { TranslatePipe } from './translate.pipe';

describe('TextProviderService', () => {
  // The cast lets the cases use keys that `TextKey` refuses, such as a section or a missing entry.
  function lookUp(key: string, params?: TextParameters) {
    return TestBed.inject(TextProviderService).getText(key as TextKey, params);
  }

  // The given table takes the place of the app's own and is not merged with it, so a case sees
  // just the texts that it names.
  function useTexts(translationTexts: object, further: Partial<TextProviderConfiguration> = {}) {
    startTestApp([importProvidersFrom(TextProviderModule.forRoot({ translationTexts, ...further }))]);
  }

  // The walk goes segment by segment. Once it meets a string it keeps it, so
  // "errorTitle.further.words" ends at "Fehler". Sections, numbers and empty texts are found but
  // give nothing, whereas a missing entry gives "__" and the last segment. The name "constructor"
  // counts as missing because the walk looks at an object's own properties alone.
  it.each([
    ['a text', 'errorTitle', 'Fehler'],
    ['what stands before the rest of a key', 'errorTitle.further.words', 'Fehler'],
    ['an entry of a list', 'infoSliders.infoSlidersForMelvaraPage.1.headerText', 'Persönlicher Lieferplan'],
    ['a fragment without its blanks', 'recordSubmission.page', 'Seite'],
    ['nothing for an empty text', 'croppingResult.OK', undefined],
    ['nothing for a section', 'recordSubmission', undefined],
    ['nothing for a number', 'officeHours.dayEndApp', undefined],
    ['a marker for a missing entry', 'croppingResult.NEW_RESULT', '__NEW_RESULT'],
    ['a marker for a missing section', 'nowhere.title', '__title'],
    ['a marker for a name that every object has', 'croppingResult.constructor', '__constructor'],
  ])('gives %s', (_, key, text) => {
    startTestApp();
    expect(lookUp(key)).toBe(text);
  });

  it('reports a missing key, also when it shows no marker for it', () => {
    useTexts({}, { translateKeyAsUndefined: true });
    // The spy has to be in place before the look-up, as the message is written during it.
    const log = vi.spyOn(TestBed.inject(Logger), 'log');
    expect(lookUp('faq.title')).toBeUndefined();
    expect(log).toHaveBeenCalledExactlyOnceWith('TextProviderService', 'The key', 'faq.title', 'could not be found.');
  });

  // Plain placeholders are filled first, then optional ones, then alternatives, then links. In the
  // row "literally" the value "$&" must not act as a replacement pattern; only its "&" is escaped,
  // to "&#38;". Alternatives accept word characters, blanks, "|" and braces, and "ü" is none of
  // these, so that marker stays as it stands. A name without a value, like "b" in the first row,
  // keeps its marker too, unless it is optional.
  it.each<[string, string, TextParameters, string | undefined]>([
    ['each occurrence', '{{a}} und {{a}} {{b}}', { a: 'x', c: 'z' }, 'x und x {{b}}'],
    ['literally', '{{a}}', { a: '$& $1' }, '$&#38; $1'],
    ['a zero as nothing', 'Noch {{a}}.', { a: 0 }, 'Noch .'],
    [
      'a plain value escaped, once',
      '<b>{{a}}</b>',
      { a: 'O\'Hara <o@example.org> & "Co"' },
      '<b>O&#39;Hara &#60;o@example.org&#62; &#38; &#34;Co&#34;</b>',
    ],
    ['mark-up as it is', '{{a}}', { a: new Markup('<i>x</i>') }, '<i>x</i>'],
    ['an optional value', 'A{{a?}}{{b?}}', { a: '<' }, 'A&#60;'],
    ['nothing at all', '{{a?}}', {}, undefined],
    ['the first alternative', "{{ a ? 'ein Tag' : 'mehrere Tage' }}", { a: true }, 'ein Tag'],
    ['the second alternative', "{{a?'ein Tag':'mehrere Tage'}}", { a: false }, 'mehrere Tage'],
    ['no alternative with an umlaut', "{{a?'für':'gegen'}}", { a: true }, "{{a?'für':'gegen'}}"],
    ['no link without a provider', '{{cmslink:imprint}}', {}, '{{cmslink:imprint}}'],
  ])('inserts %s', (_, text, params, result) => {
    useTexts({ text });
    expect(lookUp('text', params)).toBe(result);
  });

  it('asks the link provider for the links of contents', () => {
    // With a provider each marker is replaced by what it returns for the id, here "/content/a" for
    // "a". Without one the marker stays, as the last row above shows.
    startTestApp([{ provide: VALDORIA_CMS_LINK_PROVIDER, useValue: { getCmsLink: (id: string) => `/content/${id}` } }]);
    expect(TestBed.inject(TextProviderService).insertCmsLinks('{{cmslink:a}} {{cmslink:b}}')).toBe('/content/a /content/b');
  });

  // Covers the three ways to name a text in a template: a key within a section, a full key with an
  // empty prefix and parameters, and a key computed at run time.
  it('shows texts with their mark-up and what others say as plain text', () => {
    @Component({
      imports: [TranslatePipe],
      template: `
        <h1 [innerHTML]="'title' | translate: 'faq'"></h1>
        <p [innerHTML]="'consentNPS.eMailConfirmationText' | translate: '' : { username: name }"></p>
        <i [innerHTML]="state | translate"></i>
      `,
      changeDetection: ChangeDetectionStrategy.OnPush,
    })
    class Page {
      /**
       * Looks like an element on purpose. Escaping turns its angle brackets into "&#60;" and
       * "&#62;", so the page shows it letter for letter inside the text's own `<b>`.
       */
      readonly name = '<img src=x onerror=alert(1)>';
      readonly state = computedTextKey('timeline.state', 'sent');
    }
    startTestApp();
    const fixture = TestBed.createComponent(Page);
    fixture.detectChanges();
    const page: HTMLElement = fixture.nativeElement;
    expect(page.querySelector('h1')?.textContent).toBe('Welches Problem haben Sie?');
    expect(page.querySelector('p b')?.textContent).toBe('<img src=x onerror=alert(1)>');
    expect(page.querySelector('i')?.textContent).toBe('Dokumente werden gesendet');
  });

  // The directives work at type checking: each demands an error in the line below it, so a key
  // type that became too loose would break the build. The calls still run, but just the last one
  // has its result compared.
  it('refuses keys that do not exist when the app is built', () => {
    startTestApp();
    const texts = TestBed.inject(TextProviderService);
    // The pipe calls `inject` in a field initialiser, so it can be created by hand only within an
    // injection context.
    const pipe = TestBed.runInInjectionContext(() => new TranslatePipe());
    // @ts-expect-error no such text
    texts.getText('faq.titel');
    // @ts-expect-error a section is no text
    texts.getText('faq');
    // @ts-expect-error no such section
    computedTextKey('timeline.states', 'sent');
    // @ts-expect-error no such text in the section
    expect(pipe.transform('titel', 'faq')).toBe('__titel');
  });
});

// Tags and the soft hyphen vanish, `<br/>` leaves a blank so that the words around it don't run
// together, and "&amp;" becomes "&".
describe('plainText', () => {
  it('keeps the words alone', () => {
    expect(plainText('Tarif&shy;beschreibung<br/><b>A &amp; B</b>')).toBe('Tarifbeschreibung A & B');
  });
});
