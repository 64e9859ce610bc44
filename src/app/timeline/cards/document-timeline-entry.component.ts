import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { DOCUMENT_ICONS } from '../../postbox/rules/card-icons';
import { SentEntryCard } from './sent-entry-card';
import { CardContent, TimelineCardComponent } from './timeline-card.component';

/** A letter from the insurer. */
@Component({
  selector: 'app-document-timeline-entry',
  imports: [TimelineCardComponent],
  templateUrl: './sent-entry-card.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentTimelineEntryComponent extends SentEntryCard {
  static readonly COMPONENT_NAME = 'DocumentTimelineEntryComponent';

  protected readonly componentName = DocumentTimelineEntryComponent.COMPONENT_NAME;
  protected readonly content = computed<CardContent>(() => {
    const { document, documentTimelineGuiData: data } = this.timelineEntry();
    return {
      icon: DOCUMENT_ICONS[data?.iconClass ?? ''],
      isUnread: !document?.gelesen,
      title: data?.guiBetreff ?? '',
      state: TEXTS.timeline.postFromValdoria,
      isDoubleLine: data?.isTitleDoubleLine,
    };
  });
}
