import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppState } from '../../core/app-state/app.state';
import { SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';

const PATHS: Partial<Record<string, string>> = TEXTS.topicSelection;

/** Says what a support page is about, and which of the editors' answers belong to it. To be called before the page opens. */
@Injectable({ providedIn: 'root' })
export class SupportTopicService {
  private readonly store = inject(Store);

  /** The editors write for the app, and once more for the web mailbox. Only some pages ask for what fits the present one. */
  select(id: string, edition: 'app' | 'present' = 'app'): void {
    const isForWeb = edition === 'present' && this.store.selectSnapshot(SessionState.isBrowser);
    const insurance = this.store.selectSnapshot(AppState.isUserBKV) ? 'BKV' : 'PKV';
    const cmsId = PATHS[`${id}${isForWeb ? '_Webpostfach' : ''}_${insurance}`];
    this.store.dispatch(new SetSelectedSupportTopic({ id, cmsId }));
  }
}
