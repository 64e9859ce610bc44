import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { StateResetAll } from 'ngxs-reset-plugin';
import { formatDate } from '../common/dates';
import { HELTRAVA_CONFIG } from '../config/level-config';
import { PersistenceService } from '../storage/persistence.service';
import { AddLogStatement, LoadLogsState, SaveLogsState } from './logs.actions';
import { LogsStateModel } from './logs.model';

const STORAGE_KEY = 'logs';
/** A failed answer may bring a whole page of a proxy. */
const LONGEST_TEXT = 2000;

/** What happened in the app lately. A user may send it along with a support request. */
@State<LogsStateModel>({ name: STORAGE_KEY, defaults: { logs: [] } })
@Injectable()
export class LogsState {
  static readonly COMPONENT_NAME = 'LogsState';

  private readonly persistence = inject(PersistenceService);
  private readonly maxCount = inject(HELTRAVA_CONFIG).logConfig.maxLogStatementCount;
  /** Until the stored list has been read, a save would replace it by the few statements of this start. */
  private loaded = false;

  @Selector() static getLogs(state: LogsStateModel) {
    return state.logs;
  }
  @Selector() static getLogStatements(state: LogsStateModel) {
    return state.logs.map(({ timestamp, type, text }) => `[${timestamp}] - [${type}] - ${text}`);
  }

  @Action(AddLogStatement) add(context: StateContext<LogsStateModel>, { type, text }: AddLogStatement) {
    const { logs } = context.getState();
    const statement = { timestamp: formatDate(new Date(), 'DD.MM.YYYY-HH:mm:ss.SSS'), type, text: text.slice(0, LONGEST_TEXT) };
    context.patchState({ logs: [...(logs.length > this.maxCount ? logs.slice(1) : logs), statement] });
    return context.dispatch(new SaveLogsState());
  }

  @Action(SaveLogsState) save(context: StateContext<LogsStateModel>) {
    if (this.loaded) {
      void this.persistence.saveState(STORAGE_KEY, context.getState(), LogsState.COMPONENT_NAME);
    }
  }

  /** A second start-up on the phone finds everything that is stored in memory already. */
  @Action(LoadLogsState) async load(context: StateContext<LogsStateModel>) {
    if (this.loaded) {
      return;
    }
    const record = await this.persistence.loadState<LogsStateModel>(STORAGE_KEY, LogsState.COMPONENT_NAME);
    if (Array.isArray(record?.logs)) {
      const logs = [...record.logs, ...context.getState().logs];
      context.setState({ ...record, logs: logs.slice(-(this.maxCount + 1)) });
    }
    this.loaded = true;
  }

  @Action(StateResetAll) forget() {
    this.loaded = false;
  }
}
