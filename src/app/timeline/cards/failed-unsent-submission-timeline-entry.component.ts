import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { TertiaryButtonComponent } from '../../ui/buttons/tertiary-button.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { CardContent, TimelineCardComponent } from './timeline-card.component';

/** Documents that could not be sent, with the way to try it again. */
@Component({
  selector: 'app-failed-unsent-submission-timeline-entry',
  imports: [IconComponent, TertiaryButtonComponent, TimelineCardComponent],
  template: `
    <app-timeline-card hasDetails [entry]="timelineEntry()" [content]="content()" (detailsClicked)="showDetails(timelineEntry())">
      <app-tertiary-button id="resendButtonId" type="error" hasIcon [label]="buttonResend" (onClickEvent)="buttonClicked(timelineEntry())">
        <app-icon name="paper-plane-tilt" />
      </app-tertiary-button>
    </app-timeline-card>
  `,
  styles: `
    app-tertiary-button {
      padding: 11px 12px 11px 76px; /* in line with the texts above */
      border-top: 1px solid var(--app-border);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FailedUnsentSubmissionTimelineEntryComponent {
  readonly timelineEntry = input.required<TimelineViewEntry>();
  readonly showDetailsEvent = output<TimelineViewEntry>();
  readonly buttonEvent = output<TimelineViewEntry>();

  protected readonly buttonResend = TEXTS.timeline.buttonResend;
  protected readonly content = computed<CardContent>(() => ({
    icon: 'files-duotone',
    badge: 'Error',
    title: `${this.timelineEntry().transmissionFailedCount + 1}. ${TEXTS.timeline.state.submissionTransmissionFailed}`,
    tag: TEXTS.timeline.transmissionError,
    stateClass: 'stateTextFailed',
  }));

  showDetails(entry: TimelineViewEntry): void {
    this.showDetailsEvent.emit(entry);
  }

  buttonClicked(entry: TimelineViewEntry): void {
    this.buttonEvent.emit(entry);
  }
}
