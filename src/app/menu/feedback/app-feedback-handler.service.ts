/*
 * Turns the values of the feedback form, as they stand in the store, into an AppFeedback and sends
 * it through the adapter. The payload is built completely first, client data included, and only
 * then handed to the guarded send.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { AppFeedbackAdapterService } from '../../backend/app-support/app-feedback-adapter.service';
import { AppFeedback } from '../../backend/app-support/app-support.model';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { AppState } from '../../core/app-state/app.state';
import { UserState } from '../../core/user-state/user.state';
import { AppSupportRequestHandlerService } from '../support/app-support-request-handler.service';
import { sendOnce } from '../support/send-once';
import { FeedbackState } from './feedback.state';

/** Sends what stands in the feedback form. Failures are the caller's to tell. */
@Injectable({ providedIn: 'root' })
export class AppFeedbackHandlerService {
  private readonly store = inject(Store);
  private readonly adapter = inject(AppFeedbackAdapterService);
  private readonly supportRequests = inject(AppSupportRequestHandlerService);

  /**
   * Wrapped once per service instance, so that every call goes through the same function; a
   * wrapper made per call could not know of an earlier one.
   */
  private readonly send = sendOnce((feedback: AppFeedback) => answerInTime(this.adapter.createAppFeedback(feedback)));

  async sendAppFeedback(withClientData: boolean): Promise<void> {
    await this.send(await this.createAppFeedback(withClientData));
  }

  /** Nothing in it tells who has written it, unless that person may be contacted. */
  async createAppFeedback(withClientData: boolean): Promise<AppFeedback> {
    // Read before the first await, so that input made while the client data is being collected
    // does not get into this feedback.
    const { allowContact, feedbackScope, feedbackScore, feedbackText } = this.store.selectSnapshot(FeedbackState.feedbackFormModel);
    const contactData = allowContact ? this.getContactData() : '';
    // The score goes out as text of at least two characters: 3 becomes '03', 10 stays '10'.
    return {
      ...(withClientData
        ? {
            appClientConfiguration: await this.supportRequests.getAppClientConfiguration(allowContact),
            additionalClientData: await this.supportRequests.getAdditionalClientData(),
          }
        : {}),
      allowContact,
      contactData,
      feedbackScope,
      feedbackScore: `${feedbackScore}`.padStart(2, '0'),
      feedbackText,
    };
  }

  private getContactData(): string {
    const eMail = `E-Mail: ${this.store.selectSnapshot(AppState.eMail)}`;
    const contracts = this.store.selectSnapshot(UserState.allHealthContractsData);
    // Only a missing list falls back to the mail address alone; an empty one still adds the label,
    // with no number after it.
    return contracts ? `${eMail}\nVertragsnummer(n): ${contracts.map(({ contractNumber }) => contractNumber).join(',')}\n` : eMail;
  }
}
