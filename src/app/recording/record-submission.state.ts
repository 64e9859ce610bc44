/*
 * Holds where the capture run stands and which of its slow parts are under way. Actions are the
 * way in and selectors the way out; each handler logs and then writes. The fields are independent:
 * a new step leaves both flags as they are, and only the reset touches all three.
 */
import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { Logger } from '../core/logging/logger';
import * as Record from './record-submission.actions';
import { RecordSubmissionStateModel } from './record-submission.model';

type Context = StateContext<RecordSubmissionStateModel>;

/**
 * Serves as default and as reset value, so a finished run leaves the same state as a fresh start.
 * It is shared, so it must not be mutated.
 */
const NO_RUN: RecordSubmissionStateModel = { isInPictureProcess: false, sendInProgress: false, currentProcessStep: 'undefined' };

/** One capture run: the recording page, its modal pages and the capture process agree on it here. Never stored. */
@State<RecordSubmissionStateModel>({ name: 'recordSubmission', defaults: NO_RUN })
@Injectable()
export class RecordSubmissionState {
  static readonly COMPONENT_NAME = 'RecordSubmissionState';

  private readonly logger = inject(Logger);

  @Selector() static isInPictureProcess(state: RecordSubmissionStateModel) {
    return state.isInPictureProcess;
  }
  @Selector() static sendInProgress(state: RecordSubmissionStateModel) {
    return state.sendInProgress;
  }
  @Selector() static currentProcessStep(state: RecordSubmissionStateModel) {
    return state.currentProcessStep;
  }

  /**
   * Patching creates a new state object and keeps the other fields.
   */
  @Action(Record.SetIsInPictureProcess) setIsInPictureProcess(context: Context, { inProgress }: Record.SetIsInPictureProcess) {
    this.logger.log(RecordSubmissionState.COMPONENT_NAME, 'setIsInPictureProcess', inProgress);
    context.patchState({ isInPictureProcess: inProgress });
  }
  @Action(Record.SetSendInProgress) setSendInProgress(context: Context, { inProgress }: Record.SetSendInProgress) {
    this.logger.log(RecordSubmissionState.COMPONENT_NAME, 'setSendInProgress', inProgress);
    context.patchState({ sendInProgress: inProgress });
  }
  /**
   * Takes any step after any other; the order is up to whoever dispatches.
   */
  @Action(Record.SetCurrentProcessStep) setCurrentProcessStep(context: Context, { currentProcessStep }: Record.SetCurrentProcessStep) {
    this.logger.log(RecordSubmissionState.COMPONENT_NAME, 'setCurrentProcessStep', currentProcessStep);
    context.patchState({ currentProcessStep });
  }
  @Action(Record.ResetRecordSubmissionState) reset(context: Context) {
    this.logger.log(RecordSubmissionState.COMPONENT_NAME, 'reset');
    // Replaces the whole slice, flags included, where the other handlers patch.
    context.setState(NO_RUN);
  }
}
