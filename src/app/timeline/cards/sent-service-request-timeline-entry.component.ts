import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { RequestTypeIds } from '../../backend/submission/service-request.model';
import { TEXTS } from '../../core/texts/text-table';
import { SERVICE_REQUEST_ICONS } from '../../postbox/rules/card-icons';
import { SentEntryCard } from './sent-entry-card';
import { stateLine } from './state-line';
import { CardContent, TimelineCardComponent } from './timeline-card.component';

const CHANGE_REQUEST_TITLES: Record<string, string | undefined> = {
  [RequestTypeIds.ADDRESS_CHANGE]: TEXTS.serviceRequestOverview.type[20001],
  [RequestTypeIds.NAME_CHANGE]: TEXTS.serviceRequestOverview.type[20002],
};

/** A certificate or a change of data that the user has asked for. */
@Component({
  selector: 'app-sent-service-request-timeline-entry',
  imports: [TimelineCardComponent],
  templateUrl: './sent-entry-card.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SentServiceRequestTimelineEntryComponent extends SentEntryCard {
  static readonly COMPONENT_NAME = 'SentServiceRequestTimelineEntryComponent';

  protected readonly componentName = SentServiceRequestTimelineEntryComponent.COMPONENT_NAME;
  protected readonly content = computed<CardContent>(() => {
    const { serviceRequest, serviceRequestTimelineGuiData: data } = this.timelineEntry();
    return {
      ...stateLine(data),
      icon: SERVICE_REQUEST_ICONS[data?.iconClass ?? ''],
      title: CHANGE_REQUEST_TITLES[serviceRequest?.permissionId ?? ''] ?? TEXTS.timeline.requestFrom,
    };
  });
}
