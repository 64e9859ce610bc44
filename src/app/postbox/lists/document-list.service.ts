import { Injectable, inject } from '@angular/core';
import { Actions, Store } from '@ngxs/store';
import { combineLatest, filter, firstValueFrom } from 'rxjs';
import { DocumentAdapterPrivateService } from '../../backend/documents/document-adapter.service';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { once } from '../../core/common/once';
import { answerDuring } from '../../core/data-owner/answer-during';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { Logger } from '../../core/logging/logger';
import { LoadDocuments, StopLoadDocuments } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { UserState } from '../../core/user-state/user.state';
import { SetDocumentsLoadedAtStartup, SetListFailed } from '../entries/timeline-entries.actions';
import { TimelineViewModelState } from '../entries/timeline-view-model.state';
import { AddDocuments } from './documents.actions';
import { askedAgainAfterFailure } from './failed-lists';

const TIME_TO_NEXT_ATTEMPT = 60_000;

/** Keeps the list of received letters up to date, for people who may see them. */
@Injectable({ providedIn: 'root' })
export class DocumentListService {
  static readonly COMPONENT_NAME = 'DocumentListService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly actions = inject(Actions);
  private readonly adapter = inject(DocumentAdapterPrivateService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly errorMessages = inject(ErrorMessageMapperService);

  private nextAttempt?: ReturnType<typeof setTimeout>;
  private lastRead = 0;
  private lastAnswered = 0;

  async initialize(): Promise<void> {
    await firstValueFrom(this.store.dispatch(new LoadDocuments()));
    this.watch();
  }

  private readonly watch = once(() => {
    combineLatest([
      this.store.select(SessionState.userLoggedIn),
      this.store.select(SessionState.loadDocuments),
      this.store.select(UserState.authLevel2),
    ])
      .pipe(filter(conditions => conditions.every(Boolean)))
      .subscribe(() => {
        // Taken back before the answer is there: who asks again meanwhile may know of a newer letter, and the list is read once more.
        this.store.dispatch(new StopLoadDocuments());
        void this.readDocuments();
      });
    askedAgainAfterFailure(this.store, this.actions, 'documents').subscribe(() => this.store.dispatch(new LoadDocuments()));
  });

  /** Never fails. Nobody is told of a failure: the list is read again after a while. */
  async readDocuments(): Promise<void> {
    const visit = this.dataOwner.startVisit();
    const read = ++this.lastRead;
    clearTimeout(this.nextAttempt);
    this.store.dispatch(new SetListFailed('documents', false));
    try {
      const documents = await answerDuring(visit, answerInTime(this.adapter.readCustomerDocuments()));
      // An answer that a later one has overtaken would show letters as unread again.
      if (read > this.lastAnswered) {
        this.lastAnswered = read;
        this.store.dispatch(new AddDocuments(documents));
      }
      if (!this.store.selectSnapshot(TimelineViewModelState.documentsLoadedAtStartup)) {
        this.store.dispatch(new SetDocumentsLoadedAtStartup());
      }
    } catch (error) {
      // After a logout there is nothing to do: the next login reads the list anyway.
      if (visit.isCurrent()) {
        this.store.dispatch(new SetListFailed('documents', true));
        this.logger.error(DocumentListService.COMPONENT_NAME, this.errorMessages.getErrorMessageFor(error));
        this.tryAgainLater();
      }
    }
  }

  private tryAgainLater(): void {
    clearTimeout(this.nextAttempt);
    this.nextAttempt = setTimeout(() => this.store.dispatch(new LoadDocuments()), TIME_TO_NEXT_ATTEMPT);
  }
}
