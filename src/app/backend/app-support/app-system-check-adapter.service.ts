import { Injectable } from '@angular/core';
import { SetAppSystemCheckResult } from '../../core/session-state/session.actions';
import { answerInTime } from '../frame/answer-in-time';
import { RestAdapter } from '../frame/rest-adapter';
import { AppSystemCheckClient } from './app-support.clients';
import { AppSystemCheckResult } from './app-support.model';

/** Asks whether the backend is available at all. */
@Injectable({ providedIn: 'root' })
export class AppSystemCheckAdapterService extends RestAdapter<AppSystemCheckClient> {
  static readonly COMPONENT_NAME = 'AppSystemCheckAdapterService';

  constructor() {
    super(AppSystemCheckAdapterService.COMPONENT_NAME, AppSystemCheckClient, 'public');
  }

  /** Keeps whatever the backend says; the caller decides what a code other than "UP" means. */
  async performSystemCheck(): Promise<AppSystemCheckResult> {
    const check = this.call('performSystemCheckUsingGET', tenant => this.client.performSystemCheckUsingGET(tenant));
    const result = await answerInTime(check);
    this.store.dispatch(new SetAppSystemCheckResult(result));
    return result;
  }
}
