import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { PersistenceService } from '../../core/storage/persistence.service';
import { SaveUnlockCodeRequestState, SetUnlockCodeLocked } from './unlock-code-request.actions';

export interface UnlockCodeRequestStateModel {
  /** The last code was entered wrongly too often: the next request must ask for another one. */
  unlockCodeLocked: boolean;
}

type Context = StateContext<UnlockCodeRequestStateModel>;

const STORAGE_KEY = 'unlockCodeRequest';

/** Written after every change but never read back: the gateway knows whether a code can still be used. */
@State<UnlockCodeRequestStateModel>({ name: STORAGE_KEY, defaults: { unlockCodeLocked: false } })
@Injectable()
export class UnlockCodeRequestState {
  static readonly COMPONENT_NAME = 'UnlockCodeRequestState';

  private readonly persistence = inject(PersistenceService);

  @Selector() static unlockCodeLocked(state: UnlockCodeRequestStateModel) {
    return state.unlockCodeLocked;
  }

  @Action(SetUnlockCodeLocked) setUnlockCodeLocked(context: Context, { locked }: SetUnlockCodeLocked) {
    context.patchState({ unlockCodeLocked: locked });
    return context.dispatch(new SaveUnlockCodeRequestState());
  }
  @Action(SaveUnlockCodeRequestState) save(context: Context) {
    void this.persistence.saveState(STORAGE_KEY, context.getState(), UnlockCodeRequestState.COMPONENT_NAME);
  }
}
