import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppState } from '../../core/app-state/app.state';
import { SupportTopic } from '../../core/session-state/session.model';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';

const COLLECTIONS: Readonly<Record<string, string | undefined>> = TEXTS.topicSelection;

/** To be selected before a support page opens: it decides hotline, office hours, contact form, and questions and answers. */
@Injectable({ providedIn: 'root' })
export class SupportTopicHelper {
  private readonly store = inject(Store);

  /** With the questions and answers about the app. */
  createTopic(id: string): SupportTopic {
    return this.withCollection(id, '');
  }

  /** The same in the app; in the web mailbox with those about the web mailbox. */
  createTopicForPlatform(id: string): SupportTopic {
    return this.withCollection(id, this.store.selectSnapshot(SessionState.isBrowser) ? '_Webpostfach' : '');
  }

  private withCollection(id: string, platform: string): SupportTopic {
    const audience = this.store.selectSnapshot(AppState.isUserBKV) ? '_BKV' : '_PKV';
    return { id, cmsId: COLLECTIONS[`${id}${platform}${audience}`] };
  }
}
