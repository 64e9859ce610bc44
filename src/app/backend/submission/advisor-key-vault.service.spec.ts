import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { AdvisorKeyVaultService } from './advisor-key-vault.service';
import { SubmissionAdapterService } from './submission-adapter.service';
import { NewSubmission } from './submission.model';

describe('AdvisorKeyVaultService', () => {
  const submission: NewSubmission = {
    clientRequestId: 'S:1',
    contractNumber: '412307856',
    labels: [],
    receipts: [],
    investmentAdvisorKey: 'VB+2026',
  };

  async function start({ available = true } = {}) {
    const app = startTestAppWithBackend();
    app.secureStorage.available = available;
    const waiting = await TestBed.inject(AdvisorKeyVaultService).takeOut(submission);
    const post = async () => {
      TestBed.inject(SubmissionAdapterService).createSubmissionForTenant({ submission: waiting }).subscribe();
      await settle();
      return app.backend.expectOne(({ url }) => url.endsWith('/submissions')).request.body;
    };
    return { ...app, waiting, post };
  }

  it.each([true, false])('posts the key that the waiting submission does not hold (secure store: %s)', async available => {
    const { waiting, post } = await start({ available });
    expect(JSON.stringify(waiting)).not.toContain('VB+2026');
    expect(await post()).toEqual(submission);
  });

  it('finds the key again after a restart, until the submission has been received', async () => {
    const { secureStorage, waiting } = await start();
    const stored = new Map(secureStorage.entries);
    TestBed.resetTestingModule();
    const restarted = startTestAppWithBackend();
    stored.forEach((secret, key) => restarted.secureStorage.entries.set(key, secret));
    const vault = TestBed.inject(AdvisorKeyVaultService);
    expect(await vault.putBack(waiting)).toEqual(submission);
    await vault.forget(waiting);
    expect(await vault.putBack(waiting)).toEqual(waiting);
    expect(restarted.secureStorage.entries.size).toBe(0);
  });
});
