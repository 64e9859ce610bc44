/*
 * Draws the two tabs of the timeline with their labels, a dot for unread entries and, if wanted,
 * the number of entries. The component does not remember which tab is selected: it emits the wish,
 * and the parent has to hand the new value back through `selectedTab`. Until then the old tab
 * stays marked.
 */
import { ChangeDetectionStrategy, Component, ElementRef, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { TimelineList, TimelineTab } from './list-builder';

/** Switches between what came in and what went out. */
@Component({
  selector: 'app-timeline-tabs',
  template: `
    @for (tab of tabs(); track tab.value) {
      @let isSelected = tab.value === selectedTab();
      <button
        type="button"
        role="tab"
        [attr.data-tab]="tab.value"
        [class]="isSelected ? 'globalFontMedium_17' : 'globalFontRegular_17'"
        [attr.aria-selected]="isSelected"
        [tabIndex]="isSelected ? 0 : -1"
        (click)="selected.emit(tab.value)"
        (keydown.arrowLeft)="selectOther(tab.value)"
        (keydown.arrowRight)="selectOther(tab.value)"
      >
        <span [class.unread]="tab.isUnread">{{ tab.label }}</span>
        @if (showCounts()) {
          <span>&nbsp;({{ tab.count }})</span>
        }
        @if (tab.isUnread) {
          <span class="for-screen-readers">{{ unread }}</span>
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr 1fr;
      border-bottom: 1px solid var(--app-border);
    }
    button {
      position: relative;
      height: 52px;
      padding: 0;
      border: 0;
      background: none;
      color: var(--app-text-lighter);
      cursor: pointer;
    }
    [aria-selected='true'] {
      box-shadow: inset 0 -3px var(--app-accent);
      color: var(--app-text-title);
    }
    .unread::before {
      display: inline-block;
      width: 8px;
      height: 8px;
      margin-inline-end: 8px;
      border-radius: 50%;
      background: var(--app-accent);
      vertical-align: 2px;
      content: '';
    }
  `,
  host: { role: 'tablist', 'aria-label': 'Postfach' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimelineTabsComponent {
  /**
   * Needed to find the button that is to get the focus.
   */
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  readonly list = input.required<TimelineList>();
  readonly selectedTab = input.required<TimelineTab>();
  /** While a filter may hide some entries, each tab tells how many are left. */
  readonly showCounts = input(false, { transform: booleanAttribute });
  /**
   * Also emits when the selected tab is clicked again, so the receiver has to cope with a value it
   * already has.
   */
  readonly selected = output<TimelineTab>();

  protected readonly unread = TEXTS.timeline.unread;
  /**
   * The dot and the number follow different rules: unread entries are counted past the filter, the
   * number is what the filter leaves. With one unread letter that is filtered out, the inbox shows
   * its dot next to (0).
   */
  protected readonly tabs = computed((): { value: TimelineTab; label: string; isUnread: boolean; count: number }[] => {
    const { timelineFilterInput, timelineFilterOutput } = TEXTS.timeline;
    const { unreadItemsInput, unreadItemsOutput, filteredCountInput, filteredCountOutput } = this.list();
    return [
      { value: 'input', label: timelineFilterInput, isUnread: unreadItemsInput > 0, count: filteredCountInput },
      { value: 'output', label: timelineFilterOutput, isUnread: unreadItemsOutput > 0, count: filteredCountOutput },
    ];
  });

  /** With the arrow keys, as in every row of tabs. */
  protected selectOther(tab: TimelineTab): void {
    // With two tabs, left and right lead to the same place, so both keys share this method and the
    // row has no end.
    const other = tab === 'input' ? 'output' : 'input';
    this.selected.emit(other);
    // The focus has to move along, as the tab that is left drops out of the tab order with
    // `tabIndex` -1. The other button can take the focus before it is selected, because -1 still
    // lets a script focus it.
    this.element.querySelector<HTMLElement>(`[data-tab=${other}]`)?.focus();
  }
}
