/*
 * Keeps the submissions in the NGXS store. One action replaces the list as a whole, the other
 * changes the decision within a single entry, so a decision set here lasts until the next list
 * overwrites it.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { Submission } from '../../backend/submission/submission.model';
import { AddSentSubmissions, SetUserInterventionOfSubmission } from './sent-submissions.actions';

interface SentSubmissionsStateModel {
  submissions: Submission[];
}

type Context = StateContext<SentSubmissionsStateModel>;

/** What the insurer has received, newest first. */
@State<SentSubmissionsStateModel>({ name: 'sentSubmissions', defaults: { submissions: [] } })
@Injectable()
export class SentSubmissionsState {
  static readonly COMPONENT_NAME = 'SentSubmissionsState';

  @Selector() static submissions(state: SentSubmissionsStateModel) {
    return state.submissions;
  }

  @Action(AddSentSubmissions) addSentSubmissions(context: Context, { submissions }: AddSentSubmissions) {
    context.patchState({ submissions });
  }

  @Action(SetUserInterventionOfSubmission)
  setUserIntervention(context: Context, { submissionId, userIntervention, userInterventionDate }: SetUserInterventionOfSubmission) {
    // Only the matching entry is copied, as state must not be changed in place; the others stay
    // the same objects. An unknown id changes no entry, and undefined values clear the decision.
    const decide = (submission: Submission) =>
      submission.submissionId === submissionId ? { ...submission, userIntervention, userInterventionDate } : submission;
    context.patchState({ submissions: context.getState().submissions.map(decide) });
  }
}
