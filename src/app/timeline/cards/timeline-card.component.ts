import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { StateClass } from '../../postbox/rules/state-display';
import { IconComponent } from '../../ui/icon/icon.component';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { CARD_GAP } from '../../postbox/entries/card-gap';

const BADGES = {
  Success: 'check-circle-fill',
  Pdf: 'document-badge-fill',
  Error: 'warning-circle-fill',
};

/** What one card says. Title, tag and state are mark-up. */
export interface CardContent {
  icon?: string;
  badge?: keyof typeof BADGES;
  title: string;
  tag?: string;
  state?: string;
  stateClass?: StateClass;
  /** The state runs through its line from right to left. */
  isTicker?: boolean;
  isUnread?: boolean;
  /** The entry has room for a further line. */
  isDoubleLine?: boolean;
}

/** The frame that all entries of the timeline share. What is placed inside it stands below, beside the way to the details. */
@Component({
  selector: 'app-timeline-card',
  imports: [IconComponent, NgTemplateOutlet],
  templateUrl: './timeline-card.component.html',
  styleUrl: './timeline-card.component.css',
  host: { '[style.height.px]': 'height()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimelineCardComponent {
  readonly entry = input.required<TimelineViewEntry>();
  readonly content = input.required<CardContent>();
  /** Without them the card is only to be read. */
  readonly hasDetails = input(false, { transform: booleanAttribute });
  readonly detailsClicked = output<void>();

  protected readonly unread = TEXTS.timeline.unread;
  /** The list has reserved exactly this much. */
  protected readonly height = computed(() => this.entry().height - CARD_GAP);
  /** The insurer gives the time as well, to the minute or to the second; or, against all rules, nothing. */
  protected readonly day = computed(() => (this.entry().entryDate as string | undefined)?.slice(0, 'DD.MM.YYYY'.length));
  protected readonly badgeIcon = computed(() => {
    const { badge } = this.content();
    return badge && BADGES[badge];
  });

  protected isMarkup(text: string): boolean {
    return /[<&]/.test(text);
  }
}
