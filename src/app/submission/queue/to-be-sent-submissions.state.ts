import { Injectable, Injector, inject } from '@angular/core';
import { Action, Selector, State, StateContext, Store, createSelector } from '@ngxs/store';
import { RenameDataOwner, SetDataOwner } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { formatDate } from '../../core/common/dates';
import { IdGeneratorService } from '../../core/common/id-generator.service';
import { PersistenceService } from '../../core/storage/persistence.service';
import { WriteQueue } from '../../core/storage/write-queue';
import { sortQueue } from '../stored-papers';
import { PageReferencesService } from '../unsent/page-references.service';
import { ToBeSentSubmission, ToBeSentSubmissionsStateModel } from './to-be-sent-submission.model';
import * as Queue from './to-be-sent-submissions.actions';

type Context = StateContext<ToBeSentSubmissionsStateModel>;
type ChangeQueue = (submissions: ToBeSentSubmission[]) => ToBeSentSubmission[];

export const TO_BE_SENT_SUBMISSIONS_KEY = 'toBeSentSubmissions';

/** Submissions on their way to the insurer. They leave the device's storage only when the insurer has them. */
@State<ToBeSentSubmissionsStateModel>({ name: TO_BE_SENT_SUBMISSIONS_KEY, defaults: { submissions: [] } })
@Injectable()
export class ToBeSentSubmissionsState {
  static readonly COMPONENT_NAME = 'ToBeSentSubmissionsState';

  private readonly injector = inject(Injector);
  private readonly idGenerator = inject(IdGeneratorService);
  private readonly persistence = inject(PersistenceService);
  private readonly storedChanges = new WriteQueue();
  private loaded = false;

  @Selector() static allSubmissions(state: ToBeSentSubmissionsStateModel) {
    return state.submissions;
  }
  @Selector() static waitingOwners(state: ToBeSentSubmissionsStateModel) {
    return state.submissions.map(({ dataOwner }) => dataOwner);
  }
  /** Those of the person who signed in last: the others' are neither shown nor sent. */
  @Selector([ToBeSentSubmissionsState.allSubmissions, AppState.dataOwner])
  static toBeSentSubmissions(submissions: ToBeSentSubmission[], owner: string | undefined) {
    return submissions.filter(({ dataOwner }) => !dataOwner || dataOwner === owner);
  }
  /** Whether new documents for a sent submission wait here: they are the answer to the insurer's questions about it. */
  static isBeingCorrected(submissionId: string) {
    return createSelector([ToBeSentSubmissionsState.toBeSentSubmissions], (queue: ToBeSentSubmission[]) =>
      queue.some(({ submission }) => submission.referenceSubmissionId === submissionId),
    );
  }

  /** The item becomes visible, and its upload starts, only when it is safely stored. */
  @Action(Queue.AddToBeSentSubmission) add(context: Context, { submission }: Queue.AddToBeSentSubmission) {
    const item: ToBeSentSubmission = {
      ...submission,
      sentState: 'UNSENT',
      sentDate: formatDate(new Date(), 'DD.MM.YYYY-HH:mm:ss'),
      id: this.idGenerator.generate(),
      dataOwner: this.injector.get(Store).selectSnapshot(AppState.dataOwner),
    };
    return this.storeThenChange(context, submissions => [...submissions, item]);
  }
  @Action(Queue.DiscardToBeSentSubmission) discard(context: Context, { toBeSentSubmissionId }: Queue.DiscardToBeSentSubmission) {
    return this.storeThenChange(context, submissions => submissions.filter(({ id }) => id !== toBeSentSubmissionId));
  }

  @Action(Queue.SwitchState) switchState(context: Context, { toBeSentSubmissionId, sentState }: Queue.SwitchState) {
    return this.changeItem(context, toBeSentSubmissionId, () => ({ sentState }));
  }
  @Action(Queue.IncrementRetrys) incrementRetrys(context: Context, { toBeSentSubmissionId }: Queue.IncrementRetrys) {
    return this.changeItem(context, toBeSentSubmissionId, ({ transmissionFailedCount }) => ({
      transmissionFailedCount: transmissionFailedCount + 1,
    }));
  }
  @Action(Queue.DeleteToBeSentSubmission) delete(context: Context, { toBeSentSubmissionId }: Queue.DeleteToBeSentSubmission) {
    return this.changeQueue(context, submissions => submissions.filter(({ id }) => id !== toBeSentSubmissionId));
  }

  @Action(Queue.SaveToBeSentSubmissionState) saveState(context: Context) {
    void this.persistence.saveState(TO_BE_SENT_SUBMISSIONS_KEY, context.getState(), ToBeSentSubmissionsState.COMPONENT_NAME);
  }

  /** A second start-up finds in memory what is stored, and what could not be stored. */
  @Action(Queue.LoadToBeSentSubmissionState) async loadState(context: Context) {
    if (this.loaded) {
      return;
    }
    const record = await this.persistence.loadState<ToBeSentSubmissionsStateModel>(
      TO_BE_SENT_SUBMISSIONS_KEY,
      ToBeSentSubmissionsState.COMPONENT_NAME,
      sortQueue,
    );
    this.loaded = true;
    if (record) {
      context.setState(record);
    }
  }

  @Action(Queue.RefreshPagesUrisOfToBeSentSubmissions) async refreshPagesUris(context: Context) {
    const pageReferences = this.injector.get(PageReferencesService);
    const receipts = context.getState().submissions.flatMap(({ unsentSubmission }) => unsentSubmission.unsentReceipts);
    const renew = await pageReferences.renew(receipts);
    context.setState({
      submissions: context.getState().submissions.map(item => ({
        ...item,
        unsentSubmission: { ...item.unsentSubmission, unsentReceipts: renew(item.unsentSubmission.unsentReceipts) },
      })),
    });
  }

  /** What waits without an owner belongs to whoever signs in next. */
  @Action(SetDataOwner) giveToOwner(context: Context, { dataOwner }: SetDataOwner) {
    return this.changeOwner(context, undefined, dataOwner);
  }
  @Action(RenameDataOwner) renameOwner(context: Context, { formerOwner, dataOwner }: RenameDataOwner) {
    return this.changeOwner(context, formerOwner, dataOwner);
  }

  private changeOwner(context: Context, formerOwner: string | undefined, dataOwner: string) {
    return this.changeQueue(context, submissions =>
      submissions.map(item => (item.dataOwner === formerOwner ? { ...item, dataOwner } : item)),
    );
  }

  private changeItem(context: Context, id: string, change: (item: ToBeSentSubmission) => Partial<ToBeSentSubmission>) {
    return this.changeQueue(context, submissions => submissions.map(item => (item.id === id ? { ...item, ...change(item) } : item)));
  }

  /**
   * Another change of the queue may have been written meanwhile; then the queue is written once more. Two of these
   * changes wait for each other: the later one would be written without the earlier one.
   */
  private storeThenChange(context: Context, change: ChangeQueue): Promise<void> {
    return this.storedChanges.add(async () => {
      let written: ToBeSentSubmissionsStateModel | undefined;
      try {
        while (written !== context.getState()) {
          const present = context.getState();
          await this.persistence.setItem(TO_BE_SENT_SUBMISSIONS_KEY, { submissions: change(present.submissions) });
          written = present;
        }
      } catch (error) {
        if (written) {
          // The storage has taken the change before it refused to write it once more.
          this.saveState(context);
        }
        throw error;
      }
      context.setState({ submissions: change(context.getState().submissions) });
    });
  }

  /** A queue that stays as it is is not written: it may hold many megabytes. */
  private changeQueue(context: Context, change: ChangeQueue) {
    const { submissions } = context.getState();
    const changed = change(submissions);
    if (changed.length === submissions.length && changed.every((item, index) => item === submissions[index])) {
      return undefined;
    }
    context.setState({ submissions: changed });
    return context.dispatch(new Queue.SaveToBeSentSubmissionState());
  }
}
