/*
 * Holds the forecast in the store. Each action replaces one field through patchState and leaves
 * the other two alone, so the actions may come in any order and one that is not dispatched leaves
 * the old value in place. The selectors hand the fields out singly, so a reader of the text does
 * not depend on the explanation.
 */
import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { Logger } from '../../core/logging/logger';
import { SetExplanation, SetStateType, SetText } from './processing-time.actions';
import { ProcessingTimeStateModel } from './processing-time.model';

type Context = StateContext<ProcessingTimeStateModel>;

/** How long the insurer takes at present. It is read anew in each run. */
@State<ProcessingTimeStateModel>({
  name: 'processingTime',
  defaults: { text: '', explanation: undefined, stateType: 'OK' },
})
@Injectable()
export class ProcessingTimeState {
  static readonly COMPONENT_NAME = 'ProcessingTimeState';

  private readonly logger = inject(Logger);

  @Selector() static text(state: ProcessingTimeStateModel) {
    return state.text;
  }
  /**
   * Undefined until an article has been stored; readers must be able to show something without it.
   */
  @Selector() static explanation(state: ProcessingTimeStateModel) {
    return state.explanation;
  }
  /**
   * 'OK' before the first reading too, since that is the default.
   */
  @Selector() static stateType(state: ProcessingTimeStateModel) {
    return state.stateType;
  }

  @Action(SetText) setText(context: Context, { text }: SetText) {
    this.logger.log(ProcessingTimeState.COMPONENT_NAME, 'setText called with', text);
    context.patchState({ text });
  }
  @Action(SetExplanation) setExplanation(context: Context, { explanation }: SetExplanation) {
    this.logger.log(ProcessingTimeState.COMPONENT_NAME, 'setExplanation called with', explanation);
    context.patchState({ explanation });
  }
  @Action(SetStateType) setStateType(context: Context, { stateType }: SetStateType) {
    this.logger.log(ProcessingTimeState.COMPONENT_NAME, 'setStateType called with', stateType);
    context.patchState({ stateType });
  }
}
