import { Directive, OnInit, Signal, inject, input, output } from '@angular/core';
import { Logger } from '../../core/logging/logger';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { CardContent } from './timeline-card.component';

/** What the cards of all that the insurer has, or has sent, have in common. */
@Directive()
export abstract class SentEntryCard implements OnInit {
  private readonly logger = inject(Logger);

  readonly timelineEntry = input.required<TimelineViewEntry>();
  readonly showDetailsEvent = output<TimelineViewEntry>();

  protected abstract readonly componentName: string;
  protected abstract readonly content: Signal<CardContent>;

  ngOnInit(): void {
    this.logger.log(this.componentName, 'Entry', this.timelineEntry());
  }

  showDetails(entry: TimelineViewEntry): void {
    this.showDetailsEvent.emit(entry);
  }
}
