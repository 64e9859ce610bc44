import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { once } from '../../core/common/once';
import { Logger } from '../../core/logging/logger';
import { PersistenceService } from '../../core/storage/persistence.service';
import { ScanbotAdapterService } from '../scanner/scanbot-adapter.service';
import { UNSENT_SUBMISSIONS_KEY, UnsentSubmissionsState } from '../unsent/unsent-submissions.state';
import { TO_BE_SENT_SUBMISSIONS_KEY, ToBeSentSubmissionsState } from './to-be-sent-submissions.state';

/**
 * Photographs that never became part of a recording: its codes were taken in their place, or the app ended meanwhile.
 * The scanner keeps them, but nobody could see or delete them any more.
 */
@Injectable({ providedIn: 'root' })
export class UnusedPagesService {
  static readonly COMPONENT_NAME = 'UnusedPagesService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly persistence = inject(PersistenceService);
  private readonly scanner = inject(ScanbotAdapterService);

  /** At the first login of a run nobody can have taken a picture yet that is still to become a page. */
  readonly deleteOnce = once(() =>
    this.scanner
      .deleteUnusedPages(() => this.findUsedPages())
      .catch(error => this.logger.error(UnusedPagesService.COMPONENT_NAME, 'Unused pages stay', error)),
  );

  private async findUsedPages(): Promise<Set<string>> {
    for (const key of [UNSENT_SUBMISSIONS_KEY, TO_BE_SENT_SUBMISSIONS_KEY]) {
      if (await this.persistence.hasDamagedItem(key)) {
        throw new Error(`Nobody knows which pages belong to the damaged entry ${key}`);
      }
    }
    return this.pagesInUse();
  }

  /** Ids of all that are recorded or wait to be sent: of all persons, also of those who are not signed in. */
  pagesInUse(): Set<string> {
    const submissions = [
      ...this.store.selectSnapshot(UnsentSubmissionsState.submissionsOfAllPersons),
      ...this.store.selectSnapshot(ToBeSentSubmissionsState.allSubmissions).map(({ unsentSubmission }) => unsentSubmission),
    ];
    return new Set(submissions.flatMap(({ unsentReceipts }) => unsentReceipts.flatMap(({ pages }) => pages.map(({ pageId }) => pageId))));
  }
}
