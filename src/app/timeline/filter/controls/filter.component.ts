/*
 * Shows the categories and the selected values, and turns every change into store actions followed
 * by a signal to the page. The page passes the state in as inputs, so the card sees the result of
 * its own actions only when those inputs come back. Saved selections and removed chips both end in
 * `selectionOfCategoryChanged`, which also keeps the customers in step with the document type they
 * depend on.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { IconComponent } from '../../../ui/icon/icon.component';
import { SelectFilterEntries, SetFilterActive, SetFilterCategoryActive, SetFilterEntryActive } from '../timeline-filter.actions';
import { CUSTOMER_DOCUMENTS, FilterCategory } from '../timeline-filter.model';
import { FilterButtonComponent } from './filter-button.component';
import { FilterCategoryComponent } from './filter-category.component';
import { FilterLabelsService } from './filter-labels.service';

/** The card above the timeline: what it can be filtered by, and what the user has selected. */
@Component({
  selector: 'app-filter',
  imports: [FilterButtonComponent, FilterCategoryComponent, IconComponent, TranslatePipe],
  templateUrl: './filter.component.html',
  styleUrl: './filter.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterComponent {
  static readonly COMPONENT_NAME = 'FilterComponent';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly injector = inject(Injector);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  protected readonly labels = inject(FilterLabelsService);

  /** The master switch. */
  readonly filtersActive = input(false);
  readonly filtersSelected = input(false);
  readonly filterCategories = input<readonly FilterCategory[]>([]);
  /** Taken for the page's sake; they are not shown. */
  readonly totalTimelineEntries = input(0);
  readonly filteredTimelineEntries = input(0);
  /** The timeline has to be filtered anew. */
  readonly labelSelectionChanged = output<void>();

  /**
   * Remembers whether customers' documents were selected at the last change of the type, so that
   * switching them off can be told from their never having been on.
   */
  protected readonly vBCustomerSelected = signal(false);
  protected readonly isFiltering = computed(() => this.filtersActive() && this.filtersSelected());

  protected toggleFilterActive(): void {
    const isActive = this.filtersActive();
    this.webtrekk.trackAction(`${FilterComponent.COMPONENT_NAME}.${isActive ? 'filterOn' : 'FilterOff'}`);
    this.store.dispatch(new SetFilterActive(!isActive));
    this.labelSelectionChanged.emit();
  }

  /**
   * Works out the remaining entries itself, since the inputs still hold the old state right after
   * the dispatch. The category stays active as long as one other value is selected. With "unread"
   * and "failed" selected, removing "unread" leaves it active; removing "failed" as well switches
   * it off.
   */
  protected switchOffFilterEntry({ type, entries }: FilterCategory, categoryIndex: number, entryIndex: number): void {
    const { value } = entries[entryIndex]!;
    const remaining = entries.map((entry, index) => (index === entryIndex ? { ...entry, active: false } : entry));
    const active = remaining.some(entry => entry.active);
    // The value is tracked for states only. Other categories can hold names of persons or contract
    // numbers, so just their type is sent.
    this.webtrekk.trackAction(`FilterCategory.RemoveFilterEntry.${type}${type === 'EntryState' ? `.${value}` : ''}`);
    this.store.dispatch([
      new SetFilterEntryActive(categoryIndex, entryIndex, false, value),
      new SetFilterCategoryActive(categoryIndex, active),
    ]);
    this.selectionOfCategoryChanged({ type, active, entries: remaining });
    this.keepFocus();
  }

  /**
   * Must be given the new entries of the category, not those from the inputs.
   */
  protected selectionOfCategoryChanged({ type, entries }: FilterCategory): void {
    if (type === 'EntryType') {
      const areCustomersSelected = entries.some(({ value, active }) => value === CUSTOMER_DOCUMENTS && active);
      // Without customers' documents the choice of customers is no longer offered, so what was
      // selected there is cleared too. The old flag has to be compared before it is overwritten
      // below.
      if (this.vBCustomerSelected() && !areCustomersSelected) {
        this.store.dispatch(new SelectFilterEntries('VBCustomer', []));
      }
      this.vBCustomerSelected.set(areCustomersSelected);
    }
    this.labelSelectionChanged.emit();
  }

  /** The chip that had it is gone. */
  private keepFocus(): void {
    // Waits for the rendering that removes the chip, otherwise the focus could go to the very
    // button that is about to vanish. The next remaining chip is preferred, then the first button
    // of the card. The injector is passed because this runs in an event handler, outside any
    // injection context.
    afterNextRender(() => (this.element.querySelector<HTMLElement>('.values button') ?? this.element.querySelector('button'))?.focus(), {
      injector: this.injector,
    });
  }
}
