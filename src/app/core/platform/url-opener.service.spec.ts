/*
 * Checks how the opener handles pages over the app and pages outside it, with the web browser
 * replaced by stubs or by the browser implementation. The cases cover the toolbar colour per
 * tenant, the handles for callbacks, callbacks that come very early, and a double tap.
 */
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { BrowserWebBrowser } from '../../device/browser/browser-web-browser';
import { ListenerHandle } from '../../device/listener-handle';
import { WebBrowser } from '../../device/other-apps/web-browser';
import { sleep } from '../common/helpers';
import { HELTRAVA_CONFIG, levelConfig } from '../config/level-config';
import { UrlOpenerService } from './url-opener.service';

describe('UrlOpenerService', () => {
  it.each([
    { tenant: 'VALDORIA', toolbar: '#C21B17' },
    { tenant: 'OSTRELA', toolbar: '#003f5d' },
  ])('opens an address over the app of $tenant and gives a handle for each callback', async ({ tenant, toolbar }) => {
    const handle = { remove: async () => {} };
    // Opening is refused here on purpose: the handles must come back all the same, because the
    // opener logs this failure instead of passing it on.
    const browser = { addListener: vi.fn(async () => handle), openInside: vi.fn(() => Promise.reject(new Error('refused'))) };
    startTestApp([
      { provide: WebBrowser, useValue: browser },
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } },
    ]);
    const opener = TestBed.inject(UrlOpenerService);
    expect(await opener.openInInternalBrowser('https://a.example')).toEqual([undefined, undefined]);
    expect(browser.addListener).not.toHaveBeenCalled();
    expect(browser.openInside).toHaveBeenCalledWith('https://a.example', toolbar);
    const finished = () => {};
    // The answer keeps its two places, page loaded first and finished second, so a missing
    // callback leaves undefined in its place.
    expect(await opener.openInInternalBrowser('https://a.example', undefined, finished)).toEqual([undefined, handle]);
    expect(browser.addListener).toHaveBeenCalledExactlyOnceWith('browserFinished', finished);
  });

  /** A phone's browser slides in for a while, and a quick page has been loaded before it stands. */
  @Injectable()
  class SlidingBrowser extends BrowserWebBrowser {
    /**
     * The page counts as loaded in the parent call, while the promise stays open for 20 ms more.
     * An opener that awaited it would return the handles after the callback had already run.
     */
    override async openInside(url: string) {
      await super.openInside(url);
      await sleep(20);
    }
  }

  it.each([
    { name: 'the web mailbox', useClass: BrowserWebBrowser },
    { name: 'a phone', useClass: SlidingBrowser },
  ])('lets a callback take its own listener away, however soon it is called in $name', async ({ useClass }) => {
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    startTestApp([{ provide: WebBrowser, useClass }]);
    // Starts empty, so a callback that ran before the assignment would pass on undefined and fail
    // the expectation below.
    let handles: (ListenerHandle | undefined)[] = [];
    const handleInCallback = vi.fn();
    handles = await TestBed.inject(UrlOpenerService).openInInternalBrowser('https://a.example', () => handleInCallback(handles[0]));
    await vi.waitFor(() => expect(handleInCallback).toHaveBeenCalledExactlyOnceWith({ remove: expect.any(Function) }));
    open.mockRestore();
  });

  it('opens one page outside for a double tap', async () => {
    vi.useFakeTimers();
    const openOutside = vi.fn(async () => {});
    startTestApp([{ provide: WebBrowser, useValue: { openOutside } }]);
    const opener = TestBed.inject(UrlOpenerService);
    // The calls come at 0, 300 and 1300 ms. The second falls within the 1000 ms after the first
    // and is dropped; by the third the remembered address has been cleared, so two pages open in
    // all.
    for (const wait of [300, 1000, 0]) {
      await opener.openInExternalBrowser('https://a.example');
      vi.advanceTimersByTime(wait);
    }
    expect(openOutside).toHaveBeenCalledTimes(2);
    vi.useRealTimers();
  });
});
