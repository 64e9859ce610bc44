/*
 * Holds submission view beans in an NGXS store slice, with the id of the current one and a flag
 * for outdated data. Handlers never alter a bean: they put changed copies into a new list, and
 * selectors find the current bean and its open receipt by id. Changes to the current bean go
 * through one helper, which passes it to a function that returns the new version. Picture
 * addresses can only be merged into pages that exist, so the pages of questions have to be set
 * before their pictures arrive.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext, createSelector } from '@ngxs/store';
import { AddDocuments } from '../lists/documents.actions';
import { AddSentSubmissions, SetUserInterventionOfSubmission } from '../lists/sent-submissions.actions';
import * as ViewBeans from './submission-view-beans.actions';
import { PageViewBean, ReceiptViewBean, SubmissionErrorViewBean, SubmissionViewBean } from './view-beans.model';

interface SubmissionViewBeanStateModel {
  viewBeans: SubmissionViewBean[];
  /** Empty for none. */
  currentSubmissionViewBeanId: string;
  /** They may no longer say what the insurer knows: cleared when the next one is asked for. */
  isDirty: boolean;
}

type Context = StateContext<SubmissionViewBeanStateModel>;

/**
 * Shared by the defaults and by clearing, so it must not be changed in place.
 */
const EMPTY: SubmissionViewBeanStateModel = { viewBeans: [], currentSubmissionViewBeanId: '', isDirty: false };

/** Submissions that the user has looked at, and which of them the detail pages show. */
@State<SubmissionViewBeanStateModel>({ name: 'submissionViewBeans', defaults: EMPTY })
@Injectable()
export class SubmissionViewBeanState {
  static readonly COMPONENT_NAME = 'SubmissionViewBeanState';

  @Selector() static isSubmissionViewBeanCacheDirty(state: SubmissionViewBeanStateModel) {
    return state.isDirty;
  }
  @Selector() static allSubmissionViewBeans(state: SubmissionViewBeanStateModel) {
    return state.viewBeans;
  }
  /**
   * Undefined when no bean has the current id. Beans with the same id are possible after adding;
   * the first in the list is found.
   */
  @Selector() static currentSubmissionViewBean(state: SubmissionViewBeanStateModel) {
    return state.viewBeans.find(({ id }) => id === state.currentSubmissionViewBeanId);
  }
  /**
   * Builds on the selector above, so it follows both a change of the current submission and a
   * change of its open receipt. Undefined if either is missing.
   */
  @Selector([SubmissionViewBeanState.currentSubmissionViewBean])
  static currentReceiptViewBeanOfCurrentSubmission(viewBean?: SubmissionViewBean) {
    return viewBean?.receipts.find(({ id }) => id === viewBean.currentReceiptViewBeanId);
  }
  /**
   * Each call creates a new selector, which depends on the list alone and not on which bean is
   * current.
   */
  static submissionViewBeanWithId(wanted: string) {
    return createSelector([SubmissionViewBeanState.allSubmissionViewBeans], (viewBeans: SubmissionViewBean[]) =>
      viewBeans.find(({ id }) => id === wanted),
    );
  }

  /**
   * Appends without looking for the same id, and leaves isDirty as it is.
   */
  @Action(ViewBeans.AddViewBean) addViewBean(context: Context, { newSubmissionViewBean }: ViewBeans.AddViewBean) {
    const { viewBeans } = context.getState();
    context.patchState({ viewBeans: [...viewBeans, newSubmissionViewBean], currentSubmissionViewBeanId: newSubmissionViewBean.id });
  }
  /** The open receipt stays open, and the questions are complete: somebody may be reading them. */
  @Action(ViewBeans.ReplaceViewBean) replaceViewBean(context: Context, { newSubmissionViewBean: newOne }: ViewBeans.ReplaceViewBean) {
    const { viewBeans } = context.getState();
    const former = viewBeans.find(({ id }) => id === newOne.id);
    // A bean that is not in the list has no former version, so its own value is kept.
    const { currentReceiptViewBeanId } = former ?? newOne;
    // The pages of questions are taken from the receipts of the new bean, not from those of the
    // former one.
    const viewBean = withPagesOfErrors({ ...newOne, currentReceiptViewBeanId });
    // Compares the object, not the id, so just the one that was found is replaced, and it keeps
    // its place in the list. Without a former one the bean is appended. The current id is not
    // patched, so subscribers never see a moment without the current bean.
    context.patchState({ viewBeans: former ? viewBeans.map(each => (each === former ? viewBean : each)) : [...viewBeans, viewBean] });
  }
  @Action(ViewBeans.SetCurrentSubmissionViewBean)
  setCurrentSubmissionViewBean(context: Context, { submissionViewBean }: ViewBeans.SetCurrentSubmissionViewBean) {
    context.patchState({ currentSubmissionViewBeanId: submissionViewBean.id });
  }
  @Action(ViewBeans.ClearSubmissionViewBeanCache) clearCache(context: Context) {
    // Replaces the whole slice, so isDirty is reset together with the list and the current id.
    context.setState(EMPTY);
  }
  @Action(ViewBeans.RemoveSubmissionViewBeanFromCache)
  removeFromCache(context: Context, { viewBeanId }: ViewBeans.RemoveSubmissionViewBeanFromCache) {
    const { viewBeans, currentSubmissionViewBeanId: current } = context.getState();
    // With B current, removing A keeps B, and removing B leaves none.
    const currentSubmissionViewBeanId = current === viewBeanId ? '' : current;
    context.patchState({ viewBeans: viewBeans.filter(({ id }) => id !== viewBeanId), currentSubmissionViewBeanId });
  }
  @Action(ViewBeans.DeleteToBeSentViewBean)
  deleteToBeSentViewBean(context: Context, { viewBeanId }: ViewBeans.DeleteToBeSentViewBean) {
    const viewBeans = context.getState().viewBeans.filter(({ id }) => id !== viewBeanId);
    // Unlike removing from the cache, this leaves no bean current, even if another one was shown.
    context.patchState({ viewBeans, currentSubmissionViewBeanId: '' });
  }
  /** View beans are made of these lists: when one of them changes, they are outdated without anybody having to say so. */
  @Action([ViewBeans.MarkSubmissionViewBeanCacheAsDirty, AddSentSubmissions, SetUserInterventionOfSubmission, AddDocuments])
  markCacheAsDirty(context: Context) {
    context.patchState({ isDirty: true });
  }
  /** On a page that is open, too: nobody answers or closes the same questions twice. */
  @Action(SetUserInterventionOfSubmission)
  setUserIntervention(context: Context, { submissionId, userIntervention, userInterventionDate }: SetUserInterventionOfSubmission) {
    // Looks at every bean, not just the current one, as the submission may be in the list without
    // being shown. The same action also runs markCacheAsDirty; the two patch different fields, so
    // their order does not matter.
    const decide = (viewBean: SubmissionViewBean) =>
      viewBean.id === submissionId ? { ...viewBean, userIntervention, userInterventionDate } : viewBean;
    context.patchState({ viewBeans: context.getState().viewBeans.map(decide) });
  }

  // The current view bean

  @Action(ViewBeans.SetCurrentReceiptOfCurrentSubmissionViewBean)
  setCurrentReceipt(context: Context, { receiptId }: ViewBeans.SetCurrentReceiptOfCurrentSubmissionViewBean) {
    changeCurrent(context, viewBean => ({ ...viewBean, currentReceiptViewBeanId: receiptId }));
  }
  @Action(ViewBeans.MergeImageFileURIsIntoPagesOfCurrentReceiptOfCurrentSubmissionViewBean)
  mergeImagesOfCurrentReceipt(
    context: Context,
    { fileURIs }: ViewBeans.MergeImageFileURIsIntoPagesOfCurrentReceiptOfCurrentSubmissionViewBean,
  ) {
    // While no receipt is open, the id matches none and the addresses are dropped.
    changeCurrent(context, viewBean => changeReceipt(viewBean, viewBean.currentReceiptViewBeanId, pages => withImages(pages, fileURIs)));
  }
  @Action(ViewBeans.MergeThumbnailFileURIsIntoPagesOfReceiptOfCurrentSubmissionViewBean)
  mergeThumbnailsOfReceipt(
    context: Context,
    { receiptId, thumbnailURIs }: ViewBeans.MergeThumbnailFileURIsIntoPagesOfReceiptOfCurrentSubmissionViewBean,
  ) {
    // Overwrites what was there: with fewer addresses than pages, the remaining pages end up with
    // an empty one even if they had one before.
    const withThumbnails = (pages: PageViewBean[]) =>
      pages.map((page, place) => ({ ...page, thumbnailImageFileUri: thumbnailURIs[place] ?? '' }));
    changeCurrent(context, viewBean => changeReceipt(viewBean, receiptId, withThumbnails));
  }
  @Action(ViewBeans.MergeImageFileURIsIntoPagesOfErrorOfCurrentSubmissionViewBean)
  mergeImagesOfError(context: Context, { errorId, fileURIs }: ViewBeans.MergeImageFileURIsIntoPagesOfErrorOfCurrentSubmissionViewBean) {
    // A question whose pages have not been set yet stays as it is. The addresses follow the order
    // of the question's own pages, not the places of these pages in their receipt.
    const merge = (error: SubmissionErrorViewBean) =>
      error.errorId === errorId && error.pages ? { ...error, pages: withImages(error.pages, fileURIs) } : error;
    changeCurrent(context, viewBean => ({ ...viewBean, submissionErrors: viewBean.submissionErrors?.map(merge) }));
  }
  /** Once only: pictures that were loaded for a question since then stay. */
  @Action(ViewBeans.SetErrorsOfCurrentSubmissionViewBean)
  setErrors(context: Context) {
    changeCurrent(context, withPagesOfErrors);
  }
}

/**
 * Applies a change to the bean with the current id and keeps the others as the same objects. If no
 * bean has that id, "change" is not called and nothing in the beans differs. "change" must return
 * a new bean instead of altering the one it gets.
 */
function changeCurrent(context: Context, change: (viewBean: SubmissionViewBean) => SubmissionViewBean): void {
  const { viewBeans, currentSubmissionViewBeanId: current } = context.getState();
  context.patchState({ viewBeans: viewBeans.map(viewBean => (viewBean.id === current ? change(viewBean) : viewBean)) });
}

function withPagesOfErrors(viewBean: SubmissionViewBean): SubmissionViewBean {
  // An empty list counts as filled, because ?? replaces only null and undefined. A question
  // without matching pages is thus settled after the first time, and calling this again changes no
  // pages.
  const complete = (error: SubmissionErrorViewBean) => ({ ...error, pages: error.pages ?? pagesOfError(error, viewBean.receipts) });
  return { ...viewBean, submissionErrors: viewBean.submissionErrors?.map(complete) };
}

/**
 * Leaves the bean's content as it was if the receipt is unknown or has no list of pages, so
 * callers need not check either.
 */
function changeReceipt(
  viewBean: SubmissionViewBean,
  receiptId: string,
  changePages: (pages: PageViewBean[]) => PageViewBean[],
): SubmissionViewBean {
  const change = (receipt: ReceiptViewBean) =>
    receipt.id === receiptId && receipt.pages ? { ...receipt, pages: changePages(receipt.pages) } : receipt;
  return { ...viewBean, receipts: viewBean.receipts.map(change) };
}

/**
 * For pages p1 and p2 and the addresses ['one'], p1 gets 'one' and p2 an empty text. The pages are
 * copied, which keeps pictures of a question out of the receipt that it shares pages with.
 */
function withImages(pages: PageViewBean[], fileURIs: string[]): PageViewBean[] {
  return pages.map((page, place) => ({ ...page, documentImageFileUri: fileURIs[place] ?? '' }));
}

/**
 * Searches all receipts, since a question names pages by id and not by receipt.
 */
function pagesOfError({ incorrectPages }: SubmissionErrorViewBean, receipts: ReceiptViewBean[]): PageViewBean[] {
  const pages = receipts.filter(({ hasPages }) => hasPages).flatMap(receipt => receipt.pages ?? []);
  // Filtering the pages, rather than looking up each id, gives the order of the receipts and each
  // page once: with p1, p2 and p3 in the receipts, ['p3', 'p1'] yields p1, p3. Ids that no page
  // has are left out.
  return pages.filter(({ id }) => incorrectPages.includes(id));
}
