/*
 * Holds the timeline as one flat list: the cards of the send queue in front, below them
 * submissions, service requests and letters together, newest first. Four actions each rebuild the
 * cards of one kind and carry the others over unchanged, so a change in one list never loses the
 * rest. Text, links and height are worked out while a card is built, with the line lengths in the
 * state at that moment. The selectors read this list or single fields, and the remaining actions
 * patch one field each.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { submissionHasUnhandledError } from '../rules/submission-rules';
import * as create from './rules/create-entries';
import * as entryRules from './rules/entry-rules';
import * as Timeline from './timeline-entries.actions';
import { TimelineViewEntry, TimelineViewModelStateModel } from './timeline-view.model';

type Context = StateContext<TimelineViewModelStateModel>;

/** The cards of the timeline in their order, and what its page remembers. All that a card shows is worked out once. */
@State<TimelineViewModelStateModel>({
  name: 'timelineViewModel',
  defaults: {
    timelineViewEntries: [],
    scrollPosition: 0,
    isLoading: false,
    hideVirtualScroll: false,
    doNotRefreshVirtualScrollForNextTick: false,
    submissionsLoadedAtStartup: false,
    serviceRequestsLoadedAtStartup: false,
    documentsLoadedAtStartup: false,
    failedLists: [],
    lineLengthTitle: 23,
    lineLengthState: 36,
  },
})
@Injectable()
export class TimelineViewModelState {
  static readonly COMPONENT_NAME = 'TimelineViewModelState';

  @Selector() static entries(state: TimelineViewModelStateModel) {
    return state.timelineViewEntries;
  }
  /** Nothing while a list is being read. */
  @Selector() static hasEntries(state: TimelineViewModelStateModel) {
    // Undefined means "not known yet" and false means "known to be empty"; while loading, even
    // entries that are already there are not reported.
    return state.isLoading ? undefined : state.timelineViewEntries.length > 0;
  }
  /**
   * Depends on the entries alone, so a patch of the scroll position or of a flag does not make it
   * run again.
   */
  @Selector([TimelineViewModelState.entries])
  static documentEntries(entries: TimelineViewEntry[]) {
    // Entries without a document yield an empty array, which flatMap drops; the order of the
    // timeline is kept.
    return entries.flatMap(({ document }) => document ?? []);
  }
  /** Submissions with questions, other unread changes, unread letters, and the sum of all three. */
  @Selector([TimelineViewModelState.entries])
  static getNumberOfErrorsAndUnreadDocuments(entries: TimelineViewEntry[]): [number, number, number, number] {
    const errors = entries.filter(({ submission }) => submissionHasUnhandledError(submission)).length;
    // A submission that is unread and also has an open question is counted above and must be left
    // out here, or the sum would hold it twice. Letters do not get in either, as isUnreadEntry
    // looks only at submissions and service requests.
    const unread = entries.filter(entry => entryRules.isUnreadEntry(entry) && !submissionHasUnhandledError(entry.submission)).length;
    // The comparison with false is strict because entries without a document, and letters without
    // the flag, give undefined and must not count.
    const unreadDocuments = entries.filter(({ document }) => document?.gelesen === false).length;
    return [errors, unread, unreadDocuments, errors + unread + unreadDocuments];
  }
  @Selector() static scrollPosition(state: TimelineViewModelStateModel) {
    return state.scrollPosition;
  }
  @Selector() static isLoading(state: TimelineViewModelStateModel) {
    return state.isLoading;
  }
  @Selector() static hideVirtualScroll(state: TimelineViewModelStateModel) {
    return state.hideVirtualScroll;
  }
  @Selector() static doNotRefreshVirtualScrollForNextTick(state: TimelineViewModelStateModel) {
    return state.doNotRefreshVirtualScrollForNextTick;
  }
  @Selector() static submissionsLoadedAtStartup(state: TimelineViewModelStateModel) {
    return state.submissionsLoadedAtStartup;
  }
  @Selector() static serviceRequestsLoadedAtStartup(state: TimelineViewModelStateModel) {
    return state.serviceRequestsLoadedAtStartup;
  }
  @Selector() static documentsLoadedAtStartup(state: TimelineViewModelStateModel) {
    return state.documentsLoadedAtStartup;
  }
  @Selector() static failedLists(state: TimelineViewModelStateModel) {
    return state.failedLists;
  }
  @Selector() static postboxInfoActionAtStartup(state: TimelineViewModelStateModel) {
    // Covers both a view that was never set and one taken back by an action without a value.
    return state.postboxInfoActionAtStartup ?? 'general';
  }

  // The four kinds of entries

  @Action(Timeline.ReplaceToBeSentSubmissionsInTimeline)
  replaceToBeSentSubmissionsInTimeline(context: Context, { toBeSentSubmissions }: Timeline.ReplaceToBeSentSubmissionsInTimeline) {
    const state = context.getState();
    const others = state.timelineViewEntries.filter(entry => !entryRules.isToBeSentSubmissionEntry(entry));
    // Nothing is sorted here: the order within the queue comes from createToBeSentEntries, and the
    // rest keeps the order it had.
    context.patchState({ timelineViewEntries: [...create.createToBeSentEntries(toBeSentSubmissions, state), ...others] });
  }

  @Action(Timeline.ReplaceSentSubmissionsInTimeline)
  replaceSentSubmissionsInTimeline(context: Context, { submissions, documents }: Timeline.ReplaceSentSubmissionsInTimeline) {
    // The state is handed on to the creating functions because it holds the line lengths that the
    // height of a card depends on.
    const state = context.getState();
    const entries = submissions.map(submission => create.createSentSubmissionEntry(submission, documents, state));
    // Entries of the same second keep the order of the arguments, so submissions go above whatever
    // is already there.
    this.replaceBelowQueue(context, entryRules.isSentSubmissionEntry, others => entryRules.mergeAndSort(entries, others));
  }

  @Action(Timeline.ReplaceSentServiceRequestsInTimeline)
  replaceSentServiceRequestsInTimeline(context: Context, { serviceRequests, documents }: Timeline.ReplaceSentServiceRequestsInTimeline) {
    const state = context.getState();
    const entries = serviceRequests.map(request => create.createServiceRequestEntry(request, documents, state));
    // Requests also go in front on a tie. They stand above submissions of the same second because
    // they are replaced after them; dispatching the two actions the other way round would turn
    // that order.
    this.replaceBelowQueue(context, entryRules.isSentServiceRequestEntry, others => entryRules.mergeAndSort(entries, others));
  }

  @Action(Timeline.ReplaceDocumentsInTimeline)
  replaceDocumentsInTimeline(context: Context, { documents, submissions, serviceRequests }: Timeline.ReplaceDocumentsInTimeline) {
    const state = context.getState();
    const entries = documents.map(document => create.createDocumentEntry(document, submissions, serviceRequests, state));
    // Here the others come first, so letters stand below submissions and requests of the same
    // second, whichever action ran last.
    this.replaceBelowQueue(context, entryRules.isDocumentEntry, others => entryRules.mergeAndSort(others, entries));
  }

  /**
   * Shared by the three kinds below the queue. The merge function receives the entries that are
   * neither queued nor of the replaced kind, and its result becomes the whole part below the
   * queue.
   */
  private replaceBelowQueue(
    context: Context,
    isReplaced: (entry: TimelineViewEntry) => boolean,
    merge: (others: TimelineViewEntry[]) => TimelineViewEntry[],
  ): void {
    const { timelineViewEntries } = context.getState();
    // The queue is set aside before merging, because sorting by date would mix its cards with the
    // others.
    const queue = timelineViewEntries.filter(entryRules.isToBeSentSubmissionEntry);
    const others = timelineViewEntries.filter(entry => !entryRules.isToBeSentSubmissionEntry(entry) && !isReplaced(entry));
    context.patchState({ timelineViewEntries: [...queue, ...merge(others)] });
  }

  // What the page remembers

  @Action(Timeline.SetScrollPosition) setScrollPosition(context: Context, { scrollPosition }: Timeline.SetScrollPosition) {
    context.patchState({ scrollPosition });
  }
  /**
   * A plain flag and not a counter: with two readings under way, the last action dispatched
   * decides.
   */
  @Action(Timeline.SetLoadingInProgress) setLoadingInProgress(context: Context, { inProgress }: Timeline.SetLoadingInProgress) {
    context.patchState({ isLoading: inProgress });
  }
  @Action(Timeline.HideVirtualScroll) hideVirtualScroll(context: Context) {
    context.patchState({ hideVirtualScroll: true });
  }
  @Action(Timeline.ShowVirtualScroll) showVirtualScroll(context: Context) {
    context.patchState({ hideVirtualScroll: false });
  }
  @Action(Timeline.SetDoNotRefreshVirtualScrollForNextTick) setDoNotRefreshVirtualScrollForNextTick(context: Context) {
    context.patchState({ doNotRefreshVirtualScrollForNextTick: true });
  }
  /**
   * Replacing entries does not clear the flag; within this state only this action does.
   */
  @Action(Timeline.UnSetDoNotRefreshVirtualScrollForNextTick) unSetDoNotRefreshVirtualScrollForNextTick(context: Context) {
    context.patchState({ doNotRefreshVirtualScrollForNextTick: false });
  }
  /**
   * This flag and the two that follow are only ever set to true here; no action turns them back.
   */
  @Action(Timeline.SetSubmissionsLoadedAtStartup) setSubmissionsLoadedAtStartup(context: Context) {
    context.patchState({ submissionsLoadedAtStartup: true });
  }
  @Action(Timeline.SetServiceRequestsLoadedAtStartup) setServiceRequestsLoadedAtStartup(context: Context) {
    context.patchState({ serviceRequestsLoadedAtStartup: true });
  }
  @Action(Timeline.SetDocumentsLoadedAtStartup) setDocumentsLoadedAtStartup(context: Context) {
    context.patchState({ documentsLoadedAtStartup: true });
  }
  @Action(Timeline.SetListFailed) setListFailed(context: Context, { list, hasFailed }: Timeline.SetListFailed) {
    // The list is taken out first, so a repeated failure does not enter it twice. With A and B
    // failed, another failure of A gives B, A; a success of A gives B.
    const others = context.getState().failedLists.filter(failed => failed !== list);
    context.patchState({ failedLists: hasFailed ? [...others, list] : others });
  }
  @Action(Timeline.SetPostboxInfoActionAtStartup) setPostboxInfoActionAtStartup(
    context: Context,
    { action }: Timeline.SetPostboxInfoActionAtStartup,
  ) {
    context.patchState({ postboxInfoActionAtStartup: action });
  }
  /**
   * Counts for the titles of letters. Cards already built keep their height, so the length has to
   * be set before the action that builds them.
   */
  @Action(Timeline.SetLineLengthTitle) setLineLengthTitle(context: Context, { length }: Timeline.SetLineLengthTitle) {
    context.patchState({ lineLengthTitle: length });
  }
  /**
   * Counts for the states of submissions and service requests, and likewise only for cards built
   * afterwards.
   */
  @Action(Timeline.SetLineLengthState) setLineLengthState(context: Context, { length }: Timeline.SetLineLengthState) {
    context.patchState({ lineLengthState: length });
  }
}
