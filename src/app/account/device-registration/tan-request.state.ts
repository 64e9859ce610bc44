import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { PersistenceService } from '../../core/storage/persistence.service';
import { LoadTanRequestState, ResetTanRequestState, SaveTanRequestState, SetTanValidUntil } from './tan-request.actions';

/** The code that was last e-mailed to register this device. */
export interface TanRequestStateModel {
  /** Milliseconds since 1970. */
  tanValidUntil?: number;
  /** To whom it was sent. Records of older versions do not say. */
  eMail?: string;
}

type Context = StateContext<TanRequestStateModel>;

const STORAGE_KEY = 'tanRequest';

/** Outlives the app: who looks for the code in the mail app may find this one started afresh. */
@State<TanRequestStateModel>({ name: STORAGE_KEY, defaults: {} })
@Injectable()
export class TanRequestState {
  static readonly COMPONENT_NAME = 'TanRequestState';

  private readonly persistence = inject(PersistenceService);

  @Selector() static tanValidUntil(state: TanRequestStateModel) {
    return state.tanValidUntil;
  }
  @Selector() static eMail(state: TanRequestStateModel) {
    return state.eMail;
  }

  @Action(SetTanValidUntil) setTanValidUntil(context: Context, { validUntil, eMail }: SetTanValidUntil) {
    context.setState({ tanValidUntil: validUntil, eMail });
    return context.dispatch(new SaveTanRequestState());
  }
  @Action(ResetTanRequestState) reset(context: Context) {
    context.setState({});
    return context.dispatch(new SaveTanRequestState());
  }
  @Action(SaveTanRequestState) save(context: Context) {
    void this.persistence.saveState(STORAGE_KEY, context.getState(), TanRequestState.COMPONENT_NAME);
  }
  @Action(LoadTanRequestState) async load(context: Context) {
    const record = await this.persistence.loadState<TanRequestStateModel>(STORAGE_KEY, TanRequestState.COMPONENT_NAME);
    if (record) {
      context.setState(record);
    }
  }
}
