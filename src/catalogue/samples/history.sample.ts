/*
 * Shows five status histories whose events are dated back from today, so their ages stay the same
 * whenever the page is opened; a reported change puts the event's id into the line at the top.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { formatDate } from '../../app/core/common/dates';
import { StatusHistoryComponent } from '../../app/postbox/history/status-history.component';
import { SubmissionEventViewBean } from '../../app/postbox/views/view-beans.model';

function event(kind: SubmissionEventViewBean['event'], daysAgo: number): SubmissionEventViewBean {
  const date = new Date();
  // Going below 1 rolls into the month before: on 3 March, 5 days ago is setDate(-2), which is 26
  // February in a common year. The time of day stays as it is now.
  date.setDate(date.getDate() - daysAgo);
  // The kind doubles as the id, so ids are unique only within one history; 'RECEIVED' occurs in
  // all five.
  return { eventId: kind, event: kind, eventDate: formatDate(date, 'DD.MM.YYYY-HH:mm:ss'), eventType: 'STATUS' };
}

@Component({
  selector: 'app-history-sample',
  imports: [IonContent, StatusHistoryComponent],
  template: `
    <ion-content>
      <h1 class="globalFontMedium_26">Status history</h1>
      <p role="status" class="globalFontRegular_14">{{ marked() || 'Nothing clicked yet' }}</p>
      @for (events of histories; track $index) {
        <app-status-history [events]="events" (onStateChangeEvent)="marked.set('Marked as done: ' + $event.eventId)" />
      }
    </ion-content>
  `,
  styles: `
    h1,
    p {
      margin: 32px 16px 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HistorySample {
  /**
   * Within a history the events run from oldest to newest, as in 9, 7, 6 and 1 days ago.
   */
  protected readonly histories = [
    [event('RECEIVED', 0)],
    [event('RECEIVED', 5), event('IM_FAILED', 3)],
    [event('RECEIVED', 9), event('IM_PARTLY_SUCCESSFUL', 7), event('ACCEPTED_IM_PARTLY_SUCCESSFUL', 6), event('CANCELLED', 1)],
    [event('RECEIVED', 20)],
    [event('RECEIVED', 40)],
  ];
  protected readonly marked = signal('');
}
