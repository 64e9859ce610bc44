/*
 * Checks how a call behaves before any answer exists, through a real adapter and the test backend:
 * what is recorded when it is made, when it is sent and how it fails on missing arguments. The
 * last test asks `ApiConfiguration` directly which media type it picks.
 */
import { firstValueFrom } from 'rxjs';
import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { SessionState } from '../../core/session-state/session.state';
import { UserLoggedIn } from '../../core/session-state/session.actions';
import { SubmissionAdapterService } from '../submission/submission-adapter.service';
import { ApiConfiguration } from './api-configuration';

describe('A call of the backend', () => {
  it('records its name at once and sends nothing until somebody wants the answer', () => {
    const { store, backend } = startTestAppWithBackend();
    // The stream is dropped without a subscription. The name is recorded outside the `defer` in
    // `callAsItIs`, the request is built inside it.
    TestBed.inject(SubmissionAdapterService).readSubmissionForTenant();
    expect(store.selectSnapshot(SessionState.lastCalledService)).toBe('readSubmissions');
    backend.expectNone(() => true);
  });

  it('fails without a request, and without retries, when a required parameter is missing', async () => {
    const { store, backend } = startTestAppWithBackend();
    store.dispatch(new UserLoggedIn());
    const adapter = TestBed.inject(SubmissionAdapterService);
    // Typed `any` to get past the compiler. `checkRequired` throws while the request is being
    // built, before a retry operator is attached, and `defer` turns that into a failed stream.
    const withoutId: any = {};
    await expect(firstValueFrom(adapter.readReceiptsOfSubmissionForTenant(withoutId))).rejects.toThrow(
      /^Required parameter submissionId .*readReceiptsOfSubmission/,
    );
    await expect(firstValueFrom(adapter.updateSubmissionForTenant(withoutId))).rejects.toThrow(/^Required parameter submissionId /);
    await settle();
    backend.expectNone(() => true);
  });

  // An empty list gives undefined, and without a JSON type the first entry wins. The match ignores
  // case and accepts blanks before the semicolon, but "text/json" is neither "application/json"
  // nor a "+json" type.
  it.each([
    [[], undefined],
    [['text/plain', 'text/html'], 'text/plain'],
    [['multipart/form-data', 'application/json'], 'application/json'],
    [['text/plain', 'application/vnd.insurer+JSON ; charset=utf-8'], 'application/vnd.insurer+JSON ; charset=utf-8'],
    [['text/json', 'application/json-patch+json'], 'application/json-patch+json'],
  ])('prefers JSON among the media types %j', (types, chosen) => {
    expect(new ApiConfiguration().selectHeaderAccept(types)).toBe(chosen);
  });
});
