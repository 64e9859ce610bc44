/*
 * Sets up a `SentListReader` for submissions and passes the calls on to it. The reader gets the
 * actions, selectors and the backend call it works with; the list itself ends up in the store by
 * way of `AddSentSubmissions`, not in this service.
 */
import { Injectable, inject } from '@angular/core';
import { SubmissionAdapterService } from '../../backend/submission/submission-adapter.service';
import { Submission } from '../../backend/submission/submission.model';
import { LoadSubmissions, StopLoadSubmissions } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { SetSubmissionsLoadedAtStartup } from '../entries/timeline-entries.actions';
import { TimelineViewModelState } from '../entries/timeline-view-model.state';
import { SentListReader } from './sent-list-reader';
import { AddSentSubmissions } from './sent-submissions.actions';

/** Keeps the list of sent submissions up to date. */
@Injectable({ providedIn: 'root' })
export class SubmissionListService {
  static readonly COMPONENT_NAME = 'SubmissionListService';

  private readonly adapter = inject(SubmissionAdapterService);
  /**
   * Both conditions matter: `loadSubmissions` may be set while nobody is logged in, and then there
   * is nobody to read for.
   */
  private readonly list = new SentListReader<Submission>({
    name: 'submissions',
    load: LoadSubmissions,
    stopLoad: StopLoadSubmissions,
    conditions: [SessionState.userLoggedIn, SessionState.loadSubmissions],
    // A function, so that the backend is called anew at each read and not once when the service is
    // created.
    read: () => this.adapter.readSubmissionForTenant(),
    replace: AddSentSubmissions,
    loadedAtStartup: TimelineViewModelState.submissionsLoadedAtStartup,
    setLoadedAtStartup: SetSubmissionsLoadedAtStartup,
  });

  initialize(): Promise<void> {
    return this.list.initialize();
  }

  readSubmissions(): Promise<void> {
    return this.list.read();
  }
}
