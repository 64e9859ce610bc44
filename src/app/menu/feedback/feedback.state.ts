/*
 * Keeps the feedback form in the store, in the shape the form plugin works with, so that the page
 * and the sending service share the same values. The page resets it with a score, the scale writes
 * single scores, and the service reads the model when sending.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { FormState, untouchedForm, withValues } from '../../core/forms/form-state.model';
import { ResetFeedbackForm, SetNPSInFeedbackForm } from './feedback.actions';

/** What somebody thinks of the app, while it is being written. */
export interface Feedback {
  /** From 1, unsatisfied, to 10. */
  feedbackScore: number;
  feedbackText: string;
  /** The part of the app that it is about. */
  feedbackScope: string;
  /** Without it the feedback is anonymous. */
  allowContact: boolean;
}

export interface FeedbackStateModel {
  feedbackForm: FormState<Feedback>;
}

type Context = StateContext<FeedbackStateModel>;

/**
 * Applies until the first reset, which brings its own score.
 */
const BEST_SCORE = 10;

function emptyForm(feedbackScore: number): FormState<Feedback> {
  return untouchedForm({ feedbackScore, feedbackText: '', feedbackScope: '', allowContact: false });
}

@State<FeedbackStateModel>({ name: 'feedback', defaults: { feedbackForm: emptyForm(BEST_SCORE) } })
@Injectable()
export class FeedbackState {
  static readonly COMPONENT_NAME = 'FeedbackState';

  @Selector() static feedbackForm(state: FeedbackStateModel) {
    return state.feedbackForm;
  }
  @Selector() static feedbackFormModel(state: FeedbackStateModel) {
    return state.feedbackForm.model;
  }

  /**
   * Hands over the current form along with the new score, so text and topic need not be repeated
   * by the caller.
   */
  @Action(SetNPSInFeedbackForm) setScore(context: Context, { value }: SetNPSInFeedbackForm) {
    context.patchState({ feedbackForm: withValues(context.getState().feedbackForm, { feedbackScore: value }) });
  }
  /**
   * Replaces the whole state, which has no other key. A preset value of 5 gives score 5, empty
   * texts and no consent to contact.
   */
  @Action(ResetFeedbackForm) reset(context: Context, { presetValue }: ResetFeedbackForm) {
    context.setState({ feedbackForm: emptyForm(presetValue) });
  }
}
