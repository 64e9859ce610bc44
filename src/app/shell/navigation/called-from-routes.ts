import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import * as Session from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import * as RoutePaths from '../../core/navigation/route-paths';
import { PageNavigator } from './page-navigator';

/** Pages that return to the place from which they were opened. */
const CALLED_PAGES = {
  page1x1: { route: SessionState.page1x1CalledFrom, SetRoute: Session.Set1x1PageCalledFrom },
  contactPage: { route: SessionState.contactPageCalledFrom, SetRoute: Session.SetContactPageCalledFrom },
  faqPage: { route: SessionState.faqPageCalledFrom, SetRoute: Session.SetFaqPageCalledFrom },
  menuPage: { route: SessionState.menuPageCalledFrom, SetRoute: Session.SetMenuPageCalledFrom },
  forecastPage: { route: SessionState.forecastPageCalledFrom, SetRoute: Session.SetForecastPageCalledFrom },
  helpPage: { route: SessionState.helpPageCalledFrom, SetRoute: Session.SetHelpPageCalledFrom },
};

export type CalledPage = keyof typeof CALLED_PAGES;

/** Where these pages stand themselves. */
const OWN_ROUTES: Partial<Record<CalledPage, readonly string[]>> = {
  contactPage: [RoutePaths.SUPPORT_CONTACT_ROUTE_URL, RoutePaths.SUPPORT_CONTACT2_ROUTE_URL, RoutePaths.SUPPORT_CONTACT_FORM_ROUTE_URL],
  faqPage: [RoutePaths.SUPPORT_FAQ_ROUTE_URL],
  menuPage: [RoutePaths.SUPPORT_FAQ_ROUTE_URL],
  helpPage: [RoutePaths.SUPPORT_HELP_ROUTE_URL],
};

/** Remembers in the session state where such a page was opened. */
@Injectable({ providedIn: 'root' })
export class CalledFromRoutes {
  private readonly store = inject(Store);
  private readonly navigator = inject(PageNavigator);

  /**
   * To be called before the navigation to the page begins. When somebody taps twice, the page is there by the second time,
   * and must not return to itself.
   */
  async remember(page: CalledPage): Promise<void> {
    const route = (await this.navigator.getCurrentRoute()) ?? '';
    if (!OWN_ROUTES[page]?.includes(route)) {
      this.set(page, route);
    }
  }

  clear(page: CalledPage): void {
    this.set(page, '');
  }

  /** The remembered route, which is forgotten with this; nothing when none is set. */
  take(page: CalledPage): string | undefined {
    const route = this.store.selectSnapshot(CALLED_PAGES[page].route);
    if (route) {
      this.clear(page);
    }
    return route || undefined;
  }

  private set(page: CalledPage, route: string): void {
    this.store.dispatch(new CALLED_PAGES[page].SetRoute(route));
  }
}
