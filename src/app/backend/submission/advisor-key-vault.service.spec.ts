/*
 * Checks that an adviser's key stays out of the waiting submission and is back in the body that is
 * posted. The tests take the key out through the vault and post through the real adapter against a
 * fake backend, with a secure store that can be switched off, carried over a restart or made to
 * fail.
 */
import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { SetVBAccessKey } from '../../core/app-state/app.actions';
import { AdvisorKeyVaultService } from './advisor-key-vault.service';
import { SubmissionAdapterService } from './submission-adapter.service';
import { NewSubmission } from './submission.model';

describe('AdvisorKeyVaultService', () => {
  // Lacks the key field altogether, unlike a submission whose key has been taken out; the vault
  // passes it through unchanged.
  const withoutKey: NewSubmission = { clientRequestId: 'S:1', contractNumber: '412307856', labels: [], receipts: [] };
  const submission: NewSubmission = { ...withoutKey, investmentAdvisorKey: 'VB+2026' };

  function start({ available = true } = {}) {
    const app = startTestAppWithBackend();
    app.secureStorage.available = available;
    /** The bodies that reach the backend. */
    const post = async (waiting: NewSubmission) => {
      // The error is swallowed on purpose: a submission that could not be completed shows as an
      // empty list of bodies.
      TestBed.inject(SubmissionAdapterService)
        .createSubmissionForTenant({ submission: waiting })
        .subscribe({ error: () => {} });
      await settle();
      // match() also removes what it finds, so a second post() returns its own body and not the
      // earlier one.
      return app.backend.match(({ url }) => url.endsWith('/submissions')).map(({ request }) => request.body);
    };
    return { ...app, vault: TestBed.inject(AdvisorKeyVaultService), post };
  }

  /** A submission that waits since an earlier run of the app. */
  async function restartWithWaiting() {
    const { vault, secureStorage } = start();
    const waiting = await vault.takeOut(submission);
    // Copied before the reset, which discards the vault and the keys it holds in memory. What the
    // new app knows of the key comes from these entries alone.
    const stored = new Map(secureStorage.entries);
    TestBed.resetTestingModule();
    const restarted = start();
    stored.forEach((secret, key) => restarted.secureStorage.entries.set(key, secret));
    return { ...restarted, waiting };
  }

  it.each([true, false])('posts the key that the waiting submission does not hold (secure store: %s)', async available => {
    const { vault, post } = start({ available });
    const waiting = await vault.takeOut(submission);
    expect(JSON.stringify(waiting)).not.toContain('VB+2026');
    expect(await post(waiting)).toEqual([submission]);
    // Taking out a second time must not lose the key that is already kept.
    expect(await post(await vault.takeOut(waiting))).toEqual([submission]);
  });

  it('finds the key again after a restart, until the submission has been received', async () => {
    const { store, secureStorage, vault, waiting } = await restartWithWaiting();
    expect(await vault.putBack(waiting)).toEqual(submission);
    await vault.forget(waiting);
    expect(secureStorage.entries.size).toBe(0);
    await expect(vault.putBack(waiting)).rejects.toThrow('missingAdvisorKey');
    // With the kept key gone, the one entered since steps in: the body carries 'VB+2027' instead
    // of 'VB+2026'.
    store.dispatch(new SetVBAccessKey('VB+2027'));
    expect(await vault.putBack(waiting)).toEqual({ ...withoutKey, investmentAdvisorKey: 'VB+2027' });
  });

  it('posts no submission without its key when the secure store fails, and all that never had one', async () => {
    const { secureStorage, post, waiting } = await restartWithWaiting();
    // The restart has emptied the memory, so the key can come from the store alone, and its
    // failure stops the post. The submission without a key does not touch the store.
    vi.spyOn(secureStorage, 'get').mockRejectedValue(new Error('locked'));
    expect(await post(waiting)).toEqual([]);
    expect(await post(withoutKey)).toEqual([withoutKey]);
  });
});
