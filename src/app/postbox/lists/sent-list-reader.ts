import { inject } from '@angular/core';
import { Actions, Store, TypedSelector, ofActionDispatched } from '@ngxs/store';
import { Observable, combineLatest, filter, firstValueFrom } from 'rxjs';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { once } from '../../core/common/once';
import { answerDuring } from '../../core/data-owner/answer-during';
import { DataOwnerService, Visit } from '../../core/data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { AskForListsByHand, SetListFailed, SetLoadingInProgress } from '../entries/timeline-entries.actions';
import { PaperList } from '../entries/timeline-view.model';
import { askedAgainAfterFailure } from './failed-lists';

type ActionWithoutPayload = (new () => object) & { readonly type: string };

export interface SentList<Entry> {
  name: PaperList;
  /** Sets the trigger that asks for the list. */
  load: ActionWithoutPayload;
  /** Takes it back when the reading has ended. */
  stopLoad: ActionWithoutPayload;
  /** It is read as soon as all of them hold. */
  conditions: TypedSelector<boolean>[];
  /** Oldest first. */
  read(): Observable<Entry[]>;
  /** Takes it newest first. */
  replace: new (entries: Entry[]) => object;
  loadedAtStartup: TypedSelector<boolean>;
  setLoadedAtStartup: ActionWithoutPayload;
}

/** Keeps a list of what the person has sent to the insurer. Belongs into a field of the service that owns the list. */
export class SentListReader<Entry> {
  private readonly store = inject(Store);
  private readonly actions = inject(Actions);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly errorMessages = inject(ErrorMessageMapperService);
  private readonly toaster = inject(ToasterService);
  private isAskedAgain = false;
  /** Nobody else is told of a failure: the pages say themselves what is missing. */
  private isAskedByHand = false;

  constructor(private readonly list: SentList<Entry>) {}

  async initialize(): Promise<void> {
    await firstValueFrom(this.store.dispatch(new this.list.load()));
    this.watch();
  }

  private readonly watch = once(() => {
    this.actions.pipe(ofActionDispatched(this.list.load)).subscribe(() => (this.isAskedAgain = true));
    this.actions.pipe(ofActionDispatched(AskForListsByHand)).subscribe(() => (this.isAskedByHand = true));
    askedAgainAfterFailure(this.store, this.actions, this.list.name).subscribe(() => this.store.dispatch(new this.list.load()));
    combineLatest(this.list.conditions.map(condition => this.store.select(condition)))
      .pipe(filter(conditions => conditions.every(Boolean)))
      .subscribe(() => void this.read());
  });

  /**
   * Never fails. Whoever asks while a read is running may know of something newer, such as a submission that was sent
   * just now: the list is then read once more before the loading ends.
   */
  async read(): Promise<void> {
    const visit = this.dataOwner.startVisit();
    this.store.dispatch(new SetLoadingInProgress(true));
    do {
      this.isAskedAgain = false;
      await this.readOnce(visit);
    } while (this.isAskedAgain && visit.isCurrent());
    this.isAskedByHand = false;
    // After a logout the trigger stays set for whoever signs in next.
    if (visit.isCurrent()) {
      this.store.dispatch([new SetLoadingInProgress(false), new this.list.stopLoad()]);
    }
  }

  private async readOnce(visit: Visit): Promise<void> {
    this.store.dispatch(new SetListFailed(this.list.name, false));
    try {
      const entries = await answerDuring(visit, answerInTime(this.list.read()));
      this.store.dispatch(new this.list.replace([...entries].reverse()));
      if (!this.store.selectSnapshot(this.list.loadedAtStartup)) {
        this.store.dispatch(new this.list.setLoadedAtStartup());
      }
      this.toaster.withdrawToast(this.list.name);
    } catch (error) {
      if (visit.isCurrent()) {
        this.store.dispatch(new SetListFailed(this.list.name, true));
        if (this.isAskedByHand) {
          const text = this.errorMessages.getErrorMessageFor(error, ' (9)');
          this.store.dispatch(new ShowMessageAsToast(text, 'Error', undefined, this.list.name));
        }
      }
    }
  }
}
