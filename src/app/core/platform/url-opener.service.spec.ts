import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { WebBrowser } from '../../device/other-apps/web-browser';
import { HELTRAVA_CONFIG, levelConfig } from '../config/level-config';
import { UrlOpenerService } from './url-opener.service';

describe('UrlOpenerService', () => {
  it.each([
    { tenant: 'VALDORIA', toolbar: '#C21B17' },
    { tenant: 'OSTRELA', toolbar: '#003f5d' },
  ])('opens an address over the app of $tenant and gives a handle for each callback', async ({ tenant, toolbar }) => {
    const handle = { remove: async () => {} };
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
    expect(await opener.openInInternalBrowser('https://a.example', undefined, finished)).toEqual([undefined, handle]);
    expect(browser.addListener).toHaveBeenCalledExactlyOnceWith('browserFinished', finished);
  });
});
