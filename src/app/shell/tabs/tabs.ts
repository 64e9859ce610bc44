/*
 * Describes the entries of the tab bar as plain constants, with each path taken from the shared
 * route constants so that a tab and the navigation code cannot drift apart.
 */
import * as RoutePaths from '../../core/navigation/route-paths';
import { TourStepName } from '../../ui/tour/tour.model';

/** A tab with pages of its own. */
export interface Tab {
  /** First part of its pages' paths below "/tabs". */
  name: 'home' | 'timeline' | 'contract' | 'health';
  path: string;
  /**
   * A dotted text key, not the wording itself. Its last part need not match the name: the home tab
   * has "entryTitle" and the timeline tab "postboxTitle".
   */
  label: string;
  icon: string;
  trackingName: string;
  /** The guided tour explains it. */
  tourStep?: TourStepName;
}

export const HOME_TAB: Tab = {
  name: 'home',
  path: RoutePaths.HOME_ROUTE_URL,
  label: 'tabbar.entryTitle',
  icon: 'house',
  trackingName: 'tabbar.HomePage',
};
export const TIMELINE_TAB: Tab = {
  name: 'timeline',
  path: RoutePaths.TIMELINE_ROUTE_URL,
  label: 'tabbar.postboxTitle',
  icon: 'tray',
  trackingName: 'tabbar.TimelinePage',
};
export const CONTRACT_TAB: Tab = {
  name: 'contract',
  path: RoutePaths.CONTRACT_ROUTE_URL,
  label: 'tabbar.contractTitle',
  icon: 'shield-check',
  trackingName: 'tabbar.MainContractPage',
  tourStep: 'contractPageTabStep',
};
/**
 * Carries a tour step, as the contract tab does; home and timeline leave it out.
 */
export const HEALTH_TAB: Tab = {
  name: 'health',
  path: RoutePaths.HEALTH_ROUTE_URL,
  label: 'tabbar.healthTitle',
  icon: 'heartbeat',
  trackingName: 'tabbar.HealthPage',
  tourStep: 'healthPageTabStep',
};
