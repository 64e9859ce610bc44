import { Injectable, inject } from '@angular/core';
import { once } from '../../core/common/once';
import { Logger } from '../../core/logging/logger';
import { PersistenceService } from '../../core/storage/persistence.service';

const KEY = 'appRating';

/** How often the app has been of use on this phone. */
@Injectable({ providedIn: 'root' })
export class UsesCounterService {
  static readonly COMPONENT_NAME = 'UsesCounterService';

  private readonly logger = inject(Logger);
  private readonly persistence = inject(PersistenceService);

  private readonly usesOfFormerRuns = once(() => this.read());
  private usesOfThisRun = 0;

  /** Counts one more and gives them all. Never fails: what the storage does not take counts until the app ends. */
  async countUse(): Promise<number> {
    const former = await this.usesOfFormerRuns();
    const uses = former + ++this.usesOfThisRun;
    void this.persistence.saveState(KEY, { uses }, UsesCounterService.COMPONENT_NAME);
    return uses;
  }

  private async read(): Promise<number> {
    try {
      const uses = (await this.persistence.getItem<{ uses?: unknown } | null>(KEY))?.uses;
      return typeof uses === 'number' && uses > 0 ? uses : 0;
    } catch (error) {
      this.logger.log(UsesCounterService.COMPONENT_NAME, 'The number of uses could not be read', error);
      return 0;
    }
  }
}
