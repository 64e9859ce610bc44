/*
 * Keeps a single flag in the store that tells whether a tapped push message takes over the
 * navigation. The action logs the new value and overwrites the old one, and the selector reads it.
 */
import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { Logger } from '../../core/logging/logger';
import { SetDeepLinkRequested } from './deep-link.actions';

export interface DeepLinkStateModel {
  /** A tapped push message is being turned into navigation: the login flows leave the navigation to it. */
  deepLinkRequested: boolean;
}

@State<DeepLinkStateModel>({ name: 'deepLink', defaults: { deepLinkRequested: false } })
@Injectable()
export class DeepLinkState {
  static readonly COMPONENT_NAME = 'DeepLinkState';

  private readonly logger = inject(Logger);

  @Selector() static deepLinkRequested(state: DeepLinkStateModel) {
    return state.deepLinkRequested;
  }

  @Action(SetDeepLinkRequested)
  setDeepLinkRequested(context: StateContext<DeepLinkStateModel>, { deepLinkRequested }: SetDeepLinkRequested) {
    this.logger.log(DeepLinkState.COMPONENT_NAME, 'SetDeepLinkRequested', deepLinkRequested);
    // Requests are not counted: one false takes back any number of earlier trues.
    context.patchState({ deepLinkRequested });
  }
}
