import { InjectionToken, Type } from '@angular/core';
import type { TabPath } from './tab-guards';

/** Loads the page of a path below "/tabs". */
export type TabPages = Readonly<Record<TabPath, () => Promise<Type<unknown>>>>;

/** `app.tab-pages.ts` lists them. */
export const TAB_PAGES = new InjectionToken<TabPages>('TAB_PAGES');
