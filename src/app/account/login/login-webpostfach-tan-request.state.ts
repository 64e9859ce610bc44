import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { PersistenceService } from '../../core/storage/persistence.service';
import { SetTanValidUntil, WebpostfachResetTanRequestState, WebpostfachSaveTanRequestState } from './login-webpostfach-tan-request.actions';

/** The code that was last e-mailed for a login to the web mailbox. */
export interface LoginWebpostfachTanRequestStateModel {
  /** Milliseconds since 1970. */
  tanValidUntil?: number;
}

type Context = StateContext<LoginWebpostfachTanRequestStateModel>;

const STORAGE_KEY = 'loginWebpostfachTanRequest';

/** Written after every change but never read back: each start of the web mailbox asks for a new code. */
@State<LoginWebpostfachTanRequestStateModel>({ name: STORAGE_KEY, defaults: {} })
@Injectable()
export class LoginWebpostfachTanRequestState {
  static readonly COMPONENT_NAME = 'LoginWebpostfachTanRequestState';

  private readonly persistence = inject(PersistenceService);

  @Selector() static tanValidUntil(state: LoginWebpostfachTanRequestStateModel) {
    return state.tanValidUntil;
  }

  @Action(SetTanValidUntil) setTanValidUntil(context: Context, { validUntil }: SetTanValidUntil) {
    context.patchState({ tanValidUntil: validUntil });
    return context.dispatch(new WebpostfachSaveTanRequestState());
  }
  @Action(WebpostfachResetTanRequestState) reset(context: Context) {
    context.patchState({ tanValidUntil: undefined });
    return context.dispatch(new WebpostfachSaveTanRequestState());
  }
  @Action(WebpostfachSaveTanRequestState) save(context: Context) {
    void this.persistence.saveState(STORAGE_KEY, context.getState(), LoginWebpostfachTanRequestState.COMPONENT_NAME);
  }
}
