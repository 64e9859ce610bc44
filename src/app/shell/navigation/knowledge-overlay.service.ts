import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { ShowMessage } from '../../core/messages/message.actions';
import { CardModalService } from '../../core/overlay/card-modal.service';
import { plainText } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';
import { TAB_PAGES } from '../tabs/tab-pages';
import { CalledFromRoutes } from './called-from-routes';

/** So long a second press of the phone's back button belongs to the first. */
const TIME_TO_LEAVE = 300;

/** Opens the insurance knowledge base above a page that stays, such as a question of the recording. */
@Injectable({ providedIn: 'root' })
export class KnowledgeOverlayService {
  private readonly store = inject(Store);
  private readonly tabPages = inject(TAB_PAGES);
  private readonly modals = inject(CardModalService);
  private readonly calledFrom = inject(CalledFromRoutes);

  /** One for each open page, which closes with it. The last one belongs to the topmost page. */
  private openPages: AbortController[] = [];
  private isLeaving = false;

  /** Done when it has closed, at the latest with the page below, which gives the signal. The title may hold mark-up. */
  async open(
    page: 'contract/overview-1x1' | 'contract/detail-1x1',
    pageBelow: AbortSignal,
    title: string = TEXTS.overview1x1.pageTitle,
  ): Promise<void> {
    const end = new AbortController();
    pageBelow.addEventListener('abort', () => end.abort());
    this.openPages = [...this.openPages, end];
    try {
      // By this its pages know that they are not on their own.
      await this.calledFrom.remember('page1x1');
      const component = await this.tabPages[page]();
      await this.modals.open({ component, name: plainText(title), isFullPage: true }, end.signal);
    } catch (error) {
      this.store.dispatch(new ShowMessage(error, true));
    } finally {
      this.openPages = this.openPages.filter(other => other !== end);
      if (this.openPages.length === 0) {
        this.calledFrom.clear('page1x1');
      }
    }
  }

  /** For the phone's back button. False when there is no such page. */
  closeTopmost(): boolean {
    const topmost = this.openPages.at(-1);
    if (topmost && !this.isLeaving) {
      this.isLeaving = true;
      setTimeout(() => (this.isLeaving = false), TIME_TO_LEAVE);
      topmost.abort();
      return true;
    }
    return this.isLeaving;
  }
}
