import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RestAdapter } from '../frame/rest-adapter';
import { AppFeedbackClient } from './app-support.clients';
import { AppFeedback } from './app-support.model';

@Injectable({ providedIn: 'root' })
export class AppFeedbackAdapterService extends RestAdapter<AppFeedbackClient> {
  static readonly COMPONENT_NAME = 'AppFeedbackAdapterService';

  constructor() {
    super(AppFeedbackAdapterService.COMPONENT_NAME, AppFeedbackClient, 'protected');
  }

  createAppFeedback(feedback: AppFeedback): Observable<unknown> {
    return this.call('createAppFeedbackUsingPOST', tenant => this.client.createAppFeedbackUsingPOST(feedback, tenant));
  }
}
