/*
 * Holds the service requests in the NGXS store: an action replaces the list as a whole, and a
 * selector hands it to readers, empty until the first action arrives.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { ServiceRequest } from '../../backend/submission/service-request.model';
import { AddSentServiceRequests } from './sent-service-requests.actions';

interface SentServiceRequestStateModel {
  serviceRequests: ServiceRequest[];
}

/** Requested certificates and changes, newest first. */
@State<SentServiceRequestStateModel>({ name: 'sentServiceRequests', defaults: { serviceRequests: [] } })
@Injectable()
export class SentServiceRequestState {
  static readonly COMPONENT_NAME = 'SentServiceRequestState';

  @Selector() static serviceRequests(state: SentServiceRequestStateModel) {
    return state.serviceRequests;
  }

  @Action(AddSentServiceRequests)
  addSentServiceRequests(context: StateContext<SentServiceRequestStateModel>, { serviceRequests }: AddSentServiceRequests) {
    // Nothing is merged with the earlier list, so the action has to carry all requests, also those
    // already known.
    context.patchState({ serviceRequests });
  }
}
