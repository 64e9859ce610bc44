/*
 * Holds a list of view beans in an NGXS store slice, together with the id of the current one and a
 * flag for outdated data. Actions change this state, and selectors find a bean by comparing ids at
 * the time of reading. Reading the underlying lists again sets the flag but leaves the beans in
 * place; clearing the cache empties the list and resets the flag.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext, createSelector } from '@ngxs/store';
import { AddDocuments } from '../lists/documents.actions';
import { AddSentServiceRequests } from '../lists/sent-service-requests.actions';
import * as ViewBeans from './service-request-view-beans.actions';
import { ServiceRequestViewBean } from './view-beans.model';

interface ServiceRequestViewBeanStateModel {
  viewBeans: ServiceRequestViewBean[];
  /** Empty for none. */
  currentServiceRequestViewBeanId: string;
  /** They may no longer say what the insurer knows: cleared when the next one is asked for. */
  isDirty: boolean;
}

type Context = StateContext<ServiceRequestViewBeanStateModel>;

/**
 * Serves both as the default and as the state after clearing, so handlers must build new arrays
 * and objects instead of changing it.
 */
const EMPTY: ServiceRequestViewBeanStateModel = { viewBeans: [], currentServiceRequestViewBeanId: '', isDirty: false };

/** Service requests that the user has looked at, and which of them the detail page shows. */
@State<ServiceRequestViewBeanStateModel>({ name: 'serviceRequestViewBeans', defaults: EMPTY })
@Injectable()
export class ServiceRequestViewBeanState {
  static readonly COMPONENT_NAME = 'ServiceRequestViewBeanState';

  @Selector() static isServiceRequestViewBeanCacheDirty(state: ServiceRequestViewBeanStateModel) {
    return state.isDirty;
  }
  @Selector() static allServiceRequestViewBeans(state: ServiceRequestViewBeanStateModel) {
    return state.viewBeans;
  }
  /**
   * Undefined when no bean has the current id. Of two with the same id, the one nearer the front
   * of the list is found.
   */
  @Selector() static currentServiceRequestViewBean(state: ServiceRequestViewBeanStateModel) {
    return state.viewBeans.find(({ id }) => id === state.currentServiceRequestViewBeanId);
  }
  static serviceRequestViewBeanWithId(wanted: string) {
    return createSelector([ServiceRequestViewBeanState.allServiceRequestViewBeans], (viewBeans: ServiceRequestViewBean[]) =>
      viewBeans.find(({ id }) => id === wanted),
    );
  }

  @Action(ViewBeans.AddServiceRequestViewBean)
  addViewBean(context: Context, { newServiceRequestViewBean: added }: ViewBeans.AddServiceRequestViewBean) {
    // isDirty is left alone: adding a bean to an outdated cache does not make the others fresh.
    context.patchState({ viewBeans: [...context.getState().viewBeans, added], currentServiceRequestViewBeanId: added.id });
  }
  @Action(ViewBeans.SetCurrentServiceRequestViewBean)
  setCurrent(context: Context, { serviceRequestViewBean }: ViewBeans.SetCurrentServiceRequestViewBean) {
    context.patchState({ currentServiceRequestViewBeanId: serviceRequestViewBean.id });
  }
  @Action(ViewBeans.ClearServiceRequestViewBeanCache) clearCache(context: Context) {
    // Replaces the whole slice, so the beans, the current id and isDirty are reset together.
    context.setState(EMPTY);
  }
  @Action(ViewBeans.RemoveServiceRequestViewBeanFromCache)
  removeFromCache(context: Context, { viewBeanId }: ViewBeans.RemoveServiceRequestViewBeanFromCache) {
    const { viewBeans, currentServiceRequestViewBeanId: current } = context.getState();
    // With A and B in the list and B current, removing A keeps B current, while removing B leaves
    // none.
    const currentServiceRequestViewBeanId = current === viewBeanId ? '' : current;
    context.patchState({ viewBeans: viewBeans.filter(({ id }) => id !== viewBeanId), currentServiceRequestViewBeanId });
  }
  /** View beans are made of these lists: when one of them changes, they are outdated without anybody having to say so. */
  @Action([ViewBeans.MarkServiceRequestViewBeanCacheAsDirty, AddSentServiceRequests, AddDocuments])
  markCacheAsDirty(context: Context) {
    context.patchState({ isDirty: true });
  }
}
