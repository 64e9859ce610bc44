import { InjectionToken, Type } from '@angular/core';
import type { TabPath } from './tab-guards';

/** Loads the page of a path below "/tabs". */
export type TabPages = Partial<Record<TabPath, () => Promise<Type<unknown>>>>;

/** Each feature adds its pages here. A tab is shown as soon as it has its first page. */
export const tabPages: TabPages = {
  home: async () => (await import('../../health/home/home.page')).HomePage,
  timeline: async () => (await import('../../timeline/page/timeline.page')).TimelinePage,
  'timeline/document-overview': async () => (await import('../../postbox/letter/document-overview.page')).DocumentOverviewPage,
};

export const TAB_PAGES = new InjectionToken<TabPages>('TAB_PAGES', { providedIn: 'root', factory: () => tabPages });
