import { HttpErrorResponse, HttpRequest, HttpXhrBackend } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { EMPTY, firstValueFrom, throwError } from 'rxjs';
import { BrowserHttpBackend } from './browser-http-backend';

describe('BrowserHttpBackend', () => {
  it('hands a long body over as a blob of the same text and type, and leaves others as they are', async () => {
    const handle = vi.fn((_request: HttpRequest<unknown>) => EMPTY);
    TestBed.configureTestingModule({ providers: [{ provide: HttpXhrBackend, useValue: { handle } }] });
    const backend = TestBed.inject(BrowserHttpBackend);
    // With 600,000 characters this is above the limit of 500,000. The umlaut takes two bytes in
    // UTF-8, so the comparison below also shows that the encoding survives.
    const long = { pages: 'ä'.repeat(600_000) };
    const short = new HttpRequest('POST', '/submissions', { pages: 'a' });
    // Nobody subscribes: the request is passed on during the call itself.
    backend.handle(new HttpRequest('POST', '/submissions', long));
    backend.handle(short);
    const blob = handle.mock.calls[0]![0].body as Blob;
    expect([blob.type, await blob.text()]).toEqual(['application/json', JSON.stringify(long)]);
    expect(handle).toHaveBeenLastCalledWith(short);
  });

  // A reason that is JSON arrives parsed, any other as plain text.
  it.each([
    { reason: '{"ErrorCode":"150"}', error: { ErrorCode: '150' } },
    { reason: 'Bad Gateway', error: 'Bad Gateway' },
  ])('tells why a file did not come: $reason', async ({ reason, error }) => {
    const failure = new HttpErrorResponse({ error: new Blob([reason]), status: 502, statusText: 'Answer', url: '/letter' });
    TestBed.configureTestingModule({ providers: [{ provide: HttpXhrBackend, useValue: { handle: () => throwError(() => failure) } }] });
    const answer = firstValueFrom(TestBed.inject(BrowserHttpBackend).handle(new HttpRequest('GET', '/letter', { responseType: 'blob' })));
    await expect(answer).rejects.toMatchObject({ error, status: 502, statusText: 'Answer', url: '/letter' });
  });
});
