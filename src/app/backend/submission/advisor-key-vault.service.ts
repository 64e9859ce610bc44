import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppState } from '../../core/app-state/app.state';
import { SecureStore } from '../../device/secure-store';
import { Logger } from '../../core/logging/logger';
import { NewSubmission } from './submission.model';

const ENTRY_PREFIX = 'investmentAdvisorKey.';
/** Stands in a waiting submission for the key that is kept here. */
const KEPT_HERE = '';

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
  private readonly store = inject(Store);
  private readonly keysOfThisRun = new Map<string, string>();

  /** Gives back what may be written to the plain storage. */
  async takeOut(submission: NewSubmission): Promise<NewSubmission> {
    const { clientRequestId, investmentAdvisorKey } = submission;
    if (!investmentAdvisorKey) {
      return submission;
    }
    this.keysOfThisRun.set(clientRequestId, investmentAdvisorKey);
    await this.attempt(() => this.secureStore.set(ENTRY_PREFIX + clientRequestId, investmentAdvisorKey));
    return { ...submission, investmentAdvisorKey: KEPT_HERE };
  }

  /**
   * The submission as the backend gets it. Where its key did not outlast the run, the one that the adviser has entered
   * since serves as well. Without any it fails: the documents would count as the adviser's own.
   */
  async putBack(submission: NewSubmission): Promise<NewSubmission> {
    const { investmentAdvisorKey, ...rest } = submission;
    if (investmentAdvisorKey !== KEPT_HERE) {
      return submission;
    }
    const keptKey = this.keysOfThisRun.get(submission.clientRequestId) ?? (await this.read(submission.clientRequestId));
    const key = keptKey ?? this.store.selectSnapshot(AppState.getVBAccessKey);
    if (!key) {
      throw new Error('missingAdvisorKey');
    }
    return { ...rest, investmentAdvisorKey: key };
  }

  /** The submission has been received, or its owner has deleted it. */
  async forget({ clientRequestId }: NewSubmission): Promise<void> {
    this.keysOfThisRun.delete(clientRequestId);
    await this.attempt(() => this.secureStore.remove(ENTRY_PREFIX + clientRequestId));
  }

  private async read(clientRequestId: string): Promise<string | undefined> {
    return (await this.secureStore.isAvailable()) ? this.secureStore.get(ENTRY_PREFIX + clientRequestId) : undefined;
  }

  private async attempt(operation: () => Promise<void>): Promise<void> {
    try {
      if (await this.secureStore.isAvailable()) {
        await operation();
      }
    } catch (error) {
      this.logger.error(AdvisorKeyVaultService.COMPONENT_NAME, 'The secure store failed', error);
    }
  }
}
