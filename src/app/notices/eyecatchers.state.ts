/*
 * Keeps a queue of notices and, apart from it, a list of hidden ids. Hiding leaves the notice in
 * the queue, and the selectors filter it out when they are read. Actions that change either list
 * go through `change`, which patches the state first and then dispatches the save, so that the
 * save reads the new values. Loading replaces the state with the stored record, if there is one.
 */
import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { PersistenceService } from '../core/storage/persistence.service';
import * as Eyecatchers from './eyecatchers.actions';
import {
  Eyecatcher,
  EyecatchersStateModel,
  idFirstTimeDocumentMergeInfoRead,
  idFirstTimeFiltersInfoRead,
  idFirstTimeTakePictureInfoRead,
} from './eyecatchers.model';

type Context = StateContext<EyecatchersStateModel>;

/**
 * Names both the state slice and the storage entry. With another value, entries that are already
 * stored would no longer be found.
 */
const STORAGE_KEY = 'eyecatchers';

/**
 * Serves as the initial state and as the base for `load`, so its arrays must not be changed in
 * place. The actions below build new ones.
 */
const NO_NOTICES: EyecatchersStateModel = { eyecatchers: [], hiddenEyecatchers: [] };

/** The notices that wait to be shown, and what the user does not want to see again. */
@State<EyecatchersStateModel>({ name: STORAGE_KEY, defaults: NO_NOTICES })
@Injectable()
export class EyecatchersState {
  static readonly COMPONENT_NAME = 'EyecatchersState';

  private readonly persistence = inject(PersistenceService);

  /**
   * A hidden id counts only while the notice has `canHide`. With a and b queued and both ids
   * hidden, b still shows if its `canHide` is false.
   */
  @Selector() static getEyecatchers({ eyecatchers, hiddenEyecatchers }: EyecatchersStateModel): Eyecatcher[] {
    return eyecatchers.filter(({ canHide, id }) => !canHide || !hiddenEyecatchers.includes(id));
  }
  @Selector([EyecatchersState.getEyecatchers]) static showEyecatchers(eyecatchers: Eyecatcher[]): boolean {
    return eyecatchers.length > 0;
  }
  @Selector() static getEyecatcherClosed({ eyecatcherClosed }: EyecatchersStateModel) {
    return eyecatcherClosed;
  }
  /**
   * Looks at the hidden ids and not at the queue, so it can be true for a hint that was never
   * added as a notice.
   */
  @Selector() static isFirstTimeTakePictureInfoRead({ hiddenEyecatchers }: EyecatchersStateModel): boolean {
    return hiddenEyecatchers.includes(idFirstTimeTakePictureInfoRead);
  }
  @Selector() static isFirstTimeDocumentMergeInfoRead({ hiddenEyecatchers }: EyecatchersStateModel): boolean {
    return hiddenEyecatchers.includes(idFirstTimeDocumentMergeInfoRead);
  }
  @Selector() static isFirstTimeFiltersInfoRead({ hiddenEyecatchers }: EyecatchersStateModel): boolean {
    return hiddenEyecatchers.includes(idFirstTimeFiltersInfoRead);
  }

  /**
   * A notice with a known id loses its old place and goes to the end. If it may be hidden, the
   * hidden ids stay as they are, and one hidden earlier remains out of sight. If not, its id is
   * taken out: hidden a, b becomes b when a is added.
   */
  @Action(Eyecatchers.AddEyecatcher) add(context: Context, { hideable, ...notice }: Eyecatchers.AddEyecatcher) {
    const { id, timestamp, title, text, image, closeButtonTitle, hideAllways } = notice;
    const { eyecatchers, hiddenEyecatchers } = context.getState();
    const added: Eyecatcher = { id, timestamp, title, text, image, closeButtonTitle, canHide: hideable, hideAllways };
    return this.change(context, {
      eyecatchers: [...withoutNotice(eyecatchers, id), added],
      hiddenEyecatchers: hideable ? hiddenEyecatchers : without(hiddenEyecatchers, id),
    });
  }
  /**
   * Leaves the hidden ids alone, so a notice hidden before stays hidden if it is added again later
   * as hideable.
   */
  @Action(Eyecatchers.DeleteEyecatcher) delete(context: Context, { id }: Eyecatchers.DeleteEyecatcher) {
    return this.change(context, { eyecatchers: withoutNotice(context.getState().eyecatchers, id) });
  }
  /**
   * Takes the id out before appending it, so it stands in the list once. There need not be a
   * notice with this id.
   */
  @Action(Eyecatchers.HideEyecatcher) hide(context: Context, { id }: Eyecatchers.HideEyecatcher) {
    return this.change(context, { hiddenEyecatchers: [...without(context.getState().hiddenEyecatchers, id), id] });
  }
  /**
   * A notice that is still queued shows again at once, in its old place.
   */
  @Action(Eyecatchers.UnHideEyecatcher) unhide(context: Context, { id }: Eyecatchers.UnHideEyecatcher) {
    return this.change(context, { hiddenEyecatchers: without(context.getState().hiddenEyecatchers, id) });
  }

  /** Counts for this run only, so it is not worth a save. */
  @Action(Eyecatchers.EyecatcherClosed) setClosed(context: Context, { id, buttonClicked }: Eyecatchers.EyecatcherClosed) {
    context.patchState({ eyecatcherClosed: { id, buttonClicked } });
  }
  @Action(Eyecatchers.ClearEyecatcherClosed) clearClosed(context: Context, { id }: Eyecatchers.ClearEyecatcherClosed) {
    // There is room for one event only, and a later closing replaces it. Comparing ids keeps one
    // notice from clearing the answer meant for another.
    if (context.getState().eyecatcherClosed?.id === id) {
      context.patchState({ eyecatcherClosed: undefined });
    }
  }

  @Action(Eyecatchers.SaveEyecatchersState) save(context: Context) {
    // The action completes without waiting for the write, so the end of a dispatch does not mean
    // that the state is stored.
    void this.persistence.saveState(STORAGE_KEY, context.getState(), EyecatchersState.COMPONENT_NAME);
  }
  @Action(Eyecatchers.LoadEyecatchersState) async load(context: Context) {
    const record = await this.persistence.loadState<EyecatchersStateModel>(STORAGE_KEY, EyecatchersState.COMPONENT_NAME);
    if (record) {
      // The order matters: the defaults fill in lists that the record lacks, and the last field
      // overrides a closing that was saved along with the rest.
      context.setState({ ...NO_NOTICES, ...record, eyecatcherClosed: undefined });
    }
  }

  private change(context: Context, values: Partial<EyecatchersStateModel>) {
    context.patchState(values);
    return context.dispatch(new Eyecatchers.SaveEyecatchersState());
  }
}

/**
 * Both helpers return a new array, with the same entries when the id is not in it.
 */
const without = (ids: string[], id: string) => ids.filter(other => other !== id);
const withoutNotice = (eyecatchers: Eyecatcher[], id: string) => eyecatchers.filter(other => other.id !== id);
