/*
 * Puts the target tab and the first action of the timeline into the store, then hands the change
 * of page to the routing handler.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { TIMELINE_ROUTE_URL } from '../../core/navigation/route-paths';
import { SetSelectedTabPageUrl } from '../../core/session-state/session.actions';
import { SetPostboxInfoActionAtStartup } from '../../postbox/entries/timeline-entries.actions';
import { PostboxInfoAction } from '../../postbox/entries/timeline-view.model';
import { RoutingHandlerService } from './routing-handler.service';

/** Leads from other pages to the timeline, which becomes the selected tab and begins with what the action names. */
@Injectable({ providedIn: 'root' })
export class TimelineOpenerService {
  private readonly store = inject(Store);
  private readonly routingHandler = inject(RoutingHandlerService);

  /**
   * `back` goes to `navigate` unchanged. With `replaceUrl` the timeline takes the place of the
   * present entry in the history, so the calling page does not stay behind it.
   */
  async open(action: PostboxInfoAction, back = false): Promise<void> {
    // Dispatched before the navigation begins; the result is not awaited.
    this.store.dispatch([new SetSelectedTabPageUrl(TIMELINE_ROUTE_URL), new SetPostboxInfoActionAtStartup(action)]);
    await this.routingHandler.navigate([TIMELINE_ROUTE_URL], { replaceUrl: true }, back);
  }
}
