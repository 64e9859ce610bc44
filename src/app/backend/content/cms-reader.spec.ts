/*
 * Checks the content adapter together with the real reader beneath it, against a simulated
 * backend. One part follows a read from page id to address, including the choice of host and the
 * handling of failures. Another watches what the news read leaves in the session state, and the
 * last feeds marked-up text to the replacement methods. Since the host is found asynchronously, a
 * test has to call settle before it can expect the request.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { VALDORIA_CORE_USER_CONFIG } from '../../core/logging/core-configuration';
import { LogLevel } from '../../core/logging/log-level';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SetContentForNewsCard } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { CmsReaderAdapterService } from './cms-reader-adapter.service';

const CONTENT_TREE = '/plivendo-zyv-startpage--content-valdoria';
const ARTICLES = `/caas/v1/articlebypath${CONTENT_TREE}`;
const NEWS = `https://content.example/caas/v1/collectionbypath${CONTENT_TREE}--all-news`;

/**
 * By default the app runs in a browser with the stage configuration switched off, so the host is
 * content.example. With useStageConfig set and browser left true, /stage.json is asked first.
 */
function start({ useStageConfig = false, browser = true } = {}) {
  const cmsServiceConfig = { ...levelConfig.cmsServiceConfig, hostname: 'https://content.example' };
  const app = startTestAppWithBackend([
    { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, useStageConfig, cmsServiceConfig } },
    { provide: VALDORIA_CORE_USER_CONFIG, useValue: { logLevel: LogLevel.none, runtimeEnvironmentUrl: '/stage.json' } },
    { provide: DeviceInfoWrapperService, useValue: { getDeviceModel: () => 'Model', isBrowser: async () => browser } },
  ]);
  return { ...app, adapter: TestBed.inject(CmsReaderAdapterService) };
}

describe('CmsReaderAdapterService', () => {
  it('turns a page id into a path and hands on the answer as it comes', async () => {
    const { backend, adapter } = start();
    const answer = firstValueFrom(adapter.getContent('forecast/text/4.1.0'));
    await settle();
    backend.expectOne(`https://content.example${ARTICLES}--forecast--text--4-1-0`).flush({ data: {} });
    await expect(answer).resolves.toEqual({ data: {} });
  });

  // Either condition alone is enough to skip the stage settings: the flag being off, or the app
  // not running in a browser.
  it.each([{ useStageConfig: false }, { useStageConfig: true, browser: false }])('needs no stage settings with %j', async settings => {
    const { backend, adapter } = start(settings);
    await adapter.checkInitialization();
    backend.expectNone('/stage.json');
    expect(adapter.cmsReaderService.cmsHostName).toBe('https://content.example');
  });

  it('waits for the host that the stage settings name', async () => {
    const { backend, adapter } = start({ useStageConfig: true });
    adapter.getContent('a').subscribe();
    await settle();
    // The first settle lets the browser check finish so that this request exists; the content
    // request follows only after the answer, hence the second settle.
    backend.expectOne('/stage.json').flush({ cmsServiceConfig: { hostname: 'https://stage.example' } });
    await settle();
    backend.expectOne(`https://stage.example${ARTICLES}--a`);
  });

  it('answers without data when the request cannot be started, and fails as the request does', async () => {
    const { backend, adapter } = start();
    // Without a page id, replaceAll throws before any HTTP call is made, so this read completes
    // although no request is answered.
    await expect(firstValueFrom(adapter.getContent(undefined as any))).resolves.toEqual({ errors: [{ message: undefined }] });
    const answer = firstValueFrom(adapter.getContent('a'));
    await settle();
    backend.expectOne(() => true).flush(null, { status: 404, statusText: 'Not Found' });
    await expect(answer).rejects.toMatchObject({ status: 404 });
  });

  describe('reads the news once for each start', () => {
    const earlier = [{ id: 1, type: 'CMArticle', name: 'aa-old' }];
    const item = { id: 2, type: 'CMArticle', name: 'aa-new' };

    // In the last two rows undefined is dispatched and overwrites the earlier items. An answer
    // without news thus differs from a failed read, which leaves the state alone.
    it.each([
      ['keeps its items', { data: { content: { inetCollectionByPath: { teasableItems: [item] } } } }, [item]],
      ['empties them without a collection', { data: { content: { inetCollectionByPath: null } } }, undefined],
      ['empties them without an answer', null, undefined],
    ])('and %s', async (_, answer, news) => {
      const { store, backend, adapter } = start();
      store.dispatch(new SetContentForNewsCard(earlier));
      // initialize does not wait for the news, which is why settle must follow before the request
      // can be expected.
      await adapter.initialize();
      await settle();
      backend.expectOne(NEWS).flush(answer);
      await settle();
      expect(store.selectSnapshot(SessionState.getContentForNewsCard)).toEqual(news);
    });

    it('and leaves them as they were when the read fails', async () => {
      const { store, backend, adapter } = start();
      store.dispatch(new SetContentForNewsCard(earlier));
      const done = adapter.initializeNews();
      await settle();
      backend.expectOne(NEWS).error(new ProgressEvent('error'));
      // The reader passes the network error on, and initializeNews catches it, so the promise
      // still resolves.
      await expect(done).resolves.toBeUndefined();
      expect(store.selectSnapshot(SessionState.getContentForNewsCard)).toEqual(earlier);
    });
  });

  describe('puts in place what editors have marked', () => {
    // The first row also covers an upper-case tag, a literal "$1" that must not act as a
    // replacement pattern, and "C|d|e", which is split at the first bar into "C" and "d|e". In the
    // third row the open marker ends where the next one begins and stays as text.
    it.each([
      ['two with text between', '<p>!!!A|$1 <b>b</b>!!!</p><p>between</p><P>!!!C|d|e!!!</P>', ['A', '$1 <b>b</b>', 'between', 'C', 'd|e']],
      ['without a title', '<p>!!!only text!!!</p>', ['', 'only text']],
      ['one left open before another', '<p>!!!open</p><p>!!!A|b!!!</p>', ['!!!open', 'A', 'b']],
      ['one left open', '<p>!!!A|b</p>', ['!!!A|b']],
    ])('an info box: %s', (_, html, texts) => {
      const page = document.createElement('div');
      page.innerHTML = start().adapter.replaceInfoBoxMarker(html);
      // Empty paragraphs are dropped, but an empty title element stays in the list and shows up as
      // ''.
      const shown = [...page.querySelectorAll('p, .infoTitle, .infoText')].filter(
        ({ localName, innerHTML }) => localName !== 'p' || innerHTML,
      );
      expect(shown.map(({ innerHTML }) => innerHTML)).toEqual(texts);
    });

    // With two markers the first one supplies the button, yet both vanish from the text. A marker
    // left open still reports a button, with empty text and destination, and the text keeps it
    // because the pattern needs the closing part.
    it.each([
      ['no marker', '<p>text</p>', false, '', '', '<p>text</p>'],
      ['one', '<p>a</p><p><<<Einreichen|submit>>></p><p>b</p>', true, 'Einreichen', 'submit', '<p>a</p><p>b</p>'],
      ['two', '<p><<<A|a>>></p><p>x</p><p><<<B|b>>></p>', true, 'A', 'a', '<p>x</p>'],
      ['no text', '<p><<<submit>>></p>', true, '', 'submit', ''],
      ['one left open', '<p><<<A|a</p>', true, '', '', '<p><<<A|a</p>'],
    ])('a button: %s', (_, html, hasButton, buttonText, buttonDestination, textWithoutButtonMarker) => {
      expect(start().adapter.replaceButtonMarker(html)).toEqual({ hasButton, buttonText, buttonDestination, textWithoutButtonMarker });
    });
  });
});
