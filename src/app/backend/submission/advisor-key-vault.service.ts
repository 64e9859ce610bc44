import { Injectable, inject } from '@angular/core';
import { SecureStore } from '../../device/secure-store';
import { Logger } from '../../core/logging/logger';
import { NewSubmission } from './submission.model';

const ENTRY_PREFIX = 'investmentAdvisorKey.';

/**
 * The adviser's key in a submission is a credential. While the submission waits in the plain storage to be sent,
 * its key waits here, in the device's secure store, and is put back when the submission is posted. Without a
 * secure store it lasts as long as the app runs.
 */
@Injectable({ providedIn: 'root' })
export class AdvisorKeyVaultService {
  static readonly COMPONENT_NAME = 'AdvisorKeyVaultService';

  private readonly logger = inject(Logger);
  private readonly secureStore = inject(SecureStore);
  private readonly keysOfThisRun = new Map<string, string>();

  /** Gives back what may be written to the plain storage. */
  async takeOut(submission: NewSubmission): Promise<NewSubmission> {
    const { investmentAdvisorKey, ...rest } = submission;
    if (investmentAdvisorKey) {
      this.keysOfThisRun.set(submission.clientRequestId, investmentAdvisorKey);
      await this.attempt(() => this.secureStore.set(ENTRY_PREFIX + submission.clientRequestId, investmentAdvisorKey));
    }
    return rest;
  }

  /** The submission as the backend gets it. */
  async putBack(submission: NewSubmission): Promise<NewSubmission> {
    const id = submission.clientRequestId;
    const key = this.keysOfThisRun.get(id) ?? (await this.attempt(() => this.secureStore.get(ENTRY_PREFIX + id)));
    return key ? { ...submission, investmentAdvisorKey: key } : submission;
  }

  /** The submission has been received, or its owner has deleted it. */
  async forget({ clientRequestId }: NewSubmission): Promise<void> {
    this.keysOfThisRun.delete(clientRequestId);
    await this.attempt(() => this.secureStore.remove(ENTRY_PREFIX + clientRequestId));
  }

  private async attempt<T>(operation: () => Promise<T>): Promise<T | undefined> {
    try {
      return (await this.secureStore.isAvailable()) ? await operation() : undefined;
    } catch (error) {
      this.logger.error(AdvisorKeyVaultService.COMPONENT_NAME, 'The secure store failed', error);
      return undefined;
    }
  }
}
