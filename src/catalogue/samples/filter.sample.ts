/*
 * Fills the timeline's filter state with sample categories and shows the filter card bound to that
 * state, followed by a card and chips with fixed inputs. The constructor dispatches the categories
 * to the store, and signals selected from the store carry them back to the template. The second
 * card gets the same categories but no active flag, so both cards change together when the
 * categories do.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { SetFilterActive, UpdateFilters } from '../../app/timeline/filter/timeline-filter.actions';
import { FilterCategory, FilterCategoryType } from '../../app/timeline/filter/timeline-filter.model';
import { TimelineFilterState } from '../../app/timeline/filter/timeline-filter.state';
import { FilterButtonComponent } from '../../app/timeline/filter/controls/filter-button.component';
import { FilterCategoryButtonComponent } from '../../app/timeline/filter/controls/filter-category-button.component';
import { FilterComponent } from '../../app/timeline/filter/controls/filter.component';

/**
 * Repeats the type on every entry: category('EntryState', 'read') gives { type: 'EntryState',
 * entries: [{ type: 'EntryState', value: 'read' }] }. It sets no active flag; callers add that
 * themselves, on the category or on an entry.
 */
const category = (type: FilterCategoryType, ...values: string[]): FilterCategory => ({
  type,
  entries: values.map(value => ({ type, value })),
});

/** The card of the timeline at work, and its chips in every state. */
@Component({
  selector: 'app-filter-sample',
  imports: [FilterButtonComponent, FilterCategoryButtonComponent, FilterComponent, IonContent],
  template: `
    <ion-content>
      <section>
        <h1 class="globalFontMedium_26">Filter of the timeline</h1>
        <app-filter [filtersActive]="isActive()" [filtersSelected]="isSelected()" [filterCategories]="categories()" />

        <h2 class="globalFontMedium_20">Switched off</h2>
        <app-filter [filterCategories]="categories()" />

        <h2 class="globalFontMedium_20">Categories</h2>
        <div class="chips">
          <app-filter-category-button label="Zeitraum" active />
          <app-filter-category-button label="Status" />
        </div>

        <h2 class="globalFontMedium_20">Values</h2>
        <div class="chips">
          <app-filter-button label="gelesen" active />
          <app-filter-button label="ungelesen" />
          <app-filter-button label="offene Rückfragen" canBeSwitchedOff />
        </div>
      </section>
    </ion-content>
  `,
  styles: `
    section {
      padding: var(--app-space-16);
      max-width: var(--app-width-component);
      margin-inline: auto;
    }
    h2 {
      margin-block: var(--app-space-32) var(--app-space-16);
    }
    .chips {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterSample {
  private readonly store = inject(Store);

  /**
   * These signals follow the store, so the template is updated by later actions too, not just by
   * the dispatch in the constructor.
   */
  protected readonly isActive = this.store.selectSignal(TimelineFilterState.filtersActive);
  protected readonly isSelected = this.store.selectSignal(TimelineFilterState.filtersSelected);
  protected readonly categories = this.store.selectSignal(TimelineFilterState.getFilters);

  constructor() {
    // The order matters here, because the lines below pick categories and entries by position.
    const offered = [
      category('Interval', '12.02.2026 bis 14.03.2026'),
      { ...category('EntryState', 'read', 'unread', 'failed', 'userinteraction'), active: true },
      category('ContractNumber', '412307856', '412307911'),
      { ...category('InsuredPerson', 'Mara Albrecht', 'Jonas Albrecht', 'Dr. Maximiliane-Sophie von Albrecht-Wiesenthal'), active: true },
      category(
        'EntryType',
        'Leistungsabrechnungen',
        'Bescheinigungen',
        'Leistungs-/Vertragsdokumente',
        'Eigene Dokumente',
        'Fremdeinreichungen',
      ),
      category('VBCustomer', '', 'Ida Brandt', '412309001'),
    ];
    // Counted from zero, this marks 'unread' within EntryState, and the next line 'Mara Albrecht'
    // within InsuredPerson. Both categories are already active themselves. Putting a category in
    // front would shift the marks to other entries.
    offered[1]!.entries[1]!.active = true;
    offered[3]!.entries[0]!.active = true;
    // The marks must be set before this point: once dispatched, the objects may belong to the
    // state, which NGXS freezes in development mode. The categories are sent first, then the
    // switch that turns the filter on.
    this.store.dispatch([new UpdateFilters({ categories: offered }), new SetFilterActive(true)]);
  }
}
