import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output, signal } from '@angular/core';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { parseDate } from '../../core/common/dates';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { DateFormatPipe } from '../../core/forms/date-format.pipe';
import { TEXTS } from '../../core/texts/text-table';
import { NoLineLinkButtonComponent } from '../../ui/buttons/no-line-link-button.component';
import { TertiaryButtonComponent } from '../../ui/buttons/tertiary-button.component';
import { FeaturetoggleComponent } from '../../ui/feature-toggle/featuretoggle.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { SubmissionEventViewBean } from '../views/view-beans.model';

/** A step of the history, or what is said of papers that have not moved for long. */
export interface ShownEvent extends Omit<SubmissionEventViewBean, 'event'> {
  event: SubmissionEventViewBean['event'] | 'IM_SUCCESSFUL_DELAYED' | 'IM_SUCCESSFUL_CAN_BE_CANCELED';
}

const TITLES: Partial<Record<string, string>> = TEXTS.submissionEventInformationTitle;
const INFORMATION: Partial<Record<string, string>> = TEXTS.submissionEventInformation;

/** What has happened to something that the user has sent or asked for, the newest step first. */
@Component({
  selector: 'app-status-history',
  imports: [DateFormatPipe, FeaturetoggleComponent, IconComponent, NoLineLinkButtonComponent, TertiaryButtonComponent],
  templateUrl: './status-history.component.html',
  styleUrl: './status-history.component.css',
  host: { '[class.full-width]': 'fullWidth()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatusHistoryComponent {
  static readonly COMPONENT_NAME = 'StatusHistoryComponent';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly isProduction = inject(HELTRAVA_CONFIG).production;

  /** Oldest first. */
  readonly events = input<readonly SubmissionEventViewBean[]>();
  readonly fullWidth = input(false, { transform: booleanAttribute });
  /** The matter is closed already: nothing is left to be marked as done. */
  readonly isCancelled = input(false, { transform: booleanAttribute });
  /** The user wants the matter of this event marked as done. */
  readonly onStateChangeEvent = output<ShownEvent>();

  protected readonly texts = TEXTS.history;
  protected readonly markAsDone = TEXTS.submissionEventInformation.buttonSetCancelled;
  protected readonly titles = TITLES;
  protected readonly information = INFORMATION;

  private readonly delayedDate = this.before({ days: 15, minutes: 5 });
  private readonly cancelDate = this.before({ days: 30, minutes: 10 });

  protected readonly showFullHistory = signal(false);
  protected readonly reversedEvents = computed(() => {
    const events = this.events() ?? [];
    const labelled = events.map((event, place) => (place === events.length - 1 ? this.relabel(event) : event));
    // A newer backend may know steps that this app has no words for.
    return labelled.filter(({ event }) => Object.hasOwn(TITLES, event)).reverse();
  });
  protected readonly shownEvents = computed(() => {
    const events = this.reversedEvents();
    return this.showFullHistory() ? events : events.filter((_, place) => place === 0 || place === events.length - 1);
  });

  protected toggleHistory(): void {
    this.showFullHistory.update(isShown => !isShown);
    this.trackAction(this.showFullHistory() ? 'openHistory' : 'closeHistory');
  }

  protected setEventStatusCancelled(event: ShownEvent): void {
    this.trackAction('SetEventStatusCancelled');
    this.onStateChangeEvent.emit(event);
  }

  /** Papers of which nothing was heard since they arrived: first it takes longer, then the user may close the matter. */
  private relabel(event: SubmissionEventViewBean): ShownEvent {
    const date = parseDate(event.eventDate, 'DD.MM.YYYY-HH:mm:ss');
    const isWaiting = event.event === 'RECEIVED' && this.featureToggles.featureEnabled('closedSubmissionHandling');
    if (!isWaiting || !date || date >= this.delayedDate) {
      return event;
    }
    return { ...event, event: date < this.cancelDate ? 'IM_SUCCESSFUL_CAN_BE_CANCELED' : 'IM_SUCCESSFUL_DELAYED' };
  }

  /** So many days ago; outside production so many minutes, as nobody who tests the app can wait for days. */
  private before({ days, minutes }: { days: number; minutes: number }): Date {
    const date = new Date();
    if (this.isProduction) {
      date.setDate(date.getDate() - days);
    } else {
      date.setMinutes(date.getMinutes() - minutes);
    }
    return date;
  }

  private trackAction(action: string): void {
    this.webtrekk.trackAction(`${StatusHistoryComponent.COMPONENT_NAME}.${action}`);
  }
}
